/*
 * Builds one tween sequence out of the flags that a table holds for each animation type. It moves
 * either the element itself or a temporary image placed on it. The end callback restores scale,
 * position and opacity, discards the image and then tells the caller. Scale and position are
 * therefore recorded before anything moves.
 */
#include "ui/animation/UiAnimationManager.h"

#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/time/Tweens.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/UiRect.h"

REFLECT_ENUM(UiAnimationManager::AnimationType, ShowHide, ZoomInOut, ZoomOutHide, ScaleYUpDown, ScaleYUp, MoveYHide)

namespace
{
struct Change
{
    UiAnimationManager::AnimationType type;
    bool                              isWide;   // its width changes
    bool                              isHigh;   // its height changes
    bool                              isMoved;  // upwards
    bool                              isFaded;
    bool                              comesBack;
};

// Each animation type needs a row, because PlayAnimation uses the result of its search without
// checking for the end of the table.
constexpr Change Changes[]{
    //                             wide   high   moved  faded  back
    { UiAnimationManager::AnimationType::ShowHide, false, false, false, false, false },
    { UiAnimationManager::AnimationType::ZoomInOut, true, true, false, false, true },
    { UiAnimationManager::AnimationType::ZoomOutHide, true, true, false, true, false },
    { UiAnimationManager::AnimationType::ScaleYUpDown, false, true, false, false, true },
    { UiAnimationManager::AnimationType::ScaleYUp, false, true, false, false, false },
    { UiAnimationManager::AnimationType::MoveYHide, false, false, true, false, false },
};

GameObject* MakeImage(GameObject& element, const std::string& name)
{
    // Without a name, or if nothing is loaded, the result is null and the element itself is
    // animated.
    const std::shared_ptr<Template> look = name.empty() ? nullptr : Resources::Get().Load<Template>("UI/Press/" + name);
    return look ? &look->Instantiate(&element) : nullptr;
}
}

TweenId UiAnimationManager::PlayAnimation(GameObject& element, const Movement& movement, std::function<void()> onEnd)
{
    const Change& change   = *std::ranges::find(Changes, movement.type, &Change::type);
    GameObject*   image    = MakeImage(element, movement.imageName);
    GameObject&   moved    = image ? *image : element;
    Transform&    size     = moved.GetTransform();
    UiRect&       rect     = UiRect::Of(moved);
    const Vector3 ownScale = size.GetLocalScale();
    const Vector2 ownPlace = rect.GetPosition();

    // The offset is a factor here: with 1.1 and an own scale of 1, ScaleYUpDown aims at (1, 1.1,
    // 1). For MoveYHide the scale stays, and the offset serves as a distance below.
    const Vector3 goal = ownScale * Vector3(change.isWide ? movement.offset : 1, change.isHigh ? movement.offset : 1, 1);
    TweenSequence sequence;
    sequence.AppendPause(movement.delaySeconds);
    // This step is added even if the goal equals the own scale. It then changes nothing, but gives
    // the sequence its length and the joined tweens something to run beside.
    sequence.Append({ size, &Transform::GetLocalScale, &Transform::SetLocalScale, goal, movement.seconds });
    if (change.isMoved)
        sequence.Join(Tween([&rect] { return rect.GetPosition(); }, ownPlace + Vector2(0, movement.offset), movement.seconds,
                            [&rect](Vector2 place) { rect.SetPosition(place); }));
    if (change.isFaded)
        sequence.Join(
            { moved.GetOrAdd<OpacityGroup>(), &OpacityGroup::GetAlpha, &OpacityGroup::SetAlpha, 0.0f, movement.seconds });
    // The way back takes the same time again: with the default 0.08, the whole movement lasts 0.16
    // seconds plus the delay.
    if (change.comesBack)
        sequence.Append({ size, &Transform::GetLocalScale, &Transform::SetLocalScale, ownScale, movement.seconds });

    // The caller's function runs last, when the element has its own scale and place again.
    const auto end = [&moved, &rect, isImage = image != nullptr, ownScale, ownPlace, onEnd = std::move(onEnd)] {
        moved.GetTransform().SetLocalScale(ownScale);
        rect.SetPosition(ownPlace);
        if (OpacityGroup* group = moved.Get<OpacityGroup>())
            group->SetAlpha(1);
        if (isImage)
            moved.Destroy();
        if (onEnd)
            onEnd();
    };
    // The callback holds references to the moved object and its rect, so the object is also the
    // tween's target: its life bounds that of the tween.
    return Tweens::Get().Start(sequence.ToTween({ .target = &moved, .onEnd = end }));
}
