/*
 * Draws one side of the match-up in one of two states: a figure that stands for the search, or the
 * filled card of a team. ShowFindingOpponent hides the card, and UpdateView puts it back with new
 * contents. Buffs are set by a call of their own and aren't touched by the other two.
 */
#include "online/team/RankedMatchUpWidgetView.h"

#include "data/ranked/RankedPlayerDatum.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "data/tables/TeamInfo.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/text/Utf8.h"
#include "match/cast/PosedPlayer.h"
#include "online/buffs/BuffLooks.h"
#include "online/match/OnlineMatchStart.h"
#include "online/ranked/RankedCard.h"
#include "ui/Crest.h"
#include "ui/ModelPicture.h"
#include "ui/SceneParts.h"

REFLECT(RankedMatchUpWidgetView)
{
    FIELD(m_FindingOpponent);
    FIELD(m_Team);
    FIELD(m_TeamLogoImage);
    FIELD(m_TeamName);
    FIELD(m_Captain);
    FIELD(m_CaptainName);
    FIELD(m_BatValue);
    FIELD(m_BowlValue);
    FIELD(m_FieldValue);
    FIELD(m_TrophiesCount);
    FIELD(m_PlayerRankObj);
    FIELD(m_PlayerRank);
    FIELD(m_PlayerRankIcon);
    FIELD(m_Buffs);
}

void RankedMatchUpWidgetView::UpdateView(const SharedTeam& team, bool showsRank)
{
    SetShown(m_FindingOpponent, false);
    SetShown(m_Team, true);
    ShowTeamLogo(m_TeamLogoImage, team.logo, team.jersey);
    m_TeamName.Get()->SetPlainText(team.name);
    const TeamRatings        ratings = GetRatings(team.eleven);
    // The team must have a captain, since his name and figure are part of the card.
    const RankedPlayerDatum& captain = *team.GetCaptain();
    PosePlayer(*m_Captain.Get(), "UI/Pictures/MatchUpCaptain", captain, MakeTeamInfo(team), false);
    m_CaptainName.Get()->SetPlainText(captain.Name);
    SetWords(m_BatValue, std::to_string(ratings.bat));
    SetWords(m_BowlValue, std::to_string(ratings.bowl));
    SetWords(m_FieldValue, std::to_string(ratings.field));
    SetWords(m_TrophiesCount, std::to_string(team.trophies));
    // Caller and team both have a say: the badge needs a match in which ranks count and a team
    // that is in a league. Its name and icon are filled even while it is hidden.
    SetShown(m_PlayerRankObj, showsRank && team.isInLeague);
    SetWords(m_PlayerRank, GameDataReader::GetLeagueName(team.rank));
    m_PlayerRankIcon.Get()->SetSprite(GameDataReader::GetLeagueIcon(team.rank));
}

// Without the figure both parts are hidden, which leaves the place free for something else.
void RankedMatchUpWidgetView::ShowFindingOpponent(bool hasFigure)
{
    SetShown(m_FindingOpponent, hasFigure);
    SetShown(m_Team, false);
}

void RankedMatchUpWidgetView::ShowBuffs(const std::vector<MultiplayerBuffItemID>& buffs)
{
    for (std::size_t i = 0; i < m_Buffs.size(); ++i)
    {
        // Each slot is set on each call, so an empty list clears them all. With two buffs and
        // three slots the third is hidden; buffs beyond the last slot aren't shown.
        SetShown(m_Buffs[i], i < buffs.size());
        if (i >= buffs.size())
            continue;
        m_Buffs[i].Get()->GetBelow<Icon>(true)->SetIcon(GetBuffIcon(buffs[i]));
        const std::string_view title = GetBuffTitle(buffs[i]);
        // Keeps the first word only: "Quick Hands" would read "QUICK". Without a space find
        // returns npos, and substr then keeps the whole title.
        m_Buffs[i].Get()->GetBelow<Text>(true)->SetText(Utf8::ToUpper(title.substr(0, title.find(' '))));
    }
}
