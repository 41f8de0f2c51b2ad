/*
 * Makes the list of images available to reflection as objectArray.
 */
#include "ui/lite/SpriteContainer.h"

#include "engine/reflection/Reflect.h"

REFLECT(SpriteContainer)
{
    FIELD(objectArray);
}
