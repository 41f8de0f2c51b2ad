#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"

#include <array>

class GameObject;
struct Clip;

// Bends a batsman's stroke to the ball that he plays: bat and hands go where it is, hips and knees follow, and the feet stay
// where the clip has them.
class StrokeReach
{
public:
    // The place on a bat that a stroke brings to the ball, from the end of its handle.
    static Vector3 GetSweetSpot(Vector3 handle, Vector3 toToe);

    // Where a clip's bat meets the ball, as the model stands; the clips are those of left-handers.
    static Vector3 FindContact(const Clip& clip, float seconds, bool isMirrored);

    // `arms` is how far he reaches; `beside` by how much the ball meets the bat beside its middle, to the right of it.
    void Begin(GameObject& model, GameObject* bat, GameObject* touchBox, float contactSeconds, Vector3 arms, float beside);
    void End() { m_IsActive = false; }

    void Bend(float clipSeconds) const;  // after every new pose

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
