/*
 * Shows and hides views by tweening their opacity together with position or scale. Both directions
 * first stop what is running for the view, set isAnimating, tell the view about the start and then
 * launch the tweens, which share the view's address as their group. One of these tweens carries
 * the end callback, which clears isAnimating and tells the view, and its id is returned. For a
 * custom animation, an idle tween stands in until the view reports its end.
 */
#include "ui/framework/AnimatableUIComponentController.h"

#include "engine/Attempt.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UiRect.h"
#include "ui/framework/Contract.h"

REFLECT_ENUM(AnimationType, Fade, Scale, MoveLeft, MoveRight, MoveTop, MoveBottom, Custom)

namespace
{
struct Movement
{
    AnimationType type;
    Ease          ease;
    float         seconds;
    float         delaySeconds;
};

Component& ToComponent(IAnimatable& view)
{
    // Each animated view must also be a Component: the cast to a reference throws std::bad_cast
    // otherwise.
    return dynamic_cast<Component&>(view);
}

OpacityGroup& GetGroup(IAnimatable& view)
{
    return ToComponent(view).GetGameObject().GetOrAdd<OpacityGroup>();
}

GameObject& GetMoved(IAnimatable& view)
{
    // Only movement and scale apply to this part. The opacity is that of the whole view.
    GameObject* part = view.movingPart.Get();
    return part ? *part : ToComponent(view).GetGameObject();
}

UiRect& GetRect(IAnimatable& view)
{
    return UiRect::Of(GetMoved(view));
}

// The place of a view outside the screen: one canvas away.
Vector2 FindOutside(AnimationType side)
{
    // On a canvas of 1920 by 1080, MoveLeft gives (-1920, 0). Types that don't move give the
    // origin, which GetIsMove relies on.
    const Vector2 canvas = Canvas::GetScreenUnits();
    switch (side)
    {
    case AnimationType::MoveLeft: return { -canvas.x, 0 };
    case AnimationType::MoveRight: return { canvas.x, 0 };
    case AnimationType::MoveTop: return { 0, canvas.y };
    case AnimationType::MoveBottom: return { 0, -canvas.y };
    default: return { 0, 0 };
    }
}

bool GetIsMove(AnimationType type)
{
    return FindOutside(type) != Vector2(0);
}

void SetScale(IAnimatable& view, float scale)
{
    GetMoved(view).GetTransform().SetLocalScale(Vector3(scale));
}

// Restores scale and position, which the last animation may have changed.
void PutBack(IAnimatable& view)
{
    // The hide type tells what the last hiding changed: after MoveLeft, the view still lies one
    // canvas to the left.
    if (GetIsMove(view.hideAnimationType))
        GetRect(view).SetPosition({ 0, 0 });
    if (view.hideAnimationType == AnimationType::Scale)
        SetScale(view, 1);
}

// An exception in a view's own code must not stop its animation.
void Tell(IAnimatable& view, void (IAnimatable::*notice)())
{
    // The end callbacks update the view's state before they call this, so that state is right even
    // if the hook throws.
    Attempt([&] { (view.*notice)(); }, [&] { return "An animation's hook of " + ToComponent(view).GetType().GetFullName(); });
}

TweenOptions MakeOptions(IAnimatable& view, Ease ease, float delaySeconds)
{
    // The address of the view as the group lets StopAnimation reach the fade and the movement
    // together.
    return { .delaySeconds = delaySeconds, .ease = ease, .target = &ToComponent(view), .group = &view };
}

// Both directions take the time for revealing.
TweenId Fade(IAnimatable& view, float alpha, std::function<void()> onEnd = {})
{
    TweenOptions options = MakeOptions(view, TweenOptions().ease, view.revealdelay);
    options.onEnd        = std::move(onEnd);
    OpacityGroup& group  = GetGroup(view);
    return Tweens::Get().Start([&group] { return group.GetAlpha(); }, alpha, view.revealSpeed,
                               [&group](float value) { group.SetAlpha(value); }, std::move(options));
}

TweenId Move(IAnimatable& view, const Movement& movement, Vector2 place, float scale, std::function<void()> onEnd)
{
    TweenOptions options = MakeOptions(view, movement.ease, movement.delaySeconds);
    options.target       = &GetMoved(view);
    options.onEnd        = std::move(onEnd);
    // Scale uses the given scale and ignores the place. Other types use the place and ignore the
    // scale.
    if (movement.type == AnimationType::Scale)
    {
        Transform& transform = GetMoved(view).GetTransform();
        return Tweens::Get().Start([&transform] { return transform.GetLocalScale(); }, Vector3(scale), movement.seconds,
                                   [&transform](Vector3 value) { transform.SetLocalScale(value); }, std::move(options));
    }
    UiRect& rect = GetRect(view);
    return Tweens::Get().Start([&rect] { return rect.GetPosition(); }, place, movement.seconds,
                               [&rect](Vector2 value) { rect.SetPosition(value); }, std::move(options));
}

// Runs until the view reports the end of its own animation.
TweenId WaitForView(IAnimatable& view, std::function<void()> onEnd)
{
    TweenOptions options              = MakeOptions(view, Ease::Linear, 0);
    // Repeats without end and does nothing. Its id gives the caller something to hold while the
    // view runs its own animation.
    options.loops                     = -1;
    const TweenId wait                = Tweens::Get().Start(Tween([](double, bool) {}, 1, std::move(options)));
    view.customAnimationFinishHandler = [wait, onEnd = std::move(onEnd)] {
        Tweens::Get().Stop(wait);
        onEnd();
    };
    return wait;
}

void StopAnimation(IAnimatable& view)
{
    Tweens::Get().StopGroup(&view);
    // A late report from the stopped animation must not find the old end function.
    view.customAnimationFinishHandler = nullptr;
}
}

TweenId AnimatableUIComponentController::Reveal(IAnimatable& view)
{
    // isAnimating is cleared before the hook, so that a new animation started in there keeps its
    // own flag.
    const auto end = [&view] {
        GetGroup(view).SetTakesInput(true);
        view.isAnimating = false;
        Tell(view, &IAnimatable::OnAnimationRevealEnd);
    };

    // Has to come first: a hiding that is still under way would otherwise go on towards its end
    // and deactivate the view.
    StopAnimation(view);
    view.isAnimating = true;
    ToComponent(view).GetGameObject().SetActive(true);
    PutBack(view);
    OpacityGroup& group = GetGroup(view);
    group.SetAlpha(0);
    // Hiding has switched this off. The view accepts input from the start of its reveal, not just
    // from its end.
    group.SetTakesInput(true);
    group.SetBlocksInput(true);

    // The view's own animation may end before the start function returns.
    const TweenId custom = view.revealAnimationType == AnimationType::Custom ? WaitForView(view, end) : TweenId::None;
    Tell(view, &IAnimatable::OnAnimationRevealStart);
    // Read after the start hook, which may still choose another type, as a screen does with
    // SetTransitionLeftToRight. Whether the animation is custom was settled before the hook.
    const AnimationType type = view.revealAnimationType;
    if (type == AnimationType::Fade)
        return Fade(view, 1, end);

    // This fade has no end callback, since the movement or the view's own animation reports the
    // end.
    Fade(view, 1);
    if (custom != TweenId::None)
        return custom;

    // For Scale this is the origin: the view stands in its place and grows there from
    // smallestScale to 1.
    GetRect(view).SetPosition(FindOutside(type));
    if (type == AnimationType::Scale)
        SetScale(view, view.smallestScale);
    return Move(view, { type, view.revealEaseType, view.revealSpeed, view.revealdelay }, { 0, 0 }, 1, end);
}

TweenId AnimatableUIComponentController::Conceal(IAnimatable& view)
{
    const auto end = [&view] {
        // Cleared before the hook, for the same reason as in Reveal.
        view.isAnimating = false;
        Tell(view, &IAnimatable::OnAnimationHideEnd);
    };

    StopAnimation(view);
    view.isAnimating = true;
    // A view that is being hidden takes no input, so that a second quick tap doesn't buy again.
    GetGroup(view).SetTakesInput(false);

    // If the view isn't visible, it is hidden at once.
    if (!ToComponent(view).GetGameObject().GetIsActiveInScene())
    {
        // The view gets both notices here as well. The end comes through a tween of zero length,
        // so the caller receives an id in this case too.
        Tell(view, &IAnimatable::OnAnimationHideStart);
        TweenOptions options = MakeOptions(view, Ease::Linear, 0);
        options.onEnd        = end;
        return Tweens::Get().Start(Tween([](double, bool) {}, 0, std::move(options)));
    }

    const TweenId custom = view.hideAnimationType == AnimationType::Custom ? WaitForView(view, end) : TweenId::None;
    Tell(view, &IAnimatable::OnAnimationHideStart);
    const AnimationType type = view.hideAnimationType;
    if (custom != TweenId::None)
        return custom;
    if (type == AnimationType::Fade)
        return Fade(view, 0, end);

    Fade(view, 0);
    // The end depends on this tween and not on the fade: with a hideSpeed of 0.5 and a revealSpeed
    // of 0.25, equal delays let the view vanish halfway, but it is reported as hidden after the
    // full 0.5.
    return Move(view, { type, view.concealEaseType, view.hideSpeed, view.hideDelay }, FindOutside(type), view.smallestScale,
                end);
}

// Prepares a view that will be revealed later: invisible and without input, but at its normal
// place and size. Unlike PutBack, it resets scale and position whatever the hide type is. Reveal
// switches the input on again.
void AnimatableUIComponentController::InitializeStateForReveal(IAnimatable& view)
{
    OpacityGroup& group = GetGroup(view);
    group.SetAlpha(0);
    group.SetTakesInput(false);
    SetScale(view, 1);
    GetRect(view).SetPosition({ 0, 0 });
}
