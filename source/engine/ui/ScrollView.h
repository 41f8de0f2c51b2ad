#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/ui/PointerListeners.h"
#include "engine/ui/UiRect.h"

// Shows a part of something larger, which fingers drag and throw, and wheels move. Its own rect is the window: put a
// Mask on it, and the content below it.
class ScrollView : public Component, public DragListener, public ScrollListener
{
public:
    // 0 shows the content's left or upper end, 1 the right or lower one. Beyond them it springs back, unless it is held
    // there by setting it again.
    Vector2 GetPosition();
    void    SetPosition(Vector2 position);
    void    Stop() { m_Speed = { 0, 0 }; }

    // Moves just far enough that all of an object below the content is seen.
    void Show(UiRect& item);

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

    Vector2 GetHidden();  // how much of the content is out of sight
    Vector2 GetOffset();  // how much of it is above and left of the window, y down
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
