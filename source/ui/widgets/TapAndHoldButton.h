#pragma once

#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "engine/ui/Control.h"

#include <functional>

// Distinguishes a long press from a tap and a double tap. The Button on the same object then only gets taps. Works with keys
// and a gamepad too.
class TapAndHoldButton : public Component, public PressListener, public PressDelay
{
    REFLECTED(TapAndHoldButton);

public:
    std::function<void()>      onTapandHoldClick;
    std::function<void(float)> onTapandHoldClickUpdate;  // the progress of the hold; 0 when it ends
    std::function<void()>      onDoubleTapClick;

    bool isInteractable       = true;
    bool isSingleClickAllowed = true;
    bool isLongClickAllowed   = true;

    void Reset();                                                                    // cancels a press
    bool GetIsFilling() const { return m_PointerDownTimer > 0 && !m_IsTapAndHold; }  // a hold has begun, and isn't complete

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnPressed(std::function<void()> act) override;

protected:
    void OnEnable() override { Reset(); }  // its screen may have been closed during a press
    void OnFrame() override;

private:
    void Hold(float seconds);
    void WatchKeys(float seconds);

    float                 m_RequiredHoldTime     = 0.5f;
    float                 m_MinCoolDownHoldTimer = 0.2f;  // seconds before a press can become a hold
    float                 m_MinDragThreshold     = 40;    // pixels: if the finger moves farther, it scrolls
    bool                  m_IsPointerDown        = false;
    bool                  m_IsNewPress           = false;
    bool                  m_IsTapAndHold         = false;  // the hold is complete
    bool                  m_WasHeld              = false;  // the last press was a hold, so it isn't a tap
    float                 m_CoolDownTimer        = 0;
    float                 m_PointerDownTimer     = 0;
    int                   m_TapCount             = 0;
    float                 m_TapCountTimer        = 0;
    Vector2               m_MouseStartPos{ 0, 0 };
    std::function<void()> m_KeyTap;  // set while a key or the gamepad's button is pressed
};
