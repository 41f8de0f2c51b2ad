/*
 * Takes a ball that reaches a fielder's hands through to its return. catchTheBall either lets it
 * fall or puts it in his hand, and a claimed catch starts no return. ThrowIn waits for the clip of
 * the take, asks whether a throw is of use, picks a wicket, turns and starts a throwing clip; that
 * clip's event, guarded by m_IsThrowing, lets the ball go. If no throw is of use, Keep holds the
 * ball and calls for the umpire's signal.
 */
#include "match/fielding/FielderControllerBase.h"
#include "core/defines/Constants.h"
#include "core/util/MathUtilities.h"
#include "data/tables/PlayerDetails.h"
#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/cast/ShirtName.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/ReturnChoice.h"
#include "match/fielding/StumpsGuard.h"
#include "match/gameplay/GamePlayController.h"

void FielderControllerBase::SetFielderAttributes(const PlayerDetails& details)
{
    if (m_FielderStats.ID == details.ID)
        return;
    m_FielderStats = { details.ID, details.Name, details.JerseyNo, details.FieldingRating };
    if (ShirtName* shirt = GetGameObject().GetBelow<ShirtName>())
        shirt->Write(details.Name, details.JerseyNo);
}

void FielderControllerBase::catchTheBall()
{
    Ball*            ball    = GetBall();
    FieldingManager* manager = GetManager();
    if (mb_BallCaught || !ball)
        return;
    if (m_Gathering.isCatch && !GetIsHeld(m_Gathering, m_FielderStats.rating, m_Randomiser))
    {
        // mb_BallCaught stays false after a drop, so he may still take the ball later.
        m_HasDropped = true;
        return ball->EnableRigidBodyComponentForDropCatch();
    }

    ball->OnBallPickUpByFielder(GetCatch() == BattingStatus::kOutEdge);
    SetHandsBallObjectActive(m_Gathering.take.hand);
    if (manager)
        manager->OnBallCollection();
    // Without a manager, without a catch or after a refused claim, play goes on.
    if (!manager || !m_Gathering.isCatch || !manager->ClaimCatch(*this, GetCatch()))
        Begin(Return());
}

void FielderControllerBase::SetHandsBallObjectActive(HandType type)
{
    if (!std::exchange(mb_BallCaught, true))
        ShowBall(type);
}

void FielderControllerBase::ShowBall(HandType type)
{
    const GameObject* hand = (type == HandType::kLeft ? m_LeftHandBallObject : m_RightHandBallObject).Get();
    if (MeshRenderer* ball = hand ? hand->Get<MeshRenderer>() : nullptr)
        ball->SetEnabled(true);
}

void FielderControllerBase::HideBall()
{
    for (const auto& hand : { m_LeftHandBallObject, m_RightHandBallObject })
        if (MeshRenderer* ball = hand ? hand.Get()->Get<MeshRenderer>() : nullptr)
            ball->SetEnabled(false);
}

Vector3 FielderControllerBase::GetBallInHandPosition() const
{
    const GameObject*   left   = m_LeftHandBallObject.Get();
    const MeshRenderer* ball   = left ? left->Get<MeshRenderer>() : nullptr;
    const GameObject*   holder = ball && ball->GetIsEnabled() ? left : m_RightHandBallObject.Get();
    return holder ? holder->GetTransform().GetPosition() : GetBody().GetPosition() + Up;
}

// He comes up, turns to a wicket and throws, unless nobody would gain by it.
Routine FielderControllerBase::ThrowIn()
{
    constexpr float InHurry = 0.6f, InPeace = 0.8f;  // of the clip in which he took it
    constexpr float DeepThrow = 60.8f;               // metres from the middle

    // In a clip of 2 seconds he goes on after 1.2 while the batsmen run, and after 1.6 otherwise.
    co_await WaitForClip(FieldingManager::GetAreBatsmenRunning() ? InHurry : InPeace);

    // This is read only now, since the take may have moved him.
    const Vector3          place   = GetBody().GetPosition();
    const Ball*            ball    = GetBall();
    const FieldingManager* manager = GetManager();
    if (!ball || !manager || !GetIsThrown(place, FieldingManager::GetAreBatsmenRunning(), m_Randomiser))
    {
        co_await Keep();
        co_return;
    }
    m_ThrowType = ball->GetBestThrowInfoFromFielder(GetBallInHandPosition()).throwType;
    // Distance, rating and luck can change the choice only if a guard stands ready at that end;
    // otherwise the ball's own choice stands.
    if (const StumpsGuard* guard = manager->GetGuard(GetIsAtKeepersEnd(m_ThrowType)); guard && guard->GetIsReadyForThrow())
        m_ThrowType = GetThrowWithinReach(m_ThrowType, place, m_FielderStats.rating, Random::Play().Part());
    // Positive z is the keeper's end. He turns to within about a degree of the wicket before the
    // clip may start.
    co_await DoSmoothRotate({ 0, 0, GetIsAtKeepersEnd(m_ThrowType) ? StumpsZ : -StumpsZ });
    m_IsThrowing = true;
    PlayThrow(glm::length(place) > DeepThrow);
}

void FielderControllerBase::PlayThrow(bool isDeep)
{
    constexpr std::array Deep{ "TriggerThrow", "TriggerThrowFromBoundary" };
    constexpr std::array Near{ "TriggerThrowInnerCircle", "TriggerThrowFromInnerCircle", "TriggerSideThrow" };

    // The take's clip may have been mirrored, and the throw's must not inherit that.
    if (Animator* animator = m_AnimatorController.Get())
    {
        animator->SetBool("MirrorAnimation", false);
        animator->SetFloat("ThrowSpeedMultiplier", isDeep ? 1.5f : 1.2f);
    }
    PlayTrigger(isDeep ? MathUtilities::getRandomFromList(m_Randomiser, Deep)
                       : MathUtilities::getRandomFromList(m_Randomiser, Near));
}

// The clip of a throw tells when.
void FielderControllerBase::OnAnimationFinishedWithParam(int)
{
    // Clearing the flag as it is read lets one throw release the ball once, and events of other
    // clips do nothing.
    if (std::exchange(m_IsThrowing, false))
        LetGo();
}

void FielderControllerBase::LetGo()
{
    // The place comes before HideBall, which would make a ball in the left hand count as one in
    // the right.
    const Vector3 hand = GetBallInHandPosition();
    HideBall();
    // The ball owns the routine, so stopping the fielder's task leaves it flying.
    if (Ball* ball = GetBall())
        Scheduler::Get().Start(ball->ThrowBallTowardsWicket(hand, m_ThrowType),
                               { .segment = Segment::FixedStep, .layer = Defines::GAMEPLAY, .owner = &ball->GetGameObject() });
}

Routine FielderControllerBase::Keep()
{
    constexpr float SignalDelay = 1.5f;

    // Nothing is urgent here, so the rest of the take's clip is played out.
    co_await WaitForClip(1);
    PlayTrigger("TriggerBallRubb");
    if (GamePlayController* play = GamePlayController::Instance())
        play->ShowUmpireSignalOnBallCollection(SignalDelay, false);
}
