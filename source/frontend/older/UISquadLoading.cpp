/*
 * Reveals both squads row by row before a match. OnEnable makes sure that tables and a match entry
 * exist, shows the two team signs and starts a routine. That routine takes the match setup once
 * and then, after each short wait, asks for one more row on both sides.
 */
#include "frontend/older/UISquadLoading.h"

#include "core/defines/Constants.h"
#include "core/defines/GameEntryPrefs.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlayerDetails.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "match/gameplay/MatchSetup.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/squads/TourSelectTeamItem.h"
#include "user/manager/GameManager.h"

REFLECT(UISquadLoading)
{
    FIELD(m_UserTeamIcon);
    FIELD(m_OpponentTeamIcon);
    FIELD(m_UserSample);
    FIELD(m_OpponentSample);
}

namespace
{
void ShowFirstRows(GameObject& sample, const std::vector<PlayerDetails>& eleven, int team, int count, bool isSuperOver)
{
    // The captain is the player with the lowest CaptainPriority, the first of them if several are
    // equal. In a super over nobody is marked.
    const auto captain = std::ranges::min_element(eleven, {}, &PlayerDetails::CaptainPriority) - eleven.begin();
    int        row     = 0;
    // Goes through all rows from the first again, not just the new one. The eleven must have at
    // least count players.
    for (TourSelectTeamItem* item : ShowSquadRows(sample, static_cast<std::size_t>(count)))
    {
        item->SetDetails(eleven[static_cast<std::size_t>(row)], team, row,
                         { .number = row + 1, .isCaptain = !isSuperOver && row == captain });
        ++row;
    }
}
}

void UISquadLoading::OnEnable()
{
    GameManager& game = *GameManager::Instance();
    // The tables come first, as the steps below set up and read the match.
    if (GameDataReader& tables = GameDataReader::Instance(); tables.m_allPlayersDetailsDict.empty())
        tables.LoadData();
    // A negative user team means that no match has been entered yet, so a quick match takes its
    // place.
    if (game.GetMatchEntry().userTeam < 0)
        game.SetUpQuickMatch();
    m_UserTeamIcon.Get()->Show(game.GetMatchEntry().userTeam);
    m_OpponentTeamIcon.Get()->Show(game.GetMatchEntry().opponentTeam);
    StartRoutine(InitializeFinal11List());
}

Routine UISquadLoading::InitializeFinal11List()
{
    constexpr float SecondsToFirstRow = 0.1f, SecondsPerRow = 0.15f;
    constexpr int   SuperOverRows = 4;

    // Held by value in the routine, so the player lists stay valid across the waits.
    const MatchSetup match = GetMatchSetup(GameManager::Instance()->GetMatchTerms());
    const int        rows  = match.laws.isSuperOver ? SuperOverRows : Defines::MAX_PLAYERS_SQUAD;
    for (int count = 1; count <= rows; ++count)
    {
        // The four rows of a super over are complete after 0.1 + 3 * 0.15 = 0.55 seconds.
        co_await RealSeconds(count == 1 ? SecondsToFirstRow : SecondsPerRow);
        ShowFirstRows(*m_UserSample.Get(), match.userPlayerDetails, match.userTeam, count, match.laws.isSuperOver);
        ShowFirstRows(*m_OpponentSample.Get(), match.opponentPlayerDetails, match.opponentTeam, count, match.laws.isSuperOver);
    }
}
