/*
 * Connects a screen's life with its animation. The back button is hidden when revealing starts,
 * fades in when it has ended and fades out as hiding starts. Hide itself leaves the object active,
 * and the end of the animation deactivates it. Each notice also calls a hook for the derived
 * screen, after the button is handled.
 */
#include "ui/framework/AnimatableState.h"

#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/OpacityGroup.h"
#include "ui/framework/AnimationFields.h"

REFLECT(Orvel::UI::AnimatableState)
{
    Base<Orvel::UI::State>();
    FIELD(IsLeftRightTransitionEnable);
    FIELD(m_IsBackButtonAnimatable);
    ANIMATION_FIELDS;
}

namespace Orvel::UI
{
namespace
{
constexpr float SlideSeconds          = 0.25f;
constexpr float BackButtonFadeSeconds = 0.25f;
}

void AnimatableState::SetTransitionLeftToRight()
{
    if (!IsLeftRightTransitionEnable)
        return;
    // For revealing, the type names the side where the screen starts, so MoveRight brings it in
    // from the right. For hiding, it names the side where it goes.
    revealAnimationType = AnimationType::MoveRight;
    hideAnimationType   = AnimationType::MoveLeft;
    revealEaseType = concealEaseType = Ease::InOutExpo;
    revealSpeed = hideSpeed = SlideSeconds;
    revealdelay = hideDelay = 0;
}

// The object is deactivated at the end of the animation.
void AnimatableState::Hide()
{
    ListenToBack(false);
    OnHide();
}

void AnimatableState::OnAnimationRevealStart()
{
    FadeBackButton(0, 0);
    OnRevealAnimationStart();
}

void AnimatableState::OnAnimationRevealEnd()
{
    FadeBackButton(1, BackButtonFadeSeconds);
    OnRevealAnimationFinish();
}

void AnimatableState::OnAnimationHideStart()
{
    FadeBackButton(0, BackButtonFadeSeconds);
    OnHideAnimationStart();
}

void AnimatableState::OnAnimationHideEnd()
{
    // The player may already have returned to this screen, which then stays active.
    const IUIStateMachine* machine = GetStateMachine();
    // Without a state machine the object is deactivated in any case.
    if (!machine || machine->CurrentState() != this)
        GetGameObject().SetActive(false);
    OnHideAnimationFinish();
}

void AnimatableState::FadeBackButton(float alpha, float seconds)
{
    Button* button = backBtn.Get();
    if (!button || !m_IsBackButtonAnimatable)
        return;

    // The button is its own tween group, so this stops an unfinished fade of the button but not
    // the animation of the screen.
    Tweens::Get().StopGroup(button);
    OpacityGroup& group = button->GetGameObject().GetOrAdd<OpacityGroup>();
    // Input follows the goal, not the current alpha: a button that is fading out can't be pressed
    // any more, though it is still visible.
    group.SetTakesInput(alpha > 0);
    if (seconds > 0)
        Tweens::Get().Start({ group, &OpacityGroup::GetAlpha, &OpacityGroup::SetAlpha, alpha, seconds, { .group = button } });
    else
        group.SetAlpha(alpha);
}
}
