#pragma once

#include "core/defines/KitBagItems.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string_view>
#include <vector>

class Crest;
class GameObject;
class Image;
class ModelPicture;
class Text;
struct SharedTeam;

// One side before an online match: the team's crest and strength, and its captain in the team's jersey, with its bat.
class RankedMatchUpWidgetView : public Component
{
    REFLECTED(RankedMatchUpWidgetView);

public:
    void UpdateView(const SharedTeam& team, bool showsRank);
    void ShowFindingOpponent(bool hasFigure);
    void ShowBuffs(const std::vector<MultiplayerBuffItemID>& buffs);  // the buffs that the side has chosen

private:
    Handle<GameObject>   m_FindingOpponent;
    Handle<GameObject>   m_Team;
    Handle<Crest>        m_TeamLogoImage;
    Handle<Text>         m_TeamName;
    Handle<ModelPicture> m_Captain;
    Handle<Text>         m_CaptainName;
    Handle<Text>         m_BatValue;
    Handle<Text>         m_BowlValue;
    Handle<Text>         m_FieldValue;
    Handle<Text>         m_TrophiesCount;
    Handle<GameObject>   m_PlayerRankObj;
    Handle<Text>         m_PlayerRank;
    Handle<Image>        m_PlayerRankIcon;

    std::vector<Handle<GameObject>> m_Buffs;
};
