/*
 * Holds back the effect of a press in m_Act, starts the animation and runs the effect from its end
 * callback. All instances share s_LastPressed, which locks out other presses meanwhile. The
 * derived classes change just when the animation is skipped and which object it moves.
 */
#include "ui/animation/UiAnimationHandler.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Toggle.h"
#include "ui/animation/Blinkers.h"

REFLECT(UiAnimationHandler)
{
    FIELD(m_AnimationType);
    FIELD(m_ImageName);
    FIELD(m_Offset);
    FIELD(m_Time);
    FIELD(m_Delay);
}

REFLECT(UiAnimationHandlerToggle)
{
    Base<UiAnimationHandler>();
}

REFLECT(UiAnimationChildHandler)
{
    Base<UiAnimationHandler>();
    FIELD(m_Child);
}

void UiAnimationHandler::OnPressed(std::function<void()> act)
{
    constexpr float FlashDelaySeconds = 0.05f;

    // The lock depends on the tween being alive, not on the handle alone. A press during that time
    // is dropped, not queued.
    const UiAnimationHandler* last = s_LastPressed.Get();
    if (last && Tweens::Get().GetIsAlive(last->m_Movement))
        return;
    s_LastPressed = this;

    m_Act               = std::move(act);
    GameObject& element = GetElement();
    if (ColorBlinker* flash = element.Get<ColorBlinker>())
        flash->Blink(FlashDelaySeconds, m_Time, 1);
    m_Movement = UiAnimationManager::PlayAnimation(
        element,
        { .type = m_AnimationType, .imageName = m_ImageName, .offset = m_Offset, .seconds = m_Time, .delaySeconds = m_Delay },
        [this] { Act(); });
}

void UiAnimationHandler::Act()
{
    s_LastPressed = nullptr;
    // m_Act is emptied before the call, so the effect can't run twice, even if it disables this
    // object.
    if (const auto act = std::exchange(m_Act, {}))
        act();
}

// If the screen is closed before the animation ends, the press has no effect.
void UiAnimationHandler::OnDisable()
{
    // This must come before Finish, whose end callback calls Act: with m_Act empty, that just
    // releases the lock.
    m_Act = nullptr;
    Tweens::Get().Finish(m_Movement);
}

void UiAnimationHandlerToggle::OnPressed(std::function<void()> act)
{
    // A toggle that is already on acts immediately, without animation or lock.
    if (const Toggle* toggle = GetComponent<Toggle>(); toggle && toggle->GetIsOn())
        act();
    else
        UiAnimationHandler::OnPressed(std::move(act));
}

GameObject& UiAnimationChildHandler::GetElement() const
{
    GameObject* child = m_Child.Get();
    return child ? *child : GetGameObject();
}
