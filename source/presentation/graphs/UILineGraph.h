#pragma once

#include "presentation/graphs/GraphScreen.h"

#include <vector>

class Chart;
class InningsKey;

// The total of every innings so far, as a line over its overs.
class UILineGraph : public GraphScreen
{
    REFLECTED(UILineGraph);

protected:
    void FillGraph(const MatchInfo& match, StatsManager& statistics) override;

private:
    Handle<Chart>                   m_Graph;
    std::vector<Handle<InningsKey>> m_Keys;
};
