#pragma once

#include "engine/Listeners.h"
#include "engine/ui/Control.h"

#include <functional>

// The marker on the field screen that keys and gamepads move from place to place. Mouse and touch ignore it.
class FielderCursor : public Control
{
    REFLECTED(FielderCursor);

public:
    std::function<bool(Vector2 direction)> onSteered;  // false if there is no place that way
    Listeners<>                            onPressed;

    bool Steer(Vector2 direction) override { return onSteered && onSteered(direction); }

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnClick(const PointerEvent&) override {}

protected:
    void OnPressed() override { onPressed.Call(); }

private:
    PressListener* FindGround() const;
};
