#include "match/ball/Ball.h"

#include "engine/drawing/MeshRenderer.h"
#include "engine/physics/Body.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/BallThrow.h"
#include "match/ball/Stumps.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/ReturnChoice.h"
#include "match/fielding/StumpsGuard.h"
#include "match/gameplay/GamePlayController.h"

namespace
{
constexpr Vector3 KeeperStumps{ 0, 0.2f, StumpsZ }, BowlerStumps{ 0, 0.2f, -StumpsZ };
constexpr Vector3 KeeperHands{ 0, 0.96f, StumpsZ + 0.72f }, BowlerHands{ 0, 0.96f, -StumpsZ - 0.72f };

constexpr float   CelebrationSpeed = 30;  // metres per second
constexpr Vector3 ThrowSpin{ 17, 0, 0 };

bool GetIsAimedAtStumps(ThrowType type)
{
    return type == ThrowType::kDirectThrowAtKeeperStump || type == ThrowType::kDirectThrowAtBowlerStump;
}

StumpsGuard* GetGuard(bool isAtKeepersEnd)
{
    const GamePlayController* play     = GamePlayController::Instance();
    const FieldingManager*    fielders = play ? play->GetFieldingManager() : nullptr;
    return fielders ? fielders->GetGuard(isAtKeepersEnd) : nullptr;
}

std::optional<Vector3> FindHands(bool isAtKeepersEnd)
{
    const StumpsGuard* guard = GetGuard(isAtKeepersEnd);
    return guard && guard->GetIsReadyForThrow() ? std::optional(guard->GetTargetPositionForBallCollect()) : std::nullopt;
}

Vector3 GetTarget(ThrowType type)
{
    const bool isAtKeepersEnd = GetIsAtKeepersEnd(type);
    if (GetIsAimedAtStumps(type))
        return isAtKeepersEnd ? KeeperStumps : BowlerStumps;
    return FindHands(isAtKeepersEnd).value_or(isAtKeepersEnd ? KeeperHands : BowlerHands);
}
}

BallThrowInfo Ball::GetBestThrowInfoFromFielder(Vector3 initialposition, std::span<const Vector3> bystanders) const
{
    return ChooseThrow(initialposition, { KeeperStumps, BowlerStumps, FindHands(false), FindHands(true),
                                          FieldingManager::GetIsDirectHitWorthIt(), bystanders });
}

Routine Ball::ThrowBallTowardsWicket(Vector3 startPosition, ThrowType throwType, bool isFlat)
{
    const BallThrow way(startPosition, GetTarget(throwType), throwType, isFlat);
    m_ThrowType = throwType;
    ShowTrailRenderer(true);
    if (StumpsGuard* guard = GetGuard(GetIsAtKeepersEnd(throwType)); guard && !GetIsAimedAtStumps(throwType))
        guard->ExpectThrow(way.GetSeconds());
    co_await Fly(way);
    if (m_CurrentBallState != CurrentBallState::FielderThrow)
        co_return;

    StumpsGuard* guard = GetGuard(GetIsAtKeepersEnd(throwType));
    if (GetIsAimedAtStumps(throwType))
    {
        FlyOn({ GetPosition() }, CurrentBallState::PostFielderThrow);
        if (guard)
            guard->OnStumpingEvent();
        co_return;
    }
    OnBallPickUpByFielder(GetIsAtKeepersEnd(throwType));
    if (guard)
        guard->TakeThrow();
}

Routine Ball::LobBack(Vector3 startPosition, bool isToKeeper)
{
    const ThrowType type = isToKeeper ? ThrowType::kDirectThrowAtKeeperHands : ThrowType::kDirectThrowAtBowlerHands;
    const BallThrow way(startPosition, GetTarget(type), type, false);
    if (StumpsGuard* guard = GetGuard(isToKeeper))
        guard->ExpectThrow(way.GetSeconds());
    co_await Fly(way);
    if (m_CurrentBallState != CurrentBallState::FielderThrow)
        co_return;
    OnBallPickUpByFielder(isToKeeper);
    if (StumpsGuard* guard = GetGuard(isToKeeper))
        guard->TakeLob();
}

Routine Ball::Fly(BallThrow way)
{
    m_CurrentBallState = CurrentBallState::FielderThrow;
    m_Spin             = ThrowSpin;
    Show(way.GetPlace(0));
    for (float seconds = 0; seconds < way.GetSeconds();)
    {
        co_await NextPass();
        if (m_CurrentBallState != CurrentBallState::FielderThrow)
            co_return;
        const float step = Clock::Get().GetStepSeconds();
        seconds += step;
        Turn(step);
        if (Body* body = m_RigidBody.Get())
            body->MoveTo(way.GetPlace(seconds));
    }
    co_await NextPass();  // it may still touch something on its last metres
}

void Ball::OnBallPickUpByFielder(bool bIskeeper)
{
    m_CurrentBallState = bIskeeper ? CurrentBallState::KeeperEdge : CurrentBallState::InFielderHandsVicinity;
    DisableRigidBodyComponent(true);
    ShowTrailRenderer(false);
}

void Ball::EnableRigidBodyComponentForDropCatch()
{
    Show(GetPosition());
    FlyOn({ GetPosition() }, CurrentBallState::InFielderView);
}

void Ball::OnCelebrationJumpAnim(Vector3 initialPosition)
{
    ShowTrailRenderer(false);
    Show(initialPosition);
    FlyOn({ initialPosition, Up * CelebrationSpeed }, CurrentBallState::PostFielderThrow);
}

void Ball::Show(Vector3 place)
{
    if (MeshRenderer* renderer = m_Renderer.Get())
        renderer->SetEnabled(true);
    if (Body* body = m_RigidBody.Get())
        body->Place(place);
}

Routine Ball::MoveOverSecondsToObject(Handle<GameObject> catcher, Handle<GameObject> moveToObject, float seconds)
{
    // Just before the hand a half volley still touches the ground, or it would look like a catch.
    const SimulatedBallData* bounce       = m_Path.GetFirstBounce();
    const float              toBounce     = bounce ? bounce->time - m_TotalTime : 0;
    const bool               isHalfVolley = toBounce > 0 && toBounce < seconds;
    const float              touches      = isHalfVolley ? toBounce / seconds : 0;
    const Vector3            start        = GetPosition();
    const Vector3            ground       = isHalfVolley ? Vector3(bounce->pos) : start;

    m_CurrentBallState = CurrentBallState::InFielderHandsVicinity;
    for (float part = seconds < 0 ? 1.0f : 0.0f; moveToObject;)
    {
        const Vector3 hand = moveToObject.Get()->GetTransform().GetPosition();
        if (Body* body = m_RigidBody.Get())
            body->MoveTo(part < touches ? glm::mix(start, ground, part / touches)
                                        : glm::mix(ground, hand, (std::min(part, 1.0f) - touches) / (1 - touches)));
        if (part >= 1)
            break;
        co_await NextPass();
        part = seconds > 0 ? part + Clock::Get().GetStepSeconds() / seconds : 1;
    }
    ShowTrailRenderer(false);
    if (GameObject* fielder = catcher.Get())
        fielder->Send("catchTheBall");
}
