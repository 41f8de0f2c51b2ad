#pragma once

#include "data/ranked/RankedProgression.h"
#include "data/ranked/RankedUserModel.h"
#include "online/ranked/RankedPlayerPicker.h"

#include <optional>

struct RankedLevelUp
{
    const RankedProgressionLevelData* previous = nullptr;
    const RankedProgressionLevelData* current  = nullptr;
    RankedLevelGift                   gift;

    RankedCards GetCards() const;  // of the gift
};

const RankedProgressionLevelData& GetRankedLevel();
float                             GetRankedLevelProgress();  // from 0 to 1 within the level
bool                              GetIsAboveLadder();  // beyond the last level, where only the place on the leaderboard counts

// Gives the rewards of newly reached levels, each once, and returns what the player hasn't been congratulated on yet. If the
// game is closed before he has seen it, the congratulation comes again and shows the same rewards.
std::optional<RankedLevelUp> TakeRankedLevelUp();
void                         ForgetRankedLevelUp(const RankedLevelUp& seen);  // the player has seen the congratulation
