/*
 * Lists the members of a run and of the structs inside it for the engine's reflection. The lists
 * nest: a run holds fixtures, standings and figures by fixture, and is itself a field of
 * TournamentProgressionData, the record that Tournaments loads and saves. A member that is added
 * to a struct needs its line here as well, or the reflection doesn't know of it.
 */
#include "modes/tournaments/TournamentPrefs.h"

#include "engine/reflection/Reflect.h"

REFLECT_ENUM(TournamentFactory::TournamentStage, League, KnockOut, SuperSeries)

REFLECT(TournamentFactory::Match)
{
    FIELD(Team1);
    FIELD(Team2);
    FIELD(group);
    FIELD(stage);
    FIELD(stadiumID);
    FIELD(matchType);
    // Besides a team this may be -1 (not decided) or -2 (tie), so a test for a decided match must
    // compare with NOT_DECIDED, not with 0.
    FIELD(winner);
    FIELD(loser);
    FIELD(winnerRuns);
    FIELD(winnerWickets);
    FIELD(winnerBallsPlayed);
    FIELD(loserRuns);
    FIELD(loserWickets);
    FIELD(loserBallsPlayed);
    FIELD(winnerInnings);
    FIELD(loserInnings);
    FIELD(isOutOfGamePlay);
    FIELD(overs);
    FIELD(iMatchCategory);
    FIELD(matchResult);
}

REFLECT(TournamentFactory::TeamPerformance)
{
    FIELD(Team);
    FIELD(matchesPlayed);
    FIELD(wins);
    FIELD(loses);
    FIELD(tie);
    FIELD(points);
    FIELD(ballsPlayed);
    FIELD(runsScored);
    FIELD(NetRunRate);
    FIELD(group);
}

REFLECT(TournamentFactory::PlayerStat)
{
    FIELD(playerId);
    FIELD(teamId);
    FIELD(name);
    FIELD(runsScored);
    FIELD(bestScore);
    FIELD(ballsConsumed);
    FIELD(wicketLostCount);
    FIELD(wicketsTaken);
    FIELD(ballsBowled);
    FIELD(runsGiven);
    FIELD(wicketsBestBowling);
    FIELD(runsBestBowling);
    FIELD(centuries);
    FIELD(fifties);
    FIELD(Fivefers);
    FIELD(playInFormate);
}

REFLECT(TournamentFactory::partnerShipDataByWicket)
{
    FIELD(partnerShipRuns);
    FIELD(partnerShipBalls);
}

REFLECT(TournamentPrefs)
{
    FIELD(userTeam);
    FIELD(tournamentFormat);
    FIELD(knockoutType);
    FIELD(teamsInTournament);
    FIELD(fixtures);
    FIELD(standings);
    FIELD(standingsSuperSeries);
    FIELD(teamsInKnockoutStage);
    FIELD(teamsInSuperSeries);
    FIELD(NoOfTeamsInSuperSeriesFromEachGroup);
    FIELD(NoOfTeamsInKnockoutStageFromEachGroup);
    FIELD(IsHomeAndAwayLeague);
    FIELD(knockoutMatches);
    FIELD(NoOfTeamsInTournament);
    FIELD(totalGroups);
    FIELD(matchesInEachGroup);
    FIELD(matchesInSuperSeries);
    FIELD(fixturesFileName);
    FIELD(tournamentSettings);
    FIELD(tournamentWinner);
    FIELD(tournamentRunnerUp);
    FIELD(userStats);
    FIELD(partnershipData);
    // Part of the prize key, so it must stay the same until the run's prize has been paid.
    FIELD(startTicks);
    // RecordMatch compares this with the start of a match to refuse one that has been counted.
    FIELD(lastMatchTicks);
    FIELD(activeFixture);
    FIELD(name);
    FIELD(trophyImageName);
    FIELD(worldCupProbables);
    FIELD(lastMatchPlayingEleven);
    FIELD(NextMatchStartDate);
    FIELD(IsActiveInFBPoll);
}
