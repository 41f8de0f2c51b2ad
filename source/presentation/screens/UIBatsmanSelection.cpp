#include "presentation/screens/UIBatsmanSelection.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/Scoring.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(UIBatsmanSelection)
{
    Base<AbstractPlayerSelection>();
    FIELD(m_Title);
}

namespace
{
const char* GetStyle(const PlayerDetails& player)
{
    return player.BattingHand == Defines::BatsmanHand::kRightHand ? "RHB" : "LHB";
}

int GetBattingRating(const PlayerDetails& player)
{
    return (player.BattingTechnique + player.BattingTiming) / 2;
}

PlayerSelectionRow::Content MakeRow(const MatchInfo& match, std::size_t place)
{
    const PlayerDetails& player   = match.GetBattingEleven(match.currentInningsIndex)[place];
    const BatsmanStats&  figures  = match.GetBatsmen(match.currentInningsIndex)[place];
    const bool           isToCome = figures.batStatus == BattingStatus::kYetToBat;
    return { .place       = static_cast<int>(place),
             .name        = player.Name,
             .note        = isToCome ? GetStyle(player) : GetDismissalText(match, match.currentInningsIndex, figures),
             .value       = isToCome ? std::to_string(GetBattingRating(player))
                                     : fmt::format("{} ({})", figures.runScored, figures.ballFaced),
             .category    = player.PlayerCategory,
             .isAvailable = isToCome };
}

constexpr const char* AskForStriker    = "SELECT BATSMAN FOR STRIKER END.";
constexpr const char* AskForNonStriker = "SELECT BATSMAN FOR NON STRIKER END.";
constexpr const char* AskForBoth       = "SELECT BATSMAN FOR STRIKER & NON STRIKER END.";
}

void UIBatsmanSelection::Fill(MatchInfo& match)
{
    mb_OpenersSelected = match.isOpenerSelected;
    m_Openers          = {};
    m_Request = GetHasPartners() ? "PLEASE SELECT THE STRIKER BATSMAN." : "SELECT BATSMAN FOR STRIKER & NON STRIKER END";
    if (TeamSign* team = m_Team.Get())
        team->Show(match.GetInnings().teamId_Batting);

    std::vector<PlayerSelectionRow::Content> rows;
    for (std::size_t place = 0; place < match.GetBattingEleven(match.currentInningsIndex).size(); ++place)
        rows.push_back(MakeRow(match, place));
    if (match.laws.isSuperOver)
        rows.resize(std::min(rows.size(), SuperOverSquad));
    if (match.laws.isOnline)  // there is little time to look for the best
        std::ranges::stable_sort(
            rows, std::greater(),
            [&eleven = match.GetBattingEleven(match.currentInningsIndex)](const PlayerSelectionRow::Content& row) {
                return GetBattingRating(eleven[static_cast<std::size_t>(row.place)]);
            });
    ShowRows(rows);

    m_Places.clear();
    for (const PlayerSelectionRow::Content& row : rows)
        if (row.isAvailable)
            m_Places.push_back(row.place);
    // The usual choice, so that Next is enough
    m_Chosen = match.laws.isOnline && !m_Places.empty() ? m_Places.front() : GetNextBatsman(match);
    SetWords(m_Title, mb_OpenersSelected ? "Next batsman" : "Choose your openers");
    ShowChoice();
}

void UIBatsmanSelection::OnSelectionRowClick(int place)
{
    for (const int marked : { m_Chosen, m_Openers.striker, m_Openers.nonStriker })
        MarkRow(marked, false);
    m_Chosen  = place;
    m_Request = place == m_Openers.striker ? AskForStriker : AskForBoth;  // if this takes back the only one
    if (!mb_OpenersSelected)
        m_Openers.Tap(place);
    ShowChoice();
    // Or the next press of the same key would take the striker back.
    if (!mb_OpenersSelected && place == m_Openers.striker && !m_Openers.GetIsComplete())
        GoOnAfter(place);
}

void UIBatsmanSelection::ShowChoice()
{
    if (mb_OpenersSelected)
    {
        MarkRow(m_Chosen, true);
        return ShowPrompt(GetHasPartners() ? "PLEASE SELECT THE NEW BATSMAN." : "SELECT A BATSMAN", true);
    }
    if (m_Openers.striker >= 0)
        MarkRow(m_Openers.striker, true, "STRIKER");
    if (m_Openers.nonStriker >= 0)
        MarkRow(m_Openers.nonStriker, true, "NON STRIKER");
    ShowPrompt(m_Openers.striker >= 0      ? AskForNonStriker
               : m_Openers.nonStriker >= 0 ? AskForStriker
                                           : m_Request,
               m_Openers.GetIsComplete());
}

void UIBatsmanSelection::ShowPlayer(const MatchInfo& match, int place)
{
    const PlayerDetails& player = match.GetBattingEleven(match.currentInningsIndex)[static_cast<std::size_t>(place)];
    ShowChosen(match.GetInnings().teamId_Batting, player, GetBattingRating(player), GetStyle(player),
               { { "Technique", static_cast<float>(player.BattingTechnique) },
                 { "Timing", static_cast<float>(player.BattingTiming) },
                 { "Aggression", static_cast<float>(player.BattingAggression) } });
}

// Adds the missing openers in the order of the list
void UIBatsmanSelection::CompleteChoice()
{
    for (const int place : m_Places)
        if (!mb_OpenersSelected && !m_Openers.GetIsComplete() && place != m_Openers.striker && place != m_Openers.nonStriker)
            OnSelectionRowClick(place);
}

void UIBatsmanSelection::OnButtonClick()
{
    MatchInfo* match = FindMatch();
    if (!match || match->isBatsmanSelected)
        return;
    CommandQueue& commands = GamePlayController::Instance()->GetCommands();
    if (mb_OpenersSelected)
        commands.Push(SelectBatsmanCommand{ m_Chosen });
    else if (m_Openers.GetIsComplete())
        for (const int opener : { m_Openers.striker, m_Openers.nonStriker })
            commands.Push(SelectBatsmanCommand{ opener });
    else
        return;
    Confirm();
}
