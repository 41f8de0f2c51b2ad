/*
 * Sorts presses into taps, double taps and holds. For a pointer, OnPointerDown starts a press,
 * OnFrame feeds it to Hold and OnPointerUp counts taps. The action of a tap comes through
 * OnPressed: after a hold it is dropped, and for a key it waits in m_KeyTap until WatchKeys sees
 * the release. Pointer and keys share the timers of Hold, and m_WasHeld tells the later steps that
 * the press is used up.
 */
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

bool GetIsKeyHeld()
{
    const Input& input = Input::Get();
    return input.GetIsHeld(Key::Enter) || input.GetIsHeld(Key::Space) || input.GetIsHeld(PadButton::A);
}
}

void TapAndHoldButton::Reset()
{
    // m_WasHeld isn't cleared here, because OnPressed may still have to drop the tap that follows
    // a hold.
    m_IsPointerDown = false;
    m_IsTapAndHold  = false;
    m_CoolDownTimer = 0;
    m_KeyTap        = {};
    if (std::exchange(m_PointerDownTimer, 0.0f) > 0 && onTapandHoldClickUpdate)
        onTapandHoldClickUpdate(0);
}

void TapAndHoldButton::OnPointerDown(const PointerEvent& event)
{
    if (!isInteractable)
        return;
    m_IsPointerDown = true;
    m_IsNewPress    = true;
    m_WasHeld       = false;
    m_MouseStartPos = event.position;
}

void TapAndHoldButton::OnPressed(std::function<void()> act)
{
    if (!isInteractable)
        return;
    // While the key is down, the press can still become a hold, so the action has to wait.
    if (GetIsKeyHeld())
    {
        m_WasHeld    = false;
        m_IsNewPress = true;
        m_KeyTap     = std::move(act);
    }
    else if (!std::exchange(m_WasHeld, false) && isSingleClickAllowed)
        act();
}

void TapAndHoldButton::OnPointerUp(const PointerEvent& /*event*/)
{
    if (!m_IsPointerDown || m_IsTapAndHold || !isSingleClickAllowed)
        return;
    // Each tap restarts the 0.3 seconds within which the next one must end.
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
    if (m_KeyTap)
        return WatchKeys(seconds);
    // Checked first, or a tap that ended during a slow frame would count as a hold.
    const Pointer& pointer = Input::Get().GetPointer();
    if (m_IsPointerDown && (!pointer.isHeld || glm::distance(pointer.position, m_MouseStartPos) > m_MinDragThreshold))
        Reset();
    if (m_IsPointerDown && isInteractable && !m_IsTapAndHold && isLongClickAllowed)
        Hold(seconds);

    if (m_TapCount > 0 && (m_TapCountTimer -= seconds) <= 0)
        m_TapCount = 0;
}

void TapAndHoldButton::WatchKeys(float seconds)
{
    if (GetIsKeyHeld())
    {
        if (isInteractable && isLongClickAllowed && !m_IsTapAndHold)
            Hold(seconds);
        return;
    }
    // Taken out before Reset, which empties m_KeyTap.
    const std::function<void()> tap = std::exchange(m_KeyTap, {});
    Reset();
    if (!m_WasHeld && isSingleClickAllowed)
        tap();
}

void TapAndHoldButton::Hold(float seconds)
{
    // This frame's time was before the press.
    if (std::exchange(m_IsNewPress, false))
        return;
    // With the defaults and frames of 0.25 seconds, the first frame is skipped, the second reports
    // 0.25 / 0.5 = 0.5, and the third reports 1 and completes the hold. The progress isn't capped:
    // frames of 0.3 end with 1.2.
    m_CoolDownTimer += seconds;
    if (m_CoolDownTimer <= m_MinCoolDownHoldTimer)
        return;
    m_PointerDownTimer += seconds;
    if (onTapandHoldClickUpdate)
        onTapandHoldClickUpdate(m_PointerDownTimer / m_RequiredHoldTime);
    if (m_PointerDownTimer < m_RequiredHoldTime)
        return;
    // Stays set until Reset, so one press completes one hold at most.
    m_IsTapAndHold = true;
    m_WasHeld      = true;
    if (onTapandHoldClick)
        onTapandHoldClick();
}
