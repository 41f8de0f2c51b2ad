#include "engine/files/Files.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "telemetry/AnalyticsEvent.h"
#include "tests/TestGame.h"

#include <fmt/format.h>
#include <sstream>

namespace
{
struct ReportedEvent
{
    std::string                        sink;
    std::string                        name;
    std::map<std::string, std::string> parameters;
};
}

REFLECT(ReportedEvent)
{
    FIELD(sink);
    FIELD(name);
    FIELD(parameters);
}

namespace
{
std::map<std::string, ReportedEvent> ReadEvents(const std::filesystem::path& dataFolder)
{
    std::map<std::string, ReportedEvent> events;
    std::istringstream                   lines(ReadTextFile(dataFolder / "Saved/Analytics/events.jsonl").value_or(""));
    for (std::string line; std::getline(lines, line);)
        if (ReportedEvent event; ReadJson(line, event).empty() && event.sink == "cloud")
            events[event.name] = event;
    return events;
}

// Of eleven players, from the slot on: the sum of one figure.
int SumOfPlayers(const ReportedEvent& event, int firstSlot, int figure)
{
    int sum = 0;
    for (int slot = firstSlot; slot < firstSlot + 11; ++slot)
    {
        std::istringstream figures(event.parameters.at("param" + std::to_string(slot)));
        std::string        text;
        for (int i = 0; i <= figure; ++i)
            std::getline(figures, text, '|');
        sum += std::stoi(text);
    }
    return sum;
}
}

TEST(MatchReports, AddUpToTheScoreCard)
{
    TestGame game;
    AnalyticsEvent::Instance().StartSession(true);
    ASSERT_TRUE(game.Play(R"(scene MatchScreensPage
        tap "ZUBIN JAGGI"
        tap "HARSHAD LAHIRI"
        tap Next
        tap "A four"
        tap "To the end"
        wait "SCORE CARD"
        tap Next
        wait "END OF SECOND INNINGS"
        tap Next
        wait "YOU WON")"));

    const MatchInfo&                           match  = *GamePlayController::Instance()->GetMatchInfo();
    const InningsData&                         own    = match.inningsData[match.GetIsUserBatting(0) ? 0 : 1];
    const InningsData&                         theirs = match.inningsData[match.GetIsUserBatting(0) ? 1 : 0];
    const std::map<std::string, ReportedEvent> events = ReadEvents(game.GetDataFolder());
    const ReportedEvent&                       end    = events.at("quick_match_end");
    const ReportedEvent&                       bats   = events.at("quick_match_batting_Scoreboard");
    EXPECT_EQ(end.parameters.at("param5"), std::to_string(own.TotalRuns));
    EXPECT_EQ(end.parameters.at("param6"), std::to_string(SumOfPlayers(bats, 5, 2)));
    EXPECT_EQ(SumOfPlayers(bats, 5, 1) + own.Extras, own.TotalRuns);
    EXPECT_EQ(end.parameters.at("param15"), fmt::format("{}|{}", theirs.TeamWickets, own.TeamWickets));
    EXPECT_GT(own.TotalRuns, 0);
}
