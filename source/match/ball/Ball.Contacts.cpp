#include "match/ball/Ball.h"

#include "core/sound/SoundEventID.h"
#include "core/sound/SoundManager.h"
#include "data/tables/BattingTables.h"
#include "data/tables/DifficultyTables.h"
#include "engine/Random.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/BallLaws.h"
#include "match/ball/Stumps.h"
#include "match/batting/Dismissals.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"

namespace
{
constexpr float EdgeFrom = 0.45f;  // of the box around the bat

// Off pads, body and stumps the ball drops down.
constexpr float Deadened = 0.1f, DeadenedByBody = 0.2f;

// Seconds: an appeal takes its time.
constexpr float WicketSignalDelay = 2, AppealSignalDelay = 2.5f, DeadBallSignalDelay = 3;

constexpr std::string_view Bats[] = { "bat_colliders_left", "bat_colliders_right" };
constexpr std::string_view Pads[] = { "bn_L_shin", "bn_R_shin", "L_Pad_Collider", "R_Pad_Collider" };

bool GetIsAmong(std::span<const std::string_view> names, const std::string& name)
{
    return std::ranges::find(names, name) != names.end();
}

Vector3 SendBack(Vector3 velocity, float part)
{
    return velocity * Vector3(part, part, -part);
}

void PlaySound(SoundEventID event)
{
    if (SoundManager::IsIntanceCreated())
        SoundManager::Instance().PlayGameSFX(event);
}

MatchInfo* GetMatch()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetMatchInfo() : nullptr;
}

bool GetCanGetOut(BattingStatus how, const BallOutcome& ball)
{
    const MatchInfo* match = GetMatch();
    return GetIsOutPossible(how, ball.isWideBall, ball.isNoBall || (match && match->isFreehit));
}

void EndBallAfter(float seconds)
{
    if (GamePlayController* play = GamePlayController::Instance())
        play->ShowUmpireSignalOnBallCollection(seconds, false);
}
}

void Ball::OnTriggerEnter(const Contact* contact)
{
    // Once somebody has it, or has had it, nobody can be bowled with it.
    const bool isLive = m_CurrentBallState == CurrentBallState::InBowlerView ||
                        m_CurrentBallState == CurrentBallState::PostBounce ||
                        m_CurrentBallState == CurrentBallState::InFielderView;
    if (!mb_IsBallReleased || !isLive)
        return;

    const std::string& name        = contact->other.GetGameObject().GetName();
    const bool         isAtBatsman = GetPosition().z > 0 && !m_Contacts.hasPassed;
    const bool         canHitBody =
        isAtBatsman && !m_Contacts.hasHitBody && !m_Contacts.hasHitPad && (!m_Contacts.hasHitBat || m_Contacts.isThinEdge);
    m_StepLeft = (1 - contact->flownPart) * Clock::Get().GetStepSeconds();
    if (isAtBatsman && GetIsAmong(Bats, name))
        MeetBat(*contact);
    else if (canHitBody && GetIsAmong(Pads, name))
        ResolvePadCollision();
    else if (canHitBody && name == "Spine_J")
        ResolveBodyCollision();
    else if (name == "Stumps_Batsman")
        ResolveStumpsBatsmanCollsion();
    m_StepLeft = 0;
}

bool Ball::GetIsStrokeOffered() const
{
    return GameDataReader::Instance().GetBatsmanShotData(m_CurrentShotIndex) != nullptr;
}

void Ball::MeetBat(const Contact& contact)
{
    if (m_Contacts.hasHitBat || m_Contacts.hasHitBody || m_Contacts.hasHitPad)
        return;
    const BatTouch touch = FindTouch(contact.placeInOther.x, m_StrikerHand, EdgeFrom);
    ResolveBatCollision(touch.type, touch.isThinEdge);
}

void Ball::ResolveBatCollision(BatCollisionType collisionType, bool isThinEdge)
{
    const MatchInfo*                       match  = GetMatch();
    const GameDataReader&                  tables = GameDataReader::Instance();
    const GameDataReader::BatsmanShotData* shot   = tables.GetBatsmanShotData(m_CurrentShotIndex);
    const BowlerStats*                     bowler = match ? match->GetCurrentBowler() : nullptr;

    GetOutcome().isHit   = true;
    m_Contacts.hasHitBat = true;
    if (!shot)  // it has hit him
        return FlyOn(SendBack(m_Delivery.GetVelocity(mf_ElapsedTime), Deadened), false, CurrentBallState::InFielderView);

    const float skill = bowler ? static_cast<float>(bowler->bowlingSkill + bowler->bowlingMovement) / 2 : OrdinaryTechnique;
    if (isThinEdge && !GetIsEdgePossible(m_TimingWindow, m_StrikerTechnique, skill, false))
    {
        collisionType = BatCollisionType::FRONT_SURFACE;
        isThinEdge    = false;
    }
    m_Contacts.type       = collisionType;
    m_Contacts.isThinEdge = isThinEdge;

    Stroke stroke;
    if (isInsideOrOutSideEdge())
        stroke = GetEdgedStroke(*shot, collisionType);
    else
    {
        if (const auto* zones = tables.GetTimingMeterData_ML(m_StrikerTechnique))
            m_ShotTiming = FindTiming(m_TimingWindow, *zones, tables.GetTimingMeterModData_ML(shot->shotType, m_StrikerType));
        CountShot(*shot);
        const float direction =
            m_ShotDirection ? *m_ShotDirection : Random::Play().Float(shot->projectionAngleMinY, shot->projectionAngleMaxY);
        stroke = GetStroke(*shot, m_ShotTiming, direction);
        PlaySound(m_ShotTiming == ShotTiming::PERFECT ? SoundEventID::SFX_Perfact : SoundEventID::SFX_EarlyLatePerfact);
    }

    if (match && match->GetIsUserBatting())
        stroke.speed *= tables.GetKitBagItemAttribute(StoreBundleType::Bats, KitBagItemAttributeType::ShotPower);
    m_ShotAngleY = m_StrikerHand == Defines::BatsmanHand::kLeftHand ? -stroke.direction : stroke.direction;
    FlyOn(stroke.GetVelocity(m_StrikerHand), true, CurrentBallState::InFielderView);
}

// The computer's batsmen time their next shot by how the last ones went.
void Ball::CountShot(const GameDataReader::BatsmanShotData& shot) const
{
    MatchInfo*    match   = GetMatch();
    BatsmanStats* striker = match ? match->GetStriker() : nullptr;
    const auto    type    = static_cast<std::size_t>(shot.shotType);
    if (!striker || type >= striker->totalShotsPlayed.size())
        return;

    ShotCounts* const byTiming[] = { &striker->earlyShotsPlayed, &striker->earlyPerfectShotsPlayed,
                                     &striker->perfectShotsPlayed, &striker->latePerfectShotsPlayed,
                                     &striker->lateShotsPlayed };
    ++striker->totalShotsPlayed[type];
    ++(*byTiming[static_cast<std::size_t>(m_ShotTiming)])[type];
}

void Ball::ResolvePadCollision()
{
    m_Contacts.hasHitPad        = true;
    BallOutcome&        outcome = GetOutcome();
    const LegBeforeCall call    = JudgeLegBefore(m_PitchPointPosition, m_PredictedPositionAtStumps, m_StrikerHand);
    if (call.isAppealed && !m_Contacts.hasHitBat && GetCanGetOut(BattingStatus::kLBW, outcome))
        outcome.outEvent = call.isOut ? BattingStatus::kLBW : BattingStatus::kNotOutLBW;
    DropOffBatsman(Deadened);
}

void Ball::ResolveBodyCollision()
{
    m_Contacts.hasHitBody = true;
    PlaySound(SoundEventID::SFX_HitOnBody);
    DropOffBatsman(DeadenedByBody);
}

// They can run if he has played a shot, and nobody appeals.
void Ball::DropOffBatsman(float kept)
{
    const Vector3 velocity = m_Contacts.hasHitBat ? GetVelocityOfBallInFV() : m_Delivery.GetVelocity(mf_ElapsedTime);
    BallOutcome&  outcome  = GetOutcome();
    const bool    isJudged = outcome.outEvent != BattingStatus::kNone;
    if (!m_Contacts.hasHitBat && !isJudged)
    {
        outcome.isLegBye   = GetIsStrokeOffered();
        outcome.isDeadBall = !outcome.isLegBye;
    }
    const bool isDead = isJudged || outcome.isDeadBall;
    FlyOn(SendBack(velocity, kept), false, isDead ? CurrentBallState::StumpHitAfterCollision : CurrentBallState::InFielderView);
    const GamePlayController* play = GamePlayController::Instance();
    if (FieldingManager* fielders = play ? play->GetFieldingManager() : nullptr; fielders && isJudged)
        fielders->PlayAppealAnimation();
    if (isDead)
        EndBallAfter(isJudged ? AppealSignalDelay : DeadBallSignalDelay);
}

void Ball::ResolveStumpsBatsmanCollsion()
{
    const GamePlayController* play = GamePlayController::Instance();
    m_Contacts.hasHitStumps        = true;
    PlaySound(SoundEventID::SFX_Bowled);
    if (Stumps* stumps = play ? play->GetStumpAtBatsman() : GameObject::FindFirst<Stumps>())
    {
        stumps->PlayAnimation(Stumps::GetBrokenBy(GetPosition().x, m_Delivery.style == BowlingStyle::Fast));
        stumps->PlayStumpLightAnimation();
    }
    const bool    isOffBatsman = m_CurrentBallState == CurrentBallState::InFielderView;
    const Vector3 velocity     = isOffBatsman ? GetVelocityOfBallInFV() : m_Delivery.GetVelocity(mf_ElapsedTime);
    FlyOn(velocity * Deadened, false, CurrentBallState::StumpHitAfterCollision);

    BallOutcome& outcome = GetOutcome();
    if (GetCanGetOut(BattingStatus::kBowled, outcome))
    {
        outcome.outEvent = BattingStatus::kBowled;
        if (FieldingManager* fielders = play ? play->GetFieldingManager() : nullptr)
            fielders->PlayWicketCelebrationAnim(nullptr);
    }
    EndBallAfter(WicketSignalDelay);
}

void Ball::ResolveByes(Vector3 normal)
{
    // Zero: it just goes on.
    const Vector3 velocity = m_Delivery.GetVelocity(mf_ElapsedTime);
    FlyOn(normal == Zero ? velocity : glm::reflect(velocity * DeadenedByBody, normal), false, CurrentBallState::InFielderView);
    GetOutcome().isBye = true;
}
