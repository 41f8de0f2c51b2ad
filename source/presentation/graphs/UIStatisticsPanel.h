#pragma once

#include "presentation/screens/MatchScreen.h"

// The menu of the match's graphs. Back leads to the pause screen.
class UIStatisticsPanel : public MatchScreen
{
    REFLECTED(UIStatisticsPanel);

public:
    enum class StatisticsTag { kStatisticsMenu, kPartnership, kLineGraph, kWagonWheel, kHawkEye, kStatisticsBack };

    static void Open();

    void OnStatsClick(int tag);  // a StatisticsTag
    void OnClickBack() override;

protected:
    void Fill(MatchInfo& match) override;

private:
    Handle<GameObject> m_ManhattanCard;
    Handle<GameObject> m_RunRateCard;  // shown in its place in a Test
};
