#pragma once

#include "engine/Listeners.h"
#include "engine/ui/Control.h"

#include <functional>

class FieldPlacesView;

// The marker on the field screen that keys and gamepads move from place to place. Mouse and touch reach the ground below it.
class FielderCursor : public Control, public DragListener
{
    REFLECTED(FielderCursor);

public:
    std::function<bool(Vector2 direction)> onSteered;  // false if there is no place that way
    Listeners<>                            onPressed;

    bool Steer(Vector2 direction) override { return onSteered && onSteered(direction); }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnClick(const PointerEvent&) override {}
    void OnDragBegin(const PointerEvent&) override {}
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent&) override {}

protected:
    void OnPressed() override { onPressed.Call(); }

private:
    void TellGround(void (FieldPlacesView::*handler)(const PointerEvent&), const PointerEvent& event) const;
};
