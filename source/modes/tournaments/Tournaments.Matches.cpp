/*
 * Turns a finished match into progress of the run. RecordMatch finds the player's fixture, writes
 * its result, adds the figures of both sides, and then calls MoveOn, which decides the other
 * fixtures and saves. When that ends the run, MoveOn calls FinishRun to set the prize and the
 * trophy's totals. Rematch_Crusade goes the other way and reopens a run that was lost. They share
 * the record of the current tournament type, whose start ticks keep matches and prizes from
 * counting twice.
 */
#include "modes/tournaments/Tournaments.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/RewardTables.h"
#include "economy/match/MatchSettlement.h"
#include "engine/Log.h"
#include "engine/time/Clock.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchInfo.h"
#include "match/statistics/StatsManager.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tournaments/PlayerStats.h"
#include "modes/tournaments/Prizes.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/TournamentFBPoll.h"

#include <fmt/format.h>

// How the player's matches change the tournament.

namespace
{
using namespace TournamentFactory;

// The wickets and innings of a Test aren't needed.
FixtureResult::Side GetSide(const MatchInfo& match, int team)
{
    if (match.laws.isTest)
        return { team, match.getTeamRuns(team), match.getTeamBalls(team) };
    // The index is also passed on as the side's innings, where 0 means that it batted first. If
    // team 7 batted in innings 0, team 4 gets index 1 and the figures of innings 1.
    const int          index   = match.inningsData[0].teamId_Batting == team ? 0 : 1;  // a super over doesn't count
    const InningsData& innings = match.inningsData[static_cast<std::size_t>(index)];
    return { team, innings.TotalRuns, innings.TeamBallsFaced, innings.TeamWickets, index };
}

FixtureResult GetResult(const MatchInfo& match, const FinalResult& result)
{
    // In a tie, the player's side is written in the winner's place: only a defeat ends a crusade, which has no run rate to
    // decide a tie.
    const int winner = result.winner >= 0 ? result.winner : match.userTeam;
    const int loser  = winner == match.userTeam ? match.opponentTeam : match.userTeam;
    // The last value marks the tie. With the player's team 4 against 9 and no winner, this gives 4
    // as winner, 9 as loser, and true.
    return { GetSide(match, winner), GetSide(match, loser), result.winner < 0 };
}

// The player's side comes first, whoever batted first: leaders with equal figures keep this order.
void AddFigures(TournamentPrefs& run, std::size_t fixture, const MatchInfo& match)
{
    // Innings without a batting team have a negative ID and are left out. In a Test in which the
    // player's side bats first and the sides take turns, batted becomes {0, 2} and bowled {1, 3}.
    std::vector<int> batted, bowled;  // the player's innings
    for (int innings = 0; innings <= (match.laws.isTest ? match.currentInningsIndex : 1); ++innings)
        if (const int batting = match.inningsData[static_cast<std::size_t>(innings)].teamId_Batting; batting >= 0)
            (batting == match.userTeam ? batted : bowled).push_back(innings);

    // The two lists may differ in length: with batted {0} and bowled {1, 2}, the second round only
    // adds innings 2. Hence the larger size here and the checks inside.
    for (std::size_t i = 0; i < std::max(batted.size(), bowled.size()); ++i)
    {
        if (i < batted.size())
            setBatsmanStats(run, fixture, match.GetBatsmen(batted[i]), match.userTeam);
        if (i < bowled.size())
        {
            setBowlerStats(run, fixture, match.GetBowlers(bowled[i]), match.userTeam);
            setBatsmanStats(run, fixture, match.GetBatsmen(bowled[i]), match.opponentTeam);
        }
        if (i < batted.size())
            setBowlerStats(run, fixture, match.GetBowlers(batted[i]), match.opponentTeam);
    }
    // Partnerships are kept for the first innings of the player's side, and not for Tests.
    if (StatsManager* stats = StatsManager::Instance(); stats && !batted.empty() && !match.laws.isTest)
        setPartnerShipData(run, fixture, stats->GetPartnerships(batted.front()));
}
}

int Tournaments::RecordMatch(const MatchInfo& match, const FinalResult& result)
{
    TournamentPrefs* run = GetRun();
    // A match that has been counted is refused here, so a second call can't add its figures again.
    // Start ticks of 0 identify no match and skip this check.
    if (!run || (match.startTicks != 0 && run->lastMatchTicks == match.startTicks))
        return -1;
    const std::optional<std::size_t> fixture = TournamentFactory::FindUserFixture(*run);
    if (!fixture || !TournamentFactory::setMatchWinner(*run, *fixture, GetResult(match, result)))
    {
        Log::Error("The match counts for no fixture of " + run->name + ": the tournament waits where it was.");
        return -1;
    }
    const bool isTour = run->tournamentFormat == TournamentFormat::Tour;
    // Read before MoveOn, which may decide further fixtures, so this is the title as the player's
    // own match left it. A tour has a winner for each match category instead of one for the run.
    const int  champion =
        isTour ? TournamentFactory::GetSeriesWinner(*run, run->fixtures[*fixture].iMatchCategory) : run->tournamentWinner;

    AddFigures(*run, *fixture, match);
    run->fixtures[*fixture].matchResult = ToText(result, "{}");
    // Must be set before MoveOn, so that its save holds the result together with the mark that the
    // match was counted.
    run->lastMatchTicks                 = match.startTicks;
    run->activeFixture                  = -1;
    // No wait follows a match with autoplay, or one that has finished the run.
    if (run->IsActiveInFBPoll && match.numOfAutoplayDone == 0 && !TournamentFactory::GetIsFinished(*run))
        TournamentFBPoll::SetNextMatchStartDate(*run);
    // True forces the save even if no other fixture is decided. The played part matters only if
    // the run ends now, when FinishRun uses it for the prize.
    MoveOn({}, true, GetPlayedPart(match, GetUserResult(match, result)));
    return champion == match.userTeam || champion == match.opponentTeam ? champion : -1;
}

bool Tournaments::Rematch_Crusade()
{
    TournamentProgressionData& record = GetCurrent();
    if (!GetRun() || !TournamentFactory::resetMatch(*GetRun()))
        return false;
    // An earlier prize has to be claimed first, because FinishRun will replace it and its key when
    // the run ends again.
    ClaimPrize(record.tournamentType);
    GetRun()->NextMatchStartDate.clear();  // older versions made the player wait after the defeat too
    // Adding 1 keeps the key new even if the clock was set back: with 1000 in the run and 900 on
    // the clock, it becomes 1001.
    GetRun()->startTicks        = std::max(Clock::Get().GetUtcTicks(), GetRun()->startTicks + 1);  // the next prize key
    // MoveOn finishes a run only while this is false, so without the reset the rematch would end
    // with no prize.
    record.isTournamentFinished = false;
    record.isStarted            = true;
    return Save(record.tournamentType);
}

// Needs a run in the record, since tournamentPrefs is read unchecked. MoveOn calls it once for
// each end of a run and saves afterwards; nothing is saved here.
void Tournaments::FinishRun(float playedPart)
{
    TournamentProgressionData& record = GetCurrent();
    const TournamentPrefs&     run    = *record.tournamentPrefs;
    GameDataReader&            tables = GameDataReader::Instance();
    // The reward data is read only if its table could be set up. The prize is worked out before
    // this run's win is added to the record below.
    if (tables.InitSingleMatchInfo(Defines::GameMode::TOURNAMENT))
        record.duePrize = GetPrizeOfRun(record, GetRow(), *tables.mSingleMatchRewardData, playedPart);
    record.duePrizeKey = fmt::format("cup/{}/{}", ToText(record.tournamentType), run.startTicks);

    record.isTournamentFinished = true;
    record.isReplay             = true;
    record.isStarted            = false;
    // After a lost run, the trophy and the totals of the last win stay as they were.
    if (run.tournamentWinner != run.userTeam)
        return;
    // Runs and wickets replace those of the previous win, while the number of wins is added up.
    const TournamentFactory::UserRecords records = TournamentFactory::GetUserRecords(run);
    record.isTrophyUnlocked                      = true;
    record.totalRuns                             = records.totalRuns;
    record.totalWicketsTaken                     = records.totalWickets;
    ++record.totalTournamentWon;
}
