#include "match/ball/Ball.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchTerms.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Body.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"
#include "match/ball/BallLaws.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/ReplayData.h"
#include "match/umpiring/Review.h"

namespace
{
constexpr float BoundarySignalDelay = 1.5f;  // seconds
constexpr float FieldingTimeScale   = 0.85f;
constexpr float PastBatsman         = 0.5f;  // metres: slow motion ends when the ball is so far past the striker

// Reviews see this much of the ball's way, in metres before and behind the striker.
constexpr float       RecordedBefore = 3, RecordedBehind = 1.5f;
constexpr std::size_t MostSamples = 120;

void EndSlowMotion()
{
    if (GamePlayController::Instance())
        GameSpeed::Get().SetTimeScale(FieldingTimeScale);
}
}

void Ball::OnStep()
{
    if (!mb_IsBallReleased)
        return;
    RecordDRSObjectsData();
    switch (m_CurrentBallState)
    {
    case CurrentBallState::InBowlerView:
    case CurrentBallState::PostBounce: return FlyToBatsman();
    case CurrentBallState::InFielderView:
    case CurrentBallState::PostFielderThrow:
    case CurrentBallState::StumpHitAfterCollision: return FlyFromBat();
    default: return;  // a fielder has the ball, or a routine moves it
    }
}

void Ball::FlyToBatsman()
{
    // The contacts of the last step are handled by now. Those of this step come after the ball has passed.
    if (!m_Contacts.hasPassed && m_Contacts.GetIsUntouched() && GetPosition().z > StumpsZ)
        PassStumps();
    if (GetPosition().z > GetStrikerPosition().z + PastBatsman && !std::exchange(m_IsPastBatsman, true))
        EndSlowMotion();

    const float step = Clock::Get().GetStepSeconds();
    mf_ElapsedTime += step;
    if (!m_Contacts.hasHitGround && mf_ElapsedTime >= m_Delivery.GetSecondsToPitch())
    {
        m_Contacts.hasHitGround = true;
        m_CurrentBallState      = CurrentBallState::PostBounce;
        m_Spin                  = m_Delivery.spinOffPitch;
        MatchEvents::Get().onBallPitched.Call(m_Delivery.pitchPoint);
    }
    Turn(step);
    if (Body* body = m_RigidBody.Get())
        body->MoveTo(m_Delivery.GetPlace(mf_ElapsedTime));
}

void Ball::PassStumps()
{
    m_Contacts.hasPassed     = true;
    GamePlayController* play = GamePlayController::Instance();
    if (!play)
        ApplyPass(DecidePass());
    else if (play->GetDrivers().resolvesBall)
        play->GetRecorder().Commit(DecidePass());
}

BallPassed Ball::DecidePass()
{
    const GamePlayController* play     = GamePlayController::Instance();
    const bool                isTest   = play && play->GetTerms().GetIsTest();
    const bool                isOnline = play && play->GetTerms().GetIsOnline();

    // A bouncer over the batsman's head is a wide too; Tests are more generous.
    const bool isOutOfReach = GetIsWide(m_PredictedPositionAtStumps.x, GetStrikerPosition().x, m_StrikerHand, isTest) ||
                              (!isTest && m_BallHeightAtBatsman == BallHeightAtBatsman::AboveHead);
    const bool isWide = isOutOfReach && !GetOutcome().isNoBall;
    // Online the bowler doesn't stop to hold his head: the opponent would have to wait for it.
    const bool isNearMiss      = !isWide && !isOnline && GetIsCloseToStumps(m_PredictedPositionAtStumps);
    const bool isCatchPossible = !isWide && !GetOutcome().isNoBall;
    return { isWide, isNearMiss, GetIsStrokeOffered(), isCatchPossible && GetIsCloseToBat() };
}

// Closely enough for an appeal. Without reviews the umpire would turn it down, so nobody waits for that.
bool Ball::GetIsCloseToBat() const
{
    constexpr float CloseMetres = 0.095f;  // 6 cm between bat and ball

    const GamePlayController* play    = GamePlayController::Instance();
    const auto&               samples = m_SnickoRecordingData.samples;
    return play && GetHasReviews(*play) && GetIsStrokeOffered() && !samples.empty() &&
           std::ranges::min(samples, {}, &SnickoRecordingData::Sample::toBat).toBat < CloseMetres;
}

void Ball::ApplyPass(const BallPassed& passed)
{
    GetOutcome().isWideBall      = passed.isWide;
    GetOutcome().isCloseToStumps = passed.isCloseToStumps;
    GetOutcome().isCloseToBat    = passed.isCloseToBat;
    MatchEvents::Get().onBallPassed.Call(passed);
}

void Ball::RecordDRSObjectsData()
{
    const GameObject* striker  = m_Striker.Get();
    const Animator*   animator = striker ? striker->Get<Animator>() : nullptr;
    const float       behind   = GetPosition().z - GetStrikerPosition().z;
    auto&             samples  = m_SnickoRecordingData.samples;
    if (!animator || behind < -RecordedBefore || behind > RecordedBehind || samples.size() == MostSamples ||
        (!samples.empty() && samples.back().hasHitPad) || m_ThrowType != ThrowType::kNone)
        return;

    if (samples.empty())
        m_SnickoRecordingData.timeElapsed = Clock::Get().GetStepSeconds();
    const Transform&          place   = striker->GetTransform();
    const GamePlayController* play    = GamePlayController::Instance();
    const BatsmanController*  batsmen = play ? play->GetBatsmanController() : nullptr;
    samples.push_back({ GetPosition(),
                        GetTransform().GetRotation(),
                        m_Contacts.hasHitBat,
                        m_Contacts.hasHitPad,
                        batsmen ? batsmen->GetDistanceToBat(GetPosition()) : 0,
                        { place.GetPosition(), place.GetRotation(), animator->GetStateHash(), animator->GetStatePart() } });
}

void Ball::ShowForReview(Vector3 position, Quaternion rotation)
{
    m_CurrentBallState = CurrentBallState::InFielderHandsVicinity;
    ShowTrailRenderer(false);
    Show(position);
    GetTransform().SetPose(position, rotation);
}

void Ball::Turn(float step)
{
    if (const float speed = glm::length(m_Spin); speed > 0)
        GetTransform().SetRotation(glm::angleAxis(speed * step, m_Spin / speed) * GetTransform().GetRotation());
}

void Ball::FlyOn(const Launch& launch, CurrentBallState state)
{
    m_Path.Predict(launch.place, launch.velocity, { .isLively = launch.isLively });
    m_CurrentBallState      = state;
    m_Force                 = glm::length(launch.velocity);
    m_IsBoundaryDecided     = false;
    m_SecondsToBoundaryCall = m_Path.GetSecondsToBoundaryCall();
    m_TotalTime             = launch.seconds;
    if (Body* body = m_RigidBody.Get())
        body->MoveTo(m_Path.GetAt(m_TotalTime).pos);
    if (GamePlayController* play = GamePlayController::Instance(); play && state == CurrentBallState::InFielderView)
        play->OnBallPlayed();
}

void Ball::Hit(Vector3 place, Vector3 velocity)
{
    mb_IsBallReleased    = true;
    m_Contacts.hasHitBat = true;
    GetOutcome().isHit   = true;
    Show(place);
    GetTransform().SetPosition(place);
    FlyOn({ place, velocity, true }, CurrentBallState::InFielderView);
}

void Ball::HitNet(Vector3 normal)
{
    constexpr float LeftOfSpeed = 0.1f;

    const Vector3 velocity = GetIsOnWayToBatsman() ? m_Delivery.GetVelocity(mf_ElapsedTime) : GetVelocityOfBallInFV();
    FlyOn({ GetPosition(), glm::reflect(velocity, normal) * LeftOfSpeed }, CurrentBallState::StumpHitAfterCollision);
}

void Ball::FlyFromBat()
{
    // Not at the contact itself: a replay applies that at the start of the next step, too late to change the step's length.
    if (!std::exchange(m_IsPastBatsman, true))
        EndSlowMotion();

    const float step = Clock::Get().GetStepSeconds();
    m_TotalTime += step;
    Turn(step);
    if (Body* body = m_RigidBody.Get())
        body->MoveTo(m_Path.GetAt(m_TotalTime).pos);
    if (m_CurrentBallState == CurrentBallState::InFielderView && !m_IsBoundaryDecided && m_TotalTime >= m_SecondsToBoundaryCall)
        DecideBoundary();
}

void Ball::DecideBoundary()
{
    m_IsBoundaryDecided  = true;
    BallOutcome& outcome = GetOutcome();
    outcome.isBoundary   = true;
    outcome.runs         = m_Path.GetBoundaryRuns();
    MatchEvents::Get().onBoundary.Call(outcome.runs);
    if (GamePlayController* play = GamePlayController::Instance())
        play->ShowUmpireSignalOnBallCollection(BoundarySignalDelay, false);
}

bool Ball::GetIsLyingStill() const
{
    return !m_Path.GetIsEmpty() && m_TotalTime >= m_Path.GetPoints().back().time;
}

Vector3 Ball::GetVelocityOfBallInFV() const
{
    return m_Path.GetAt(m_TotalTime).vel;
}
