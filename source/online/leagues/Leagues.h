#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"
#include "online/leagues/LeagueRecords.h"

#include <functional>
#include <optional>

enum class MatchResult;
struct BackendAnswer;

// The trophy board, and the weekly leagues in which players of one rank share a bucket. Every request is answered: with false, and
// the old data, if there is no server or the server has switched the boards off.
class Leagues : public Manager<Leagues>
{
    REFLECTED(Leagues);

public:
    using Handler = std::function<void(bool isDone)>;

    const MPRankLeagueData* GetRunningLeague() const;  // none between two leagues, or without a server

    // In its last minutes a league takes no more points. Once it has ended, the server has to be asked for the next one.
    enum class Phase { None, Open, Closing, Ended };
    Phase        GetPhase() const;
    std::int64_t GetOpenSeconds() const;  // that are left for points
    bool         GetTakesPoints() const;
    void         FindRunning();  // asks the server for the league, and for the new rank after an old one

    // League points
    int  GetLeagueScore(int tourIndex, int overs) const;                        // of a tour alone
    int  GetMPRankLBScore(MatchResult result, int tourIndex, int overs) const;  // with those of the player's rank
    // Adds a match's points to the profile, and reports the sum. A retry only reports: FetchMPLeagueResult makes one for a sum that the
    // server lacks.
    void SubmitScore(int matchScore, bool isRetry, Handler onDone = {});

    // The player's bucket, best first
    void                GetMPLeagueLB(Handler onDone);
    const LeagueLBData& GetLeagueBoard() const { return m_leagueLBData; }

    // At each start: takes over how the last league has ended. The multiplayer home shows it, and then forgets it.
    void                                 FetchMPLeagueResult(Handler onDone = {});
    const std::optional<MPLeagueStatus>& GetLeagueStatusToShow() const { return m_StatusToShow; }
    void                                 ForgetLeagueStatus() { m_StatusToShow.reset(); }

    // All players, by their trophies; or by those that they have won of late; or friends among themselves
    enum class Board { Daily, Weekly, Monthly, AllTime, Friends };
    void GetBoard(Board board, std::function<void(const LeaderBoardData& data)> onDone);
    void GetMultiplayerLeaderBoardData(Handler onDone);
    void UpdateMultiplayerLeaderBoardData(Handler onDone = {});

    // The player's own on that board: 0 on none, nothing before the server has said it. A legend's rank depends on it.
    std::optional<int>        GetPlace() const { return m_Place; }
    static inline Listeners<> onPlaceChanged;

    void GetAllLiveEventData(std::function<void(const std::vector<LiveEventData>& events)> onDone);

protected:
    void OnCreate() override;

private:
    void LoadTables();
    bool Refuse(const Handler& onDone) const;
    void TakeTrophyBoard(const BackendAnswer& answer);
    void TakeStatus(const MPLeagueStatus& status);
    void SendMissingScore();
    void DropOldScore();

    std::vector<MPRankLeagueData> m_Leagues;
    MPLegueScoreDataHolder        m_Points;
    LeagueLBData                  m_leagueLBData;
    LeaderBoardData               m_MultiplayerLeaderBoardData;
    std::optional<int>            m_Place;
    std::optional<MPLeagueStatus> m_StatusToShow;
};
