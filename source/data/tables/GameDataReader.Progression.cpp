/*
 * Turns the player's progress and equipment into values for the game and its screens: levels and
 * their rewards, the effect of gear, item icons, match rewards, and the names and colours of
 * ranks. Level, XP and match terms come from GameContext, and the rest from loaded tables. The
 * level methods share one table, which must be sorted by XP with the highest level last. Pointers
 * returned from tables are null if nothing fits and hold until the table is loaded again.
 */
#include "data/tables/GameDataReader.h"
#include "core/context/GameContext.h"
#include "core/defines/MatchTerms.h"
#include "core/defines/RankedTypes.h"
#include "data/tables/EncryptedTable.h"
#include "data/tables/GearTables.h"
#include "data/tables/GlobalTables.h"
#include "data/tables/RewardTables.h"
#include "engine/Log.h"
#include "engine/resources/Resources.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/text/Utf8.h"

#include <fmt/format.h>

namespace
{
constexpr int RanksInALeague = 3;

// The lowest rank has a league of its own.
constexpr std::array LeagueColors{ "9A9A9A", "61281C", "3D30AC", "9A5C00", "B51919", "D83269" };

// Rounds up, so that rank 0 stays alone in league 0 and each three ranks after it share one: 1 to
// 3 give 1, 4 gives (4 + 2) / 3 = 2. LeagueColors has six entries, which is enough up to rank 15.
int GetLeague(MPPlayerRank rank)
{
    return (static_cast<int>(rank) + RanksInALeague - 1) / RanksInALeague;
}

KitBagItems GetEquipped(const MatchSettings& settings, StoreBundleType type)
{
    switch (type)
    {
    case StoreBundleType::Bats: return settings.SelectedBat;
    case StoreBundleType::Balls: return settings.SelectedBall;
    case StoreBundleType::Gloves: return settings.SelectedGlove;
    case StoreBundleType::Shoes: return settings.SelectedShoe;
    // Other bundles are never equipped, so GetKitBagItemAttribute treats them like an empty slot.
    default: return KitBagItems::None;
    }
}

int GetValue(const KitBagItemAttributesValues& values, KitBagItemAttributeType attribute)
{
    switch (attribute)
    {
    case KitBagItemAttributeType::ShotPower: return values.ShotPower;
    case KitBagItemAttributeType::BatCollision: return values.BatCollision;
    case KitBagItemAttributeType::BatTiming: return values.BatTiming;
    case KitBagItemAttributeType::Spin: return values.Spin;
    case KitBagItemAttributeType::AngleDeviation: return values.SwipeAngleDeviation;
    case KitBagItemAttributeType::Swing: return values.Swing;
    case KitBagItemAttributeType::NoBallChancesReduction: return values.NoBallChancesReduction;
    case KitBagItemAttributeType::RBWSpeedIncrement: return values.RBWSpeedIncrement;
    }
    return 0;
}

const LevelUpData* FindLevel(const std::vector<LevelUpData>& levels, int levelNumber)
{
    // Compares the number in the row, so levels needn't start at the first row or be without gaps.
    const auto found = std::ranges::find(levels, levelNumber, &LevelUpData::levelNumber);
    return found != levels.end() ? &*found : nullptr;
}

int GetPlayerLevel()
{
    return GameContext::Get().GetPlayerLevel();
}
}

// Walks up the levels until one needs more XP than there is. With 0, 100 and 250 for levels 1 to
// 3, 180 XP gives level 2, and exactly 100 is enough for it. Rows out of order would end the walk
// too early. An empty table gives level 1.
int GameDataReader::GetLevelNumberBaseOnXP(int xp) const
{
    int level = 1;
    for (const LevelUpData& row : mList_LevelUpData)
    {
        if (row.xpRequired > xp)
            break;
        level = row.levelNumber;
    }
    return level;
}

bool GameDataReader::isUserReachMaxLevel() const
{
    // Without a table there is nothing left to reach, so this counts as the highest level. The
    // check for empty must come first, as back needs a row.
    return mList_LevelUpData.empty() || GetPlayerLevel() >= mList_LevelUpData.back().levelNumber;
}

float GameDataReader::GetPlayerLevelProgressValue() const
{
    const LevelUpData* current = FindLevel(mList_LevelUpData, GetPlayerLevel());
    const LevelUpData* next    = FindLevel(mList_LevelUpData, GetPlayerLevel() + 1);
    // A full bar for the last level, where there is no next row. The last condition also keeps the
    // division below from dividing by zero.
    if (!current || !next || next->xpRequired <= current->xpRequired)
        return 1;

    const int xp = GameContext::Get().GetXP();
    // The share of the way between the two levels: from 100 to 250, 180 XP gives 80 / 150, about
    // 0.53.
    return static_cast<float>(xp - current->xpRequired) / static_cast<float>(next->xpRequired - current->xpRequired);
}

int GameDataReader::GetNextLevelXPRequired() const
{
    // This is the total XP at which the next level starts, not the amount still lacking. At the
    // highest level it remains that level's own total.
    const LevelUpData* next = FindLevel(mList_LevelUpData, GetPlayerLevel() + 1);
    if (next)
        return next->xpRequired;
    return mList_LevelUpData.empty() ? 0 : mList_LevelUpData.back().xpRequired;
}

int GameDataReader::GetLevelUpInfoCount() const
{
    return static_cast<int>(mList_LevelUpData.size());
}

const std::vector<ItemAttributes>* GameDataReader::GetLevelUpReward(int levelNumber) const
{
    const LevelUpData* level = FindLevel(mList_LevelUpData, levelNumber);
    // Null means that there is no such level; a level without rewards gives an empty list instead.
    return level ? &level->rewardList : nullptr;
}

const ItemAttributes* GameDataReader::GetAspirationalLevelUpReward(int levelNumber) const
{
    const std::vector<ItemAttributes>* rewards = GetLevelUpReward(levelNumber);
    if (!rewards)
        return nullptr;
    // If several rewards are marked, the first in the list is taken.
    const auto found = std::ranges::find(*rewards, true, &ItemAttributes::isAspirational);
    return found != rewards->end() ? &*found : nullptr;
}

// The angle deviation is returned as it is, while every other attribute becomes a factor of at
// least 1 by which nothing changes at 1. The order of the checks matters: without a game or in the
// nets the answer is 1 for the angle too, and multiplayer is decided before the player's gear is
// looked at.
float GameDataReader::GetKitBagItemAttribute(StoreBundleType kitBagItemType, KitBagItemAttributeType attribute) const
{
    const MatchTerms& match   = GameContext::Get().GetMatchTerms();
    const bool        isAngle = attribute == KitBagItemAttributeType::AngleDeviation;
    if (!GameContext::Get().GetHasGame() || match.GetIsMode(Defines::GameMode::NETS))
        return 1;
    // The player's gear doesn't count here: the factor changes nothing and the angle is 0.
    if (Has(match.kind.matchType, Defines::MatchType::MULTIPLAYER))
        return isAngle ? 0 : 1;

    const KitBagItems equipped = match.GetSettings() ? GetEquipped(*match.GetSettings(), kitBagItemType) : KitBagItems::None;
    // An empty slot still has an angle deviation, the default from the global data.
    if (equipped == KitBagItems::None)
        return isAngle ? static_cast<float>(m_GlobalData->defaultAngleDeviation) : 1;

    // Gear that is no longer in the table keeps the smallest effect.
    const KitBagItemData* item  = GetKitBagItem(equipped);
    // The 1 is a raw table value and not yet a factor: it becomes 1.01 for no-balls, 1.001 for the
    // others, and stays 1 for the angle.
    const float           value = item ? static_cast<float>(GetValue(item->itemData, attribute)) : 1;
    if (isAngle)
        return value;
    // The value counts in hundredths: 30 gives 1.3, and from 100 on it stays at 2.
    if (attribute == KitBagItemAttributeType::NoBallChancesReduction)
        return std::clamp(1 + value * 0.01f, 1.f, 2.f);
    // Here it counts in thousandths: 150 gives 1.15, and from 200 on it stays at 1.2. Negative
    // values can't push the factor below 1.
    return std::clamp(1 + value * 0.001f, 1.f, 1.2f);
}

std::vector<const KitBagItemData*> GameDataReader::GetKitBagItemsList(StoreBundleType kitBagItemType) const
{
    // Holds pointers and no copies, so the list mustn't outlive the loaded items. They keep the
    // order of the table.
    std::vector<const KitBagItemData*> items;
    for (const KitBagItemData& item : m_kitBagItemDataHolder->KitBagItemData)
        if (item.itemType == kitBagItemType)
            items.push_back(&item);
    return items;
}

const KitBagItemData* GameDataReader::GetKitBagItem(KitBagItems item) const
{
    const auto& items = m_kitBagItemDataHolder->KitBagItemData;
    const auto  found = std::ranges::find(items, item, &KitBagItemData::productID);
    return found != items.end() ? &*found : nullptr;
}

const MultiplayerBuffItem* GameDataReader::GetMultipleyrBuffItem(MultiplayerBuffItemID item) const
{
    const auto& items = m_MultiplyerBuffItemDataHolder->multiplayerBuffItemsData;
    const auto  found = std::ranges::find(items, item, &MultiplayerBuffItem::productID);
    return found != items.end() ? &*found : nullptr;
}

const std::vector<PlayersContractDataBasedOnRarity>& GameDataReader::GetPlayersContractDataBasedOnRarity() const
{
    return m_GlobalData->playersContractsDataBasedOnRarities;
}

const std::string& GameDataReader::GetItemSprite(ItemType type, std::string_view subType) const
{
    const auto               found = std::ranges::find_if(m_ItemIcons, [type, subType](const ItemIcon& row) {
        // A row without a subtype fits every subtype, and the first match wins. So in the table
        // the rows for particular subtypes must stand before the general one of their type.
        return row.itemType == type && (row.itemSubType.empty() || row.itemSubType == subType);
    });
    static const std::string none;
    return found != m_ItemIcons.end() ? found->icon : none;
}

// Overwrites the one reward table with that for the coming match, so it must be called again when
// the mode or the match terms change. The tournament is checked first, so Test matches in a
// tournament use the tournament's rewards; other modes than those named use the quick match table.
bool GameDataReader::InitSingleMatchInfo(Defines::GameMode gameMode)
{
    using Defines::GameMode;
    std::string table = "QuickMatchRewardData";
    if (gameMode == GameMode::TOURNAMENT)
        table = "TournamentRewardData";
    else if ((gameMode == GameMode::QUICK_MATCH || gameMode == GameMode::SUPER_OVER) &&
             GameContext::Get().GetMatchTerms().GetIsTest())
        table = "TestMatchRewardData";
    return LoadTable("Data/RewardData/" + table, *mSingleMatchRewardData);
}

std::string GameDataReader::GetFormatedTime(std::chrono::seconds time)
{
    const auto        seconds = time.count();
    // Days appear only from 24 hours on, and the hours then start again at 0: 93784 seconds give
    // 01D:02H:03M:04S, while 3725 give 01H:02M:05S.
    const std::string days    = seconds >= 24 * 3600 ? fmt::format("{:02}D:", seconds / (24 * 3600)) : "";
    return days + fmt::format("{:02}H:{:02}M:{:02}S", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}

Color GameDataReader::GetColor(MPPlayerRank rank)
{
    return GetColorFromHex(LeagueColors[GetLeague(rank)]);
}

std::string GameDataReader::GetLeagueName(MPPlayerRank rank)
{
    std::string name = Utf8::ToUpper(ToText(rank));
    // This rank's text has no step number at its end, so it must return before the last character
    // is read as a digit.
    if (rank == MPPlayerRank::Gully)
        return name;

    // Turns the final digit into a Roman number: a text that ends in 2 gets a space and II in its
    // place. This works for steps 1 to 3, and the text of every rank but Gully has to end in such
    // a digit.
    const int step = name.back() - '0';
    name.back()    = ' ';
    return name + std::string(step, 'I');
}

std::shared_ptr<Sprite> GameDataReader::GetLeagueIcon(MPPlayerRank rank)
{
    // Uses the rank's plain text with its digit, not the name from GetLeagueName that is shown to
    // the player.
    return Resources::Get().Load<Sprite>("LeagueIcons/" + ToText(rank));
}
