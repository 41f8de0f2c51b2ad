/*
 * Turns a MatchInfo into the texts of the big screen. ScoreLayout::Show chooses which side is
 * above, the helpers build the strings with their colour tags, and the two ScoreRow objects put
 * them into labels. An empty string means that there is nothing to show: it travels from Describe
 * or ShowSide to ShowWords, which hides the label. The match isn't remembered, so a change appears
 * only with the next call of Show.
 */
#include "presentation/stadium/ScoreLayout.h"

#include "core/util/Texts.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/scoreboard/ScoreTexts.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(ScoreRow)
{
    FIELD(m_Logo);
    FIELD(m_TeamName);
    FIELD(m_FirstInningScore);
    FIELD(m_SecondInningScore);
    FIELD(m_FirstName);
    FIELD(m_FirstFigures);
    FIELD(m_SecondName);
    FIELD(m_SecondFigures);
    FIELD(m_BlackBg2);
    FIELD(m_BlueLine);
}

REFLECT(ScoreLayout)
{
    FIELD(m_TopPanel);
    FIELD(m_BottomPanel);
    FIELD(m_Standing);
}

namespace
{
constexpr std::size_t LongestName = 20;  // characters

// Sets the label active again when words return, so a line hidden by one call can reappear in the
// next.
void ShowWords(const Handle<Text>& label, const std::string& words)
{
    SetWords(label, words);
    if (label)
        label.Get()->GetGameObject().SetActive(!words.empty());
}

std::string InGold(std::string words)
{
    std::erase(words, '<');  // players can rename their team, and this sign would start a tag
    return fmt::format("<color=#DFB322FF>{0}</color>", words);
}

std::string ToRunsAndWickets(const InningsData& innings)
{
    return fmt::format("<color=#FFFFFF>{0}/{1}</color>", innings.TotalRuns, innings.TeamWickets);
}

ScoreRow::Player Describe(const BatsmanStats* batsman, const char* mark = "")
{
    if (!batsman || batsman->name.empty())
        return {};
    // Shortened before InGold adds its tag and the mark, so that neither counts towards the limit.
    const std::string name = Extensions::Abbreviate(batsman->name, LongestName);
    return { InGold((name == "ELVANE VORREL" ? "VORREL" : name) + mark),
             fmt::format("{}      ( {} )", batsman->runScored, batsman->ballFaced) };
}

ScoreRow::Player Describe(const BowlerStats* bowler, const char* mark = "")
{
    if (!bowler || bowler->name.empty())
        return {};
    return { InGold(Extensions::Abbreviate(bowler->name, LongestName) + mark),
             fmt::format("{}  ( {} )", ToFigures(*bowler), ToOvers(bowler->ballsBowled)) };
}

// Null if nobody has that ID, or if he is also the current bowler, who would otherwise be shown
// twice. The addresses are compared, so GetCurrentBowler has to point into this same list. The
// result points into the match and must not outlive it.
const BowlerStats* FindPreviousBowler(const MatchInfo& match)
{
    const std::vector<BowlerStats>& bowlers = match.GetBowlers(match.currentInningsIndex);
    const auto                      found   = std::ranges::find(bowlers, match.previousBowlerID, &BowlerStats::ID);
    return found != bowlers.end() && &*found != match.GetCurrentBowler() ? &*found : nullptr;
}

// The scores of the innings that a side has begun. A super over is counted separately.
std::vector<std::string> GetScores(const MatchInfo& match, int team)
{
    std::vector<std::string> scores;
    // In a super over the innings from index 2 on count, otherwise those from 0. Stopping at the
    // current one leaves out innings that haven't begun. In a Test at index 2, the side that
    // batted in innings 0 and 2 gets two scores.
    for (int number = match.isSuperOverInProgress ? 2 : 0; number <= match.currentInningsIndex; ++number)
        if (const InningsData& innings = match.inningsData[static_cast<std::size_t>(number)]; innings.teamId_Batting == team)
            scores.push_back(ToRunsAndWickets(innings));
    // In a Test, a side that hasn't batted yet shows 0/0. In other matches its list stays empty
    // and the label is hidden.
    if (scores.empty() && match.laws.isTest)
        scores.push_back(ToRunsAndWickets({}));
    return scores;
}
}

void ScoreRow::ShowSide(int team, const std::string& name, std::vector<std::string> scores)
{
    // Fills up with empty strings, so that both labels below have an entry and the unused one is
    // hidden.
    scores.resize(2);
    ShowCrest(m_Logo, team);
    ShowWords(m_TeamName, name);
    ShowWords(m_FirstInningScore, scores[0]);
    ShowWords(m_SecondInningScore, scores[1]);
}

void ScoreRow::ShowPlayers(const Player& first, const Player& second)
{
    ShowWords(m_FirstName, first.name);
    ShowWords(m_FirstFigures, first.figures);
    ShowWords(m_SecondName, second.name);
    ShowWords(m_SecondFigures, second.figures);
    // Background and line belong to the second player and would stay behind as an empty box
    // without him.
    SetShown(m_BlackBg2, !second.name.empty());
    SetShown(m_BlueLine, !second.name.empty());
}

void ScoreLayout::Show(const MatchInfo& match)
{
    ScoreRow* top    = m_TopPanel.Get();
    ScoreRow* bottom = m_BottomPanel.Get();
    if (!top || !bottom)
        return;

    // The batsmen's lines are on top, so their side is there too, also in a super over. Only the legend's side always is.
    const GameManager* game        = GameManager::Instance();
    const bool         isLegend    = game && game->GetGameMode() == Defines::GameMode::LEGEND_MODE;
    const bool         isUserOnTop = isLegend || match.GetIsUserBatting();
    const int          above       = isUserOnTop ? match.userTeam : match.opponentTeam;
    const int          below       = isUserOnTop ? match.opponentTeam : match.userTeam;
    if (isLegend)
    {
        top->ShowSide(above, GetTeamAbbreviation(above), { ToRunsAndWickets(match.GetInnings()) });
        // No scores at all, so both score labels of the lower side are hidden.
        bottom->ShowSide(below, GetTeamAbbreviation(below), {});
    }
    else
    {
        top->ShowSide(above, InGold(GetTeamAbbreviation(above)), GetScores(match, above));
        bottom->ShowSide(below, InGold(GetTeamAbbreviation(below)), GetScores(match, below));
    }
    // The star marks the striker and, below, the current bowler. A null player gives empty texts,
    // which hides the second lines in a legend's match.
    top->ShowPlayers(Describe(match.GetStriker(), "*"), Describe(isLegend ? nullptr : match.GetNonStriker()));
    bottom->ShowPlayers(Describe(match.GetCurrentBowler(), "*"), Describe(isLegend ? nullptr : FindPreviousBowler(match)));
    SetWords(m_Standing, GetStandingText(match));
}
