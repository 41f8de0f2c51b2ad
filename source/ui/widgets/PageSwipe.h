#pragma once

#include "engine/Listeners.h"
#include "engine/scenes/Component.h"
#include "engine/ui/PointerListeners.h"

// Turns pages by hand: a swipe to the left calls the next one. It also counts if it begins on a button of the page.
class PageSwipe : public Component, public DragListener
{
    REFLECTED(PageSwipe);

public:
    Listeners<> onNext;
    Listeners<> onPrevious;

    void OnDragBegin(const PointerEvent& /*event*/) override {}
    void OnDrag(const PointerEvent& /*event*/) override {}
    void OnDragEnd(const PointerEvent& event) override;
};
