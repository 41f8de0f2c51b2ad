#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

class GameObject;

// Turns its model when it is dragged sideways. The movement is smoothed.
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
    Handle<GameObject> m_Turned;  // optional: the object that turns
};
