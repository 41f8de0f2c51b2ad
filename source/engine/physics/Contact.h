#pragma once

#include "engine/Math.h"

class Collider;

// Describes the contact of two colliders, of which at least one belongs to a Body. If components have these methods and reflect
// them, they are called on the collider's object, and on the object of its Body:
//
//     void OnTriggerEnter(const Contact* contact);    // one of the two is a trigger: they pass through each other
//     void OnCollisionEnter(const Contact* contact);  // both are solid; a body that isn't kinematic has bounced off already
//     void OnTriggerExit(const Contact* contact);
//     void OnCollisionExit(const Contact* contact);
//
// Contacts are reported in the order in which they happen within the step, once for each overlap, and first to the body that
// moves freely. During the calls, this body is at the place of the contact. If a call changes its velocity or place, it
// continues with that for the rest of the step.
struct Contact
{
    Collider& own;
    Collider& other;
    Vector3   point        = Zero;   // where the surfaces touched
    Vector3   normal       = Up;     // from the other collider to this one
    Vector3   placeInOther = Zero;   // this collider's centre, in the other object's local space at the time of the contact
    float     closingSpeed = 0;      // before the bounce, in metres per second
    float     flownPart    = 0;      // the time of the contact in the fixed step, from 0 to 1
    bool      isTrigger    = false;  // one of the two colliders is a trigger
};
