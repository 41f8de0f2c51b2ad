#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "engine/time/Tweens.h"
#include "engine/ui/PointerListeners.h"

// Stands on a ScrollView: after a drag, the nearest child of the content moves to the middle.
class ScrollViewSnap : public Component, public DragListener
{
    REFLECTED(ScrollViewSnap);

public:
    GameObject* GetCurrentSelectedChild() const { return m_CurrentSelectedChild.Get(); }  // null before the first drag

    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& /*event*/) override {}
    void OnDragEnd(const PointerEvent& event) override;

private:
    Handle<GameObject> m_CurrentSelectedChild;
    TweenId            m_Glide = TweenId::None;
};
