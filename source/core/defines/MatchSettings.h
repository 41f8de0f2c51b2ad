#pragma once

#include "core/defines/KitBagItems.h"

#include <string>

enum class GameDifficulty { EASY, MEDIUM, HARD };

enum class PitchType {
    None           = -1,
    Hard           = 0,
    Dry            = 1,
    Green          = 2,
    Green_Hard     = 3,
    Dry_Hard       = 4,
    Green_Dry      = 5,
    Green_Dry_Hard = 6
};

// The settings of a match. They are saved with it, and sent to the opponent by these names and in this order.
struct MatchSettings
{
    int         overs = 0;   // 1 is a super over, 90 a Test match
    std::string difficulty;  // the name of a GameDifficulty
    std::string location;
    int         stadium           = 0;
    int         stadiumMode       = 0;  // a StadiumMode
    PitchType   pitchType         = PitchType::Hard;
    int         maxOversPerBowler = 0;
    bool        skipIntro         = false;  // without the flight into the stadium; offered only on the way to a fixture
    std::string difficulty_batting;
    std::string difficulty_bowling;
    bool        hideAdsForCurrentStadium = false;
    int         weatherCondition         = 0;  // the chance of rain: 1 to 4 quarters
    int         userTeamType             = 0;
    int         opponentTeamType         = 0;
    KitBagItems SelectedBat              = KitBagItems::None;
    KitBagItems SelectedBall             = KitBagItems::None;
    KitBagItems SelectedGlove            = KitBagItems::None;
    KitBagItems SelectedShoe             = KitBagItems::None;
    KitBagItems AISelectedBat            = KitBagItems::None;

    int  getDifficultyIndex() const;
    void SetDifficulty(int index);
};
