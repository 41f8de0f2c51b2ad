#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"
#include "match/fielding/FieldSetting.h"

#include <optional>
#include <vector>

class FieldEditor;
class FielderCursor;
class UiRect;
class VirtualCamera;

// The ground of the field screen: a marker on every place, the fielders' names, and the cursor. In a manual field the player
// picks a fielder here and then a free place, by two taps, a drag, or the cursor.
class FieldPlacesView : public Component, public PressListener, public DragListener
{
    REFLECTED(FieldPlacesView);

public:
    // `editor` must live until the next call; pass null when the screen closes.
    void Begin(const FieldEditor* editor, const std::vector<std::string>& names);
    void Deselect() { m_Selected.reset(); }

    FielderCursor*             GetCursor() const { return m_Cursor.Get(); }
    FielderType                GetCursorPlace() const { return m_CursorPlace; }
    std::optional<std::size_t> GetSelected() const { return m_Selected; }

    Listeners<std::size_t, FielderType> onMoveAsked;  // a fielder, and a free place

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent&) override {}

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    // Points are in canvas units from the middle of the screen.
    Vector2     Project(Vector3 place) const;
    Vector2     GetPoint(FielderType place) const;
    FielderType FindNearest(Vector2 point, bool isFree) const;

    bool GetIsEditable() const;
    void Select(FielderType place);
    void MoveSelected();
    void OnCursorPressed();
    bool SteerCursor(Vector2 direction);

    void ShowMarkers();
    void ShowNames();
    void ShowCursor();

    Handle<VirtualCamera>       m_FieldingCamera;
    Handle<FielderCursor>       m_Cursor;
    Handle<GameObject>          m_DragLine;
    Handle<GameObject>          m_OffSide, m_LegSide;
    Handle<GameObject>          m_Markers;  // has one child, which is copied for each place
    std::vector<Handle<UiRect>> m_Names;

    const FieldEditor*         m_Editor      = nullptr;
    FielderType                m_CursorPlace = FielderType::None;
    std::optional<std::size_t> m_Selected;
    bool                       m_IsPicking = false;  // the pointer went down on the selected fielder and is still on him
    PointerId                  m_Pointer = InputEvents::MousePointer;  // came down last; another finger may be a resting thumb
};
