#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"

#include <array>

class GameObject;

// A player who turns on the spot pivots on the foot that stands, and the other one steps. The clips know nothing of the turn, so
// both feet would slide round with the body.
class TurningFeet
{
public:
    void Find(const GameObject& body);
    void OnPosed(bool isTurning, float seconds);  // since the last pose

private:
    struct Leg
    {
        Handle<GameObject> thigh, shin, foot;
        Vector3            offset  = Zero;  // over the ground, from the foot's place in the clip
        Vector3            stands  = Zero;
        bool               isStill = false;  // the foot is held where it stands
    };
    static void Move(Leg& leg, bool isTurning, float seconds);

    std::array<Leg, 2> m_Legs;
};
