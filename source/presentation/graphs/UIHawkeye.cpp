#include "presentation/graphs/UIHawkeye.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/MatchInfo.h"
#include "match/statistics/BallTracks.h"
#include "match/statistics/StatsManager.h"
#include "presentation/graphs/FlightView.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(UIHawkeye)
{
    Base<GraphScreen>();
    FIELD(m_Flights);
    FIELD(m_BowlerName);
    FIELD(m_Balls);
    FIELD(m_HawkeyeCol1);
    FIELD(m_HawkeyeCol2);
    FIELD(m_HawkeyeCol3);
    FIELD(m_HawkeyeCol4);
    FIELD(m_HawkeyeCol6);
    FIELD(m_HawkeyeColOut);
}

namespace
{
std::string DescribeOutcome(const HawkEyeData& ball)
{
    if (ball.isWicketFallen)
        return "Wicket";
    return ball.runsScored == 0 ? "No run" : ToCount(ball.runsScored, "run", "runs");
}
}

void UIHawkeye::FillGraph(const MatchInfo& match, StatsManager& statistics)
{
    constexpr float SecondsBetweenBalls = 0.12f;
    constexpr float PaceWithSpinner     = 20.0f / 24;  // his deliveries take longer, too

    const BowlerStats* bowler = match.GetCurrentBowler();
    SetWords(m_BowlerName, bowler ? Utf8::ToUpper(bowler->name) : "");

    const HawkEyeOver&  over = statistics.GetHawkEyeOver();
    std::vector<Flight> flights;
    for (std::size_t i = 0; i < over.size(); ++i)
    {
        const HawkEyeData& ball = over[i];
        if (i < m_Balls.size() && m_Balls[i])
            FillRow(*m_Balls[i].Get(), ball);
        if (ball.bowlerType != 0)
            flights.push_back({ [ball] { return TraceDelivery(ball); }, GetColorOf(ball),
                                SecondsBetweenBalls * static_cast<float>(flights.size()) });
    }
    if (FlightView* view = m_Flights.Get())
        view->Show(std::move(flights), bowler && bowler->GetIsSpinner() ? PaceWithSpinner : 1);
}

void UIHawkeye::FillRow(GameObject& row, const HawkEyeData& ball) const
{
    row.SetActive(ball.bowlerType != 0);
    row.FindBelow("Dot")->Get<Image>()->SetColor(GetColorOf(ball));
    row.FindBelow("Number")->Get<Text>()->SetText(ball.ballNumber > 0 ? std::to_string(ball.ballNumber) : "+");
    row.FindBelow("Outcome")->Get<Text>()->SetText(DescribeOutcome(ball));
    row.FindBelow("Speed")->Get<Text>()->SetText(fmt::format("{:.0f} km/h", ball.speedKmh));
}

Color UIHawkeye::GetColorOf(const HawkEyeData& ball) const
{
    const Color byRuns[] = { m_HawkeyeCol1, m_HawkeyeCol2, m_HawkeyeCol3, m_HawkeyeCol3, m_HawkeyeCol4, m_HawkeyeCol6 };
    return ball.isWicketFallen ? m_HawkeyeColOut : byRuns[std::clamp(ball.runsScored, 0, 5)];
}
