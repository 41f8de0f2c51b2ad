#pragma once

#include "engine/ui/PointerListeners.h"
#include "engine/ui/UiRect.h"

#include <functional>

// Stands beside a control and decides when a press acts: at once, after a movement, or never.
class PressDelay
{
public:
    virtual ~PressDelay()                             = default;
    virtual void OnPressed(std::function<void()> act) = 0;
};

// Something that a player presses. Mouse, finger, keys and gamepad end in the same call.
class Control : public Component, public PressListener, public ClickListener
{
public:
    bool GetIsInteractable() const { return m_IsInteractable; }
    void SetIsInteractable(bool isInteractable);

    // Interactable, and no group above forbids it.
    bool GetTakesInput() const;

    UiRect& GetRect() const { return UiRect::Of(GetGameObject()); }

    // A click, Enter, or the gamepad's A. Nothing happens while it takes no input.
    void Press();

    // An arrow key or the stick while this has the focus. True if it means something here; else the focus moves.
    virtual bool Steer(Vector2 /*direction*/) { return false; }

    // Typing: Enter and Space are its own.
    virtual bool GetReadsKeys() const { return false; }

    // While this has the focus, every frame.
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
    bool m_FadesWhenOff   = true;  // unless its own look says why it can't be pressed

    float m_SunkPart = 0;
};
