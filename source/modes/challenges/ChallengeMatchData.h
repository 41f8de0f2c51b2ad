#pragma once

#include "data/tables/ChallengeData.h"
#include "match/gameplay/MatchSetup.h"

#include <array>
#include <numeric>
#include <string>

// Of one column of a card
template <class Row>
int Sum(const std::vector<Row>& rows, int Row::* figure)
{
    return std::accumulate(rows.begin(), rows.end(), 0, [figure](int sum, const Row& row) { return sum + row.*figure; });
}

// The match of a challenge as the player takes it over: limited overs, one innings a side, and his own is the current one.
struct ChallengeMatchData
{
    struct Side
    {
        std::vector<Match_Batsman_Stats> batsmen;  // the eleven in batting order, also of a side that hasn't batted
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
    const Match_Batsman_Stats* FindBatsman(int id) const;  // of the player's side
};

// The card tables have a side after the other, and mark who is in the middle with stars behind the names.
ChallengeMatchData MakeChallengeMatch(const Match_Settings& settings, const std::vector<Match_Batsman_Stats>& batting,
                                      const std::vector<Match_Bowler_Stats>& bowling, std::vector<Match_Innings_Data> innings);

// As the tables have it now, shipped or downloaded. Empty if one is missing.
ChallengeMatchData LoadChallengeMatch(const ChallengeData& challenge);

using Squad = std::vector<PlayerDetails>;

// Whatever would keep it from being played or won. Empty if all is well.
std::string FindFault(const ChallengeData& challenge, const ChallengeMatchData& match, const Squad& user,
                      const Squad& opponent);

MatchSettings MakeMatchSettings(const ChallengeMatchData& data);
MatchSetup    MakeMatchSetup(const ChallengeMatchData& data, const Squad& user, const Squad& opponent);

void PlaceChallenge(MatchInfo& match, const ChallengeMatchData& data, Random& random);  // in a match that has just been made
void PlaceCurrentInnings(MatchInfo& match, const ChallengeMatchData& data);  // in an innings that has just been wiped
