/*
 * Lists tournaments as tag buttons and shows the price and fixtures of the one chosen. Choosing a
 * tag looks up its product, takes the stored run or draws a new one, and hands it to
 * UITournamentFixtures, which rebuilds its rows from a sample. TriSeriesTeams works apart from
 * these: it keeps an index into the international teams for each column and redraws all columns
 * after every scroll.
 */
#include "frontend/older/UITournament.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/TeamInfo.h"
#include "data/tables/TournamentData.h"
#include "economy/store/StoreTransactionHandler.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/FixturesFile.h"
#include "modes/tournaments/TournamentTags.h"
#include "modes/tournaments/Tournaments.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT_ENUM(TagClass, None, International, Domestic, Mode)

REFLECT(UITournamentFixtures)
{
    FIELD(m_SampleFixture);
    FIELD(m_Content);
}

REFLECT(UITournament)
{
    FIELD(m_List);
    FIELD(m_SampleTag);
    FIELD(m_ProductText);
    FIELD(m_Fixtures);
}

REFLECT(TriSeriesTeams)
{
    FIELD(m_TeamPanels);
    METHOD(ScrollUp);
    METHOD(ScrollDown);
}

namespace
{
using namespace TournamentFactory;

std::string DescribeFixture(const Match& match)
{
    const std::string sides = GetTeamAbbreviation(match.Team1) + " vs " + GetTeamAbbreviation(match.Team2);
    if (match.winner == NOT_DECIDED)
        return sides + " scheduled";
    return match.winner == MATCH_TIE ? sides + " tied" : sides + " won by " + GetTeamAbbreviation(match.winner);
}

// The run in progress, or one with newly drawn fixtures.
TournamentPrefs GetRunToShow(TournamentType type)
{
    // A stored run without fixtures counts as none.
    if (const auto& run = Tournaments::Instance().Get(type).tournamentPrefs; run && !run->fixtures.empty())
        return *run;
    const TournamentData* row = GameDataReader::Instance().GetTournamentData(type);
    if (!row || row->config.format == TournamentFormat::Tour)  // the player plans its fixtures
        return {};
    // A new run is only returned, not stored in Tournaments here. Without a fixtures file,
    // MakeFixtures gets an empty list.
    TournamentPrefs run = Initialize(row->config);
    MakeFixtures(run, run.fixturesFileName.empty() ? std::vector<Match>() : ReadFixtures(run.fixturesFileName));
    return run;
}

std::string DescribeProduct(const TournamentTag& tag)
{
    const auto product = static_cast<StoreTransactionHandler::ProductID>(tag.productId);
    return StoreTransactionHandler::Instance().GetStoreData(product)
               ? "In the store for " + StoreTransactionHandler::Instance().GetPrice(product)
               : "Not in the store";
}
}

void UITournamentFixtures::InitializeList(const TournamentPrefs& run)
{
    // Clears the rows of the previous choice but keeps the sample, which the loop below clones.
    for (GameObject* row : m_Content.Get()->GetChildren())
        if (row != m_SampleFixture.Get())
            row->Destroy();
    for (std::size_t i = 0; i < run.fixtures.size(); ++i)
    {
        const Match& match = run.fixtures[i];
        if (GetIsPlaying(match, NOT_DECIDED))
            continue;  // fixtures of later stages have no teams yet
        GameObject& row = m_SampleFixture.Get()->Clone(m_Content.Get());
        // The name is the fixture's place in the whole run, so skipped ones leave gaps: if the
        // third has no teams yet, the rows are called 1, 2 and 4.
        row.SetName(std::to_string(i + 1));
        row.GetBelow<Text>(true)->SetPlainText(DescribeFixture(match));
        row.SetActive(true);
    }
}

void UITournament::OnStart()
{
    const GameObject& sample = *m_SampleTag.Get();
    for (int tag = 0; tag < TournamentTagCount; ++tag)
    {
        // Each UITournament takes just the tags of its own list, while button names keep the
        // overall tag number.
        if (FindTournamentTag(tag)->list != m_List)
            continue;
        GameObject& button = sample.Clone(sample.GetParent());
        button.SetName("Tag" + std::to_string(tag));
        button.GetBelow<Text>(true)->SetText(std::string(FindTournamentTag(tag)->name));
        // The tag is captured by value, since the loop variable is gone by the time of a click.
        button.Get<Button>()->onClick.Add(*this, [this, tag] { Choose(tag); });
        button.SetActive(true);
    }
}

void UITournament::Choose(int tag)
{
    const TournamentTag& chosen = *FindTournamentTag(tag);
    SetWords(m_ProductText, DescribeProduct(chosen));
    m_Fixtures.Get()->InitializeList(GetRunToShow(chosen.tournament));
}

void TriSeriesTeams::OnStart()
{
    // m_Selected holds places in this list, not team IDs, so the list must be filled before the
    // first update.
    for (const TeamInfo& team : GameManager::Instance()->GetTeams())
        if (team.m_TeamType == Defines::TeamType::International)
            m_Teams.push_back(team.m_TeamID);
    UpdateTriSeriesTeams();
}

void TriSeriesTeams::Scroll(int list, int by)
{
    int& selected = m_Selected.at(static_cast<std::size_t>(list));
    // Stops at the ends instead of wrapping: with 12 teams, scrolling on from 11 stays at 11.
    selected      = std::clamp(selected + by, 0, static_cast<int>(m_Teams.size()) - 1);
    UpdateTriSeriesTeams();
}

void TriSeriesTeams::UpdateTriSeriesTeams()
{
    for (std::size_t i = 0; i < m_TeamPanels.size(); ++i)
    {
        const GameObject& panel = *m_TeamPanels[i].Get();
        panel.GetBelow<TeamSign>()->Show(m_Teams.at(static_cast<std::size_t>(m_Selected[i])));
        // Each column marks whether it shows the same team as the next one; after the last comes the first.
        const std::size_t other = (i + 1) % m_TeamPanels.size();
        // With three columns at 4, 7 and 4, only the last is marked: it equals the first, while 4
        // and 7, then 7 and 4, differ.
        panel.FindBelow("FadeBg")->SetActive(m_Selected[i] == m_Selected[other]);
    }
}
