/*
 * Draws one line per innings, its total plotted against the overs. FillGraph goes through the
 * innings in order, shows or hides their keys, and collects a coloured series from GetWorm for
 * those that have begun. The finished series go to the chart in one call, along with the axis
 * length from GetOversOfAxis.
 */
#include "presentation/graphs/UILineGraph.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/MatchInfo.h"
#include "match/statistics/StatsManager.h"
#include "presentation/graphs/InningsKey.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "ui/widgets/Chart.h"

REFLECT(UILineGraph)
{
    Base<GraphScreen>();
    FIELD(m_Graph);
    FIELD(m_Keys);
}

namespace
{
int GetOversOfAxis(const MatchInfo& match)
{
    constexpr int LeastOfATest = 90;

    if (!match.laws.isTest)
        return match.laws.overs;
    int overs = LeastOfATest;
    // In a Test the axis widens with the longest innings. With six balls an over, 545 balls give
    // 90 + 1 = 91 overs.
    for (const InningsData& innings : match.inningsData)
        overs = std::max(overs, innings.TeamBallsFaced / BallsPerOver + 1);
    return overs;
}

// The line ends at the current ball, so it ends at the current total.
std::vector<ChartPoint> GetWorm(StatsManager& statistics, int innings, int balls)
{
    const float             reached = static_cast<float>(balls) / BallsPerOver;
    std::vector<ChartPoint> points(1);
    // An unfinished over is drawn where play stands: after 75 balls `reached` is 12.5, so a point
    // for over 13 moves back to 12.5.
    for (const ManhattanData& over : statistics.GetManhattan(innings))
        points.push_back({ std::min(static_cast<float>(over.overNumber), reached),
                           static_cast<float>(statistics.getRunsPerOver(over.overNumber, innings)), over.WicketsFallen });
    return points;
}
}

void UILineGraph::FillGraph(const MatchInfo& match, StatsManager& statistics)
{
    constexpr int LeastRuns = 30;

    // Outside Tests, innings beyond the second get neither a key nor a line.
    const int                last = match.laws.isTest ? match.currentInningsIndex : std::min(match.currentInningsIndex, 1);
    std::vector<ChartSeries> lines;
    for (int innings = 0; innings < static_cast<int>(std::min(m_Keys.size(), match.inningsData.size())); ++innings)
    {
        InningsKey& key = *m_Keys[static_cast<std::size_t>(innings)].Get();
        key.GetGameObject().SetActive(innings <= last);
        if (innings > last)
            continue;
        const InningsData& book = match.inningsData[static_cast<std::size_t>(innings)];
        key.Show(match, innings, ToScore(book));
        lines.push_back({ GetInningsColor(match, innings), GetWorm(statistics, innings, book.TeamBallsFaced) });
    }
    if (Chart* graph = m_Graph.Get())
        graph->Show(Chart::Kind::Lines, std::move(lines), GetOversOfAxis(match), LeastRuns);
}
