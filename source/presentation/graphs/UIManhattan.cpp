/*
 * Shows the runs of single overs as bars for the first two innings, with each side's score in its
 * key. FillGraph builds one series for an innings that has begun and hands the result to the chart
 * in one call. ShowRunRate leads on to the line graph of the totals.
 */
#include "presentation/graphs/UIManhattan.h"

#include "engine/reflection/Reflect.h"
#include "match/gameplay/MatchInfo.h"
#include "match/statistics/StatsManager.h"
#include "presentation/graphs/InningsKey.h"
#include "presentation/graphs/UILineGraph.h"
#include "presentation/screens/GamePlayUIController.h"
#include "ui/widgets/Chart.h"

#include <fmt/format.h>

REFLECT(UIManhattan)
{
    Base<GraphScreen>();
    FIELD(m_Graph);
    FIELD(m_Keys);
    METHOD(ShowRunRate);
}

void UIManhattan::FillGraph(const MatchInfo& match, StatsManager& statistics)
{
    constexpr int LeastRuns = 12;

    std::vector<ChartSeries> bars;
    for (int innings = 0; innings < 2; ++innings)
    {
        const InningsData& book = match.inningsData[static_cast<std::size_t>(innings)];
        if (const auto key = static_cast<std::size_t>(innings); key < m_Keys.size() && m_Keys[key])
            m_Keys[key].Get()->Show(match, innings, fmt::format("{}/{}", book.TotalRuns, book.TeamWickets));
        // The key above is filled even for an innings still to come, but bars are added only once
        // it has begun.
        if (innings > match.currentInningsIndex)
            continue;
        bars.push_back({ .color = GetInningsColor(match, innings) });
        // The points go into the series just added, so this loop must follow the push_back.
        for (const ManhattanData& over : statistics.GetManhattan(innings))
            bars.back().points.push_back(
                { static_cast<float>(over.overNumber), static_cast<float>(over.runsScored), over.WicketsFallen });
    }
    if (Chart* graph = m_Graph.Get())
        graph->Show(Chart::Kind::Bars, std::move(bars), match.laws.overs, LeastRuns);
}

void UIManhattan::ShowRunRate()
{
    if (GamePlayUIController* screens = GamePlayUIController::Instance())
        screens->SwitchScreen<UILineGraph>();
}
