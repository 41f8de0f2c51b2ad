#include "presentation/screens/UIBowlerSelection.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "match/bowling/BowlerCandidates.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

using Defines::BowlerType;
using Refusal = BowlerCandidate::Refusal;

REFLECT(UIBowlerSelection)
{
    Base<AbstractPlayerSelection>();
    FIELD(m_Figures);
}

namespace
{
struct BowlingStyle
{
    BowlerType  type;
    const char* right;
    const char* left;
};
constexpr BowlingStyle Styles[]{
    { BowlerType::kFast, "Right arm fast", "Left arm fast" },
    { BowlerType::kFastMedium, "Right arm fast medium", "Left arm fast medium" },
    { BowlerType::kMedium, "Right arm medium", "Left arm medium" },
    { BowlerType::kOffSpin, "Right arm off break", "Slow left arm orthodox" },
    { BowlerType::kLegSpin, "Right arm leg break", "Left arm wrist spin" },
    { BowlerType::kMediumFast, "Right arm medium fast", "Left arm medium fast" },
};

std::string GetStyle(const BowlerStats& bowler)
{
    const auto style = std::ranges::find(Styles, bowler.type, &BowlingStyle::type);
    if (style == std::end(Styles))
        return {};
    return bowler.bowlingHand == Defines::BowlerArm::kRight ? style->right : style->left;
}

// The bowler's figures, or his skill before his first ball.
std::string GetValue(const BowlerStats& bowler)
{
    return bowler.ballsBowled > 0 ? fmt::format("{} ({})", ToFigures(bowler), ToOvers(bowler.ballsBowled))
                                  : std::to_string(bowler.bowlingSkill);
}

std::string GetNote(const BowlerStats& bowler, Refusal refusal)
{
    switch (refusal)
    {
    case Refusal::BowledLastOver: return "Bowled the last over";
    case Refusal::HasNoOversLeft: return "No overs left";
    default: return GetStyle(bowler);
    }
}

bool GetIsAllowed(const BowlerCandidate& candidate)
{
    return candidate.refusal == Refusal::None;
}
}

void UIBowlerSelection::Fill(MatchInfo& match)
{
    const std::vector<BowlerCandidate> candidates = GetBowlerCandidates(match);
    if (TeamSign* team = m_Team.Get())
        team->Show(match.userTeam);

    const std::vector<PlayerDetails>&        eleven  = match.GetFieldingEleven(match.currentInningsIndex);
    const std::vector<BowlerStats>&          bowlers = match.GetBowlers(match.currentInningsIndex);
    std::vector<PlayerSelectionRow::Content> rows;
    for (const BowlerCandidate& candidate : candidates)
    {
        const auto         place  = static_cast<std::size_t>(candidate.place);
        const BowlerStats& bowler = bowlers[place];
        rows.push_back({ .place       = candidate.place,
                         .name        = bowler.name,
                         .note        = GetNote(bowler, candidate.refusal),
                         .value       = GetValue(bowler),
                         .category    = eleven[place].PlayerCategory,
                         .isAvailable = GetIsAllowed(candidate) });
    }
    ShowRows(rows);

    const auto best = std::ranges::find_if(candidates, GetIsAllowed);
    m_Chosen        = best != candidates.end() ? best->place : -1;
    ShowChoice();
}

void UIBowlerSelection::ShowChoice()
{
    MarkRow(m_Chosen, true);
    ShowPrompt(GetHasPartners() ? "PLEASE SELECT A BOWLER" : "SELECT A BOWLER", m_Chosen >= 0);
}

void UIBowlerSelection::OnSelectionRowClick(int place)
{
    MarkRow(m_Chosen, false);
    m_Chosen = place;
    ShowChoice();
}

void UIBowlerSelection::ShowPlayer(const MatchInfo& match, int place)
{
    const BowlerStats&   bowler = match.GetBowlers(match.currentInningsIndex)[static_cast<std::size_t>(place)];
    const PlayerDetails& player = match.GetFieldingEleven(match.currentInningsIndex)[static_cast<std::size_t>(place)];
    ShowFigures(bowler);
    ShowChosen(GetFieldingTeam(match, match.currentInningsIndex), player, bowler.bowlingSkill, GetStyle(bowler),
               { { "Skill", static_cast<float>(bowler.bowlingSkill) },
                 { bowler.GetIsSpinner() ? "Spin" : "Swing", static_cast<float>(bowler.bowlingMovement) } });
}

void UIBowlerSelection::ShowFigures(const BowlerStats& bowler)
{
    const std::array figures{ ToOvers(bowler.ballsBowled), std::to_string(bowler.maidenOver), std::to_string(bowler.runsGiven),
                              std::to_string(bowler.wicketTaken), ToRate(bowler.runsGiven, bowler.ballsBowled) };
    for (std::size_t i = 0; i < std::min(figures.size(), m_Figures.size()); ++i)
        SetWords(m_Figures[i], figures[i]);
}

void UIBowlerSelection::OnButtonClick()
{
    MatchInfo* match = FindMatch();
    if (!match || match->isBowlerSelected || m_Chosen < 0)
        return;
    GamePlayController::Instance()->GetCommands().Push(SelectBowlerCommand{ m_Chosen });
    Confirm();
}
