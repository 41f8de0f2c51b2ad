#pragma once

#include "data/ranked/RankedProgression.h"
#include "data/ranked/RankedUserModel.h"
#include "online/ranked/RankedPlayerPicker.h"

#include <optional>

// What a new level gives
struct RankedLevelGift
{
    RankedCardType   pack = RankedCardType::None;  // the best one, which names them all
    RankedCards      cards;
    std::vector<int> jerseys, logos, bats;

    bool GetIsEmpty() const { return cards.empty() && jerseys.empty() && logos.empty() && bats.empty(); }
};

struct RankedLevelUp
{
    const RankedProgressionLevelData* previous = nullptr;
    const RankedProgressionLevelData* current  = nullptr;
    RankedLevelGift                   gift;
};

const RankedProgressionLevelData& GetRankedLevel();
float                             GetRankedLevelProgress();  // from 0 to 1 within the level
bool                              GetIsAboveLadder();        // where only the place on the leaderboard counts

// Gives what levels were reached for, each once, and answers what the player has not been congratulated on. None if he has seen it
// all. Closing the game before he has loses nothing: the congratulation comes again, the gift doesn't.
std::optional<RankedLevelUp> TakeRankedLevelUp();
void                         ForgetRankedLevelUp();  // he has seen it
