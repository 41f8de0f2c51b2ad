/*
 * Makes the button and its click listeners known to reflection.
 */
#include "engine/ui/Button.h"

#include "engine/reflection/Reflect.h"

REFLECT(Button)
{
    Base<Control>();
    FIELD(onClick);
}
