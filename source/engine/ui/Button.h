/*
 * A control that calls the listeners of onClick when it is pressed.
 */
#pragma once

#include "engine/Listeners.h"
#include "engine/ui/Control.h"

class Button : public Control
{
public:
    Listeners<> onClick;

protected:
    void OnPressed() override { onClick.Call(); }

private:
    REFLECTED(Button);
};
