#pragma once

#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <array>

inline constexpr float StumpsZ = 10.06f;  // from the middle of the pitch, at both ends

// Three stumps with their bails, at one end: five children in this order, from the left as the bowler sees them. Hit, they fly
// apart as the ball broke them, and light up.
class Stumps : public Component
{
    REFLECTED(Stumps);

public:
    enum class AnimationIndex {
        kIdle,
        kBowled_LeftStump_Pacer,  // as the batsman sees them, looking at the bowler
        kBowled_MiddleStump_Pacer,
        kBowled_RightStump_Pacer,
        kBowled_LeftStump_Spinner_MF_M,
        kBowled_RightStump_Spinner_MF_M,
        kStumping  // only the bails come off
    };

    // By how far from the middle stump the ball came.
    static AnimationIndex GetBrokenBy(float x, bool isPacer);

    void PlayAnimation(AnimationIndex animIndex);
    void PlayStumpLightAnimation();  // not in Tests, nor in the legend's days
    void StopStumpLightAnimation();
    void Reset();  // for the next ball: they stand again
    bool GetIsBroken() const { return m_IsBroken; }

protected:
    void OnCreate() override;
    void OnStep() override;

private:
    // A stump or a bail, turning about its middle.
    struct Piece
    {
        Handle<GameObject> object;
        Vector3            stand      = Zero;  // where it belongs
        float              halfHeight = 0;
        Vector3            place      = Zero;
        Vector3            velocity   = Zero;
        Vector3            spin       = Zero;
        bool               isFlying   = false;
    };

    void Throw(Piece& piece, Vector3 velocity, Vector3 spin);
    void Blink();
    void ShowLit(bool isLit);

    static void Move(Piece& piece, float seconds);

    std::array<Piece, 5> m_Pieces;  // three stumps, two bails
    bool                 m_IsBroken = false;
    bool                 m_IsLit    = false;
};
