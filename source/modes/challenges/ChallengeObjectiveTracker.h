#pragma once

#include "modes/challenges/ChallengeMatchData.h"
#include "modes/challenges/ChallengeProgress.h"

#include <string>
#include <vector>

// In the order of the screens
enum class ObjectiveTypes { kTeamObjectives = 1, kP1Objectives, kP2Objectives, kPartnershipObjectives, kWicketObjectives };

struct ObjectivesProgressData
{
    enum class Kind { Runs, Wickets, Balls, Fours, Sixes, LostWickets };

    Kind kind     = Kind::Runs;
    int  current  = 0;
    int  target   = 0;
    bool achieved = false;
};

struct ObjectiveGroup
{
    ObjectiveTypes                      type = ObjectiveTypes::kTeamObjectives;
    std::string                         description;  // the text of the table
    std::vector<ObjectivesProgressData> objectives;

    bool GetIsAchieved() const;
};

// Counts what the player's side has done since the player took over, and decides when the challenge is won or lost. It compares
// the match with the starting situation, so nothing is lost or counted twice when a match is resumed.
class ChallengeObjectiveTracker
{
public:
    ChallengeObjectiveTracker(const ChallengeData& challenge, const ChallengeMatchData& start, ChallengeProgress& progress);

    void Begin();  // starts again
    void OnBallScored(const MatchInfo& match);

    bool IsChallengeMatchCompleted() const;  // all balls are bowled, or too many wickets are lost
    bool isCurrentObjectivesAchieved() const;
    bool isPlayer1Or2OutWithoutAchieving() const;
    bool GetIsOutOfReach() const;  // an open objective can't be reached any more
    bool GetIsDecided() const;

    int                         GetStarsScoredInCurrChallenge(const ChallengePointsCalcReference& points) const;  // 0 to 3
    std::vector<ObjectiveGroup> GetObjectives() const;

private:
    struct Player;
    std::vector<Player> GetPlayers() const;

    void CountBowling(const MatchInfo& match);
    void CountTeam(const MatchInfo& match);
    void CountPlayers(const MatchInfo& match);
    bool GetHasLostTooMany() const;
    bool GetIsWonTooEarly() const;

    const ChallengeData&      m_Challenge;
    const ChallengeMatchData& m_Start;
    ChallengeProgress&        m_Progress;
    bool                      m_IsInningsOver = false;
};
