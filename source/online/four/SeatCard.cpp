/*
 * Fills the card of one seat in steps. ShowEmpty clears the name and brings back the waiting part,
 * ShowPlayer sets only the name, and ShowTeam swaps the waiting part for the team and its captain.
 */
#include "online/four/SeatCard.h"

#include "data/ranked/RankedPlayerDatum.h"
#include "data/tables/TeamInfo.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/cast/PlayerPortrait.h"
#include "online/match/OnlineMatchStart.h"
#include "online/ranked/RankedCard.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"

REFLECT(SeatCard)
{
    FIELD(m_FindingOpponent);
    FIELD(m_Team);
    FIELD(m_PlayerName);
    FIELD(m_TeamName);
    FIELD(m_TeamLogo);
    FIELD(m_Captain);
}

void SeatCard::ShowEmpty()
{
    m_PlayerName.Get()->SetPlainText("");
    SetShown(m_FindingOpponent, true);
    SetShown(m_Team, false);
}

void SeatCard::ShowPlayer(const std::string& name)
{
    // The waiting part stays visible, because a name can be known before the team is.
    m_PlayerName.Get()->SetPlainText(Utf8::ToUpper(name));
}

void SeatCard::ShowTeam(const SharedTeam& team)
{
    SetShown(m_FindingOpponent, false);
    SetShown(m_Team, true);
    m_TeamName.Get()->SetPlainText(team.name);
    ShowTeamLogo(m_TeamLogo, team.logo, team.jersey);
    m_Captain.Get()->Show(*team.GetCaptain(), MakeTeamInfo(team), false);
}
