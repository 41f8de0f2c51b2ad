#pragma once

#include "engine/Math.h"
#include "presentation/graphs/GraphScreen.h"

#include <vector>

class Image;
class TeamSign;
struct partnerShipData;

// One partnership: each batsman's runs as a bar that grows from the middle.
class PartnershipRow : public Component
{
    REFLECTED(PartnershipRow);

public:
    // Null: the partnership hasn't begun. A bar for `fullRuns` fills its width.
    void Show(const partnerShipData* pair, int fullRuns, bool isUnbroken);

protected:
    void OnFrame() override;

private:
    Handle<GameObject> m_Figures;
    Handle<GameObject> m_InMark;
    Handle<Text>       m_Name1, m_Runs1, m_Name2, m_Runs2, m_TotalRun, m_TotalBalls;
    Handle<Image>      m_ImageRunBar1, m_ImageRunBar2;

    Vector2 m_Shares{ 0, 0 };  // the final lengths of both bars
    float   m_Grown = 1;
};

// The partnerships of the innings in play.
class UIPartnership : public GraphScreen
{
    REFLECTED(UIPartnership);

protected:
    void FillGraph(const MatchInfo& match, StatsManager& statistics) override;

private:
    Handle<TeamSign>                    m_Team;
    Handle<Text>                        m_RunRate, m_Extras, m_Overs, m_Total;
    std::vector<Handle<PartnershipRow>> m_Rows;
};
