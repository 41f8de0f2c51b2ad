#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <vector>

// Three stumps with their bails, at one end. Hit, they fly apart as the ball broke them, and light up.
class Stumps : public Component
{
    REFLECTED(Stumps);

public:
    enum class AnimationIndex {
        kIdle,
        kBowled_LeftStump_Pacer,  // as the bowler sees them
        kBowled_MiddleStump_Pacer,
        kBowled_RightStump_Pacer,
        kBowled_LeftStump_Spinner_MF_M,
        kBowled_RightStump_Spinner_MF_M,
        kStumping  // only the bails come off
    };

    void PlayAnimation(AnimationIndex animIndex);
    void PlayStumpLightAnimation();  // not in Tests, nor in the legend's days
    void StopStumpLightAnimation();
    void Reset();  // for the next ball: they stand again
    bool GetIsBroken() const { return m_IsBroken; }

protected:
    void OnCreate() override;
    void OnStep() override;

private:
    // A stump or a bail on its way to the ground.
    struct Piece
    {
        Handle<GameObject> object;
        Vector3            place    = Zero;  // where it belongs
        Vector3            velocity = Zero;
        Vector3            spin     = Zero;
        bool               isFlying = false;
    };

    void Blink();

    std::vector<Piece> m_Pieces;
    bool               m_IsBroken = false;
    bool               m_IsLit    = false;
};
