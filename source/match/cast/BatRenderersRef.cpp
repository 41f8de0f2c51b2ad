/*
 * Registers the references to a batsman's parts by name, so that data can fill them, and an event
 * method that ignores its number.
 */
#include "match/cast/BatRenderersRef.h"

#include "engine/physics/Collider.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(BatRenderersRef)
{
    Base<Component>();
    FIELD(goProcamRig);
    FIELD(footTipLeft);
    FIELD(footTipLeft_back);
    FIELD(footTipRight);
    FIELD(footTipRight_back);
    FIELD(bodyColliders);
    FIELD(batRoot_L);
    FIELD(batRoot_R);
    METHOD(OnAnimationFinishedWithParam);
}
