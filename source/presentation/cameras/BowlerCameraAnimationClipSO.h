#pragma once

#include "core/defines/PlayerDefines.h"

#include <string>
#include <vector>

// The camera clips for one bowling action: "AnimationClipsSO/BowlerCamera/Fast_Tarvok". Clips are named by their paths. Of two,
// the first is for a bowler who passes the stumps on their left (right arm over, left arm round), the second for the other
// side.
struct BowlerCameraAnimationClipSO
{
    Defines::BowlingAnimType bowlingAnimType = Defines::BowlingAnimType::None;
    std::vector<std::string> bowlerIdleCameraclips;    // from behind the bowler's mark to above the pitch
    std::vector<std::string> bowlerFollowCameraclips;  // follows the bowler until the ball leaves his hand
    std::string              batsmanCameraClips;       // the same run-up, seen by the batting player
};
