#pragma once

#include "data/tables/ChallengeData.h"
#include "match/gameplay/MatchSetup.h"

#include <array>
#include <numeric>
#include <string>

// The sum of one column of a scorecard
template <class Row>
int Sum(const std::vector<Row>& rows, int Row::* figure)
{
    return std::accumulate(rows.begin(), rows.end(), 0, [figure](int sum, const Row& row) { return sum + row.*figure; });
}

// The state of a challenge's match when the player takes over, to bat or to bowl: limited overs, and one innings a side.
struct ChallengeMatchData
{
    static constexpr int MostBowlers = 10;  // of a side: the keeper doesn't bowl

    // A fifth of the overs in the usual lengths. In any other length everybody bowls one at most.
    static int GetMaxOversPerBowler(int totalOvers);

    struct Side
    {
        std::vector<Match_Batsman_Stats> batsmen;  // all eleven in batting order, even if the side hasn't batted
        std::vector<Match_Bowler_Stats>  bowlers;  // only those who have bowled
    };

    Match_Settings                  settings;
    Side                            user;
    Side                            opponent;
    std::vector<Match_Innings_Data> innings;                        // the current one last
    std::array<int, 2>              currPlayingBatsmenIDs{ 0, 0 };  // the first one is on strike
    int                             currBowlerID = 0;

    bool                       GetIsChase() const { return innings.size() == 2; }
    const Match_Innings_Data&  GetCurrentInnings() const { return innings.back(); }
    int                        GetBallsLeft() const;
    int                        GetRunsToWin() const;  // only in a chase
    const Side&                GetBattingSide() const { return settings.isUserBatting ? user : opponent; }
    const Side&                GetBowlingSide() const { return settings.isUserBatting ? opponent : user; }
    const Match_Batsman_Stats* FindBatsman(int id) const;  // of the batting side
};

// In the scorecard tables one side follows the other, and stars behind the names mark the players in the middle.
ChallengeMatchData MakeChallengeMatch(const Match_Settings& settings, const std::vector<Match_Batsman_Stats>& batting,
                                      const std::vector<Match_Bowler_Stats>& bowling, std::vector<Match_Innings_Data> innings);

// Loads it from the present tables, installed or downloaded. Empty if one is missing.
ChallengeMatchData LoadChallengeMatch(const ChallengeData& challenge);

using Squad = std::vector<PlayerDetails>;

// Why the challenge can't be played or won. Empty if nothing is wrong.
std::string FindFault(const ChallengeData& challenge, const ChallengeMatchData& match, const Squad& user,
                      const Squad& opponent);

MatchSettings MakeMatchSettings(const ChallengeMatchData& data);
MatchSetup    MakeMatchSetup(const ChallengeMatchData& data, const Squad& user, const Squad& opponent);

void PlaceChallenge(MatchInfo& match, const ChallengeMatchData& data, Random& random);  // changes a new match
void PlaceCurrentInnings(MatchInfo& match, const ChallengeMatchData& data);             // changes a restarted innings
