#pragma once

#include "engine/Math.h"

class Collider;

// What both sides learn when two colliders meet, at least one of which a Body carries. Those of these methods that a
// component describes are called on the object of the collider, and on the object of the Body that carries it:
//
//     void OnTriggerEnter(const Contact* contact);    // one of the two is a trigger: they pass through each other
//     void OnCollisionEnter(const Contact* contact);  // both are solid; a body that isn't kinematic has bounced off already
//     void OnTriggerExit(const Contact* contact);
//     void OnCollisionExit(const Contact* contact);
//
// Contacts are told in the order in which they happen within the step, the body that moves freely first, once for each
// overlap. During the calls it stands where the two touched. If a call sets its velocity or place, the rest of its old
// way is dropped, and it spends what is left of the step on the new one.
struct Contact
{
    Collider& own;
    Collider& other;
    Vector3   point        = Zero;   // where the surfaces touched
    Vector3   normal       = Up;     // from the other to one's own
    Vector3   placeInOther = Zero;   // one's own centre, in the local places of the other's object as it stood then
    float     closingSpeed = 0;      // before a bounce, in metres per second
    float     flownPart    = 0;      // of the fixed step: 0 at its start, 1 at its end
    bool      isTrigger    = false;  // one of the two is
};
