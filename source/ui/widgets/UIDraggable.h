#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

class GameObject;

// Dragging it sideways turns what it shows. The pointer's way is smoothed by the length of the frame.
class UIDraggable : public Component, public DragListener
{
    REFLECTED(UIDraggable);

public:
    float GetValue() const { return m_Value; }  // degrees
    void  Reset() { m_Value = 0; }

    void OnDragBegin(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent&) override {}

private:
    float              m_Value     = 0;
    float              m_LerpSpeed = 30;
    Handle<GameObject> m_Turned;  // optional: what follows it
};
