/*
 * Answers what a match costs and what happens when a player can't pay or chooses a video instead.
 * The two popups derive the currency and its store shelf from the cost itself, so callers pass
 * nothing else. Both video functions end in AskForVideo, which ties the reward to the life of its
 * owner.
 */
#include "setup/options/Costs.h"

#include "core/defines/KitBagItems.h"
#include "data/tables/RewardTables.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/Component.h"
#include "engine/ui/text/Utf8.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "ui/popup/PopupBuilder.h"

#include <fmt/format.h>

std::optional<ItemAttributes> GetEntryConditionForSingleMatch(const SingleMatchRewardData& table, GameDifficulty difficulty,
                                                              int overs)
{
    // The first row that fits both difficulty and overs wins. A row with a value of 0 is passed
    // over like a missing one, so it also ends as nullopt.
    for (const GameEntryConditionData& row : table.gameEntryConditionData)
        if (row.gameDifficulty == difficulty && row.overData == overs && row.itemAttribute.value > 0)
            return row.itemAttribute;
    return std::nullopt;
}

void ShowShortage(const ItemAttributes& cost)
{
    const std::string currency = Utf8::ToUpper(cost.subType);
    // Only a shortage of tickets adds the advice about tournaments; for other currencies the
    // sentence ends after PROCEED.
    const char*       advice = GetCurrencyOf(cost) == Wallet::Tickets ? ", PLEASE PURCHASE FROM STORE TO ENTER TOURNAMENT" : "";
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("INSUFFICIENT " + currency)
        .SetDescription(fmt::format("YOU DON'T HAVE ENOUGH {} TO PROCEED{}", currency, advice))
        .SetButton("OK")
        .SetStoreButton(GetShelfOf(GetCurrencyOf(cost)))
        .Show();
}

void OfferMissingCurrency(const ItemAttributes& cost)
{
    Orvel::UI::PopupBuilder::ShowGenericIAPPopup(cost.value, cost.subType, GetCurrencyOf(cost),
                                                 GetShelfOf(GetCurrencyOf(cost)));
}

void AskForVideo(Component& owner, const std::string& placement, std::function<void()> onWatched)
{
    // Drops the placement argument, which callers don't need.
    const auto reward = [onWatched = std::move(onWatched)](const RewardedVideoPlacement&) { onWatched(); };
    VYIronSourceManager::Instance().ShowRewardedVideo(placement, WhileAlive(owner, reward),
                                                      &VYIronSourceManager::OnAdAvalabilityStatus);
}

void WatchVideoThen(Component& owner, const std::string& placement, std::function<void()> onWatched)
{
    AskForVideo(owner, placement, [placement, onWatched = std::move(onWatched)] {
        // The reward comes first and the event after it, so the event is sent only for a video
        // that has paid out.
        onWatched();
        AnalyticsEvent::Instance().OnWatchAdsCompletedEvent(placement, "1|1");
    });
}
