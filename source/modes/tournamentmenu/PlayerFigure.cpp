/*
 * Fills a row or a tile with one player's side, name and figure, and a whole list of rows from
 * ranked leaders.
 */
#include "modes/tournamentmenu/PlayerFigure.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "modes/tournaments/Leaders.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"

REFLECT(PlayerFigure)
{
    OPTIONAL_FIELD(m_Place);
    FIELD(m_Side);
    FIELD(m_PlayerName);
    FIELD(m_Figure);
    FIELD(m_Nobody);
}

void PlayerFigure::Show(const TournamentFactory::PlayerStat& player, std::string_view figure, int place)
{
    // Tiles leave the place at its default of 0 and so get no number.
    SetWords(m_Place, place > 0 ? std::to_string(place) : "");
    // ShowNobody may have switched this sign off earlier.
    m_Side.Get()->GetGameObject().SetActive(true);
    m_Side.Get()->Show(player.teamId);
    m_PlayerName.Get()->SetPlainText(player.name);
    SetWords(m_Figure, figure);
}

void PlayerFigure::ShowNobody()
{
    m_Side.Get()->GetGameObject().SetActive(false);
    SetWords(m_PlayerName, m_Nobody);
    SetWords(m_Figure, "");
}

void ShowLeaders(std::span<const Handle<PlayerFigure>> rows, std::span<const TournamentFactory::PlayerStat> leaders,
                 TournamentFactory::StatsSubCategories list)
{
    for (std::size_t i = 0; i < rows.size(); ++i)
    {
        // Places start at 1, so leaders[0] reads 1. Leaders beyond the last row are left out.
        rows[i].Get()->GetGameObject().SetActive(i < leaders.size());
        if (i < leaders.size())
            rows[i].Get()->Show(leaders[i], GetValueText(list, leaders[i]), static_cast<int>(i) + 1);
    }
}
