#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"

#include <array>

class GameObject;
struct Clip;

// Bends a batsman's stroke towards the ball: hands and bat go where the ball is, hips and knees follow, and the feet stay where
// the clip has them.
class StrokeReach
{
public:
    // The point of the bat that should meet the ball, from the end of the handle.
    static Vector3 GetSweetSpot(Vector3 handle, Vector3 toToe);

    // Where the bat of a clip meets the ball, relative to the model; the clips show left-handers.
    static Vector3 FindContact(const Clip& clip, float seconds, bool isMirrored);

    // `arms` is how far the arms reach; `beside` is how far the ball is from the middle of the bat, to the right of it.
    void Begin(GameObject& model, GameObject* bat, GameObject* touchBox, float contactSeconds, Vector3 arms, float beside);
    void End() { m_IsActive = false; }

    void Bend(float clipSeconds) const;  // call it after every new pose

private:
    struct Limb
    {
        Handle<GameObject> upper, lower, end;
    };

    float GetPart(float clipSeconds) const;

    void TurnBoxToBall() const;

    Handle<GameObject>  m_Hips, m_Bat;
    Handle<GameObject>  m_TouchBox;  // around the bat, in which the ball meets it
    std::array<Limb, 2> m_Arms, m_Legs;
    float               m_ContactSeconds = 0;
    Vector3             m_Way            = Zero;
    float               m_Beside         = 0;
    bool                m_IsActive       = false;
};
