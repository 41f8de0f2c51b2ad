#include "economy/store/Goods.h"

#include "core/defines/Constants.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GearTables.h"
#include "engine/Random.h"
#include "engine/reflection/Type.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/manager/GameManager.h"
#include "user/notifications/MobileNotificationManager.h"
#include "user/profile/UserProfile.h"
#include "user/remote/RemoteConfigHandler.h"

namespace
{
int ReadWholeNumber(const std::string& text)
{
    return static_cast<int>(std::strtol(text.c_str(), nullptr, 10));
}

// There are no Masters, and a starter pack is only a team's first. A country has packs, but no kind of card.
bool GetHasPlayers(const ItemAttributes& item)
{
    using enum RankedCardType;
    const RankedCardType type = FromText<RankedCardType>(item.subType).value_or(None);
    return (type >= Hero && type <= Legends) || type == Pro ||
           (item.type == ItemType::RankedPack && type >= Indian && type <= NewZealand);
}

template <class T>
void AddIfMissing(std::vector<T>& list, T value)
{
    if (std::ranges::find(list, value) == list.end())
        list.push_back(value);
}

void DeliverCurrency(UserProfile& profile, Wallet currency, int amount)
{
    profile.userWallet.Add(currency, amount);
    if (currency == Wallet::XP)
        profile.playerLevel = std::max(profile.playerLevel,
                                       GameDataReader::Instance().GetLevelNumberBaseOnXP(profile.userWallet.Get(Wallet::XP)));
}

void DeliverGear(UserProfile& profile, KitBagItems gear, int quantity)
{
    const KitBagItemData* data  = GameDataReader::Instance().GetKitBagItem(gear);
    const bool            isBag = data && !data->itemList.empty();
    for (const KitBagItems piece : isBag ? data->itemList : std::vector{ gear })
        profile.AddKitbagItemToInventory(piece, quantity);
}

// Adds to the days that are left.
void DeliverDaysWithoutAds(GameManager& game, int days)
{
    constexpr float SecondsOfADay = 24 * 3600;
    TimerManager&   timers        = game.GetTimerManager();
    const float seconds = timers.GetTimeRemainingInSeconds(Defines::NoAdsTimerKey) + static_cast<float>(days) * SecondsOfADay;

    game.GetUserProfile().isTimeBaseNoAdsIAPPurchase = true;
    timers.RegisterTimeEvent(
        Defines::NoAdsTimerKey, [&game] { game.OnNoAdsCoolDownTimerOver(); }, TimerManager::eUnitType::SECONDS, seconds, true);
    if (RemoteConfigHandler::Instance().GetMobileNotificationKeys().isNoAds)
        MobileNotificationManager::Instance().RemindLater(Defines::NoAdsReminder, "No ads subscription is expired", seconds,
                                                          Defines::NoAdsTimerKey);
}
}

ItemAttributes MakeCurrency(Wallet currency, int amount)
{
    return { .type = ItemType::Wallet, .subType = ToText(currency), .value = amount };
}

Wallet GetCurrencyOf(const ItemAttributes& cost)
{
    return FromText<Wallet>(cost.subType).value_or(Wallet::Coins);
}

StoreBundleType GetShelfOf(Wallet currency)
{
    return FromText<StoreBundleType>(ToText(currency)).value_or(StoreBundleType::Gems);
}

std::vector<ItemAttributes> MergeRewards(const std::vector<ItemAttributes>& rewards)
{
    std::vector<ItemAttributes> merged, sums;
    for (const ItemAttributes& reward : rewards)
    {
        const auto sum = std::ranges::find(sums, reward.subType, &ItemAttributes::subType);
        if (reward.type != ItemType::Wallet)
            merged.push_back(reward);
        else if (sum == sums.end())
            sums.push_back(reward);
        else
            sum->value += reward.value;
    }
    merged.insert(merged.end(), sums.begin(), sums.end());
    return merged;
}

std::string GetItemName(const ItemAttributes& item)
{
    const GameDataReader& tables = GameDataReader::Instance();
    switch (item.type)
    {
    case ItemType::Wallet: return std::string(GetCurrencyName(GetCurrencyOf(item)));
    case ItemType::PlayerCard:
    case ItemType::RandomPlayerCard: return item.subType + (item.value == 1 ? " card" : " cards");
    case ItemType::Jersey: return "Jersey";
    case ItemType::RankedPack: return item.subType + " pack";
    case ItemType::RankedPlayer: return "Player card";
    case ItemType::Logo: return "Logo";
    case ItemType::BatSticker: return "Bat sticker";
    case ItemType::WheelSpins: return "Spins";
    case ItemType::ProCam: return "Pro camera";
    case ItemType::Tournaments: return "Tournament";
    case ItemType::NoAds: return "No ads";
    case ItemType::Ground: return "Ground";
    case ItemType::SinglePlayerBuff:
    {
        const KitBagItemData* gear = tables.GetKitBagItem(FromText<KitBagItems>(item.subType).value_or(KitBagItems::None));
        return gear ? gear->productTitle : item.subType;  // "Willow" alone doesn't say that it is a bat
    }
    case ItemType::MultiPlayerBuff:
    {
        const MultiplayerBuffItem* buff =
            tables.GetMultipleyrBuffItem(FromText<MultiplayerBuffItemID>(item.subType).value_or(MultiplayerBuffItemID::None));
        return buff ? buff->productName : item.subType;
    }
    default: return item.subType;
    }
}

bool GetCanDeliver(const ItemAttributes& item)
{
    if (item.value < 0)
        return false;
    switch (item.type)
    {
    case ItemType::Wallet: return FromText<Wallet>(item.subType).has_value();
    case ItemType::PlayerCard:
    case ItemType::RankedPack: return GetHasPlayers(item);
    case ItemType::SinglePlayerBuff: return FromText<KitBagItems>(item.subType).has_value();
    case ItemType::MultiPlayerBuff: return FromText<MultiplayerBuffItemID>(item.subType).has_value();
    case ItemType::Tournaments: return FromText<TournamentType>(item.subType).has_value();
    case ItemType::Ground: return FromText<StadiumTags>(item.subType).has_value();
    case ItemType::Jersey:
    case ItemType::RankedPlayer:
    case ItemType::Logo:
    case ItemType::BatSticker: return !item.subType.empty() && ReadWholeNumber(item.subType) >= 0;
    case ItemType::RankedMoney: return FromText<MultiplayerCurrencyType>(item.subType).has_value();
    case ItemType::NoAds: return item.subType != "LimitedTime" || ReadWholeNumber(item.subType_1) > 0;
    case ItemType::RandomPlayerCard:
    case ItemType::WheelSpins:
    case ItemType::ProCam: return true;
    default: return false;
    }
}

void Deliver(GameManager& game, const ItemAttributes& item)
{
    UserProfile& profile = game.GetUserProfile();
    switch (item.type)
    {
    case ItemType::Wallet: return DeliverCurrency(profile, GetCurrencyOf(item), item.value);
    case ItemType::PlayerCard:
    case ItemType::RandomPlayerCard:
    case ItemType::RankedMoney:
    case ItemType::RankedPack:
    case ItemType::RankedPlayer:
    case ItemType::Logo:
    case ItemType::BatSticker:
    case ItemType::WheelSpins:
        return profile.extraMPRankedPlayer.push_back({ Random::Other().Int(1, std::numeric_limits<int>::max()), item });
    case ItemType::SinglePlayerBuff: return DeliverGear(profile, *FromText<KitBagItems>(item.subType), item.value);
    case ItemType::MultiPlayerBuff:
        return profile.AddMultiplayerBuffItemToInventory(*FromText<MultiplayerBuffItemID>(item.subType), item.value);
    case ItemType::Tournaments: return AddIfMissing(profile.unlockedTournaments, *FromText<TournamentType>(item.subType));
    case ItemType::Jersey: return AddIfMissing(profile.extraMPRankedJerseys, ReadWholeNumber(item.subType));
    case ItemType::ProCam: profile.isProCamPurchased = true; return;
    case ItemType::Ground:
    {
        StadiumUnlockedInfo& ground = profile.stadiumUnlockedInfoData[*FromText<StadiumTags>(item.subType)];
        (item.subType_1 == "rent" ? ground.hideAds : ground.isUnlocked) = true;
        return;
    }
    case ItemType::NoAds:
        if (item.subType == "LimitedTime")
            return DeliverDaysWithoutAds(game, ReadWholeNumber(item.subType_1));
        profile.isNoAdsIAPPurchase = true;
        MobileNotificationManager::Instance().CancelNotification(Defines::NoAdsReminder);
        return;
    default: assert(!"checked by GetCanDeliver");
    }
}
