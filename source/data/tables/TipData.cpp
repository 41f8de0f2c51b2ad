/*
 * Makes a tip's number and text readable by member name.
 */
#include "data/tables/TipData.h"

#include "engine/reflection/Reflect.h"

REFLECT(TipData)
{
    FIELD(UID);
    FIELD(Description);
}
