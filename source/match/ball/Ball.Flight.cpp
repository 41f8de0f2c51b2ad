#include "match/ball/Ball.h"

#include "core/defines/Constants.h"
#include "engine/physics/Body.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/BallLaws.h"
#include "match/ball/Stumps.h"
#include "match/fielding/FieldingManager.h"
#include "match/gameplay/GamePlayController.h"
#include "user/manager/GameManager.h"

namespace
{
constexpr float BoundarySignalDelay = 1.5f;  // seconds
}

void Ball::OnStep()
{
    if (!mb_IsBallReleased)
        return;
    switch (m_CurrentBallState)
    {
    case CurrentBallState::InBowlerView:
    case CurrentBallState::PostBounce: return FlyToBatsman();
    case CurrentBallState::InFielderView:
    case CurrentBallState::PostFielderThrow:
    case CurrentBallState::StumpHitAfterCollision: return FlyFromBat();
    default: return;  // somebody has it, or a routine moves it
    }
}

void Ball::FlyToBatsman()
{
    // Contacts of the last step have been told; what happens in this one comes after it.
    if (!m_Contacts.hasPassed && m_Contacts.GetIsUntouched() && GetPosition().z > StumpsZ)
        PassStumps();

    const float step = Clock::Get().GetStepSeconds();
    mf_ElapsedTime += step;
    if (!m_Contacts.hasHitGround && mf_ElapsedTime >= m_Delivery.GetSecondsToPitch())
    {
        m_Contacts.hasHitGround = true;
        m_CurrentBallState      = CurrentBallState::PostBounce;
    }
    Turn(step);
    if (Body* body = m_RigidBody.Get())
        body->MoveTo(m_Delivery.GetPlace(mf_ElapsedTime));
}

void Ball::PassStumps()
{
    const GameManager* game    = GameManager::Instance();
    const bool         isTest  = game && game->GetMatchType() == Defines::MatchType::TEST_MATCH;
    BallOutcome&       outcome = GetOutcome();
    m_Contacts.hasPassed       = true;
    if (outcome.isNoBall)
        return;
    // A bouncer over the batsman's head is a wide too; Tests are more generous.
    outcome.isWideBall = GetIsWide(m_PredictedPositionAtStumps.x, GetStrikerPosition().x, m_StrikerHand, isTest) ||
                         (!isTest && m_BallHeightAtBatsman == BallHeightAtBatsman::AboveHead);
}

void Ball::Turn(float step)
{
    if (const float speed = glm::length(m_Spin); speed > 0)
        GetTransform().SetRotation(glm::angleAxis(speed * step, m_Spin / speed) * GetTransform().GetRotation());
}

void Ball::FlyOn(Vector3 velocity, bool isLively, CurrentBallState state)
{
    m_Path.Predict(GetPosition(), velocity, { .isLively = isLively });
    m_CurrentBallState  = state;
    m_Force             = glm::length(velocity);
    m_IsBoundaryDecided = false;
    // What is left of a step in which it met something belongs to the new way.
    m_TotalTime = m_StepLeft;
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
    FlyOn(velocity, true, CurrentBallState::InFielderView);
}

void Ball::FlyFromBat()
{
    const float step = Clock::Get().GetStepSeconds();
    m_TotalTime += step;
    Turn(step);
    if (Body* body = m_RigidBody.Get())
        body->MoveTo(m_Path.GetAt(m_TotalTime).pos);
    if (m_CurrentBallState == CurrentBallState::InFielderView && !m_IsBoundaryDecided)
        DecideBoundary();
}

void Ball::DecideBoundary()
{
    const SimulatedBallData* crossing = m_Path.GetBoundaryCrossing();
    if (!crossing || m_TotalTime < crossing->time)
        return;

    // A six is one when it comes down, and not before.
    const int                runs   = m_Path.GetBoundaryRuns();
    const SimulatedBallData* bounce = m_Path.GetFirstBounce();
    if (runs == 6 && m_TotalTime < (bounce ? *bounce : m_Path.GetPoints().back()).time)
        return;

    m_IsBoundaryDecided  = true;
    BallOutcome& outcome = GetOutcome();
    outcome.isBoundary   = true;
    outcome.runs         = runs;
    if (GamePlayController* play = GamePlayController::Instance())
        play->ShowUmpireSignalOnBallCollection(BoundarySignalDelay, false);
}

Vector3 Ball::GetVelocityOfBallInFV() const
{
    return m_Path.GetAt(m_TotalTime).vel;
}
