#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/MatchSettings.h"

#include <optional>
#include <string>
#include <vector>

// The match that the player is about to play or is playing, as it is saved: leaving the game doesn't end it.
struct GameEntryPrefs
{
    int                          userTeam     = -1;
    int                          opponentTeam = -1;
    std::optional<MatchSettings> matchSettings;
    bool                         isUserBatting = false;
    bool                         isMatchActive = false;
    Defines::TossResult          tossResult    = Defines::TossResult::kNone;
    std::vector<int>             userSelectedSquad;      // places in the squad
    std::vector<int>             opponentSelectedSquad;  // empty in old saves: the first eleven
    bool                         isTossScreenShown = false;
    bool                         isUserWonTheToss  = false;
    PitchType                    pitchType         = PitchType::Hard;
    std::string                  highlightFileName;
    bool                         isHighlightSaved     = false;
    bool                         isElvaneAddedToSquad = false;
    int                          numOfAutoplayDone    = 0;
    int                          currentMatchNumber   = 0;
};
