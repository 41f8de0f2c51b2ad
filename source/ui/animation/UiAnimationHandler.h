#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/ui/Control.h"
#include "ui/animation/UiAnimationManager.h"

// Beside a button: a press moves it first, and acts when the movement is over. Until then no other control with such a
// movement takes a press. What moves may also flash: give it a ColorBlinker.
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

    std::function<void()> m_Act;  // what the press will do
    TweenId               m_Movement = {};

    static inline Handle<UiAnimationHandler> s_LastPressed;
};

// The same beside a toggle. Turning it off needs no ceremony.
class UiAnimationHandlerToggle : public UiAnimationHandler
{
    REFLECTED(UiAnimationHandlerToggle);

public:
    void OnPressed(std::function<void()> act) override;
};

// Moves only a part of the button.
class UiAnimationChildHandler : public UiAnimationHandler
{
    REFLECTED(UiAnimationChildHandler);

protected:
    GameObject& GetElement() const override;

private:
    Handle<GameObject> m_Child;
};
