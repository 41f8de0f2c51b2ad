/*
 * Shows one stage of the tournament at a time: matches beside a points table, or the bracket with
 * the champion. A choice of stage or pool goes through ShowStage, which picks the panels and
 * refills them, while the team filter refills only the matches. ShowFixtures collects indices of
 * run.fixtures in m_Shown, and FillRow looks its match up there, so m_Shown has to be complete
 * before the list is shown.
 */
#include "modes/tournamentmenu/TournamentFixture.h"

#include "data/tables/GameDataReader.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/Image.h"
#include "engine/ui/LongList.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiRect.h"
#include "modes/tournamentmenu/KnockoutBracket.h"
#include "modes/tournamentmenu/StandingRow.h"
#include "modes/tournaments/FixtureTexts.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Standings.h"
#include "modes/tournaments/Tournaments.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "ui/widgets/ChoiceRow.h"

#include <fmt/format.h>

using namespace TournamentFactory;

REFLECT(TournamentFixture)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Stages);
    FIELD(m_Pools);
    FIELD(m_TeamFilter);
    FIELD(m_LeaguePanels);
    FIELD(m_KnockOutPanel);
    FIELD(m_Bracket);
    FIELD(m_Champion);
    FIELD(m_Trophy);
    FIELD(m_WinnerCrest);
    FIELD(m_Winner);
    FIELD(m_Fixtures);
    FIELD(m_PointsTableText);
    FIELD(m_TieHead);
    FIELD(m_SampleTeam);
}

namespace
{
// In the order of the options in m_Stages, because GetStage uses the chosen option as an index.
// ShowTabs counts on the same order with its options 1 and 2.
constexpr TournamentStage StageTabs[] = { TournamentStage::League, TournamentStage::SuperSeries, TournamentStage::KnockOut };

// The pool to open first. If the player's team isn't in the league's standings, it is the first
// one.
int GetUsersGroup(const TournamentPrefs& run)
{
    const auto mine = std::ranges::find(run.standings, run.userTeam, &TeamPerformance::Team);
    return mine == run.standings.end() ? 0 : mine->group;
}

void SetOptionText(Toggle& option, std::string_view words)
{
    option.GetGameObject().FindBelow("Label")->Get<Text>()->SetText(words);
}

// How many teams at the top of a table go on. A league feeds the super series if that takes teams
// from each group; otherwise, and from the super series itself, the number for the knockouts
// counts.
int GetQualifiers(const TournamentPrefs& run, TournamentStage stage)
{
    return stage == TournamentStage::League && run.NoOfTeamsInSuperSeriesFromEachGroup > 0
               ? run.NoOfTeamsInSuperSeriesFromEachGroup
               : run.NoOfTeamsInKnockoutStageFromEachGroup;
}
}

void TournamentFixture::OnInitialize()
{
    m_Stages.Get()->onChosen.Add(*this, [this](int) { ShowStage(); });
    m_Pools.Get()->onChosen.Add(*this, [this](int) { ShowStage(); });
    m_TeamFilter.Get()->onChanged.Add(*this, [this](int) { ShowFixtures(); });
}

void TournamentFixture::OnShow()
{
    const TournamentPrefs& run = GetShownRun();
    ShowTabs();
    // Option 0 stands for no filter, which moves the teams up by one: option 3 is
    // teamsInTournament[2]. ShowFixtures subtracts the 1 again.
    std::vector<std::string> teams{ "ALL TEAMS" };
    for (const int team : run.teamsInTournament)
        teams.push_back(GetTeamTitle(team));
    m_TeamFilter.Get()->SetOptions(std::move(teams));

    // Opens the league, and after that the stage that the player has left.
    m_Stages.Get()->SetChosen(std::max(m_Stages.Get()->GetChosen(), 0));
    m_Pools.Get()->SetChosen(GetUsersGroup(run));
    // Comes after both choices, because it reads the stage and the pool from them.
    ShowStage();
}

void TournamentFixture::ShowTabs()
{
    const TournamentPrefs& run        = GetShownRun();
    const bool             hasSuper   = !run.standingsSuperSeries.empty();
    // Looks at the last fixture only, so knockouts must stand at the end of the list, and the list
    // must not be empty.
    const bool             hasBracket = run.fixtures.back().stage == TournamentStage::KnockOut;
    SetOptionText(m_Stages.Get()->GetOption(1), GetSuperSeriesName(run));
    m_Stages.Get()->GetOption(1).GetGameObject().SetActive(hasSuper);
    m_Stages.Get()->GetOption(2).GetGameObject().SetActive(hasBracket);
    // With nothing but a league there is no stage to choose, and the whole row of tabs goes away.
    m_Stages.Get()->GetGameObject().SetActive(hasSuper || hasBracket);
    for (int pool = 0; pool < m_Pools.Get()->GetCount(); ++pool)
    {
        SetOptionText(m_Pools.Get()->GetOption(pool), fmt::format("POOL{}", pool + 1));
        m_Pools.Get()->GetOption(pool).GetGameObject().SetActive(pool < run.totalGroups);
    }
}

TournamentStage TournamentFixture::GetStage() const
{
    // A negative choice means that no tab is chosen yet, and counts as the league.
    return StageTabs[std::max(m_Stages.Get()->GetChosen(), 0)];
}

void TournamentFixture::ShowStage()
{
    const TournamentStage stage = GetStage();
    SetShown(m_LeaguePanels, stage != TournamentStage::KnockOut);
    SetShown(m_KnockOutPanel, stage == TournamentStage::KnockOut);
    m_Pools.Get()->GetGameObject().SetActive(stage == TournamentStage::League && GetShownRun().totalGroups > 1);
    if (stage == TournamentStage::KnockOut)
        return ShowBracket();
    // Has to be reset before ShowFixtures: a filter above 0 lists one team's matches from all
    // stages and would override the stage or pool just chosen.
    m_TeamFilter.Get()->SetChosen(0);
    ShowFixtures();
    ShowStandings();
}

void TournamentFixture::ShowBracket()
{
    constexpr Color Gold{ 1, 0.92156863f, 0.015686275f, 1 }, White{ 1, 1, 1, 1 };

    const TournamentPrefs& run = GetShownRun();
    m_Bracket.Get()->Show(run);
    if (KnockoutBracket::GetHasLoneFinal(run))
    {
        // Equal anchors tie the panel to a single point, three quarters across and half way up.
        // With the pivot in its middle and no offset, it is centred there.
        UiRect& champion = UiRect::Of(*m_Champion.Get());
        champion.SetAnchors({ 0.75f, 0.5f }, { 0.75f, 0.5f });
        champion.SetPivot({ 0.5f, 0.5f });
        champion.SetPosition({ 0, 0 });
        champion.GetTransform().SetLocalScale(Vector3(KnockoutBracket::LoneFinalScale));
    }
    m_Trophy.Get()->SetSprite(GameDataReader::GetTrophySprite(Tournaments::Instance().GetCurrent().tournamentType));
    const int winner = run.tournamentWinner;
    // A negative winner stands for no champion: the name reads TBD and the crest is hidden.
    SetWords(m_Winner, winner < 0 ? "TBD" : GetTeamTitle(winner));
    m_Winner.Get()->SetColor(winner == run.userTeam ? Gold : White);
    m_WinnerCrest.Get()->GetGameObject().SetActive(winner >= 0);
    ShowCrest(m_WinnerCrest, winner);
}

// Shows the fixtures of the chosen pool, or all of one team.
void TournamentFixture::ShowFixtures()
{
    constexpr int LastRowInSight = 2;

    const TournamentPrefs& run    = GetShownRun();
    const int              filter = m_TeamFilter.Get()->GetChosen();
    m_Shown.clear();
    for (std::size_t i = 0; i < run.fixtures.size(); ++i)
    {
        const Match& match    = run.fixtures[i];
        // A team filter ignores stage and pool. Without one the stage must match, and the pool
        // too, except in the super series, which isn't split into pools here.
        const bool   isListed = filter > 0 ? GetIsPlaying(match, run.teamsInTournament[static_cast<std::size_t>(filter) - 1])
                                           : match.stage == GetStage() && (match.stage == TournamentStage::SuperSeries ||
                                                                         match.group == m_Pools.Get()->GetChosen());
        if (isListed)
            m_Shown.push_back(i);
    }
    m_Fixtures.Get()->Show(static_cast<int>(m_Shown.size()),
                           [this](GameObject& row, int index) { FillRow(row, static_cast<std::size_t>(index)); });

    // Scrolls down to the player's next match, unless it is near the top anyway.
    const std::optional<std::size_t> next  = FindUserFixture(run);
    // Without a next match the search is for fixtures.size(), an index that no fixture has. The
    // place is then the size of m_Shown, and the check below fails, as it does if the filter hides
    // the match. Places 0 to 2 don't scroll, 3 does.
    const auto                       place = std::ranges::find(m_Shown, next.value_or(run.fixtures.size())) - m_Shown.begin();
    if (place > LastRowInSight && place < std::ssize(m_Shown))
        m_Fixtures.Get()->ShowRow(static_cast<int>(place));
}

void TournamentFixture::FillRow(GameObject& row, std::size_t place) const
{
    constexpr Color Ice{ 0.737f, 0.976f, 0.988f, 1 }, White{ 1, 1, 1, 1 };

    const TournamentPrefs& run    = GetShownRun();
    const Match&           match  = run.fixtures[m_Shown[place]];
    // An empty optional equals no index, so no row is marked once the player has no match left.
    const bool             isNext = FindUserFixture(run) == m_Shown[place];
    row.Get<Image>()->SetLook(isNext ? "RowChosen" : place % 2 == 0 ? "RowEven" : "RowOdd");
    // Counts the rows of the current list, so the same fixture can have another number under a
    // team filter.
    row.FindBelow("MatchCountText")->Get<Text>()->SetText(fmt::format("MATCH {}", place + 1));
    row.FindBelow("Result")->Get<Text>()->SetText(isNext ? "YOUR NEXT MATCH" : GetResultText(match));

    const auto showSide = [&](const char* name, int team) {
        GameObject& side  = *row.FindBelow(name);
        Text&       label = *side.FindBelow("TeamName")->Get<Text>();
        label.SetText(team < 0 ? "TBD" : GetTeamAbbreviation(team));
        label.SetColor(team == run.userTeam ? Ice : White);
        GameObject& crest = *side.FindBelow("Crest");
        crest.SetActive(team >= 0);
        ShowCrest(crest.Get<Crest>(), team);
        // Greys the loser once there is a winner. A negative winner leaves both crests in colour.
        crest.Get<Crest>()->SetIsGrey(match.winner >= 0 && match.winner != team);
    };
    showSide("Team1", match.Team1);
    showSide("Team2", match.Team2);
}

void TournamentFixture::ShowStandings()
{
    const TournamentPrefs& run     = GetShownRun();
    const bool             isSuper = GetStage() == TournamentStage::SuperSeries;
    // The super series has one table for all its teams, while the league has one for each pool.
    const Standings table = isSuper ? Rank(run.standingsSuperSeries) : getGroupStandings(run, m_Pools.Get()->GetChosen());
    // Of four pools, only the tab names the one that is shown.
    SetWords(m_PointsTableText, run.totalGroups != 2 || isSuper
                                    ? "POINTS TABLE"
                                    : fmt::format("{} : POINTS TABLE", GetPoolName(run, m_Pools.Get()->GetChosen())));

    // The first fixture speaks for the whole tournament, so there must be at least one.
    m_TieHead.Get()->SetTerm(run.fixtures.front().matchType == Defines::MatchType::TEST_MATCH ? "KEY_TABLE_DRAWN"
                                                                                              : "KEY_TABLE_TIED");

    // Rows are cloned only when there are too few, and are kept for later tables. After a table of
    // 8, one of 6 reuses the first 6 rows and hides 2.
    while (m_Teams.size() < table.size())
        m_Teams.emplace_back(&m_SampleTeam.Get()->Clone(m_SampleTeam.Get()->GetParent()));
    for (std::size_t i = 0; i < m_Teams.size(); ++i)
    {
        m_Teams[i].Get()->SetActive(i < table.size());
        // The index starts at 0, so 2 qualifiers mark places 1 and 2. std::cmp_less compares the
        // unsigned index with the signed number correctly.
        if (i < table.size())
            m_Teams[i].Get()->Get<StandingRow>()->Show(table[i], static_cast<int>(i) + 1, table[i].Team == run.userTeam,
                                                       std::cmp_less(i, GetQualifiers(run, GetStage())));
    }
}
