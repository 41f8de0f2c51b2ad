#pragma once

#include "match/gameplay/InGameDataPrefs.h"

#include <string>

// The state of one match, and questions about it. It doesn't need a scene: a match can be set up, played to its end and saved
// without one. Scoring.h changes it ball by ball, MatchProgress.h says what comes next, FinalResult.h who has won.
class MatchInfo : public InGameDataPrefs
{
public:
    MatchInfo() = default;
    explicit MatchInfo(InGameDataPrefs saved)
        : InGameDataPrefs(std::move(saved))
    {}

    // The current innings

    InningsData&       GetInnings() { return inningsData[static_cast<std::size_t>(currentInningsIndex)]; }
    const InningsData& GetInnings() const { return inningsData[static_cast<std::size_t>(currentInningsIndex)]; }
    bool               GetIsUserBatting() const { return GetIsUserBatting(currentInningsIndex); }
    bool               GetIsSuperOver() const { return laws.isSuperOver || isSuperOverInProgress; }

    // Null until a batsman is chosen. The slots 0 and 1 are those of the two batsmen in the scene.
    BatsmanStats*       GetCurrentBatsman(int slot);
    const BatsmanStats* GetCurrentBatsman(int slot) const;
    BatsmanStats*       GetStriker() { return GetCurrentBatsman(GetOnStrikeIndex()); }
    const BatsmanStats* GetStriker() const { return GetCurrentBatsman(GetOnStrikeIndex()); }
    BatsmanStats*       GetNonStriker() { return GetCurrentBatsman(1 - GetOnStrikeIndex()); }
    const BatsmanStats* GetNonStriker() const { return GetCurrentBatsman(1 - GetOnStrikeIndex()); }
    BowlerStats*        GetCurrentBowler();
    const BowlerStats*  GetCurrentBowler() const;
    int                 GetOnStrikeIndex() const;  // also while that place waits for the next batsman

    const PlayerDetails* GetKeeper() const;  // null if no fielder can keep wicket; the bowler never does

    float getRunRateCurrentInnings() const;  // an over
    float getInnningsPercentage() const;     // from 0 to 1
    int   getOversWithCurrentBall() const;
    void  setNewBallTaken() { GetInnings().ballAtNewBallTaken = GetInnings().TeamBallsFaced; }

    // For any innings

    bool GetIsUserBatting(int innings) const
    {
        return inningsData[static_cast<std::size_t>(innings)].teamId_Batting == userTeam;
    }
    std::vector<BatsmanStats>&        GetBatsmen(int innings);
    const std::vector<BatsmanStats>&  GetBatsmen(int innings) const;
    std::vector<BowlerStats>&         GetBowlers(int innings);  // of the bowling side
    const std::vector<BowlerStats>&   GetBowlers(int innings) const;
    const std::vector<PlayerDetails>& GetBattingEleven(int innings) const;
    const std::vector<PlayerDetails>& GetFieldingEleven(int innings) const;
    BattingOrder&                     GetBattingOrder(int innings);
    const BattingOrder&               GetBattingOrder(int innings) const;

    // The whole match, by a team's id

    int   getTeamRuns(int teamId) const;
    int   getTeamBalls(int teamId) const;
    int   GetTeamWicketsTaken(int teamId) const;
    int   getTotalBallsBowled() const;  // including those that a Test has lost to rain
    int   getTotalOversBowled() const { return getTotalBallsBowled() / BallsPerOver; }
    float oversFinishedPercentage() const;  // of a Test, from 0 to 1
    // Of a Test: fewer balls are left than it takes to go on. Never true for the last session.
    bool  GetIsSessionOver(int fewestBalls = BallsPerOver) const;
    void  changeSession();  // also skips those that rain has washed out

    // Texts for the score bars

    std::string testInningsText() const;                   // "FIRST INNINGS"
    std::string testDayAndSessionText(int session) const;  // "DAY 2 SESSION 3"
    void        SetRunsInEachOver(const std::string& ballStatus);
};
