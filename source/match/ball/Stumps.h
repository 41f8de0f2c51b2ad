#pragma once

#include "engine/scenes/Component.h"

inline constexpr float StumpsZ    = 10.06f;  // from the middle of the pitch, at both ends
inline constexpr float StumpsGlow = 3;       // how much brighter lit stumps are drawn; their wood is painted darker for it

// Three stumps with their bails, at one end. When the ball hits them they light up, and the animator on the same object lets
// them fly apart.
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
    void PlayStumpLightAnimation();  // not in Tests, nor in the matches of the legend, where stumps had no lights
    void StopStumpLightAnimation();
    void Reset();  // puts them up again for the next ball
    bool GetIsBroken() const { return m_IsBroken; }

private:
    void Blink();
    void ShowLit(bool isLit);

    bool m_IsBroken = false;
    bool m_IsLit    = false;
};
