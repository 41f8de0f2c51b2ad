/*
 * Draws the markers, names and cursor over the ground, and turns taps, drags and steering into
 * requests to move a fielder. Pointer and cursor share one selection and one cursor place, so a
 * move begun with one can be finished with the other. The field itself is only read here:
 * onMoveAsked passes the request on, and the editor is then read again for the result. Without an
 * editor, frames and input do nothing.
 */
#include "match/fielding/FieldPlacesView.h"

#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "match/fielding/FieldEditor.h"
#include "match/fielding/FielderCursor.h"

#include <algorithm>
#include <cmath>

REFLECT(FieldPlacesView)
{
    FIELD(m_FieldingCamera);
    FIELD(m_Cursor);
    FIELD(m_DragLine);
    FIELD(m_OffSide);
    FIELD(m_LegSide);
    FIELD(m_Markers);
    FIELD(m_Names);
}

namespace
{
// Places are numbered from 0 up to this count, and the same number finds a place's marker among
// the children of m_Markers.
constexpr int PlaceCount = static_cast<int>(FielderType::TotalPos);

// In canvas units
constexpr float   FingerReach = 56;
// The box reaches from 10 units below the feet to 54 above them.
constexpr Vector2 FigureMiddle{ 0, 22 }, FigureSize{ 36, 64 };  // of a fielder, measured from the feet

constexpr Color FreeMarker{ 1, 1, 1, 0.4f }, OfferedMarker{ 1, 1, 1, 0.95f }, HeldMarker{ 0.04f, 0.07f, 0.1f, 0.55f };
constexpr Color SelectedMarker{ 1, 0.77f, 0.24f, 1 };

// Moves the origin from the corner to the middle: at 2 pixels per unit on a canvas of 1920 by
// 1080, pixel (1920, 1080) becomes (0, 0).
Vector2 ToViewPoint(Vector2 pixel)
{
    return pixel / Canvas::GetPixelsPerUnit() - Canvas::GetScreenUnits() / 2.0f;
}

struct LabelBox
{
    Vector2 middle, size;

    float GetOverlap(const LabelBox& other) const
    {
        // On each axis, half the summed sizes less the distance between the middles: widths of 36
        // and 100 with middles 50 apart share 18. Without the limit at 0, two negative sides would
        // multiply to a positive area.
        const Vector2 shared = glm::max((size + other.size) / 2.0f - glm::abs(middle - other.middle), Vector2(0));
        return shared.x * shared.y;
    }
};

// Puts the name below the fielder if there is room, else beside or above.
LabelBox PlaceLabel(Vector2 feet, Vector2 size, const std::vector<LabelBox>& taken)
{
    // The distance at which name and figure clear each other by 2 units: (70, 44) for a name of
    // 100 by 20.
    const Vector2 gap = (size + FigureSize) / 2.0f + 2.0f, middle = feet + FigureMiddle;
    // The order is the preference, because min_element keeps the first of equal results. If every
    // way overlaps something, the one with the least overlap wins.
    const Vector2 ways[]{ { 0, -1 }, { -1, 0 }, { 1, 0 }, { 0, 1 }, { -1, 0.6f }, { 1, 0.6f }, { -1, -0.6f }, { 1, -0.6f } };
    const Vector2 best = *std::ranges::min_element(ways, {}, [&](Vector2 way) {
        float overlap = 0;
        for (const LabelBox& other : taken)
            overlap += other.GetOverlap({ middle + way * gap, size });
        return overlap;
    });
    return { middle + best * gap, size };
}
}

void FieldPlacesView::OnCreate()
{
    // The existing child serves as place 0 and is the pattern for the others. ShowMarkers relies
    // on the children being in the order of the place numbers.
    GameObject& markers = *m_Markers.Get();
    for (int place = 0; place < PlaceCount; ++place)
        (place == 0 ? *markers.GetChild(0) : markers.GetChild(0)->Clone(&markers)).SetName(ToText(FielderType{ place }));
    m_Cursor.Get()->onPressed.Add(this, &FieldPlacesView::OnCursorPressed);
    m_Cursor.Get()->onSteered = [this](Vector2 direction) { return SteerCursor(direction); };
}

void FieldPlacesView::Begin(const FieldEditor* editor, const std::vector<std::string>& names)
{
    m_Editor    = editor;
    m_IsPicking = false;
    Deselect();
    if (!editor)
        return;
    // Starts on a fielder, so that the first press of the cursor can pick him.
    m_CursorPlace = editor->GetField().places.front();
    for (std::size_t i = 0; i < std::min(names.size(), m_Names.size()); ++i)
        m_Names[i].Get()->GetGameObject().GetBelow<Text>(true)->SetPlainText(names[i]);
    OnFrame();
}

Vector2 FieldPlacesView::Project(Vector3 place) const
{
    const VirtualCamera& camera = *m_FieldingCamera.Get();
    const Vector3        seen   = camera.GetTransform().ToLocal(place);
    // The distance at which the canvas height fills the camera's vertical angle. With 1080 units
    // and 90 degrees it is 540, so a point 10 m aside at a depth of 100 m lands 54 units from the
    // middle. The place must be in front of the camera, as its depth is the divisor.
    const float          focal  = Canvas::GetScreenUnits().y / 2 / std::tan(camera.GetFieldOfView() / 2 * RadiansPerDegree);
    return Vector2(seen) * (focal / seen.z);
}

Vector2 FieldPlacesView::GetPoint(FielderType place) const
{
    return Project(m_Editor->GetViewPoint(place));
}

FielderType FieldPlacesView::FindNearest(Vector2 point, bool isFree) const
{
    // Stays None if no place qualifies; of equally near places the lowest number wins.
    FielderType nearest = FielderType::None;
    float       least   = std::numeric_limits<float>::max();
    for (int number = 0; number < PlaceCount; ++number)
    {
        const FielderType place{ number };
        const float       distance = glm::distance(GetPoint(place), point);
        if (m_Editor->GetIsFree(place) == isFree && distance < least)
        {
            least   = distance;
            nearest = place;
        }
    }
    return nearest;
}

bool FieldPlacesView::GetIsEditable() const
{
    return m_Editor && m_Editor->GetField().GetIsManual();
}

void FieldPlacesView::Select(FielderType place)
{
    // The place must be one that a fielder holds, or the index would point past the nine.
    const FieldOfNine& places = m_Editor->GetField().places;
    m_CursorPlace             = place;
    m_Selected                = static_cast<std::size_t>(std::ranges::find(places, place) - places.begin());
}

void FieldPlacesView::MoveSelected()
{
    // The selection is emptied before the listeners run, and the cursor place is read from the
    // editor after them. So the cursor ends on the fielder whether he moved or the move was
    // refused.
    const std::size_t fielder = *std::exchange(m_Selected, std::nullopt);
    onMoveAsked.Call(fielder, m_CursorPlace);
    m_CursorPlace = m_Editor->GetField().places[fielder];
}

void FieldPlacesView::OnPointerDown(const PointerEvent& event)
{
    m_Pointer = event.pointer;
    if (!GetIsEditable())
        return;
    const Vector2     point = ToViewPoint(event.position);
    // Fielders are measured from a point 11 units above their feet, free places from the spot on
    // the ground.
    const FielderType held = FindNearest(point - FigureMiddle / 2.0f, false), free = FindNearest(point, true);
    const float       toFielder = glm::distance(GetPoint(held) + FigureMiddle / 2.0f, point);
    // With nobody selected, a fielder within 56 units is picked. With one selected, he must also
    // be no farther away than the nearest free place: a fielder at 40 loses to a free place at 25,
    // which then becomes the target.
    m_IsPicking = toFielder <= (m_Selected ? std::min(FingerReach, glm::distance(GetPoint(free), point)) : FingerReach);
    if (m_IsPicking)
        Select(held);
    else
        m_CursorPlace = free;
}

void FieldPlacesView::OnDrag(const PointerEvent& event)
{
    if (!GetIsEditable() || event.pointer != m_Pointer)
        return;
    const float dragged = glm::distance(event.position, event.pressPosition) / Canvas::GetPixelsPerUnit();
    // Picking ends for good once the pointer is 28 units from where it was pressed, even if it
    // returns. Smaller shakes still count as a tap.
    m_IsPicking         = m_IsPicking && dragged < FingerReach / 2;
    if (!m_IsPicking)
        m_CursorPlace = FindNearest(ToViewPoint(event.position), true);
}

void FieldPlacesView::OnPointerUp(const PointerEvent& event)
{
    // Takes in the final position first. After a tap on a fielder m_IsPicking is still true, so he
    // stays selected for a second tap; after a drag it is false and he moves at once.
    OnDrag(event);
    if (GetIsEditable() && event.pointer == m_Pointer && !event.isCancelled && m_Selected && !m_IsPicking)
        MoveSelected();
}

void FieldPlacesView::OnCursorPressed()
{
    if (!GetIsEditable())
        return;
    // The first press picks the fielder under the cursor, the second asks for his move.
    if (m_Selected)
        MoveSelected();
    else if (!m_Editor->GetIsFree(m_CursorPlace))
        Select(m_CursorPlace);
}

// Moves from fielder to fielder until one is picked; then among the free places and the picked fielder's own.
bool FieldPlacesView::SteerCursor(Vector2 direction)
{
    // Places up to about 72 degrees off the direction are considered, and distance aside counts
    // double: 100 ahead and 10 aside costs 120, which beats 60 ahead and 40 aside at 140. This
    // takes `direction` to be of length 1.
    constexpr float SidewaysPenalty = 2, WidestSlope = 3;

    const Vector2 from  = GetPoint(m_CursorPlace);
    FielderType   next  = FielderType::None;
    float         least = std::numeric_limits<float>::max();
    for (int number = 0; number < PlaceCount; ++number)
    {
        const FielderType place{ number };
        const bool        isOwn     = m_Selected && m_Editor->GetField().places[*m_Selected] == place;
        const bool        isOffered = isOwn || m_Editor->GetIsFree(place) == m_Selected.has_value();
        const Vector2     way       = GetPoint(place) - from;
        const float       ahead = glm::dot(way, direction), aside = glm::length(way - direction * ahead);
        if (isOffered && ahead > 0 && aside < ahead * WidestSlope && ahead + aside * SidewaysPenalty < least)
        {
            least = ahead + aside * SidewaysPenalty;
            next  = place;
        }
    }
    if (next != FielderType::None)
        m_CursorPlace = next;
    // With a fielder in hand it stays on the field: beside it, A would press a button that replaces the whole field.
    return next != FielderType::None || m_Selected;
}

void FieldPlacesView::OnFrame()
{
    constexpr Vector3 LegSideLabel{ 24, 0, -55 };

    if (!m_Editor)
        return;
    // The screen refits the camera while it is open, so all points are projected anew in each
    // frame.
    ShowMarkers();
    ShowNames();
    ShowCursor();

    // The label's place is for a right-handed striker; for a left-handed one the two labels swap
    // sides.
    const Vector3 mirrored     = LegSideLabel * Vector3(-1, 1, 1);
    const bool    isLeftHanded = m_Editor->GetSituation().striker == Defines::BatsmanHand::kLeftHand;
    UiRect::Of(*m_LegSide.Get()).SetPosition(Project(isLeftHanded ? mirrored : LegSideLabel));
    UiRect::Of(*m_OffSide.Get()).SetPosition(Project(isLeftHanded ? LegSideLabel : mirrored));
}

void FieldPlacesView::ShowMarkers()
{
    for (int number = 0; number < PlaceCount; ++number)
    {
        const FielderType place{ number };
        const bool        isSelected = m_Selected && m_Editor->GetField().places[*m_Selected] == place;
        Image&            marker     = *m_Markers.Get()->GetChild(static_cast<std::size_t>(number))->Get<Image>();
        marker.GetRect().SetPosition(GetPoint(place));
        // The selected fielder's place isn't free either, so it must be tested before the held
        // ones.
        marker.SetColor(isSelected                    ? SelectedMarker
                        : !m_Editor->GetIsFree(place) ? HeldMarker
                        : m_Selected                  ? OfferedMarker
                                                      : FreeMarker);
    }
}

void FieldPlacesView::ShowNames()
{
    const FieldOfNine&    places = m_Editor->GetField().places;
    std::vector<LabelBox> taken;
    // All the figures go in before the first name, so that a name also avoids fielders whose turn
    // comes later. Each placed name is then added, which gives earlier fielders the first choice.
    for (const FielderType place : places)
        taken.push_back({ GetPoint(place) + FigureMiddle, FigureSize });
    for (std::size_t i = 0; i < std::min(places.size(), m_Names.size()); ++i)
    {
        UiRect& name = *m_Names[i].Get();
        taken.push_back(PlaceLabel(GetPoint(places[i]), name.GetSize(), taken));
        name.SetPosition(taken.back().middle);
    }
}

void FieldPlacesView::ShowCursor()
{
    const Vector2 to = GetPoint(m_CursorPlace);
    m_Cursor.Get()->GetGameObject().SetActive(GetIsEditable());
    m_Cursor.Get()->GetRect().SetPosition(to);

    // With nobody selected both ends are the same and the line is hidden.
    const Vector2 from = m_Selected ? GetPoint(m_Editor->GetField().places[*m_Selected]) : to;
    GameObject&   line = *m_DragLine.Get();
    line.SetActive(from != to);
    UiRect::Of(line).SetPosition((from + to) / 2.0f);
    // The line is stretched along its own x axis and then turned, keeping its thickness: 30 across
    // and 40 up give a length of 50 at about 53 degrees.
    UiRect::Of(line).SetSize({ glm::distance(from, to), UiRect::Of(line).GetSize().y });
    line.GetTransform().SetLocalRotation(glm::angleAxis(std::atan2(to.y - from.y, to.x - from.x), Forward));
}
