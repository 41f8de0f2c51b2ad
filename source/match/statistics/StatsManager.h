#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "match/statistics/InningsStatistics.h"

#include <optional>

struct BallFielded;
struct BallPlayed;

// What the graphs of the scene's match show. It follows every ball that is scored, played or simulated, and is saved beside the
// match, so it adds up to the score card at all times.
class StatsManager : public Component
{
    REFLECTED(StatsManager);

public:
    using partnerShipData = ::partnerShipData;
    using ManhattanData   = ::ManhattanData;
    using WagonWheelData  = ::WagonWheelData;
    using HawkEyeData     = ::HawkEyeData;

    static StatsManager* Instance() { return s_Instance.Get(); }  // none outside a match scene

    const Partnerships&                GetPartnerships(int innings) { return GetInnings(innings).partnerships; }
    const std::vector<ManhattanData>&  GetManhattan(int innings) { return GetInnings(innings).manhattan; }
    const std::vector<WagonWheelData>& GetWagonWheel(int innings) { return GetInnings(innings).wagonWheel; }
    const HawkEyeOver&                 GetHawkEyeOver() const { return m_Document.HawkEyeDataOver; }

    bool GetIsBallInPlay() const { return m_IsBallInPlay; }  // from the run-up until everybody is back on his mark

    int getRunsPerOver(int CurrentOver, int Innings);  // the total after that over

    // Whether the over that has just ended is one for that graph.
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

    _Stats_Pref_Test_ m_Document;  // four innings, also of limited overs: a super over is the third and fourth
    bool              m_IsTest     = false;
    bool              m_IsSaved    = false;  // as its match is
    bool              m_HasChanged = false;

    // Of the ball in play
    bool                          m_IsBallInPlay = false;
    HawkEyeData                   HawkEyeCellInfoLocal;
    std::optional<WagonWheelData> m_Shot;
};

// The pair that is in, with its extras. Empty outside a match scene.
partnerShipData GetCurrentStand(const MatchInfo& match);
