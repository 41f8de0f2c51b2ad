#pragma once

#include "core/defines/MatchDefines.h"
#include "core/defines/MatchSettings.h"
#include "core/defines/TournamentType.h"

#include <string>
#include <vector>

namespace TournamentFactory
{
inline constexpr int NOT_DECIDED = -1;  // a team or winner that isn't known yet
inline constexpr int MATCH_TIE   = -2;  // used in place of the winner

enum class TournamentStage { League = 0, KnockOut = 1, SuperSeries = 2 };

// One fixture, with its result. Unknown values are -1.
struct Match
{
    int                Team1             = 0;
    int                Team2             = 0;
    int                group             = 0;
    TournamentStage    stage             = TournamentStage::League;
    int                stadiumID         = -1;  // the stadium's tag plus one, if the list of fixtures names it
    Defines::MatchType matchType         = Defines::MatchType::NORMAL;
    int                winner            = NOT_DECIDED;
    int                loser             = NOT_DECIDED;
    int                winnerRuns        = -1;
    int                winnerWickets     = -1;
    int                winnerBallsPlayed = -1;
    int                loserRuns         = -1;
    int                loserWickets      = -1;
    int                loserBallsPlayed  = -1;
    int                winnerInnings     = -1;  // 0: the winner batted first
    int                loserInnings      = -1;
    bool               isOutOfGamePlay   = false;  // it has been played, or simulated

    // For tours only
    int         overs          = 0;
    int         iMatchCategory = 0;  // 0 one day, 1 Test, 2 twenty overs
    std::string matchResult;         // "{} WON BY 12 RUNS", with {} for the winner; empty if it was simulated
};

// A row of the standings.
struct TeamPerformance
{
    int   Team          = 0;
    int   matchesPlayed = 0;
    int   wins          = 0;
    int   loses         = 0;
    int   tie           = 0;
    int   points        = 0;
    int   ballsPlayed   = 0;
    int   runsScored    = 0;
    float NetRunRate    = 0;
    int   group         = 0;
};

// A player's figures in one match.
struct PlayerStat
{
    int         playerId = -1;
    int         teamId   = -1;
    std::string name;
    int         runsScored         = 0;
    int         bestScore          = 0;  // of one innings; 0 in saves of older versions
    int         ballsConsumed      = 0;
    int         wicketLostCount    = 0;
    int         wicketsTaken       = 0;
    int         ballsBowled        = 0;
    int         runsGiven          = 0;
    int         wicketsBestBowling = 0;
    int         runsBestBowling    = 0;
    int         centuries          = 0;
    int         fifties            = 0;
    int         Fivefers           = 0;
    int         playInFormate      = 0;  // as Match::iMatchCategory
};

struct partnerShipDataByWicket
{
    int partnerShipRuns  = 0;
    int partnerShipBalls = 0;
};
}

// The tournament that the player is in, with everything that has happened.
struct TournamentPrefs
{
    int              userTeam         = TournamentFactory::NOT_DECIDED;
    TournamentFormat tournamentFormat = TournamentFormat::League;
    KnockoutType     knockoutType     = KnockoutType::Eliminator;
    std::vector<int> teamsInTournament;  // in the order of seeding; each group is a part of it

    std::vector<TournamentFactory::Match>           fixtures;
    std::vector<TournamentFactory::TeamPerformance> standings;
    std::vector<TournamentFactory::TeamPerformance> standingsSuperSeries;
    std::vector<int>                                teamsInKnockoutStage;
    std::vector<int>                                teamsInSuperSeries;

    int  NoOfTeamsInSuperSeriesFromEachGroup   = 0;
    int  NoOfTeamsInKnockoutStageFromEachGroup = 0;
    bool IsHomeAndAwayLeague                   = false;
    int  knockoutMatches                       = 0;
    int  NoOfTeamsInTournament                 = 0;
    int  totalGroups                           = 0;
    int  matchesInEachGroup                    = 0;
    int  matchesInSuperSeries                  = 0;

    std::string   fixturesFileName;
    MatchSettings tournamentSettings;
    int           tournamentWinner   = TournamentFactory::NOT_DECIDED;
    int           tournamentRunnerUp = TournamentFactory::NOT_DECIDED;

    // One list for each fixture
    std::vector<std::vector<TournamentFactory::PlayerStat>>              userStats;
    std::vector<std::vector<TournamentFactory::partnerShipDataByWicket>> partnershipData;

    std::int64_t     startTicks     = 0;  // of the run, and of its last match: each is paid and counted only once
    std::int64_t     lastMatchTicks = 0;
    int              activeFixture  = -1;  // the one whose match is set up and saved
    std::string      name;
    std::string      trophyImageName;
    std::vector<int> worldCupProbables;
    std::vector<int> lastMatchPlayingEleven;
    std::string      NextMatchStartDate;
    bool             IsActiveInFBPoll = false;
};
