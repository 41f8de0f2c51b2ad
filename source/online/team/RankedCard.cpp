/*
 * Fills one player card from a datum and the marks its caller passes in, and draws team crests
 * from a logo number and a jersey. Show sets each displayed part anew, so a card can be reused for
 * another player without traces of the last one. ShowEmpty only hides parts, and the next Show
 * brings the content back.
 */
#include "online/team/RankedCard.h"

#include "data/ranked/RankedPlayerDatum.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "match/cast/PlayerPortrait.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"

REFLECT(RankedCard)
{
    FIELD(m_Button);
    FIELD(m_Content);
    FIELD(m_Band);
    FIELD(m_Face);
    FIELD(m_Name);
    FIELD(m_Rating);
    FIELD(m_Role);
    FIELD(m_Contracts);
    FIELD(m_ContractsMark);
    FIELD(m_Captain);
    FIELD(m_InEleven);
    FIELD(m_Chosen);
}

namespace
{
// The position is the logo number, so a sign inserted or moved here changes the crest of teams
// whose numbers come after it.
constexpr std::array LogoSigns{ "flame", "crown", "star", "diamond", "peak", "pine",
                                "plane", "wave",  "sun",  "moon",    "leaf", "ring" };

Color GetTierColor(RankedCardType type)
{
    using enum RankedCardType;
    switch (type)
    {
    case Bronze: return { 0.70f, 0.43f, 0.27f, 1 };
    case Silver: return { 0.54f, 0.61f, 0.68f, 1 };
    case Gold: return { 0.82f, 0.58f, 0.10f, 1 };
    case Platinum: return { 0.13f, 0.58f, 0.66f, 1 };
    case Hero: return { 0.78f, 0.22f, 0.18f, 1 };
    case Legends: return { 0.45f, 0.28f, 0.78f, 1 };
    // Types without a case of their own share this green.
    default: return { 0.11f, 0.52f, 0.31f, 1 };
    }
}

const char* GetRoleIcon(Defines::PlayerCategory role)
{
    using enum Defines::PlayerCategory;
    switch (role)
    {
    case kAllRounder: return "allRounder";
    case kWK: return "keeper";
    case kBowler: return "ball";
    default: return "bat";
    }
}

// The tables hold channels from 0 to 255, while Color takes 0 to 1: 51 becomes 0.2. Alpha is
// always full.
Color ToColor(Vector3 rgb)
{
    constexpr float Most = 255;
    return { rgb.x / Most, rgb.y / Most, rgb.z / Most, 1 };
}
}

std::string GetPackName(RankedCardType type)
{
    return ToText(type) + " Pack";
}

int GetLogoCount()
{
    return static_cast<int>(LogoSigns.size());
}

void ShowTeamLogo(const Handle<Crest>& crest, int logo, int jersey)
{
    const auto& jerseys = GameDataReader::Instance().jerseyData;
    // A jersey UID that isn't in the table gives end(), which must not be read, so teal and amber
    // stand in.
    const auto  kit     = std::ranges::find(jerseys, jersey, &JerseyItemData::UID);
    const Color first   = kit == jerseys.end() ? Color{ 0.05f, 0.49f, 0.53f, 1 } : ToColor(kit->Jersey_RGB);
    const Color second  = kit == jerseys.end() ? Color{ 0.95f, 0.71f, 0.20f, 1 } : ToColor(kit->StripBG);
    // With twelve signs the index is held to 0 to 11: -1 gives the flame and 40 the ring.
    crest.Get()->Set(first, second, LogoSigns[static_cast<std::size_t>(std::clamp(logo, 0, GetLogoCount() - 1))]);
}

void RankedCard::Show(const RankedPlayerDatum& card, const Marks& marks)
{
    SetShown(m_Content, true);
    m_Band.Get()->SetColor(GetTierColor(card.CardType));
    m_Face.Get()->Show(card, static_cast<int>(card.Nationality));
    m_Name.Get()->SetPlainText(card.Name);
    SetWords(m_Rating, std::to_string(static_cast<int>(card.CardRating)));
    m_Role.Get()->SetIcon(GetRoleIcon(card.PlayerCategory));
    // A negative count means no contracts mark, while 0 is still shown, as a player may have run
    // out.
    SetShown(m_ContractsMark, marks.contracts >= 0);
    SetWords(m_Contracts, std::to_string(marks.contracts));
    SetShown(m_Captain, marks.isCaptain);
    SetShown(m_InEleven, marks.isInEleven);
    SetShown(m_Chosen, marks.isChosen);
}

// The chosen mark is switched off separately from the content, so an empty place doesn't stay
// highlighted.
void RankedCard::ShowEmpty()
{
    SetShown(m_Content, false);
    SetShown(m_Chosen, false);
}
