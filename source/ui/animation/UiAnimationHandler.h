#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/ui/Control.h"
#include "ui/animation/UiAnimationManager.h"

// Stands on a button: a press first plays an animation, and takes effect when that is over. Meanwhile no other control with
// such an animation can be pressed. Add a ColorBlinker to let the button also blink.
class UiAnimationHandler : public Component, public PressDelay
{
    REFLECTED(UiAnimationHandler);

public:
    void OnPressed(std::function<void()> act) override;

protected:
    void OnDisable() override;

    virtual GameObject& GetElement() const { return GetGameObject(); }

private:
    void Act();

    UiAnimationManager::AnimationType m_AnimationType = UiAnimationManager::AnimationType::ZoomInOut;
    std::string                       m_ImageName;
    float                             m_Offset = 1.1f;
    float                             m_Time   = 0.08f;
    float                             m_Delay  = 0;

    std::function<void()> m_Act;  // the effect of the press
    TweenId               m_Movement = {};

    static inline Handle<UiAnimationHandler> s_LastPressed;
};

// The same for a toggle. There is no animation for switching it off.
class UiAnimationHandlerToggle : public UiAnimationHandler
{
    REFLECTED(UiAnimationHandlerToggle);

public:
    void OnPressed(std::function<void()> act) override;
};

// Animates only a part of the button.
class UiAnimationChildHandler : public UiAnimationHandler
{
    REFLECTED(UiAnimationChildHandler);

protected:
    GameObject& GetElement() const override;

private:
    Handle<GameObject> m_Child;
};
