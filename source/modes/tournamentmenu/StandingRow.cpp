#include "modes/tournamentmenu/StandingRow.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "modes/tournaments/TournamentPrefs.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

REFLECT(StandingRow)
{
    FIELD(m_Place);
    FIELD(m_Side);
    FIELD(m_Qualifies);
    FIELD(m_Match);
    FIELD(m_Won);
    FIELD(m_Loss);
    FIELD(m_Tie);
    FIELD(m_Pts);
    FIELD(m_Nrr);
}

void StandingRow::Show(const TournamentFactory::TeamPerformance& team, int place, bool isUsers, bool isQualified)
{
    GetComponent<Image>()->SetLook(isUsers ? "RowChosen" : place % 2 == 0 ? "RowOdd" : "RowEven");
    SetShown(m_Qualifies, isQualified);
    SetWords(m_Place, std::to_string(place));
    // The whole name, because not everybody knows a club by its letters. It may be empty: a place in the super series that isn't
    // decided yet.
    m_Side.Get()->Show(team.Team);
    SetWords(m_Match, std::to_string(team.matchesPlayed));
    SetWords(m_Won, std::to_string(team.wins));
    SetWords(m_Loss, std::to_string(team.loses));
    SetWords(m_Tie, std::to_string(team.tie));
    SetWords(m_Pts, std::to_string(team.points));
    // Gains and losses that cancel each other leave a tiny rest, which would read -0.00.
    SetWords(m_Nrr, fmt::format("{:.2f}", std::round(team.NetRunRate * 100) / 100 + 0.0f));
}
