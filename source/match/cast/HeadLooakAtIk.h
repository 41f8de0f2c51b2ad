#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

// Turns a player's head to the ball while it is in play, on top of the animation. Only neck and head turn, so the hands stay
// where the match expects them.
class HeadLooakAtIk : public Component
{
    REFLECTED(HeadLooakAtIk);

protected:
    void OnCreate() override;
    void OnStep() override;

private:
    void TurnHead();

    bool               m_IsBatsman = false;  // from the stroke on, a batsman's clip decides where he looks
    Handle<GameObject> m_Neck, m_Head;
    Vector3            m_Target = Zero;
    float              m_Weight = 0;
};
