#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/ui/Control.h"

// Beside a button or toggle: a press moves it first, and acts when the movement is over. Until then no other button with
// such a movement takes a press. Turning a toggle off needs no ceremony.
class UiAnimationHandler : public Component, public PressDelay
{
    REFLECTED(UiAnimationHandler);

public:
    enum class AnimationType {
        ShowHide,      // an overlay is seen for a moment
        ZoomInOut,     // there and back
        ZoomOutHide,   // grows and fades; only for overlays
        ScaleYUpDown,  // there and back, upwards only
        ScaleYUp,
        MoveYHide,
    };

    void OnPressed(std::function<void()> act) override;

protected:
    void OnDisable() override;

private:
    GameObject& GetMoved() const;
    void        Reset();

    AnimationType      m_AnimationType = AnimationType::ZoomInOut;
    Handle<GameObject> m_Overlay;        // a child that is only seen meanwhile, and moves in place of the control
    float              m_Offset = 1.1f;  // how large, or how far up
    float              m_Time   = 0.08f;
    float              m_Delay  = 0;

    // Its look before it moved
    Vector3 m_OwnScale{ 1, 1, 1 };
    Vector2 m_OwnPlace{ 0, 0 };

    static inline Handle<UiAnimationHandler> s_Playing;
};
