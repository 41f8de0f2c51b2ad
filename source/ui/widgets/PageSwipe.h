#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

class ToggleGroup;

// Turns pages by hand: a swipe to the left calls the next one, or turns on the next one of its tabs. It also counts if it begins on
// a button of the page.
class PageSwipe : public Component, public DragListener
{
    REFLECTED(PageSwipe);

public:
    Listeners<> onNext;
    Listeners<> onPrevious;

    void OnDragBegin(const PointerEvent& /*event*/) override {}
    void OnDrag(const PointerEvent& /*event*/) override {}
    void OnDragEnd(const PointerEvent& event) override;

private:
    void TurnTab(int step);

    Handle<ToggleGroup> m_Tabs;
};
