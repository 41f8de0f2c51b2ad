#include "economy/match/MatchSales.h"

#include "data/tables/EncryptedTable.h"
#include "economy/store/PurchaseManager.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/Revive.h"
#include "user/profile/ProfileTransaction.h"

bool BuyRevive(GamePlayController& play, RevivePayment payment)
{
    const std::optional<ReviveOffer> offer = GetReviveOffer(play);
    const ProfileTransaction         transaction;
    if (!offer ||
        (payment == RevivePayment::Gems && !PurchaseManager::Instance().TryPurchase(Wallet::Gems, offer->gems, false)))
        return false;
    Revive(play);
    return true;
}

ItemAttributes GetAutoplayCondition(AutoplayEnum option)
{
    AutoplayConditionData            table;
    const std::vector<AutoplayData>& rows = table.autoplayDatas;
    if (LoadTable("Data/GamePlay/AutoplayConditions", table))
        if (const auto row = std::ranges::find(rows, option, &AutoplayData::autoplayEnum); row != rows.end())
            return row->autoplayCondition;
    return { .type = ItemType::Ads };
}

bool BuyAutoPlay(GamePlayController& play, const ItemAttributes& price, SimulationType type)
{
    PurchaseManager& store = PurchaseManager::Instance();
    MatchFlow&       flow  = play.GetFlow();
    if (!flow.GetIsInPlay() || flow.GetStoppage() >= Stoppage::Rain || !store.CanPurchase(price))
        return false;
    // Paid once the simulated balls are saved: if the game is closed in between, the player hasn't paid for nothing.
    flow.Simulate(type);
    return store.TryPurchase(price);
}
