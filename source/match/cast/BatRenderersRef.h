#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <vector>

class CapsuleCollider;
class GameObject;

// Names the parts of a batsman that the match needs: bats, pads and feet.
class BatRenderersRef : public Component
{
    REFLECTED(BatRenderersRef);

public:
    void OnAnimationFinishedWithParam(int) {}

    Handle<GameObject>                   goProcamRig;                    // a camera on the helmet
    Handle<GameObject>                   footTipLeft, footTipLeft_back;  // a shoe's tip and its heel
    Handle<GameObject>                   footTipRight, footTipRight_back;
    std::vector<Handle<CapsuleCollider>> bodyColliders;
    Handle<GameObject>                   batRoot_L, batRoot_R;  // left-handers have the left one
};
