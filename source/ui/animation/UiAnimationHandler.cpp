#include "ui/animation/UiAnimationHandler.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Toggle.h"

using AnimationType = UiAnimationHandler::AnimationType;

REFLECT_ENUM(UiAnimationHandler::AnimationType, ShowHide, ZoomInOut, ZoomOutHide, ScaleYUpDown, ScaleYUp, MoveYHide)

REFLECT(UiAnimationHandler)
{
    FIELD(m_AnimationType);
    FIELD(m_Overlay);
    FIELD(m_Offset);
    FIELD(m_Time);
    FIELD(m_Delay);
}

namespace
{
struct Movement
{
    AnimationType type;
    bool          isWide;   // its width changes
    bool          isHigh;   // its height changes
    bool          isMoved;  // upwards
    bool          isFaded;
    bool          comesBack;
};

constexpr Movement Movements[]{
    //                             wide   high   moved  faded  back
    { AnimationType::ShowHide, false, false, false, false, false },
    { AnimationType::ZoomInOut, true, true, false, false, true },
    { AnimationType::ZoomOutHide, true, true, false, true, false },
    { AnimationType::ScaleYUpDown, false, true, false, false, true },
    { AnimationType::ScaleYUp, false, true, false, false, false },
    { AnimationType::MoveYHide, false, false, true, false, false },
};
}

GameObject& UiAnimationHandler::GetMoved() const
{
    GameObject* overlay = m_Overlay.Get();
    return overlay ? *overlay : GetGameObject();
}

void UiAnimationHandler::OnPressed(std::function<void()> act)
{
    if (s_Playing)
        return;
    const Toggle* toggle = GetComponent<Toggle>();
    if (toggle && toggle->GetIsOn())
        return act();

    const Movement& movement = *std::ranges::find(Movements, m_AnimationType, &Movement::type);
    GameObject&     moved    = GetMoved();
    Transform&      size     = moved.GetTransform();
    UiRect&         rect     = UiRect::Of(moved);
    s_Playing                = this;
    m_OwnScale               = size.GetLocalScale();
    m_OwnPlace               = rect.GetPosition();
    if (m_Overlay)
        moved.SetActive(true);

    const Vector3 goal = m_OwnScale * Vector3(movement.isWide ? m_Offset : 1, movement.isHigh ? m_Offset : 1, 1);
    TweenSequence sequence;
    sequence.AppendPause(m_Delay).Append({ size, &Transform::GetLocalScale, &Transform::SetLocalScale, goal, m_Time });
    if (movement.isMoved)
        sequence.Join(Tween([&rect] { return rect.GetPosition(); }, m_OwnPlace + Vector2(0, m_Offset), m_Time,
                            [&rect](Vector2 place) { rect.SetPosition(place); }));
    if (movement.isFaded)
        sequence.Join({ moved.GetOrAdd<OpacityGroup>(), &OpacityGroup::GetAlpha, &OpacityGroup::SetAlpha, 0.0f, m_Time });
    if (movement.comesBack)
        sequence.Append({ size, &Transform::GetLocalScale, &Transform::SetLocalScale, m_OwnScale, m_Time });

    const auto end = [this, act = std::move(act)] {
        Reset();
        act();
    };
    Tweens::Get().Start(sequence.ToTween({ .target = this, .group = this, .onEnd = end }));
}

void UiAnimationHandler::Reset()
{
    if (s_Playing.Get() != this)
        return;
    s_Playing         = nullptr;
    GameObject& moved = GetMoved();
    moved.GetTransform().SetLocalScale(m_OwnScale);
    UiRect::Of(moved).SetPosition(m_OwnPlace);
    if (OpacityGroup* group = moved.Get<OpacityGroup>())
        group->SetAlpha(1);
    if (m_Overlay)
        moved.SetActive(false);
}

// A press that its screen didn't wait for is forgotten.
void UiAnimationHandler::OnDisable()
{
    Tweens::Get().StopGroup(this);
    Reset();
}
