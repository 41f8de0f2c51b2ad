#pragma once

#include "presentation/graphs/GraphScreen.h"

#include <vector>

class Chart;
class InningsKey;

// The runs of every over as a bar, both sides' beside each other, with a red dot for each wicket.
class UIManhattan : public GraphScreen
{
    REFLECTED(UIManhattan);

public:
    void ShowRunRate();

protected:
    void FillGraph(const MatchInfo& match, StatsManager& statistics) override;

private:
    Handle<Chart>                   m_Graph;
    std::vector<Handle<InningsKey>> m_Keys;
};
