#include "match/cast/HeadLooakAtIk.h"

#include "engine/animation/Animator.h"
#include "engine/animation/LookAt.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/gameplay/GamePlayController.h"

REFLECT(HeadLooakAtIk)
{
    FIELD(m_IsBatsman);
}

void HeadLooakAtIk::OnCreate()
{
    if (Animator* animator = GetComponent<Animator>())
        animator->onPosed.Add(this, &HeadLooakAtIk::TurnHead);
}

void HeadLooakAtIk::OnStep()
{
    constexpr float TurnSeconds = 0.3f, NearestMetres = 1.2f;  // a ball nearer than this would turn the head too fast

    const GamePlayController* play = GamePlayController::Instance();
    const Ball*               ball = play ? play->GetBallController() : nullptr;
    if (!ball)
        return;
    if (!m_Head)
    {
        m_Neck = GetGameObject().FindBelow("Neck_J");
        m_Head = GetGameObject().FindBelow("Head_J");
    }

    const bool isInPlay = ball->GetIsBallReleased() && !(m_IsBatsman && ball->GetCurrentShotIndex() >= 0);
    const bool isWatching =
        isInPlay && m_Head && glm::distance(ball->GetPosition(), m_Head.Get()->GetTransform().GetPosition()) > NearestMetres;
    if (isWatching)
        m_Target = ball->GetPosition();
    m_Weight = Clamp01(m_Weight + (isWatching ? 1 : -1) * Clock::Get().GetStepSeconds() / TurnSeconds);
}

void HeadLooakAtIk::TurnHead()
{
    // The eyes don't move, so the head turns further in their place.
    constexpr LookWeights Batsman{ .body = 0, .head = 0.5f, .clamp = 0.7f },
        Others{ .body = 0.25f, .head = 0.75f, .clamp = 0.7f };
    if (m_Weight <= 0 || !m_Head || !m_Neck)
        return;

    // The head doesn't follow a ball behind the player: it would flip from one shoulder to the other.
    Transform&  head    = m_Head.Get()->GetTransform();
    const float ahead   = glm::dot(glm::normalize(m_Target - head.GetPosition()), head.GetForward());
    LookWeights weights = m_IsBatsman ? Batsman : Others;
    weights.overall     = glm::smoothstep(0.0f, 1.0f, m_Weight) * Clamp01(2 * (ahead + 0.8f));
    LookAt(m_Neck.Get()->GetTransform(), head, {}, m_Target, weights);
}
