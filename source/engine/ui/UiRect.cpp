/*
 * Works out the size and place of a rect when they are asked for. Functions that depend on the
 * parent call Update, which goes up to the topmost rect and resolves each one on the way back
 * down, so that Resolve finds a current parent. Values from layout files wait in optional fields
 * until TakeAuthored turns them into anchors, pivot, position and size delta. The transform is
 * both output and input: Resolve writes the place there, but first takes over a place that other
 * code has written since.
 */
#include "engine/ui/UiRect.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/LayoutGroup.h"

namespace
{
// One axis of a layout file's description: distances from the parent's lower and upper edge, a size, a position from the
// middle.
struct AuthoredAxis
{
    // References to the rect's own fields, because Take also empties them. Low is left or bottom,
    // high is right or top.
    std::optional<float>&low, &high, &size, &middle;
};

struct PlacedAxis
{
    float &anchorMin, &anchorMax, &pivot, &position, &sizeDelta;
};

void Take(const AuthoredAxis& said, const PlacedAxis& placed)
{
    if (said.low && said.high)
    {
        // Left 96 and right 40 give a size delta of -136 and, with the pivot in the middle,
        // position 28. In a parent 1000 wide, the rect is 864 wide and its pivot is at 528, so it
        // starts at 96.
        placed.anchorMin = 0;
        placed.anchorMax = 1;
        placed.sizeDelta = -*said.low - *said.high;
        placed.position  = *said.low + placed.pivot * placed.sizeDelta;
    }
    else if (said.low || said.high)
    {
        const float side = said.low ? 0.0f : 1.0f;
        // If the size depends on the content, it grows away from the edge to which it is attached.
        if (!said.size)
            placed.pivot = side;
        placed.anchorMin = placed.anchorMax = side;
        placed.sizeDelta                    = said.size.value_or(0);
        // Top 40 and height 88 with a middle pivot give -40 - 44 = -84: the pivot is 84 below the
        // parent's upper edge.
        placed.position =
            said.low ? *said.low + placed.pivot * placed.sizeDelta : -*said.high - (1 - placed.pivot) * placed.sizeDelta;
    }
    else
    {
        placed.sizeDelta = said.size.value_or(placed.sizeDelta);
        placed.position  = said.middle.value_or(placed.position);
    }
    // Emptied, so that a later TakeAuthored doesn't overwrite what setters have changed since.
    said.low = said.high = said.size = said.middle = std::nullopt;
}
}

UiRect& UiRect::Of(GameObject& object)
{
    return object.GetOrAdd<UiRect>();
}

void UiRect::TakeAuthored()
{
    if (m_Left || m_Right || m_Width || m_X)
        Take({ m_Left, m_Right, m_Width, m_X }, { m_AnchorMin.x, m_AnchorMax.x, m_Pivot.x, m_Position.x, m_SizeDelta.x });
    if (m_Bottom || m_Top || m_Height || m_Y)
        Take({ m_Bottom, m_Top, m_Height, m_Y }, { m_AnchorMin.y, m_AnchorMax.y, m_Pivot.y, m_Position.y, m_SizeDelta.y });
}

Vector2 UiRect::GetAnchorMin() const
{
    const_cast<UiRect*>(this)->TakeAuthored();
    return m_AnchorMin;
}

Vector2 UiRect::GetAnchorMax() const
{
    const_cast<UiRect*>(this)->TakeAuthored();
    return m_AnchorMax;
}

Vector2 UiRect::GetPivot() const
{
    const_cast<UiRect*>(this)->TakeAuthored();
    return m_Pivot;
}

void UiRect::SetAnchors(Vector2 min, Vector2 max)
{
    // Pending values are converted first, or they would replace the new anchors at the next call.
    TakeAuthored();
    m_AnchorMin = min;
    m_AnchorMax = max;
}

void UiRect::FillParent()
{
    SetAnchors({ 0, 0 }, { 1, 1 });
    SetOffsets({ 0, 0 }, { 0, 0 });
}

void UiRect::SetPivot(Vector2 pivot)
{
    TakeAuthored();
    m_Pivot = pivot;
}

Vector2 UiRect::GetPosition()
{
    Update();
    return m_Position;
}

void UiRect::SetPosition(Vector2 position)
{
    // Takes over a pending move of the transform first. Otherwise Resolve would still see that
    // move and replace the new position with it.
    Update();
    m_Position = position;
    Resolve(GetParent());
}

Vector2 UiRect::GetSize()
{
    Update();
    return m_Size;
}

void UiRect::SetSize(Vector2 size)
{
    Update();
    const UiRect* parent = GetParent();
    // The reverse of the sum in Resolve: stretched across a parent 1000 wide, a width of 864 needs
    // a delta of -136.
    SetSizeDelta(size - (parent ? parent->m_Size : Vector2(0)) * (m_AnchorMax - m_AnchorMin));
}

void UiRect::SetSizeDelta(Vector2 delta)
{
    TakeAuthored();
    m_SizeDelta = delta;
}

Vector2 UiRect::GetOffsetMin()
{
    Update();
    return m_Position - m_Pivot * m_SizeDelta;
}

Vector2 UiRect::GetOffsetMax()
{
    Update();
    return m_Position + (1.0f - m_Pivot) * m_SizeDelta;
}

void UiRect::SetOffsets(Vector2 min, Vector2 max)
{
    SetSizeDelta(max - min);
    // Uses the delta just set, so the order matters: offsets 10 and 110 with a middle pivot give
    // delta 100 and position 60.
    SetPosition(min + m_Pivot * m_SizeDelta);
}

Rectangle UiRect::GetRectangle()
{
    Update();
    return { -m_Pivot.x * m_Size.x, -m_Pivot.y * m_Size.y, m_Size.x, m_Size.y };
}

Vector3 UiRect::GetCenterInWorld()
{
    Update();
    return GetTransform().ToWorld(Vector3((0.5f - m_Pivot) * m_Size, 0));
}

void UiRect::SetSunk(float depth, float brightness)
{
    m_SunkDepth  = depth;
    m_Brightness = brightness;
}

UiRect* UiRect::GetParent() const
{
    const GameObject* parent = GetGameObject().GetParent();
    return parent ? parent->Get<UiRect>() : nullptr;
}

void UiRect::Update()
{
    UiRect* parent = GetParent();
    if (parent)
    {
        // The parent must have its final size before its group shares that out, and the group must
        // be done before Resolve reads the arranged rectangle.
        parent->Update();
        if (parent->m_Group)
            parent->m_Group->Arrange(parent->m_Size);
    }
    Resolve(parent);
}

void UiRect::Resolve(const UiRect* parent)
{
    TakeAuthored();
    if (m_Canvas && m_Canvas->PlaceOnScreen(m_Size))
        return;

    const Vector2 room = parent ? parent->m_Size : Vector2(0);
    Vector2       place;  // the pivot's place from the parent's lower left corner, without its position
    if (m_IsArranged && parent && parent->m_Group)
    {
        m_Size = { m_Arranged.width, m_Arranged.height };
        // Converts from y down to y up: in a parent 200 high, y 10 and height 50 put the lower
        // edge at 140, and a middle pivot at 165.
        place  = Vector2(m_Arranged.x, room.y - m_Arranged.y - m_Arranged.height) + m_Pivot * m_Size;
    }
    else
    {
        m_Size = room * (m_AnchorMax - m_AnchorMin) + m_SizeDelta;
        // Content wraps at the rect's own width; without one, it may be as wide as it likes.
        m_Size = FillIn(m_Size, m_Size.x > 0 ? m_Size.x : std::numeric_limits<float>::infinity());
        place  = room * glm::mix(m_AnchorMin, m_AnchorMax, m_Pivot);
    }
    // Local positions count from the parent's pivot, not from its corner.
    if (parent)
        place -= parent->m_Pivot * room;

    Transform&    transform = GetTransform();
    const Vector3 now       = transform.GetLocalPosition();
    // The transform no longer holds what was last written, so code has moved the object. If it was
    // moved from 165 to 175 and the place is 165, the position becomes 10, and the move survives
    // later layouts.
    if (Vector2(now) != m_WrittenPosition)
        m_Position = Vector2(now) - place;
    m_WrittenPosition = place + m_Position;
    if (Vector2(now) != m_WrittenPosition)
        transform.SetLocalPosition({ m_WrittenPosition, now.z });
}

Vector2 UiRect::MeasureContent(float width)
{
    if (m_Group)
        return m_Group->Measure(width);
    Vector2 size{ 0, 0 };
    for (Graphic* graphic : m_Graphics)
        size = glm::max(size, graphic->Measure(width));
    return size;
}

Vector2 UiRect::FillIn(Vector2 size, float width)
{
    // An axis stretched between two anchors never counts as missing, even if its size is zero or
    // less.
    const bool lacksWidth  = size.x <= 0 && m_AnchorMin.x == m_AnchorMax.x;
    const bool lacksHeight = size.y <= 0 && m_AnchorMin.y == m_AnchorMax.y;
    // Only helps if exactly one side is missing: with aspect 2, height 88 gives width 176.
    if (m_Aspect > 0 && lacksWidth != lacksHeight)
        return lacksWidth ? Vector2(size.y * m_Aspect, size.y) : Vector2(size.x, size.x / m_Aspect);
    if (!lacksWidth && !lacksHeight)
        return size;
    const Vector2 content = MeasureContent(width);
    return { lacksWidth ? std::max(content.x, m_LeastWidth) : size.x, lacksHeight ? content.y : size.y };
}

Vector2 UiRect::Measure(float width)
{
    TakeAuthored();
    // The parent's room is left out here, and a negative delta counts as no size of its own.
    const Vector2 own = glm::max(m_SizeDelta, Vector2(0));
    return FillIn(own, own.x > 0 ? own.x : width);
}

REFLECT(UiRect)
{
    FIELD(m_Left);
    FIELD(m_Right);
    FIELD(m_Top);
    FIELD(m_Bottom);
    FIELD(m_Width);
    FIELD(m_Height);
    FIELD(m_X);
    FIELD(m_Y);
    FIELD(m_LeastWidth);
    FIELD(m_Aspect);
    FIELD(m_Grow);
    FIELD(m_IsFree);
    FIELD(m_AnchorMin);
    FIELD(m_AnchorMax);
    FIELD(m_Pivot);
    FIELD(m_Position);
    FIELD(m_SizeDelta);
    FIELD(m_SunkDepth);
    FIELD(m_Brightness);
    FIELD(m_Fade);
    FIELD(m_WrittenPosition);  // so that copies know that code hasn't moved them
}
