/*
 * Reflects the button with Button as its base, without fields of its own.
 */
#include "ui/widgets/PlayButton.h"

#include "engine/reflection/Reflect.h"

REFLECT(PlayButton)
{
    Base<Button>();
}
