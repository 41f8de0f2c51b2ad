#pragma once

#include "setup/squads/Lineup.h"

#include <functional>
#include <vector>

// The elevens of the match that is being set up. The match entry takes them only when the match starts.
struct MatchDraft
{
    Lineup user;
    Lineup opponent;
    bool   isAutoSelected = false;  // for the analytics
};

// What a tournament adds to the set-up of one of its fixtures. It writes teams and settings into the GameManager, gives these to
// MenuController::SetFixture, and loads the scene, which then opens on the user's eleven.
struct FixtureTerms
{
    bool             isDomestic = false;  // limits the overseas players
    std::vector<int> lastEleven;          // the user's, by player id

    // The entry is complete and the match is about to load: the tournament saves it, and the user's eleven for next time.
    std::function<void(const std::vector<int>& elevenIds)> onMatchStart;

    // Optional: true if the tournament takes the player to the match by a way of its own.
    std::function<bool()> onLeaving;
};
