#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/statistics/InningsStatistics.h"

#include <optional>

struct BallFielded;
struct BallPlayed;

// Collects the data for the graphs of the current match. It follows every ball that is scored, played or simulated, and is
// saved beside the match, so it always agrees with the score card.
class StatsManager : public Component
{
    REFLECTED(StatsManager);

public:
    static StatsManager* Instance() { return s_Instance.Get(); }  // null outside a match scene

    const Partnerships&                GetPartnerships(int innings) { return GetInnings(innings).partnerships; }
    const std::vector<ManhattanData>&  GetManhattan(int innings) { return GetInnings(innings).manhattan; }
    const std::vector<WagonWheelData>& GetWagonWheel(int innings) { return GetInnings(innings).wagonWheel; }
    const HawkEyeOver&                 GetHawkEyeOver() const { return m_Document.HawkEyeDataOver; }

    bool GetIsBallInPlay() const { return m_IsBallInPlay; }  // from the run-up until all actors are back on their marks

    int getRunsPerOver(int CurrentOver, int Innings);  // the total after that over

    // Whether the over that has just ended is one after which this graph is shown.
    bool canShowPartnership(const MatchInfo& match) const;
    bool canShowManhattan(const MatchInfo& match) const;
    bool canShowHawkEye() const;

protected:
    void OnCreate() override;
    void OnLateFrame() override { SaveStatsPrefs(); }

private:
    InningsStatistics GetInnings(int innings) { return InningsStatistics::Of(m_Document, innings); }

    void InitializeStats(const MatchInfo& match);
    void FitToBook(const MatchInfo& match);
    void ResetStatForRestart(const MatchInfo& match);
    void ResetStat();
    void SaveStatsPrefs();

    void OnBallReleased();
    void OnBallPlayed(const BallPlayed& played);
    void OnBallTaken(const BallFielded& taken);
    void OnBallScored(const BallScored& ball);
    void setWagonWheelDataScore(const BallScored& ball);
    void setHawkEyeDataScore(const BallScored& ball);

    static inline Handle<StatsManager> s_Instance;

    _Stats_Pref_Test_ m_Document;  // has four innings, also in limited overs, where a super over is the third and fourth
    bool              m_IsTest     = false;
    bool              m_IsSaved    = false;  // only if the match is saved too
    bool              m_HasChanged = false;

    // Of the ball in play
    bool                          m_IsBallInPlay = false;
    HawkEyeData                   HawkEyeCellInfoLocal;
    std::optional<WagonWheelData> m_Shot;
};

// The partnership that is in, with its extras. Empty outside a match scene.
partnerShipData GetCurrentStand(const MatchInfo& match);
