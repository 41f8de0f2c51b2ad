#include "online/shops/RankedGoods.h"

#include "data/ranked/RankedDataUpdater.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Random.h"
#include "engine/reflection/Type.h"
#include "online/ranked/ShopTables.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

namespace
{
RankedPlayerPicker MakePicker()
{
    const RankedDataUpdater& team = RankedDataUpdater::Instance();
    return { team.GetPlayerList(), team.GetInventory(), Random::Other() };
}

int ReadId(const ItemAttributes& item)
{
    return static_cast<int>(std::strtol(item.subType.c_str(), nullptr, 10));
}

void AddItem(std::vector<int>& owned, int id)
{
    if (std::ranges::count(owned, id) == 0)
        owned.push_back(id);
}

RankedCards GivePacks(RankedUserModel& model, RankedCardType pack, int count)
{
    RankedCards cards;
    for (int i = 0; i < count; ++i)
        std::ranges::copy(GiveCards(model, DrawPack(pack, false)), std::back_inserter(cards));
    return cards;
}

// An operator can send any amount, and the sum mustn't overflow to a debt, not even with what the team earns later.
void AddMoney(int& balance, int amount)
{
    constexpr std::int64_t Most = 1'000'000'000;
    if (balance < Most)
        balance = static_cast<int>(std::min(std::int64_t{ balance } + amount, Most));
}

RankedCards TakeItem(RankedUserModel& model, const ItemAttributes& item)
{
    const int            count = std::max(item.value, 1);
    const RankedCardType type  = FromText<RankedCardType>(item.subType).value_or(RankedCardType::Bronze);
    switch (item.type)
    {
    case ItemType::RankedMoney:
        AddMoney(FromText<MultiplayerCurrencyType>(item.subType) == MultiplayerCurrencyType::MP ? model.mp : model.mc,
                 item.value);
        return {};
    case ItemType::Logo: AddItem(model.i_logos, ReadId(item)); return {};
    case ItemType::BatSticker: AddItem(model.i_bat, ReadId(item)); return {};
    case ItemType::WheelSpins: model.spin_avl += item.value; return {};
    case ItemType::RankedPack: return GivePacks(model, type, count);
    case ItemType::RankedPlayer:
        if (const RankedPlayerDatum* card = RankedDataUpdater::Instance().GetPlayerFromDatabase(ReadId(item)))
            return GiveCards(model, { card });
        return {};
    default: return GiveCards(model, DrawCards({ { type, count } }));
    }
}
}

RankedCards GiveCards(RankedUserModel& model, RankedCards cards)
{
    for (const RankedPlayerDatum* card : cards)
        model.Add(card->ID, card->CardType);
    return cards;
}

RankedCards DrawPack(RankedCardType pack, bool mayBeOwned)
{
    const CardCurrencyData* data   = ShopTables::Get().FindPack(pack);
    RankedPlayerPicker      picker = MakePicker();
    picker.allowDuplicates         = mayBeOwned;
    return picker.GetPlayers(pack, data ? std::optional(data->Nationality) : std::nullopt);
}

RankedCards DrawCards(const std::map<RankedCardType, int>& counts)
{
    RankedPlayerPicker picker = MakePicker();
    picker.allowDuplicates    = false;
    return picker.GetPlayers(counts);
}

RankedCards TakeParkedGoods()
{
    PurchaseManager::Instance();  // when it starts, it delivers purchases that were paid for before the game was killed
    RankedDataUpdater& team    = RankedDataUpdater::Instance();
    UserProfile&       profile = GameManager::Instance()->GetUserProfile();
    if (!team.GetModel() || (profile.extraMPRankedPlayer.empty() && profile.extraMPRankedJerseys.empty()))
        return {};

    // Saves the team's document first. If the game is killed before the profile is saved, the team knows what it already has.
    RankedCards      cards;
    std::vector<int> taken;
    team.Change([&](RankedUserModel& model) {
        for (const RankedGoods& goods : profile.extraMPRankedPlayer)
        {
            taken.push_back(goods.number);
            if (std::ranges::count(model.takenGoods, goods.number) == 0)
                std::ranges::copy(TakeItem(model, goods.item), std::back_inserter(cards));
        }
        for (const int jersey : profile.extraMPRankedJerseys)
            AddItem(model.i_jer, jersey);
        model.takenGoods = std::move(taken);
    });
    profile.extraMPRankedPlayer.clear();
    profile.extraMPRankedJerseys.clear();
    GameManager::Instance()->SaveUserProfileData();
    return cards;
}

int GetMoneyIn(const std::string& productID)
{
    const StoreBundle* bundle = PurchaseManager::Instance().GetStoreBundleItem(productID);
    return bundle ? bundle->GetSingleItemValue() : 0;
}

RankedCards TakeStarterPack()
{
    const RankedCards cards = MakePicker().GetStarterPack();
    RankedDataUpdater::Instance().Change([&cards](RankedUserModel& model) { GiveCards(model, cards); });
    return cards;
}

RankedCards GetDuplicates()
{
    RankedCards            cards;
    const RankedUserModel* model = RankedDataUpdater::Instance().GetModel();
    if (model)
        for (const RankedPlayerID& card : model->i_players)
            cards.insert(cards.end(), static_cast<std::size_t>(std::max(card.count - 1, 0)),
                         RankedDataUpdater::Instance().GetPlayerFromDatabase(card.uid));
    return cards;
}
