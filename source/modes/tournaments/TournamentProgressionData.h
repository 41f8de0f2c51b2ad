#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/TournamentType.h"
#include "modes/tournaments/TournamentPrefs.h"

#include <optional>
#include <string>
#include <vector>

// What the player has reached in one type of tournament, over all the times that he has played it.
struct TournamentProgressionData
{
    TournamentType                 tournamentType = TournamentType::NONE;
    std::optional<TournamentPrefs> tournamentPrefs;  // the run; none before the first

    bool isTournamentFinished = false;  // the run has a champion, or the player is out of a crusade
    bool isTrophyUnlocked     = false;  // won at least once
    int  totalTournamentWon   = 0;
    int  totalRuns            = 0;  // the player's side in the run that it won last
    int  totalWicketsTaken    = 0;

    // Of its card
    bool isUnlocked          = false;
    bool isEntered           = false;
    bool isStarted           = false;  // the run is under way
    bool isReplay            = false;  // a run has ended, so the next one costs what a replay does
    int  noOfUnlockAdWatched = 0;

    // A finished run's prize, until it is in the inventory. Tournaments::ClaimPrize pays each key once, whenever the game was closed.
    std::vector<ItemAttributes> duePrize;
    std::string                 duePrizeKey;

    // The run goes on, or has a prize left to collect.
    bool GetIsWaiting() const { return isStarted || !duePrize.empty(); }
};
