/*
 * Moves a content rect behind a window by drags, wheel, keys or code, all of which end in
 * SetOffset. Offsets are in canvas units from the content's upper left, with y down, while the
 * public position divides them by the hidden size. A drag leaves a speed in m_Speed, which OnFrame
 * uses up after the release while it pulls the content back from beyond an end. OnFrame also
 * compares positions once a frame, and calls onMoved from there.
 */
#include "engine/ui/ScrollView.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"

namespace
{
constexpr float SpeedLeftAfterSecond = 0.08f;
constexpr float SpringPerSecond      = 12;  // how fast it returns from beyond an end
constexpr float SlowestSpeed         = 8;
constexpr float BeyondEnd            = 0.4f;  // the part of the finger's movement that it follows beyond an end
constexpr float ShownOfNeighbours    = 72;
}

Vector2 ScrollView::GetHidden()
{
    UiRect* content = m_Content.Get();
    return content ? glm::max(content->GetSize() - UiRect::Of(GetGameObject()).GetSize(), Vector2(0)) : Vector2(0);
}

Vector2 ScrollView::GetOffset()
{
    UiRect* content = m_Content.Get();
    if (!content)
        return { 0, 0 };
    const Rectangle window = UiRect::Of(GetGameObject()).GetRectangle();
    const Rectangle room   = content->GetRectangle();
    const Vector2   place  = content->GetTransform().GetLocalPosition();
    // In the window's own space y points up, so y is the difference of the upper edges: a window
    // top at 200 and a content top at 500 give an offset of 300. The content's local position is
    // used as it is, so the content has to be a direct child.
    return { window.x - place.x - room.x, place.y + room.y + room.height - window.y - window.height };
}

void ScrollView::SetOffset(Vector2 offset)
{
    UiRect* content = m_Content.Get();
    if (!content)
        return;
    const Vector2 way = offset - GetOffset();
    // Moves by the difference, so the anchors and the pivot don't matter; an axis that is turned
    // off keeps its place.
    content->SetPosition(content->GetPosition() + Vector2(m_IsHorizontal ? -way.x : 0, m_IsVertical ? way.y : 0));
}

Vector2 ScrollView::GetPosition()
{
    const Vector2 hidden = GetHidden();
    const Vector2 offset = GetOffset();
    return { hidden.x > 0 ? offset.x / hidden.x : 0, hidden.y > 0 ? offset.y / hidden.y : 0 };
}

void ScrollView::SetPosition(Vector2 position)
{
    Stop();
    SetOffset(position * GetHidden());
}

void ScrollView::Show(UiRect& item)
{
    UiRect* content = m_Content.Get();
    if (!content || !item.GetGameObject().GetIsBelow(content->GetGameObject()))
        return;
    const Rectangle room   = content->GetRectangle();
    const Rectangle own    = item.GetRectangle();
    const Vector3   center = content->GetTransform().ToLocal(item.GetCenterInWorld());
    const Vector2   middle{ center.x - room.x, room.y + room.height - center.y };
    const Vector2   half   = Vector2(own.width, own.height) / 2.0f;
    const Vector2   window = UiRect::Of(GetGameObject()).GetSize();
    Stop();
    // Also shows a part of the neighbours, so that the player sees that there is more.
    const Vector2 lower = middle - half - ShownOfNeighbours;
    const Vector2 upper = middle + half + ShownOfNeighbours - window;
    // upper is the smallest offset that shows the item's far end, lower the largest that shows its
    // near end. For a window of 400 and an item from 500 to 600 these are 272 and 428: an offset
    // of 0 becomes 272, and 350 stays. lower is applied last, so the near end wins if the item
    // doesn't fit.
    SetOffset(glm::clamp(glm::min(glm::max(GetOffset(), upper), lower), Vector2(0), GetHidden()));
}

bool ScrollView::Step(Vector2 direction)
{
    const Vector2 from = GetOffset();
    const Vector2 way  = Vector2(direction.x, -direction.y) * UiRect::Of(GetGameObject()).GetSize() / 2.0f;
    Stop();
    SetOffset(glm::clamp(from + way, Vector2(0), GetHidden()));
    return glm::distance(GetOffset(), from) > 1;
}

Vector2 ScrollView::FindOvershoot(Vector2 offset)
{
    // Negative before the start, positive past the end: with 300 hidden, 340 gives 40 and -20
    // gives -20.
    return offset - glm::clamp(offset, Vector2(0), GetHidden());
}

void ScrollView::OnDragBegin(const PointerEvent& /*event*/)
{
    m_IsHeld = true;
    Stop();
}

void ScrollView::OnDrag(const PointerEvent& event)
{
    const Vector2 moved  = event.movement / Canvas::GetPixelsPerUnit();
    Vector2       way    = { -moved.x, moved.y };
    const Vector2 beyond = FindOvershoot(GetOffset() + way);
    for (int axis = 0; axis < 2; ++axis)
        if (beyond[axis] != 0)
            way[axis] *= BeyondEnd;
    SetOffset(GetOffset() + way);

    // The finger's last movements count most: if it stops before it is lifted, the list stays there.
    const float seconds = std::max(Clock::Get().GetUnscaledFrameSeconds(), 0.001f);
    // At 60 frames a second an event has a weight of 0.25; from 1/15 of a second on it replaces
    // the old speed.
    m_Speed             = glm::mix(m_Speed, way / seconds, std::min(seconds * 15, 1.0f));
}

void ScrollView::OnDragEnd(const PointerEvent& /*event*/)
{
    m_IsHeld = false;
}

void ScrollView::OnScroll(const PointerEvent& event)
{
    Stop();
    Vector2 way{ event.scrolledLines.x, -event.scrolledLines.y };
    // A view that is only horizontal also follows a vertical wheel.
    if (m_IsHorizontal && !m_IsVertical && way.x == 0)
        way.x = way.y;
    SetOffset(glm::clamp(GetOffset() + way * m_WheelStep, Vector2(0), GetHidden()));
}

void ScrollView::OnFrame()
{
    // A row that begins at the left edge is at least as wide as its window, so that a few items can share the whole width.
    if (UiRect* content = m_Content.Get(); content && m_IsHorizontal && !m_IsVertical && content->GetPivot().x == 0)
        content->SetLeastWidth(UiRect::Of(GetGameObject()).GetSize().x);

    const float seconds = Clock::Get().GetUnscaledFrameSeconds();
    if (m_IsHeld)
        m_Speed *= std::pow(SpeedLeftAfterSecond, seconds * 4);  // a finger that doesn't move sends no events
    else
    {
        const Vector2 beyond = FindOvershoot(GetOffset());
        // At 60 frames a second a fifth of the overshoot goes each frame; the limit of 1 keeps a
        // long frame from springing too far.
        const Vector2 way    = m_Speed * seconds - beyond * std::min(seconds * SpringPerSecond, 1.0f);
        m_Speed *= std::pow(SpeedLeftAfterSecond, seconds);
        // Beyond an end the speed is dropped, so from the next frame on only the spring acts.
        for (int axis = 0; axis < 2; ++axis)
            if (std::abs(m_Speed[axis]) < SlowestSpeed || beyond[axis] != 0)
                m_Speed[axis] = 0;
        if (glm::dot(way, way) > 1e-6f)
            SetOffset(GetOffset() + way);
    }

    const Vector2 position = GetPosition();
    if (position == m_LastPosition)
        return;
    m_LastPosition = position;
    onMoved.Call(position);
}

REFLECT(ScrollView)
{
    FIELD(m_Content);
    FIELD(m_IsHorizontal);
    FIELD(m_IsVertical);
    FIELD(m_WheelStep);
    FIELD(onMoved);
}
