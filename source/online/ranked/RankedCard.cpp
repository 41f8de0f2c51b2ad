/*
 * Draws a player's card in the frame of its tier, and supplies the tier names, colours and team
 * crests that go with it. A tier's colour and stars come from one table, read through GetTier.
 * Show fills the card from the player's data, while what depends on the owner, such as contracts
 * left or captaincy, comes in Marks. One card can serve for several players in turn: ShowEmpty
 * hides the content, and the next Show switches it on again.
 */
#include "online/ranked/RankedCard.h"

#include "data/ranked/RankedPlayerDatum.h"
#include "data/ranked/RankedUserModel.h"
#include "data/tables/Countries.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "data/tables/TeamInfo.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "match/cast/PlayerPortrait.h"
#include "online/ranked/ShopTables.h"
#include "ui/Crest.h"
#include "ui/SceneParts.h"
#include "ui/animation/Blinkers.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

REFLECT(RankedCard)
{
    FIELD(m_Button);
    FIELD(m_Content);
    FIELD(m_Frame);
    FIELD(m_Edge);
    FIELD(m_Line);
    FIELD(m_Stars);
    FIELD(m_Face);
    FIELD(m_Country);
    FIELD(m_Name);
    FIELD(m_Rating);
    FIELD(m_Role);
    FIELD(m_RoleName);
    FIELD(m_Batting);
    FIELD(m_SecondSkill);
    FIELD(m_Second);
    FIELD(m_Contracts);
    FIELD(m_ContractsMark);
    FIELD(m_Captain);
    FIELD(m_InEleven);
    FIELD(m_Chosen);
    FIELD(m_IsNarrow);
}

namespace
{
constexpr Color OutOfContracts{ 1, 0, 0, 1 };
constexpr Color EmptyPlace{ 0.30f, 0.38f, 0.44f, 0.55f };

struct Tier
{
    RankedCardType type;
    Color          color;
    std::size_t    stars;
};
// Looked up by type, so the order is free except for the first entry, which GetTier falls back on.
constexpr Tier Tiers[]{
    { RankedCardType::Bronze, { 0.78f, 0.47f, 0.28f, 1 }, 1 },  { RankedCardType::Silver, { 0.66f, 0.74f, 0.82f, 1 }, 2 },
    { RankedCardType::Gold, { 0.98f, 0.74f, 0.20f, 1 }, 3 },    { RankedCardType::Platinum, { 0.20f, 0.76f, 0.84f, 1 }, 4 },
    { RankedCardType::Hero, { 0.94f, 0.30f, 0.25f, 1 }, 5 },    { RankedCardType::Pro, { 0.24f, 0.80f, 0.47f, 1 }, 5 },
    { RankedCardType::Legends, { 0.66f, 0.44f, 1.00f, 1 }, 6 },
};

// A type without an entry, such as None, gets the look of Bronze, so callers needn't check for
// null.
const Tier& GetTier(RankedCardType type)
{
    const auto tier = std::ranges::find(Tiers, type, &Tier::type);
    return tier == std::end(Tiers) ? Tiers[0] : *tier;
}

struct RoleLook
{
    const char* icon;
    const char* name;
};

RoleLook GetRoleLook(Defines::PlayerCategory role)
{
    using enum Defines::PlayerCategory;
    switch (role)
    {
    case kAllRounder: return { "allRounder", "ALLROUNDER" };
    case kWK: return { "keeper", "WICKETKEEPER" };
    case kBowler: return { "ball", "BOWLER" };
    default: return { "bat", "BATTER" };
    }
}

// The tables count from 0 to 255 and Color from 0 to 1: 51 becomes 0.2. The result is opaque.
Color ToColor(Vector3 rgb)
{
    constexpr float Most = 255;
    return { rgb.x / Most, rgb.y / Most, rgb.z / Most, 1 };
}
}

Color GetTierColor(RankedCardType type)
{
    return GetTier(type).color;
}

std::string GetTierName(RankedCardType type)
{
    std::string name = ToText(type);
    // Goes backwards because an insertion moves only the letters after it, which have been looked
    // at already. It stops before index 0, so the first capital gets no space: "WestIndies" is
    // split at 4 into "West Indies".
    for (std::size_t i = name.size() - 1; i > 0; --i)
        if (name[i] >= 'A' && name[i] <= 'Z')
            name.insert(i, " ");
    return name;
}

std::string GetPackName(RankedCardType type)
{
    return GetTierName(type) + " Pack";
}

int GetLogoCount()
{
    // Counts the logos of set 1 alone; the table may hold others, which GetLogoSign can still
    // show.
    return static_cast<int>(std::ranges::count(ShopTables::Get().logos, 1, &ShopItemData::Set));
}

const char* GetLogoSign(int logo)
{
    const std::vector<ShopItemData>& logos = ShopTables::Get().logos;
    // With five logos, 9 gives the last one and -1 the first. The pointer leads into the table's
    // own string, so it's valid only while the table stays unchanged.
    return logos.empty() ? "" : logos[static_cast<std::size_t>(std::clamp<int>(logo, 0, std::ssize(logos) - 1))].Sign.c_str();
}

void ShowTeamLogo(const Handle<Crest>& crest, int logo, int jersey)
{
    const auto& jerseys = GameDataReader::Instance().jerseyData;
    const auto  kit     = std::ranges::find(jerseys, jersey, &JerseyItemData::UID);
    // A jersey that isn't in the table gets a fixed pair of colours, so a crest can be drawn even
    // then.
    const Color first   = kit == jerseys.end() ? Color{ 0.05f, 0.49f, 0.53f, 1 } : ToColor(kit->Jersey_RGB);
    const Color second  = kit == jerseys.end() ? Color{ 0.95f, 0.71f, 0.20f, 1 } : ToColor(kit->StripBG);
    crest.Get()->Set(first, second, GetLogoSign(logo));
}

void RankedCard::Show(const RankedPlayerDatum& card, const Marks& marks)
{
    SetShown(m_Content, true);
    const Tier& tier = GetTier(card.CardType);
    for (const Handle<Image>& part : { m_Frame, m_Edge, m_Line })
        part.Get()->SetColor(tier.color);
    // Goes over all stars, also to hide those left from a better tier that was shown before. Gold
    // leaves the first three.
    for (std::size_t i = 0; i < m_Stars.size(); ++i)
        SetShown(m_Stars[i], i < tier.stars);
    const int countryTeam = Countries::Instance().GetTeam(card.Nationality);
    m_Face.Get()->Show(card, countryTeam);
    if (const TeamInfo* country = GameManager::Instance()->GetTeamInfo(countryTeam))
        m_Country.Get()->Set(country->GetTeamColor(), country->JerseyStripRGB(), country->m_Sign);
    // On a narrow card "Adam Smith" becomes "Smith". A name without a space stays whole, since
    // rfind then gives npos, and npos + 1 is 0.
    m_Name.Get()->SetPlainText(m_IsNarrow ? card.Name.substr(card.Name.rfind(' ') + 1) : card.Name);
    SetWords(m_Rating, fmt::format("{:.0f}", card.CardRating));
    const RoleLook role = GetRoleLook(card.PlayerCategory);
    m_Role.Get()->SetIcon(role.icon);
    SetWords(m_RoleName, role.name);
    const bool isKeeper   = card.PlayerCategory == Defines::PlayerCategory::kWK;
    // Only a pure batsman without bowling skill gets "NA"; an all-rounder with 0 would show the 0.
    // A keeper shows his keeping here instead.
    const bool isNoBowler = card.PlayerCategory == Defines::PlayerCategory::kBatsman && card.BowlingSkill == 0;
    SetWords(m_Batting, std::to_string(card.BattingTechnique));
    m_SecondSkill.Get()->SetIcon(isKeeper ? "keeper" : "ball");
    SetWords(m_Second, isNoBowler ? "NA" : std::to_string(isKeeper ? card.KeepingSkill : card.BowlingSkill));
    // With -1, for a card that isn't owned, the whole mark is hidden, so the text set below isn't
    // seen. 0 is a real count: it turns red and pulses.
    SetShown(m_ContractsMark, marks.contracts >= 0);
    SetWords(m_Contracts, fmt::format("{}/{}", marks.contracts, RankedPlayerID::GetMaxContracts(card.CardType)));
    m_Contracts.Get()->SetColor(marks.contracts == 0 ? OutOfContracts : Color(1));
    if (Pulse* pulse = m_ContractsMark.Get()->Get<Pulse>())
        pulse->SetEnabled(marks.contracts == 0);
    SetShown(m_Captain, marks.isCaptain);
    SetShown(m_InEleven, marks.isInEleven);
    SetShown(m_Chosen, marks.isChosen);
}

// Only the frame is tinted, since the rest of the card is hidden with its content. Show gives the
// frame its tier's colour again.
void RankedCard::ShowEmpty()
{
    m_Frame.Get()->SetColor(EmptyPlace);
    SetShown(m_Content, false);
    SetShown(m_Chosen, false);
}
