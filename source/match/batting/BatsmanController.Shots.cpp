#include "match/batting/BatsmanController.h"

#include "data/tables/BattingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/Log.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/physics/Collider.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/batting/BatReach.h"
#include "match/batting/BatSize.h"
#include "match/batting/ComputerShot.h"
#include "match/batting/Crease.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchAccount.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/ReplayData.h"

#include <fmt/format.h>

// Applies steps and strokes, decided by a person, the computer or a replay, and reacts to what the ball does.

namespace
{
constexpr float CreaseStepSeconds   = 0.58f;
constexpr float SecondsDownThePitch = 1.3f;
constexpr float WrongLineMetres     = 0.2f;

std::shared_ptr<Clip> LoadShotClip(const BatsmanShotData& shot)
{
    return Resources::Get().Load<Clip>("Clips/Shots/" + shot.ClipName);
}
}

// Moving in the crease

bool BatsmanController::GetCanStep() const
{
    const Moment moment = GetShotMoment();
    return m_Phase == Phase::Shot && mf_BatsmanMoveTimeCounter <= 0 && (moment == Moment::TooEarly || moment == Moment::Open);
}

bool BatsmanController::OnStepCommand(const StepCommand& command)
{
    constexpr float Farthest = 0.96f;  // from the middle stump
    if (!GetCanStep() || !GetMayMove() || !(std::abs(command.metres) <= TwoSteps) ||
        std::abs(GetStriker().GetPosition().x + command.metres) > Farthest)
        return false;
    GamePlayController::Instance()->GetRecorder().Commit(command);
    return true;
}

void BatsmanController::ApplyStep(const StepCommand& step)
{
    MoveInCrease({ step.metres, 0, 0 }, CreaseStepSeconds);
    const bool isToOff = step.metres * GetLegSign(m_BatsmanOnStrikeHandType) < 0;
    if (Animator* animator = GetStriker().GetAnimator(); animator && animator->GetBool("ReadyToPlayShot"))
        animator->Play(isToOff ? "ShuffleFront" : "ShuffleBack", 0, 0.15f);
    else
        PlayBatsmanAnim(isToOff ? AnimationIndex::kMoveFront : AnimationIndex::kMoveBack, 0, true);
}

void BatsmanController::MoveInCrease(Vector3 way, float seconds)
{
    m_WayInCrease             = way;
    mf_BatsmanMoveTimeCounter = seconds;
}

void BatsmanController::AdvanceStep(float seconds)
{
    GameObject* striker = GetStriker().GetObject();
    if (mf_BatsmanMoveTimeCounter <= 0 || !striker)
        return;
    const Vector3 way = m_WayInCrease * std::min(1.0f, seconds / mf_BatsmanMoveTimeCounter);
    m_WayInCrease -= way;
    mf_BatsmanMoveTimeCounter -= seconds;
    Transform& place = striker->GetTransform();
    place.SetPosition(place.GetPosition() + way);
}

// After an advanced shot, down the pitch
void BatsmanController::ReturnToCrease()
{
    if (IsBatsmanRunning() || GetIsOut())
        return;
    MoveInCrease({ 0, 0, GuardZ - GetStriker().GetPosition().z }, CreaseStepSeconds);
    React(AnimationIndex::kMoveBack, 0);
}

// Needed by both a person's and the computer's choice

Vector2 BatsmanController::GetBallInGrid() const
{
    return ToBattingGrid(GetBall()->GetBallPredictedPosition(), GetStriker().GetPosition(), m_BatsmanOnStrikeHandType);
}

float BatsmanController::GetBatsmanOnStrikeTechnique() const
{
    constexpr float LeastInNets = 65, BestInNets = 90;

    if (!GetMatch())
        return std::lerp(LeastInNets, BestInNets, GetRandomiser());
    const BatsmanStats* striker = GetOnStrikeBatsmanStats();
    return striker ? (striker->battingTiming + striker->battingTechnique) / 2 : 0;
}

StrokePlay BatsmanController::MakeLeave(int animation, float startSeconds) const
{
    return { .shot = { .shotIndex = animation }, .foot = ProShotType::Leave, .startSeconds = startSeconds };
}

// Whether this shot can be edged. Without a `control` of its own, the striker's technique against the bowler's skill decides.
// In nets no ball is edged.
bool BatsmanController::GetCanEdge(const TimingWindow& window, std::optional<float> control) const
{
    const MatchInfo* match = GetMatch();
    if (!match)
        return false;
    const BowlerStats* bowler = match->GetCurrentBowler();
    const float        skill  = bowler ? static_cast<float>(bowler->bowlingSkill + bowler->bowlingMovement) / 2 : 0;
    return GetIsEdgePossible(window, control.value_or((GetBatsmanOnStrikeTechnique() - 0.1f * skill) / 100),
                             GetBall()->GetIsBowledPerfectly());
}

// The way from where the shot's clip expects the ball to where it comes.
Vector2 BatsmanController::FindMiss(const BatsmanShotData& shot, ProShotType foot) const
{
    const std::shared_ptr<Clip> clip  = LoadShotClip(shot);
    const GameObject*           model = GetStriker().GetObject();
    if (!clip || !model)
        return Vector2(0);
    const bool    isMirrored = m_BatsmanOnStrikeHandType != BatsmanHand::kLeftHand;
    const Vector3 meets = model->GetTransform().ToWorld(StrokeReach::FindContact(*clip, shot.perfectFrameTime, isMirrored));
    return Vector2(GetBall()->GetDelivery().GetPlaceAt(meets.z - (foot == ProShotType::Advanced ? AdvanceMetres : 0)) - meets);
}

// The stroke

BatsmanController::ShotType BatsmanController::GetCurrentShotType() const
{
    const auto* shot = m_Stroke ? GameDataReader::Instance().GetBatsmanShotData(m_Stroke->shot.shotIndex) : nullptr;
    return shot ? shot->shotType : ShotType::Push;
}

bool BatsmanController::GetIsPlayingAtBall() const
{
    const Ball* ball = GetBall();
    return ball && ball->GetIsStrokeOffered() && ball->GetIsOnWayToBatsman() && !ball->GetIsGoneThroughStumps();
}

void BatsmanController::ApplyStroke(const StrokePlay& stroke)
{
    m_Stroke = stroke;
    GetBall()->SetShot(stroke.shot);
    GetOutcome().isForcedEdge = stroke.shot.isForcedEdge;

    const bool     isLeave = stroke.foot == ProShotType::Leave;
    const ShotType type    = GetCurrentShotType();
    if (isLeave)
        GetStriker().DisableBat();
    else if (MatchInfo* match = GetMatch(); match && !m_Lesson)
    {
        InningsData& innings = match->GetInnings();
        ++(type == ShotType::Loft     ? innings.noOfLoftShots
           : type == ShotType::Stroke ? innings.noOfStrokeShots
                                      : innings.noOfPushShots);
    }
    MatchEvents::Get().onShotChosen.Call({ .shotIndex = stroke.shot.shotIndex,
                                           .degrees   = stroke.shot.degrees,
                                           .isLofted  = type == ShotType::Loft,
                                           .isLeave   = isLeave });
}

void BatsmanController::StartStroke()
{
    if (!m_Stroke || m_IsStrokeStarted || GetBall()->GetTimeSinceRelease() < m_Stroke->startSeconds)
        return;
    m_IsStrokeStarted = true;
    if (const auto* shot = GameDataReader::Instance().GetBatsmanShotData(m_Stroke->shot.shotIndex))
        return Swing(*shot);

    const float secondsEarly = GetBall()->CalculateTotalTimeToReachBatsman(0) - LeaveSeconds;
    PlayBatsmanAnim(static_cast<AnimationIndex>(m_Stroke->shot.shotIndex), secondsEarly, true);
}

// In Tests batsmen defend with the pad beside the bat, so a ball that they miss often hits it.
bool BatsmanController::GetIsPadInLine() const
{
    constexpr float Share = 0.35f;

    return GetMatch() && GetMatch()->laws.isTest && MakeStream(Luck::Pad).Part() < Share;
}

// The clip expects the ball at one certain place. The batsman steps and reaches to this ball, as far as he can.
void BatsmanController::Swing(const BatsmanShotData& shot)
{
    const BatsmanModel&         striker  = GetStriker();
    const std::shared_ptr<Clip> clip     = LoadShotClip(shot);
    Animator*                   animator = striker.GetAnimator();
    if (!clip)
        Log::Error(fmt::format("-->> animIndex: No clip found for the animClipName :{} {}", shot.ClipName, shot.shotID));
    if (!clip || !animator)
        return;

    const StrokePace pace = m_Stroke->pace;
    animator->SetSpeed(pace.animator);
    animator->SetFloat("AnimatorSpeedMultiplier", pace.clip);
    animator->SetClip("Elvane_backward_defence", clip);
    animator->Play("PlayShot", 0, 0.06f);
    m_StrokeSeconds = clip->seconds;

    const BatReach reach       = FindReach(FindMiss(shot, m_Stroke->foot));
    const bool     isAdvancing = m_Stroke->foot == ProShotType::Advanced;
    const float    legSign     = GetLegSign(m_BatsmanOnStrikeHandType);
    // A ball that beats the outside edge was played down the wrong line, so the pads are seldom in its way either.
    const bool     isBeaten = m_Stroke->beside > EdgeMetres;
    const float    aside    = isBeaten && !GetIsPadInLine() ? WrongLineMetres : 0;
    MoveInCrease({ reach.step + aside * legSign, 0, isAdvancing ? -AdvanceMetres : 0 },
                 shot.perfectFrameTime / pace.GetTotal());
    if (isAdvancing)
        CallLater(&BatsmanController::ReturnToCrease, SecondsDownThePitch);

    striker.SetBatSize(isBeaten ? ExactBatSize : m_Stroke->batSize);
    // The pads could stop the ball on its way to the bat, or in a lesson to the stumps.
    if (m_Stroke->isSure || (m_Lesson && m_Lesson->misses))
        striker.EnableBody(false);
    const BoxCollider* box = striker.GetBatCollider();
    m_Reach.Begin(*striker.GetObject(), striker.GetBat(), box ? &box->GetGameObject() : nullptr, shot.perfectFrameTime,
                  Vector3(reach.arms, 0), (m_Stroke->beside - aside) * legSign);
}

// However fast the bat came down, the stroke ends at an easy pace.
void BatsmanController::FollowThrough() const
{
    if (Animator* animator = GetStriker().GetAnimator())
    {
        animator->SetSpeed(0.8f);
        animator->SetFloat("AnimatorSpeedMultiplier", 1.4f);
    }
}

// Reactions to the ball

void BatsmanController::OnBallContact(const BallContact& contact)
{
    constexpr float AfterStroke = 0.45f, AfterBowled = 0.9f;  // seconds

    FollowThrough();
    switch (contact.kind)
    {
    case BallContact::Kind::Bat:
        GetStriker().EnableBody(true);  // for an inside edge
        if (contact.batSide == BatCollisionType::FRONT_SURFACE)
            CountTiming(contact.timing);
        if (MatchAccount* account = GamePlayController::Instance()->FindAccount();
            account && GetDriver() == Driver::Local && GetMatch() && account->DiscoverShot(GetBall()->GetCurrentShotIndex()))
            MatchEvents::Get().onShotDiscovered.Call();
        if (contact.GetIsEdge())
            React(AnimationIndex::kLookBackOnBallMiss, AfterStroke);
        return;
    case BallContact::Kind::Body: return React(AnimationIndex::kHitByBall, 0);
    case BallContact::Kind::Pad: return React(AnimationIndex::kHitByBall, GetBall()->GetIsStrokeOffered() ? AfterStroke : 0.1f);
    case BallContact::Kind::Stumps:
        React(AnimationIndex::kLookBackOnBallMiss, AfterStroke);
        if (GetIsOut() && GetMatch())  // in nets he stays for the next ball
            CallLater(&BatsmanController::WalkOff, AfterBowled);
        return;
    }
}

void BatsmanController::OnBallPassed(const BallPassed& passed)
{
    constexpr float AfterStroke = 0.4f, Unplayed = 0.05f;

    FollowThrough();
    if (m_Phase == Phase::Shot)
        m_Phase = Phase::Missed;
    // The leave came too late: the ball passes before the bat is out of the way.
    if (m_Stroke && m_Stroke->foot == ProShotType::Leave && m_Stroke->startSeconds == 0 &&
        m_Stroke->shot.shotIndex != static_cast<int>(AnimationIndex::kDuck))
        return React(AnimationIndex::kLookBackOnBallMiss, Unplayed);
    if (passed.isStrokeOffered && GetCurrentFootType() != ProShotType::Advanced)
        React(AnimationIndex::kLookBackOnBallMiss, AfterStroke);
}

// The computer's batsmen time their next shot by how the last ones went.
void BatsmanController::CountTiming(ShotTiming timing) const
{
    BatsmanStats* striker = GetMatch() ? GetMatch()->GetStriker() : nullptr;
    if (!striker)
        return;
    // A perfect shot off a loose ball isn't counted, so it takes none of the batsman's share of perfect shots.
    if (timing == ShotTiming::PERFECT && GetIsWideSpin(GetBall()->GetDelivery(), m_BatsmanOnStrikeHandType) &&
        GetPunishesWideSpin(ToPlayLevel(GetDifficulty())))
        return;
    ShotCounts* const byTiming[] = { &striker->earlyShotsPlayed, &striker->earlyPerfectShotsPlayed,
                                     &striker->perfectShotsPlayed, &striker->latePerfectShotsPlayed,
                                     &striker->lateShotsPlayed };
    const auto        type       = static_cast<std::size_t>(GetCurrentShotType());
    ++striker->totalShotsPlayed[type];
    ++(*byTiming[static_cast<std::size_t>(timing)])[type];
}
