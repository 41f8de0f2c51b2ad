#pragma once

#include "engine/ui/PointerListeners.h"
#include "engine/ui/UiRect.h"

#include <functional>

// A component beside a control that can delay or prevent its action when it is pressed.
class PressDelay
{
public:
    virtual ~PressDelay()                             = default;
    virtual void OnPressed(std::function<void()> act) = 0;
};

// Base class of everything that players press. Mouse, fingers, keys and gamepad all call Press.
class Control : public Component, public PressListener, public ClickListener
{
public:
    bool GetIsInteractable() const { return m_IsInteractable; }
    void SetIsInteractable(bool isInteractable);

    // True if it is interactable, and no OpacityGroup above it prevents input.
    bool GetTakesInput() const;

    // True if a touch at its centre would press it: no window, advert or transition lies above it.
    bool GetIsInSight() const;

    UiRect& GetRect() const { return UiRect::Of(GetGameObject()); }

    // For what must be pressed at the right moment: acts when a finger or the mouse comes down, as keys do, not when it is lifted.
    void SetActsAtOnce(bool actsAtOnce) { m_ActsAtOnce = actsAtOnce; }

    // What the ring of the focus surrounds.
    virtual UiRect& GetRingRect() const { return GetRect(); }

    // For clicks, Enter, and A on a gamepad. Does nothing while it takes no input.
    void Press();

    // Called for arrow keys and the stick while it has the focus. Return true if it uses the direction; otherwise the focus
    // moves.
    virtual bool Steer(Vector2 /*direction*/) { return false; }

    // True for controls for typing, which use Enter and Space themselves.
    virtual bool GetReadsKeys() const { return false; }

    // Called every frame while it has the focus.
    virtual void OnFocusedFrame() {}
    virtual void OnFocusChanged(bool /*isFocused*/) {}

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnClick(const PointerEvent& event) override;

protected:
    virtual void OnPressed() {}

    void OnEnable() override;
    void OnDisable() override;

private:
    REFLECTED(Control);

    void ShowPressed(bool isPressed);
    void Sink(float part);

    bool m_IsInteractable = true;
    bool m_FadesWhenOff   = true;  // false if its own look shows why it can't be pressed

    bool m_ActsAtOnce = false;
    bool m_HasActed   = false;  // since the pointer came down

    float m_SunkPart = 0;
};
