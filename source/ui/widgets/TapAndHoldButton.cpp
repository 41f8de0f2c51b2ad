#include "ui/widgets/TapAndHoldButton.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"

REFLECT(TapAndHoldButton)
{
    FIELD(isInteractable);
    FIELD(isSingleClickAllowed);
    FIELD(isLongClickAllowed);
    FIELD(m_RequiredHoldTime);
    FIELD(m_MinCoolDownHoldTimer);
    FIELD(m_MinDragThreshold);
}

namespace
{
constexpr float DoubleTapSeconds = 0.3f;
}

void TapAndHoldButton::Reset()
{
    m_IsPointerDown    = false;
    m_IsTapAndHold     = false;
    m_CoolDownTimer    = 0;
    m_PointerDownTimer = 0;
    if (onTapandHoldClickUpdate)
        onTapandHoldClickUpdate(0);
}

void TapAndHoldButton::OnPointerDown(const PointerEvent& event)
{
    if (!isInteractable)
        return;
    m_IsPointerDown = true;
    m_MouseStartPos = event.position;
}

void TapAndHoldButton::OnPointerUp(const PointerEvent& /*event*/)
{
    if (!m_IsPointerDown || m_IsTapAndHold || !isSingleClickAllowed)
        return;
    m_TapCountTimer = DoubleTapSeconds;
    if (++m_TapCount < 2)
        return;
    m_TapCount      = 0;
    m_TapCountTimer = 0;
    if (onDoubleTapClick)
        onDoubleTapClick();
}

void TapAndHoldButton::OnFrame()
{
    const float seconds = Clock::Get().GetUnscaledFrameSeconds();
    if (m_IsPointerDown && isInteractable && !m_IsTapAndHold && isLongClickAllowed)
        Hold(seconds);

    if (m_TapCount > 0 && (m_TapCountTimer -= seconds) <= 0)
        m_TapCount = 0;

    const Pointer& pointer = Input::Get().GetPointer();
    if (m_IsPointerDown && (!pointer.isHeld || glm::distance(pointer.position, m_MouseStartPos) > m_MinDragThreshold))
        Reset();
}

void TapAndHoldButton::Hold(float seconds)
{
    m_CoolDownTimer += seconds;
    if (m_CoolDownTimer <= m_MinCoolDownHoldTimer)
        return;
    m_PointerDownTimer += seconds;
    if (onTapandHoldClickUpdate)
        onTapandHoldClickUpdate(m_PointerDownTimer / m_RequiredHoldTime);
    if (m_PointerDownTimer < m_RequiredHoldTime)
        return;
    m_IsTapAndHold = true;
    if (onTapandHoldClick)
        onTapandHoldClick();
}
