/*
 * Shows the shots of the current innings as coloured flights, with a row of toggles to choose the
 * whole side or one batsman. OnInitialize connects the toggles, FillGraph labels them and selects
 * the first, and LoadPlayerWagonwheel filters the shots, counts them by kind and hands them to the
 * FlightView. The index of a toggle is also the player position: 0 is the side, and 1 is the first
 * in the batting order.
 */
#include "presentation/graphs/UIWagonwheel.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/text/Utf8.h"
#include "match/gameplay/MatchInfo.h"
#include "match/statistics/BallTracks.h"
#include "match/statistics/StatsManager.h"
#include "presentation/graphs/FlightView.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(UIWagonwheel)
{
    Base<GraphScreen>();
    FIELD(m_Flights);
    FIELD(m_Team);
    FIELD(txtScoreStats);
    FIELD(lstWWBtns);
    FIELD(m_RunCount);
    FIELD(m_FourCount);
    FIELD(m_SixCount);
    FIELD(shots1to3Color);
    FIELD(shot4Color);
    FIELD(shot6Color);
}

namespace
{
const BatsmanStats& GetBatsmanInOrder(const MatchInfo& match, std::size_t position)
{
    // The batting order holds places in the list of batsmen, so a position needs two steps: first
    // the place, then the batsman there.
    const int place = match.GetBattingOrder(match.currentInningsIndex)[position];
    return match.GetBatsmen(match.currentInningsIndex)[static_cast<std::size_t>(place)];
}

std::string DescribeInnings(const BatsmanStats& batsman)
{
    if (batsman.batStatus == BattingStatus::kYetToBat)
        return "DNP";
    return fmt::format("{}{} ({})", batsman.runScored, batsman.batStatus == BattingStatus::kOnStrikerEnd ? "*" : "",
                       batsman.ballFaced);
}
}

void UIWagonwheel::OnInitialize()
{
    // `i` is captured by value because the handler runs long after the loop. Only the toggle that
    // goes on loads shots; one that goes off would otherwise draw its own over them.
    for (std::size_t i = 0; i < lstWWBtns.size(); ++i)
        lstWWBtns[i].Get()->onChanged.Add(*this, [this, i](bool isOn) {
            if (isOn)
                LoadPlayerWagonwheel(i);
        });
}

void UIWagonwheel::FillGraph(const MatchInfo& match, StatsManager&)
{
    const InningsData& book  = match.GetInnings();
    const std::string  overs = ToOvers(book.TeamBallsFaced);
    if (TeamSign* team = m_Team.Get())
        team->Show(book.teamId_Batting);
    SetWords(txtScoreStats, fmt::format("{} [{}]", book.TotalRuns, overs));

    FillButton(0, GetTeamAbbreviation(book.teamId_Batting), fmt::format("{} ({})", book.TotalRuns, overs));
    // Button 0 belongs to the side, hence the shift by one. FillButton ignores positions for which
    // there is no button.
    for (std::size_t position = 0; position < std::tuple_size_v<BattingOrder>; ++position)
        FillButton(position + 1, GetBatsmanInOrder(match, position).name, DescribeInnings(GetBatsmanInOrder(match, position)));
    if (!lstWWBtns.empty())
        lstWWBtns.front().Get()->SetIsOn(true);
    // The direct call draws the side's shots whether or not the toggle above reports a change.
    LoadPlayerWagonwheel(0);
}

void UIWagonwheel::FillButton(std::size_t button, const std::string& name, const std::string& runs)
{
    if (button >= lstWWBtns.size())
        return;
    const GameObject& object = lstWWBtns[button].Get()->GetGameObject();
    // Each button must have objects named TextName and TextRuns below it, both with a Text.
    object.FindBelow("TextName")->Get<Text>()->SetPlainText(Utf8::ToUpper(name));
    object.FindBelow("TextRuns")->Get<Text>()->SetText(runs);
}

void UIWagonwheel::LoadPlayerWagonwheel(std::size_t playerPosition)
{
    constexpr float SecondsToSetAllOff = 1.2f;

    const MatchInfo* match      = FindMatch();
    StatsManager*    statistics = StatsManager::Instance();
    if (!match || !statistics || !m_Flights)
        return;

    const std::vector<WagonWheelData>& shots = statistics->GetWagonWheel(match->currentInningsIndex);
    std::vector<Flight>                flights;
    std::array<int, 3>                 counts{};
    for (std::size_t i = 0; i < shots.size(); ++i)
    {
        const WagonWheelData& shot = shots[i];
        // Position 1 stands for index 0 of the batting order. Position 0 skips the test and so
        // keeps the shots of all batsmen.
        if (playerPosition > 0 && shot.battingPlayerID != GetBatsmanInOrder(*match, playerPosition - 1).ID)
            continue;
        // One index serves both the counter and the colour. Up to 3 runs give 0, exactly 4 give 1,
        // and anything else gives 2, so a shot for 5 counts with the sixes.
        const std::size_t kind = shot.runsScored <= 3 ? 0 : shot.runsScored == 4 ? 1 : 2;
        ++counts[kind];
        // The flight holds its own copy of the shot, so it can be traced later without the list in
        // the statistics. The delay follows the shot's place among all shots of the innings:
        // number 30 of 60 sets off after 1.2 * 30 / 60 = 0.6 seconds, even when one batsman is
        // selected.
        flights.push_back({ [shot] { return TraceShot(shot); }, std::array{ shots1to3Color, shot4Color, shot6Color }[kind],
                            SecondsToSetAllOff * static_cast<float>(i) / static_cast<float>(shots.size()) });
    }
    m_Flights.Get()->Show(std::move(flights));
    SetWords(m_RunCount, std::to_string(counts[0]));
    SetWords(m_FourCount, std::to_string(counts[1]));
    SetWords(m_SixCount, std::to_string(counts[2]));
}
