#pragma once

#include "core/defines/PlayerDefines.h"

#include <string>
#include <vector>

// How one bowling action is filmed: "AnimationClipsSO/BowlerCamera/Fast_Tarvok". The clips are named by their paths. Of two, the
// first is for a bowler who passes the stumps on their left (right arm over, left arm round), the second for the other side.
struct BowlerCameraAnimationClipSO
{
    Defines::BowlingAnimType bowlingAnimType = Defines::BowlingAnimType::None;
    std::vector<std::string> bowlerIdleCameraclips;    // from his mark to above the pitch
    std::vector<std::string> bowlerFollowCameraclips;  // with him, until the ball leaves his hand
    std::string              batsmanCameraClips;       // the same run-up, for the player who bats
};
