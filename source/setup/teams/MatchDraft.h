#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/MatchSettings.h"
#include "setup/squads/Lineup.h"

#include <functional>
#include <vector>

// The match that is being set up. GameManager gets it when the match starts.
struct MatchDraft
{
    Lineup        user;
    Lineup        opponent;
    MatchSettings settings;
    bool          isAutoSelected = false;  // for the analytics
};

// The next match of a tournament. MenuController::OpenFixture lets the player choose his eleven for it.
struct FixtureSetup
{
    int                userTeam     = -1;
    int                opponentTeam = -1;
    Defines::MatchType type         = Defines::MatchType::NORMAL;
    MatchSettings      settings;             // with the fixture's ground and overs
    bool               offersPitch = false;  // in tours the player chooses the pitch
    bool               isDomestic  = false;  // limits the overseas players
    std::vector<int>   lastEleven;           // the user's, by player id

    // Called when the match is about to load: the tournament saves its state, and the user's eleven for next time.
    std::function<void(const std::vector<int>& elevenIds)> onMatchStart;

    // Optional: returns true if the tournament opens scenes of its own before the match.
    std::function<bool()> onLeaving;
};
