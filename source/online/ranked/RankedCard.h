#pragma once

#include "core/defines/RankedTypes.h"
#include "engine/Handle.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

class Button;
class Crest;
class Icon;
class Image;
class PlayerPortrait;
class Text;
struct RankedPlayerDatum;

std::string GetTierName(RankedCardType type);  // "West Indies"
std::string GetPackName(RankedCardType type);  // "West Indies Pack"

// The team's crest: one of the signs, in the jersey's colours.
int         GetLogoCount();         // from which a new team may choose
const char* GetLogoSign(int logo);  // an icon; for an unknown logo the nearest one
void        ShowTeamLogo(const Handle<Crest>& crest, int logo, int jersey);

Color GetTierColor(RankedCardType type);

// A player's card: face, rating, role and skills in the frame of its tier. The part RankedCard of UI/Ranked/Cards.
class RankedCard : public Component
{
    REFLECTED(RankedCard);

public:
    struct Marks
    {
        int  contracts  = -1;  // -1: the team doesn't own him
        bool isCaptain  = false;
        bool isInEleven = false;
        bool isChosen   = false;
    };
    void Show(const RankedPlayerDatum& card, const Marks& marks);
    void ShowEmpty();  // a free place in an eleven

    Button& GetButton() const { return *m_Button.Get(); }

private:
    Handle<Button>                  m_Button;
    Handle<GameObject>              m_Content;
    Handle<Image>                   m_Frame, m_Edge, m_Line;  // in the colours of the tier
    std::vector<Handle<GameObject>> m_Stars;                  // more for a better tier
    Handle<PlayerPortrait>          m_Face;
    Handle<Crest>                   m_Country;
    Handle<Text>                    m_Name;
    Handle<Text>                    m_Rating;
    Handle<Icon>                    m_Role;
    Handle<Text>                    m_RoleName;
    Handle<Text>                    m_Batting;
    Handle<Icon>                    m_SecondSkill;  // bowling, or keeping
    Handle<Text>                    m_Second;
    Handle<Text>                    m_Contracts;
    Handle<GameObject>              m_ContractsMark;
    Handle<GameObject>              m_Captain;
    Handle<GameObject>              m_InEleven;
    Handle<GameObject>              m_Chosen;
    bool                            m_IsNarrow = false;  // only the last name fits
};
