/*
 * Draws the prizes of the wheel and gives them to the team. GetConfig supplies numbered sectors,
 * GenerateRewardItems makes weighted draws from them, and GiveRewards turns the draws into money
 * and cards. SpinOnce and SpinHeld first check that the team may spin, then draw, and then change
 * the model in one callback that also starts the wait or empties the stock of spins. Callers get a
 * finished Result and have to look at its status before they use the rewards.
 */
#include "online/shops/RankedWheel.h"

#include "core/util/Dates.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "online/shops/RankedGoods.h"
#include "online/shops/RankedIAPHelper.h"
#include "user/remote/RemoteTable.h"

#include <fmt/format.h>
#include <numeric>

REFLECT_ENUM(RankedIAPItemType, Players, Player, Jersey, BatSticker, Logo, MP, MC, SpinWheelPack)

REFLECT(RewardsData)
{
    FIELD(UID);
    FIELD(IAPItemType);
    FIELD(ItemID);
    FIELD(ItemValue);
    FIELD(ItemName);
    FIELD(probabilities);
}

REFLECT(SpinTheWheelCloudConfig)
{
    FIELD(IsInGamePurchaseEnabled);
    FIELD(InGameCurrencyType);
    FIELD(ProbabilityCount);
    FIELD(SpinTheWheelRewardsConfigs);
}

REFLECT(SpinWheelLotCurrency)
{
    FIELD(ItemId);
    FIELD(CurrencyType);
    FIELD(Value);
    FIELD(IapName);
    FIELD(ConsumptionValue);
}

namespace
{
constexpr std::int64_t SecondsBetweenSpins = 20 * 3600;  // once each evening, also for somebody who comes a little earlier
constexpr int          SpinsOfATier        = 10;

bool GetIsPro(const RewardsData& reward)
{
    return reward.IAPItemType == RankedIAPItemType::Players && reward.ItemID == RankedCardType::Pro;
}

// A tier without a weight counts as 0. A negative tier becomes a huge number in the cast, so it
// ends up as 0 too.
float GetWeight(const RewardsData& reward, int tier)
{
    return static_cast<std::size_t>(tier) < reward.probabilities.size() ? reward.probabilities[static_cast<std::size_t>(tier)]
                                                                        : 0;
}

// Without a weight for each tier of odds, the last sector would win every time.
bool GetIsWhole(const SpinTheWheelCloudConfig& config)
{
    const std::vector<RewardsData>& rewards = config.SpinTheWheelRewardsConfigs;
    // cmp_greater_equal compares the unsigned size with the signed count by value. With a count of
    // 0 or less the lists pass, and GenerateRewardItems then works with one tier.
    const bool isWhole = rewards.size() == RankedWheel::Sectors && std::ranges::all_of(rewards, [&](const RewardsData& reward) {
                             return std::cmp_greater_equal(reward.probabilities.size(), config.ProbabilityCount);
                         });
    if (!isWhole)
        Log::Warning(fmt::format("The server's wheel needs {} rewards, each with {} probabilities. The game's own is used.",
                                 RankedWheel::Sectors, config.ProbabilityCount));
    return isWhole;
}

// Money is added at once, but player sectors are first counted by card type and drawn together at
// the end. Two sectors of the same type thus become one entry with the count 2.
RankedCards GiveRewards(RankedUserModel& model, const std::vector<RewardsData>& rewards)
{
    std::map<RankedCardType, int> players;
    for (const RewardsData& reward : rewards)
        if (reward.IAPItemType == RankedIAPItemType::Players)
            ++players[reward.ItemID];
        else if (reward.IAPItemType == RankedIAPItemType::MP)
            model.mp += reward.ItemValue;
        else if (reward.IAPItemType == RankedIAPItemType::MC)
            model.mc += reward.ItemValue;
    return GiveCards(model, DrawCards(players));
}
}

SpinTheWheelCloudConfig RankedWheel::GetConfig()
{
    SpinTheWheelCloudConfig config;
    if (const auto fresh = ReadRemoteTable<SpinTheWheelCloudConfig>("spin_wheel_config_new"); fresh && GetIsWhole(*fresh))
        config = *fresh;
    else if (!LoadTable("Data/Multiplayer/SpinWheel", config))
        Log::Error("The wheel has no rewards.");
    // The wheel stops at the sector of this number. A server may count from another one than 0.
    std::ranges::sort(config.SpinTheWheelRewardsConfigs, {}, &RewardsData::UID);
    // After the sort, the numbers are replaced by positions: 1 to 8 become 0 to 7. From here on a
    // reward's UID is also its index in the vector, and SpinTheWheelView computes the angle of the
    // disc from it.
    int sector = 0;
    for (RewardsData& reward : config.SpinTheWheelRewardsConfigs)
        reward.UID = sector++;
    return config;
}

const SpinWheelLotCurrency& RankedWheel::GetLot(Purchase purchase)
{
    // Loaded at the first call and kept, so the returned references stay valid for later callers.
    static const std::vector<SpinWheelLotCurrency> s_Lots = [] {
        std::vector<SpinWheelLotCurrency> lots;
        if (!LoadTable("Data/SpinWheelLotCurrency", lots))
            Log::Error("Nobody can buy spins of the wheel.");
        // One row for each value of Purchase. Rows that the table lacks get the defaults, a price
        // of 0 and one spin, so the index below is in range even if loading failed.
        lots.resize(4);
        return lots;
    }();
    return s_Lots[static_cast<std::size_t>(purchase)];
}

std::vector<RewardsData> RankedWheel::GenerateRewardItems(const SpinTheWheelCloudConfig& config, int spins,
                                                          std::optional<int> tier, Random& random)
{
    const int                tiers   = std::max(config.ProbabilityCount, 1);
    std::vector<RewardsData> sectors = config.SpinTheWheelRewardsConfigs, drawn;
    for (int spin = 0; spin < spins && !sectors.empty(); ++spin)
    {
        // A given tier is clamped to the range and used for the whole call. Otherwise it changes
        // every ten spins: with 3 tiers, spins 0 to 9 use tier 0, 10 to 19 tier 1, 20 to 29 tier
        // 2, and 30 starts again at tier 0.
        const int   odds = tier ? std::clamp(*tier, 0, tiers - 1) : spin / SpinsOfATier % tiers;
        // Summed anew for each spin, because both the tier and the list of sectors can change
        // between spins.
        const float all  = std::accumulate(sectors.begin(), sectors.end(), 0.0f, [odds](float sum, const RewardsData& reward) {
            return sum + GetWeight(reward, odds);
        });
        float       at   = random.Float(0, all);
        auto        one  = sectors.begin();
        // Walks along the weights until `at` falls inside one. With weights 5, 3 and 2 and `at` =
        // 6, the first sector leaves 1, which is below 3, so the second one wins. The last sector
        // takes whatever remains, which covers rounding and a sum of 0.
        while (one + 1 != sectors.end() && at >= GetWeight(*one, odds))
            at -= GetWeight(*one++, odds);
        drawn.push_back(*one);
        // Taken out of the local copy, so the other sectors share the odds of the remaining spins.
        // The reward must be stored first, as erase invalidates `one`.
        if (GetIsPro(*one))
            sectors.erase(one);
    }
    return drawn;
}

std::int64_t RankedWheel::GetSecondsToSpin(const RankedUserModel& team, std::int64_t now)
{
    // Negative once the time has come, which counts as 0. A wait beyond the limit also counts as
    // 0, so a clock that was once set far ahead doesn't lock the wheel.
    const std::int64_t wait = team.next_spin_dt - now;
    return wait <= Utility::MostDaysAhead * SecondsBetweenSpins ? std::max<std::int64_t>(wait, 0) : 0;
}

RankedWheel::Result RankedWheel::SpinOnce(Purchase purchase, std::int64_t now, Random& random)
{
    // Without a team, or during the wait, it returns before anything is drawn or paid.
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    if (!team || GetSecondsToSpin(*team, now) > 0)
        return { PurchaseStatus::NotFound, {}, {} };
    const SpinWheelLotCurrency& lot = GetLot(purchase);
    // Drawn before payment, so the rewards are filled in even when the purchase fails. They belong
    // to the team only if the status is OK.
    Result result{ PurchaseStatus::OK, GenerateRewardItems(GetConfig(), lot.ConsumptionValue, team->prob_spin_mp, random), {} };
    // The wait and the prizes are written in the same change, so neither is saved without the
    // other. The callback refers to local variables and must therefore run before this method
    // returns.
    const auto spin = [&](RankedUserModel& model) {
        model.next_spin_dt = now + SecondsBetweenSpins;
        result.cards       = GiveRewards(model, result.rewards);
    };
    // A video costs nothing, so the model is changed directly. The other way takes the lot's price
    // in MP, whatever currency its row names.
    if (purchase == Purchase::Video)
        RankedDataUpdater::Instance().Change(spin);
    else
        result.status = RankedIAPHelper::InGameCurrencyPurchase({ MultiplayerCurrencyType::MP, lot.Value }, spin);
    return result;
}

RankedWheel::Result RankedWheel::SpinHeld(Random& random)
{
    const RankedUserModel* team = RankedDataUpdater::Instance().GetModel();
    if (!team || team->spin_avl <= 0)
        return { PurchaseStatus::NotFound, {}, {} };
    const auto         holds = [team](Purchase pack) { return team->spin_avl >= GetLot(pack).ConsumptionValue; };
    // The size of the whole stock decides the odds of all its spins. If the packs hold 10 and 50
    // spins, a stock of 9 uses prob_spin_mp, 12 uses prob_spin_pack10, and 60 has no fixed tier,
    // so the tiers take turns.
    std::optional<int> tier  = holds(Purchase::PackOf10) ? team->prob_spin_pack10 : team->prob_spin_mp;
    if (holds(Purchase::PackOf50))
        tier = {};
    Result result{ PurchaseStatus::OK, GenerateRewardItems(GetConfig(), team->spin_avl, tier, random), {} };
    // The draw above needed the old number of spins, so the stock is emptied only now, together
    // with giving the prizes.
    RankedDataUpdater::Instance().Change([&](RankedUserModel& model) {
        model.spin_avl = 0;
        result.cards   = GiveRewards(model, result.rewards);
    });
    return result;
}
