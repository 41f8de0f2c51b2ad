#include "online/shops/RankedGoods.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/Random.h"
#include "engine/reflection/Type.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

namespace
{
RankedPlayerPicker MakePicker()
{
    const RankedDataUpdater& team = RankedDataUpdater::Instance();
    return { team.GetPlayerList(), team.GetInventory(), Random::Other() };
}
}

RankedCards TakeParkedGoods()
{
    RankedDataUpdater& team    = RankedDataUpdater::Instance();
    UserProfile&       profile = GameManager::Instance()->GetUserProfile();
    if (!team.GetModel() || (profile.extraMPRankedPlayer.empty() && profile.extraMPRankedJerseys.empty()))
        return {};

    std::map<RankedCardType, int> counts;
    for (const ItemAttributes& item : profile.extraMPRankedPlayer)
        counts[FromText<RankedCardType>(item.subType).value_or(RankedCardType::Bronze)] += std::max(item.value, 1);
    const RankedCards cards = MakePicker().GetPlayers(counts);
    team.AddPlayers(cards);
    team.Change([&profile](RankedUserModel& model) {
        for (const int jersey : profile.extraMPRankedJerseys)
            if (std::ranges::count(model.i_jer, jersey) == 0)
                model.i_jer.push_back(jersey);
    });
    profile.extraMPRankedPlayer.clear();
    profile.extraMPRankedJerseys.clear();
    GameManager::Instance()->SaveUserProfileData();
    return cards;
}

RankedCards BuyPack(RankedCardType pack, int mc, int mp)
{
    RankedDataUpdater& team  = RankedDataUpdater::Instance();
    const RankedCards  cards = MakePicker().GetPlayers(pack);
    if (cards.empty() || !team.UpdateCurrency(-mc, -mp))
        return {};
    team.AddPlayers(cards);
    return cards;
}

RankedCards TakeStarterPack()
{
    const RankedCards cards = MakePicker().GetStarterPack();
    RankedDataUpdater::Instance().AddPlayers(cards);
    return cards;
}
