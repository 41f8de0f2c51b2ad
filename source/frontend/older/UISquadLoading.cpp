#include "frontend/older/UISquadLoading.h"

#include "core/defines/Constants.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlayerDetails.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "match/gameplay/MatchSetup.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/squads/TourSelectTeamItem.h"
#include "user/manager/GameEntryPrefs.h"
#include "user/manager/GameManager.h"

REFLECT(UISquadLoading)
{
    FIELD(m_UserTeamIcon);
    FIELD(m_OpponentTeamIcon);
    FIELD(m_UserSample);
    FIELD(m_OpponentSample);
}

void UISquadLoading::OnEnable()
{
    GameManager& game = *GameManager::Instance();
    if (GameDataReader& tables = GameDataReader::Instance(); tables.m_allPlayersDetailsDict.empty())
        tables.LoadData();
    if (game.GetMatchEntry().userTeam < 0)
        game.SetUpQuickMatch();
    m_UserTeamIcon.Get()->Show(game.GetMatchEntry().userTeam);
    m_OpponentTeamIcon.Get()->Show(game.GetMatchEntry().opponentTeam);
    StartRoutine(InitializeFinal11List());
}

Routine UISquadLoading::InitializeFinal11List()
{
    constexpr float SecondsPerRow = 0.15f;

    const GameManager&               game     = *GameManager::Instance();
    const int                        userTeam = game.GetMatchEntry().userTeam, opponentTeam = game.GetMatchEntry().opponentTeam;
    const std::vector<PlayerDetails> user     = GetSquad(game, userTeam, true, opponentTeam),
                                     opponent = GetSquad(game, opponentTeam, false, userTeam);
    const auto show = [](GameObject& sample, const std::vector<PlayerDetails>& squad, int team, int count) {
        const auto eleven  = std::span(squad).first(Defines::MAX_PLAYERS_SQUAD);
        const auto captain = std::ranges::min_element(eleven, {}, &PlayerDetails::CaptainPriority) - eleven.begin();
        int        row     = 0;
        for (TourSelectTeamItem* item : ShowSquadRows(sample, static_cast<std::size_t>(count)))
        {
            item->SetDetails(eleven[static_cast<std::size_t>(row)], team, row,
                             { .number = row + 1, .isCaptain = row == captain });
            ++row;
        }
    };
    for (int count = 1; count <= Defines::MAX_PLAYERS_SQUAD; ++count)
    {
        co_await RealSeconds(SecondsPerRow);
        show(*m_UserSample.Get(), user, game.GetMatchEntry().userTeam, count);
        show(*m_OpponentSample.Get(), opponent, game.GetMatchEntry().opponentTeam, count);
    }
}
