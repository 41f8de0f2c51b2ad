/*
 * Moves a single time value forwards to enter and backwards to leave, and derives opacity, scale
 * and position from it in each frame until it reaches its end.
 */
#include "ui/animation/Entrance.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UiRect.h"

REFLECT(Entrance)
{
    FIELD(m_FromOffset);
    FIELD(m_FromScale);
    FIELD(m_Seconds);
    FIELD(m_DelaySeconds);
    FIELD(m_Ease);
}

void Entrance::Enter()
{
    m_IsLeaving = false;
    // Negative time is the delay: Apply clamps it, so the object waits in its starting state.
    m_Elapsed   = -m_DelaySeconds;
    Apply();
}

void Entrance::Leave()
{
    m_IsLeaving = true;
    // Cuts off the overshoot of the last frame. With 0.3 seconds and a delay of 0.1, time runs
    // from 0.4 down to 0.
    m_Elapsed   = std::min(m_Elapsed, m_Seconds) + m_DelaySeconds;
}

void Entrance::OnFrame()
{
    if (GetIsDone())
        return;
    m_Elapsed += Clock::Get().GetUnscaledFrameSeconds() * (m_IsLeaving ? -1.0f : 1.0f);
    Apply();
}

void Entrance::Apply()
{
    const float left = 1 - ::Apply(m_Ease, std::clamp(m_Elapsed / m_Seconds, 0.0f, 1.0f));
    if (OpacityGroup* group = GetComponent<OpacityGroup>())
        group->SetAlpha(Clamp01(1 - left));
    GetTransform().SetLocalScale(Vector3(std::lerp(1.0f, m_FromScale, left)));
    if (m_FromOffset == Vector2(0, 0))
        return;
    UiRect& rect = UiRect::Of(GetGameObject());
    // Read once, before the first move, because later the position may contain an offset.
    if (!m_Home)
        m_Home = rect.GetPosition();
    rect.SetPosition(*m_Home + m_FromOffset * left);
}
