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
    { BowlerType::kFast, "RIGHT ARM FAST", "LEFT ARM FAST" },
    { BowlerType::kFastMedium, "RIGHT ARM FAST MEDIUM", "LEFT ARM FAST MEDIUM" },
    { BowlerType::kMedium, "RIGHT ARM MEDIUM", "LEFT ARM MEDIUM" },
    { BowlerType::kOffSpin, "RIGHT ARM OFF BREAK", "SLOW LEFT ARM ORTHODOX" },
    { BowlerType::kLegSpin, "RIGHT ARM LEG BREAK", "LEFT ARM WRIST SPIN" },  // its old name is an insult
    { BowlerType::kMediumFast, "RIGHT ARM MEDIUM FAST", "LEFT ARM MEDIUM FAST" },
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

PlayerSelectionRow::Content MakeBowlerRow(const MatchInfo& match, const BowlerCandidate& candidate)
{
    const auto         place  = static_cast<std::size_t>(candidate.place);
    const BowlerStats& bowler = match.GetBowlers(match.currentInningsIndex)[place];
    return { .place       = candidate.place,
             .name        = bowler.name,
             .note        = GetNote(bowler, candidate.refusal),
             .value       = GetValue(bowler),
             .category    = match.GetFieldingEleven(match.currentInningsIndex)[place].PlayerCategory,
             .isAvailable = GetIsAllowed(candidate) };
}

// The small side of a super over is shown whole and in its order, with those who don't bowl.
void AddRestOfSide(const MatchInfo& match, std::vector<PlayerSelectionRow::Content>& rows)
{
    for (int place = 0; place < static_cast<int>(SuperOverSquad); ++place)
        if (std::ranges::find(rows, place, &PlayerSelectionRow::Content::place) == rows.end())
        {
            rows.push_back(MakeBowlerRow(match, { .place = place }));
            rows.back().note        = "NA";
            rows.back().value       = "";
            rows.back().isAvailable = false;
        }
    std::ranges::sort(rows, {}, &PlayerSelectionRow::Content::place);
}
}

void UIBowlerSelection::Fill(MatchInfo& match)
{
    const std::vector<BowlerCandidate> candidates = GetBowlerCandidates(match);
    if (TeamSign* team = m_Team.Get())
        team->Show(match.userTeam);

    std::vector<PlayerSelectionRow::Content> rows;
    for (const BowlerCandidate& candidate : candidates)
        rows.push_back(MakeBowlerRow(match, candidate));
    if (match.laws.isSuperOver)
        AddRestOfSide(match, rows);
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
                              std::to_string(bowler.wicketTaken), ToShortRate(bowler.runsGiven, bowler.ballsBowled) };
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
