#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"
#include "online/leagues/LeagueRecords.h"

#include <functional>
#include <optional>

enum class MatchResult;
struct BackendAnswer;

// The leaderboards of trophies, and the weekly leagues in which players of one rank compete in groups (buckets). Every request
// is answered: with false and the old data if there is no server, or if the server has disabled the leaderboards.
class Leagues : public Manager<Leagues>
{
    REFLECTED(Leagues);

public:
    using Handler = std::function<void(bool isDone)>;

    const MPRankLeagueData* GetRunningLeague() const;  // null between two leagues, or without a server

    // In its last minutes a league accepts no more points. Once it has ended, ask the server for the next one.
    enum class Phase { None, Open, Closing, Ended };
    Phase        GetPhase() const;
    std::int64_t GetOpenSeconds() const;  // until no more points are accepted
    bool         GetTakesPoints() const;
    void         FindRunning();  // asks the server for the current league, and for the result of the last one

    // League points
    int  GetLeagueScore(int tourIndex, int overs) const;                        // only those of the tour
    int  GetMPRankLBScore(MatchResult result, int tourIndex, int overs) const;  // including those for the player's rank
    // Adds a match's points to the profile, and sends the sum to the server. A retry only sends: FetchMPLeagueResult uses it
    // for a sum that the server doesn't have.
    void SubmitScore(int matchScore, bool isRetry, Handler onDone = {});

    // Loads the player's group, the best first
    void                GetMPLeagueLB(Handler onDone);
    const LeagueLBData& GetLeagueBoard() const { return m_leagueLBData; }

    // Called at each start: takes over the result of the last league. The multiplayer home shows it once, perhaps not before a
    // later start.
    void                          FetchMPLeagueResult(Handler onDone = {});
    std::optional<MPLeagueStatus> GetLeagueStatusToShow() const;
    void                          ForgetLeagueStatus();

    // All players, by all their trophies or by those of the last day, week or month; or only friends
    enum class Board { Daily, Weekly, Monthly, AllTime, Friends };
    void GetBoard(Board board, std::function<void(const LeaderBoardData& data)> onDone);
    void GetMultiplayerLeaderBoardData(Handler onDone);
    void UpdateMultiplayerLeaderBoardData(Handler onDone = {});

    // The player's place on the leaderboard of all time: 0 if he isn't on it, none until the server has answered. The rank
    // "Legend" depends on it.
    std::optional<int>        GetPlace() const { return m_Place; }
    static inline Listeners<> onPlaceChanged;

    void GetAllLiveEventData(std::function<void(const std::vector<LiveEventData>& events)> onDone);

protected:
    void OnCreate() override;

private:
    void LoadTables();
    bool Refuse(const Handler& onDone) const;
    void MeetAccount();
    void FetchStanding();
    void TakeStanding(const BackendAnswer& answer);
    void TakeTrophyBoard(const BackendAnswer& answer);
    void TakeStatus(const MPLeagueStatus& status);
    void SendMissingScore();
    void DropOldScore();

    std::vector<MPRankLeagueData> m_Leagues;
    MPLegueScoreDataHolder        m_Points;
    LeagueLBData                  m_leagueLBData;
    LeaderBoardData               m_MultiplayerLeaderBoardData;
    std::optional<int>            m_Place;
    std::string                   m_StandingOf;  // the account whose points the profile has, as the server has said in this run
    bool                          m_IsSubmitting = false;
};
