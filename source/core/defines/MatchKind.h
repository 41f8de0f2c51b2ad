#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/TournamentType.h"

#include <string>

// Identifies the kind of match. Each kind has its own saved match, so this is part of the names of its documents.
struct MatchKind
{
    Defines::GameMode  gameMode               = Defines::GameMode::QUICK_MATCH;
    Defines::MatchType matchType              = Defines::MatchType::NORMAL;
    TournamentType     tournamentType         = TournamentType::NONE;
    int                legendaryCampaignID    = -1;
    int                legendaryMatchID       = -1;
    int                currentChallengeNumber = 0;

    // Tournaments and legend campaigns each keep a match of their own. Empty in other modes.
    std::string GetSaveSlot() const;
};
