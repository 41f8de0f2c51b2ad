/*
 * Looks up what an automatic stretch of play costs, and sells it. BuyAutoPlay pays before it
 * simulates.
 */
#include "match/gameplay/AutoPlay.h"

#include "data/tables/EncryptedTable.h"
#include "economy/store/PurchaseManager.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"

ItemAttributes GetAutoplayCondition(AutoplayEnum option)
{
    AutoplayConditionData            table;
    // A reference, so it sees the rows that LoadTable fills in afterwards.
    const std::vector<AutoplayData>& rows = table.autoplayDatas;
    if (LoadTable("Data/GamePlay/AutoplayConditions", table))
        if (const auto row = std::ranges::find(rows, option, &AutoplayData::autoplayEnum); row != rows.end())
            return row->autoplayCondition;
    return { .type = ItemType::Ads };
}

bool BuyAutoPlay(GamePlayController& play, const ItemAttributes& price, SimulationType type)
{
    // The order matters: outside play, the purchase isn't even tried.
    if (!play.GetFlow().GetIsInPlay() || !PurchaseManager::Instance().TryPurchase(price))
        return false;
    play.GetFlow().Simulate(type);
    return true;
}
