#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/TournamentType.h"
#include "modes/tournaments/TournamentPrefs.h"

#include <optional>
#include <string>
#include <vector>

// What the player has achieved in one type of tournament, over all runs.
struct TournamentProgressionData
{
    TournamentType                 tournamentType = TournamentType::NONE;
    std::optional<TournamentPrefs> tournamentPrefs;  // the latest run; none before the first

    bool isTournamentFinished = false;  // the run has a champion, or the player's crusade is over
    bool isTrophyUnlocked     = false;  // won at least once
    int  totalTournamentWon   = 0;
    int  totalRuns            = 0;  // of the player's side, in the last run that it won
    int  totalWicketsTaken    = 0;

    // For the tournament's card
    bool isUnlocked          = false;
    bool isEntered           = false;
    bool isStarted           = false;  // a run is in progress
    bool isReplay            = false;  // a run has ended, so the next one has the price of a replay
    int  noOfUnlockAdWatched = 0;

    // The prize of a finished run, until it is in the inventory. Tournaments::ClaimPrize pays each key only once, even if the
    // game is closed in between.
    std::vector<ItemAttributes> duePrize;
    std::string                 duePrizeKey;

    // There is a run to continue, or a prize to collect.
    bool GetIsWaiting() const { return isStarted || !duePrize.empty(); }
};
