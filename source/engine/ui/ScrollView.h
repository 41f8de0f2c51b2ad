#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/ui/PointerListeners.h"
#include "engine/ui/UiRect.h"

// Shows a part of something larger that can be dragged, thrown and scrolled. Its own rect is the window: add a Mask to it, and
// put the content below it.
class ScrollView : public Component, public DragListener, public ScrollListener
{
public:
    // 0 is the content's left or upper end, 1 the right or lower one. Beyond these values it moves back, unless the position is
    // set again.
    Vector2 GetPosition();
    void    SetPosition(Vector2 position);
    void    Stop() { m_Speed = { 0, 0 }; }

    // Scrolls as little as necessary to make an object completely visible.
    void Show(UiRect& item);

    // Scrolls by half of the window, for keys. False at the end.
    bool Step(Vector2 direction);

    UiRect* GetContent() const { return m_Content.Get(); }
    void    SetContent(UiRect* content) { m_Content = content; }

    Listeners<Vector2> onMoved;

    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    void OnScroll(const PointerEvent& event) override;

protected:
    void OnFrame() override;

private:
    REFLECTED(ScrollView);

    Vector2 GetHidden();  // the size of the part that isn't visible
    Vector2 GetOffset();  // how far the content is scrolled, with y down
    void    SetOffset(Vector2 offset);
    Vector2 FindOvershoot(Vector2 offset);

    Handle<UiRect> m_Content;
    bool           m_IsHorizontal = false;
    bool           m_IsVertical   = true;
    float          m_WheelStep    = 120;

    Vector2 m_Speed{ 0, 0 };  // units a second
    bool    m_IsHeld = false;
    Vector2 m_LastPosition{ 0, 0 };
};
