#include "match/ball/Ball.h"

#include "data/tables/BattingTables.h"
#include "data/tables/DifficultyTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/BallLaws.h"
#include "match/ball/BatContact.h"
#include "match/ball/Stumps.h"
#include "match/batting/Dismissals.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/ReplayData.h"
#include "match/umpiring/Appeal.h"
#include "match/umpiring/Review.h"
#include "match/umpiring/UmpireController.h"

namespace
{
// Once the bowler has set the striker up (see EdgeSetUp), so many times more of the bat counts as its edge.
constexpr float ForcedEdgeFactor = 4;

// The part of its speed that the ball keeps
constexpr float Deadened = 0.1f, DeadenedByBody = 0.2f;
constexpr float SpeedOffIdleBat = 5;

// Seconds until the umpire signals
constexpr float FreeHitSignalDelay = 1.5f, WicketSignalDelay = 2, AppealSignalDelay = 2.5f, DeadBallSignalDelay = 3;

constexpr std::string_view Bats[]     = { "bat_colliders_left", "bat_colliders_right" };
constexpr std::string_view LeftPad[]  = { "bn_L_shin", "L_Pad_Collider" };
constexpr std::string_view RightPad[] = { "bn_R_shin", "R_Pad_Collider" };

bool GetIsAmong(std::span<const std::string_view> names, const std::string& name)
{
    return std::ranges::find(names, name) != names.end();
}

// How far from the middle of the bat's box the edge begins, on the side where the ball is.
float GetEdgeFrom(float across, bool isForced)
{
    const GamePlayParams& params = *GameDataReader::Instance().m_GamePlayParams;
    const float           edge   = across < 0 ? params.HowMuchOfLeftIsEdge : params.HowMuchOfRightIsEdge;
    return (1 - Clamp01(isForced ? edge * ForcedEdgeFactor : edge)) / 2;
}

// The ball goes on past the stumps, to the side on which it has hit them.
Vector3 GlanceOff(Vector3 velocity, float x)
{
    constexpr float Kept = 1 / 3.0f, MostAside = 0.6f, HalfWicket = 0.115f;
    return Kept * (velocity + Right * (MostAside * glm::length(velocity) * std::clamp(x / HalfWicket, -1.0f, 1.0f)));
}

Vector3 SendBack(Vector3 velocity, float part)
{
    return velocity * Vector3(part, part, -part);
}

bool GetIsFreeHit()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play && play->GetMatchInfo() && play->GetMatchInfo()->isFreehit;
}

bool GetIsInNets()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play && !play->GetMatchInfo();
}

bool GetIsOnline()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play && play->GetMatchInfo() && play->GetMatchInfo()->laws.isOnline;
}

FieldingManager* FindFielders()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetFieldingManager() : nullptr;
}

void EndBallAfter(float seconds)
{
    if (GamePlayController* play = GamePlayController::Instance())
        play->ShowUmpireSignalOnBallCollection(seconds, false);
}
}

void Ball::OnTriggerEnter(const Contact* contact)
{
    GamePlayController* play  = GamePlayController::Instance();
    const GameObject&   other = contact->other.GetGameObject();
    if (UmpireController* umpires = play ? play->GetUmpireController() : nullptr;
        umpires && other.GetName().starts_with("UmpireCollider"))
        return umpires->ReactOnBall(other, m_Force);
    if (play && !play->GetDrivers().resolvesBall)
        return;
    std::optional<BallContact> decided = DecideContact(*contact);
    if (!decided)
        return;
    decided->place    = GetPosition();
    decided->stepLeft = (1 - contact->flownPart) * Clock::Get().GetStepSeconds();
    if (!play)
        return ApplyContact(*decided);
    decided->isUmpireRight = !GetIsMistakePossible(*play, JudgeLegBefore().isOut);
    play->GetRecorder().Commit(*decided);
}

std::optional<BallContact> Ball::DecideContact(const Contact& contact) const
{
    using enum BallContact::Kind;

    // A batsman can't be bowled with a ball that a fielder holds or has thrown.
    const bool isInField = m_CurrentBallState == CurrentBallState::InFielderView;
    if (!mb_IsBallReleased || !(GetIsOnWayToBatsman() || isInField))
        return {};

    const std::string& name     = contact.other.GetGameObject().GetName();
    const Vector3      velocity = isInField ? GetVelocityOfBallInFV() : m_Delivery.GetVelocity(mf_ElapsedTime);
    if (name == "Stumps_Batsman")
        return BallContact{ .kind = Stumps, .velocity = GlanceOff(velocity, GetPosition().x) };

    if (GetPosition().z <= 0 || m_Contacts.hasPassed || m_Contacts.hasHitBody || m_Contacts.hasHitPad)
        return {};
    if (GetIsAmong(Bats, name) && !m_Contacts.hasHitBat)
        return DecideBatContact(contact.placeInOther);

    // Off the bat, only an inside edge can go on to the batsman.
    if (m_Contacts.hasHitBat && GetBatCollisionType() != BatCollisionType::INSIDE_EDGE)
        return {};
    if (const bool isLeft = GetIsAmong(LeftPad, name); isLeft || GetIsAmong(RightPad, name))
        return BallContact{
            .kind = Pad, .velocity = SendBack(velocity, Deadened), .onPad = contact.point, .isLeftPad = isLeft
        };
    if (name == "Spine_J")
        return BallContact{ .kind = Body, .velocity = SendBack(velocity, m_Contacts.hasHitBat ? Deadened : DeadenedByBody) };
    return {};
}

BallContact Ball::DecideBatContact(Vector3 placeInBat) const
{
    BallContact            contact{ .timing = m_Shot.timing, .onBat = glm::clamp(placeInBat, -0.5f, 0.5f) };
    const BatsmanShotData* shot = GameDataReader::Instance().GetBatsmanShotData(m_Shot.shotIndex);
    if (!shot)
    {
        contact.velocity = -Forward * SpeedOffIdleBat;
        return contact;
    }

    const float    across = m_Shot.canEdge ? placeInBat.x : 0;
    const BatTouch touch  = FindTouch(across, m_StrikerHand, GetEdgeFrom(across, m_Shot.isForcedEdge));
    contact.batSide       = touch.type;
    contact.isThinEdge    = touch.isThinEdge;
    const Stroke stroke =
        contact.GetIsEdge() ? GetEdgedStroke(*shot, touch.type) : GetStroke(*shot, m_Shot.timing, m_Shot.degrees);
    contact.velocity = stroke.GetVelocity(m_StrikerHand) * m_Shot.power;
    return contact;
}

void Ball::ApplyContact(const BallContact& contact)
{
    m_Contacts.last = contact;
    switch (contact.kind)
    {
    case BallContact::Kind::Bat: return ResolveBatCollision(contact);
    case BallContact::Kind::Pad: return ResolvePadCollision(contact);
    case BallContact::Kind::Body: return ResolveBodyCollision(contact);
    case BallContact::Kind::Stumps: return ResolveStumpsBatsmanCollsion(contact);
    }
}

void Ball::Deflect(const BallContact& contact, CurrentBallState state)
{
    constexpr float TouchedReach = 0.035f;

    const bool isOffBat = contact.kind == BallContact::Kind::Bat && contact.batSide != BatCollisionType::NONE;
    SetReach(TouchedReach);
    MatchEvents::Get().onBallContact.Call(contact);
    FlyOn({ contact.place, contact.velocity, isOffBat, contact.stepLeft }, state);
}

bool Ball::GetIsStrokeOffered() const
{
    return GameDataReader::Instance().GetBatsmanShotData(m_Shot.shotIndex) != nullptr;
}

void Ball::ResolveBatCollision(const BallContact& contact)
{
    GetOutcome().isHit   = true;
    m_Contacts.hasHitBat = true;
    m_Contacts.withBat   = contact;
    ShowTrailRenderer(true);
    Deflect(contact, CurrentBallState::InFielderView);
}

LegBeforeCall Ball::JudgeLegBefore() const
{
    return ::JudgeLegBefore(m_Delivery.pitchPoint, m_PredictedPositionAtStumps, m_StrikerHand);
}

void Ball::ResolvePadCollision(const BallContact& contact)
{
    m_Contacts.hasHitPad = true;
    if (GetIsFreeHit())
    {
        Deflect(contact, CurrentBallState::StumpHitAfterCollision);
        return EndBallAfter(FreeHitSignalDelay);
    }

    // The umpire may not see an inside edge; a review does.
    const LegBeforeCall call = JudgeLegBefore();
    const bool          isPlumb =
        !m_Contacts.hasHitBat && GetIsReallyLegBefore(m_Delivery.pitchPoint, contact.place, m_PredictedPositionAtStumps,
                                                      m_StrikerHand, GetIsStrokeOffered());
    const Appeal appeal{ .kind         = BattingStatus::kLBW,
                         .isGivenOut   = contact.isUmpireRight ? isPlumb : call.isOut,
                         .isReallyOut  = isPlumb,
                         .isReviewable = true };
    if (!call.isAppealed || GetIsInNets() || !RaiseAppeal(GetOutcome(), appeal, false))
        return DropOffBatsman(contact);

    Deflect(contact, CurrentBallState::StumpHitAfterCollision);
    MatchEvents::Get().onAppeal.Call(appeal.kind);
    if (FieldingManager* fielders = FindFielders())
        fielders->PlayAppealAnimation();
    EndBallAfter(AppealSignalDelay);
}

void Ball::ResolveBodyCollision(const BallContact& contact)
{
    m_Contacts.hasHitBody = true;
    DropOffBatsman(contact);
}

// Leg byes can be run only if he offered a shot. Online they always can: a dead ball is bowled again, so a player who lets every
// ball hit him would keep his opponent waiting forever.
void Ball::DropOffBatsman(const BallContact& contact)
{
    BallOutcome& outcome = GetOutcome();
    if (!m_Contacts.hasHitBat)
    {
        outcome.isLegBye   = GetIsStrokeOffered() || GetIsOnline();
        outcome.isDeadBall = !outcome.isLegBye;
    }
    Deflect(contact, outcome.isDeadBall ? CurrentBallState::StumpHitAfterCollision : CurrentBallState::InFielderView);
    if (outcome.isDeadBall)
        EndBallAfter(DeadBallSignalDelay);
}

void Ball::ResolveStumpsBatsmanCollsion(const BallContact& contact)
{
    const GamePlayController* play = GamePlayController::Instance();
    m_Contacts.hasHitStumps        = true;
    if (Stumps* stumps = play ? play->GetStumpAtBatsman() : GameObject::FindFirst<Stumps>())
    {
        const MatchInfo*   match  = play ? play->GetMatchInfo() : nullptr;
        const BowlerStats* bowler = match ? match->GetCurrentBowler() : nullptr;
        stumps->PlayAnimation(Stumps::GetBrokenBy(contact.place.x, bowler && bowler->GetIsQuick()));
        stumps->PlayStumpLightAnimation();
    }

    BallOutcome& outcome = GetOutcome();
    const bool   isOut   = GetIsOutPossible(BattingStatus::kBowled, outcome.isWideBall, outcome.isNoBall || GetIsFreeHit());
    if (isOut)
        outcome.outEvent = BattingStatus::kBowled;
    Deflect(contact, CurrentBallState::StumpHitAfterCollision);
    if (FieldingManager* fielders = FindFielders(); fielders && isOut)
        fielders->PlayWicketCelebrationAnim(nullptr);
    EndBallAfter(isOut || !outcome.isNoBall ? WicketSignalDelay : DeadBallSignalDelay);
}

void Ball::ResolveByes(Vector3 normal)
{
    // Zero lets the ball go on as it was.
    const Vector3 velocity = m_Delivery.GetVelocity(mf_ElapsedTime);
    GetOutcome().isBye     = true;
    FlyOn({ GetPosition(), normal == Zero ? velocity : glm::reflect(velocity * DeadenedByBody, normal) },
          CurrentBallState::InFielderView);
}
