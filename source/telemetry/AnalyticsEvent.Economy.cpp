/*
 * Reports what players do with ads, buffs, packs, jerseys, discounts and contracts. Methods pass
 * their values to Send by position and add a counter such as GetMatchCount or GetVisitCount to
 * show when it happened; an empty text holds a place so that later values don't move. Rewards and
 * costs become slots of a Record, through GetRewardSlots or GetSecondRewardsString. GetAdContext
 * and GetIsSuperOver choose the context or the event name from the placement and the current game
 * mode.
 */
#include "telemetry/AnalyticsEvent.h"
#include "core/defines/AdPlacement.h"
#include "core/defines/GameEntryPrefs.h"
#include "core/logging/LoggerUtil.h"
#include "engine/reflection/Type.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

namespace
{
// Without a game manager this is false, so the buff events fall back to their quick match names.
bool GetIsSuperOver()
{
    const GameManager* game = GameManager::Instance();
    return game && game->GetGameMode() == Defines::GameMode::SUPER_OVER;
}
}

// Ads shown around a match are reported with its mode or match, others with the match count.
std::string AnalyticsEvent::GetAdContext(Words placement)
{
    const std::optional<AdPlacement> known = FromText<AdPlacement>(placement);
    // The range covers the placements declared from QM_Autoplay5 to TT_Declare, so a new one
    // belongs inside or outside it by its position in the enum. An unknown text gives an empty
    // optional, which equals no placement and is less than QM_Autoplay5, so it counts as outside a
    // match.
    const bool                       isInMatch =
        known == AdPlacement::QM_ResultScreen || (known >= AdPlacement::QM_Autoplay5 && known <= AdPlacement::TT_Declare);
    return isInMatch ? GetModeOrMatch() : GetMatchCount();
}

void AnalyticsEvent::OnStoreClick()
{
    Send("store_click", { GetMatchNumber() }, Tail::Full);
}

void AnalyticsEvent::OnNoAdsClicked()
{
    Send("go_ads_free_click", {}, Tail::Environment);
}

void AnalyticsEvent::OnNoAdsAction(Words str)
{
    Send("go_ads_free_action", { str }, Tail::Environment);
}

void AnalyticsEvent::OnNoAdsAvailable(Words placementName)
{
    Send("no_ads_available", { "", placementName, _currentScreenName }, Tail::Full);
}

void AnalyticsEvent::RewardedAdlick(Words placementName)
{
    Send("rv_click", { placementName, "", GetAdContext(placementName) }, Tail::Full);
}

void AnalyticsEvent::RewardedAdServed(Words placementName, bool isServed)
{
    Send("rv_served", { placementName, ToFlag(isServed), GetAdContext(placementName) }, Tail::Full);
}

// An extraData of fewer than two characters counts as missing and is replaced by the mode or
// match.
void AnalyticsEvent::InterstitialAds(Words placement, bool is_serveed, Words extraData)
{
    // Built with MakeRecord instead of going straight to Send, so that the log line and the event
    // come from the same record.
    const Record record =
        MakeRecord("Interstitial_Ads", { placement, ToFlag(is_serveed), extraData.size() >= 2 ? extraData : GetModeOrMatch() },
                   Tail::Full);
    std::string line = "InterstitialAds :: Analytics event :: ";
    // The casts give the list a single element type, which the loop needs to deduce it. Slot 2
    // isn't logged.
    for (const std::size_t slot : { std::size_t(0), std::size_t(1), std::size_t(3), LevelSlot, AccountSlot, EnvironmentSlot })
        line += record[slot] + " :: ";
    LoggerUtil::Log(line);
    SendEvent(record);
}

void AnalyticsEvent::OnWatchAdsCompletedEvent(Words adPlacement, Words adsStatus)
{
    Send("rv_watched", { adPlacement, adsStatus, GetMatchCount() }, Tail::Full);
}

// Shares the event name rv_watched with OnWatchAdsCompletedEvent and OnBuffEquippedRewardAdv, but
// has a fixed status and reports the mode or match instead of the match count.
void AnalyticsEvent::OnAutoplayCompleteAdAnalytics(Words adPlacement)
{
    Send("rv_watched", { adPlacement, "1|1", GetModeOrMatch() }, Tail::Full);
}

void AnalyticsEvent::OnBuffEquippedRewardAdv(Words adPlacement, Rewards rewards)
{
    Send("rv_watched", { adPlacement, "", GetMatchCount() }, Tail::Full, GetRewardSlots("source|", rewards));
}

void AnalyticsEvent::OnBuffButtonClickQM(Words str)
{
    Send(GetIsSuperOver() ? "Super_Over_buffs_click" : "quick_buffs_click", { GetMatchCount(), str }, Tail::Environment);
}

void AnalyticsEvent::OnSelectionOfBuffQM()
{
    const GameManager*  game     = GameManager::Instance();
    // Without a game manager or match settings, default settings are reported, so the event is
    // still sent. value_or returns a copy, and later changes to the match don't affect it.
    const MatchSettings settings = game ? game->GetMatchEntry().matchSettings.value_or(MatchSettings()) : MatchSettings();
    // The four choices share one value in the order bat, ball, glove, shoe.
    Send(GetIsSuperOver() ? "Super_Over_buffs_equipped" : "quick_buffs_equipped",
         { GetMatchNumber(), fmt::format("{}|{}|{}|{}", ToText(settings.SelectedBat), ToText(settings.SelectedBall),
                                         ToText(settings.SelectedGlove), ToText(settings.SelectedShoe)) },
         Tail::Environment);
}

// Unlocking, opening and the reward use the same layout, with the pack first and the match count
// fourth. The reward adds its items with an empty prefix, unlike the "source|" used for other
// rewards here.
void AnalyticsEvent::OnGatchUnlock(Words packName)
{
    Send("multiplayer_gacha_unlock", { packName, "", "", GetMatchCount() }, Tail::Full);
}

void AnalyticsEvent::OnGatchOpen(Words packName)
{
    Send("multiplayer_gacha_open", { packName, "", "", GetMatchCount() }, Tail::Full);
}

void AnalyticsEvent::OnGatchReward(Words packName, Rewards rewards)
{
    Send("multiplayer_gacha_reward", { packName, "", "", GetMatchCount() }, Tail::Full, GetRewardSlots("", rewards));
}

// The first value joins two counters: a match count of "12" and a match number of "5" give "12|5".
// The purchase and equip events do the same.
void AnalyticsEvent::OnJerseySelect(Words jerseyNameAvailibilty)
{
    Send("jersy_select", { GetMatchCount() + "|" + GetMatchNumber(), jerseyNameAvailibilty }, Tail::Full);
}

void AnalyticsEvent::OnJerseyPurchase(Words category, Words jerseyName)
{
    Send("jersey_purchase", { GetMatchCount() + "|" + GetMatchNumber(), category, jerseyName }, Tail::Full);
}

void AnalyticsEvent::OnJerseyEquipped(Words category, Words jerseyName)
{
    Send("jersey_eqipped", { GetMatchCount() + "|" + GetMatchNumber(), category, jerseyName }, Tail::Full);
}

void AnalyticsEvent::SuperDiscountClick()
{
    Send("super_discount_click", { GetMatchNumber() }, Tail::Full);
}

void AnalyticsEvent::SuperDiscountAction(Words action)
{
    GameManager* game   = GameManager::Instance();
    // The balance at the time of the call, so whether it includes the effect of this action
    // depends on when the caller reports it.
    const int    tokens = game ? game->GetUserWallet().Get(Wallet::DiscountWheelTokens) : 0;
    Send("super_discount_screen_action", { GetMatchNumber(), action, std::to_string(tokens) }, Tail::Full);
}

void AnalyticsEvent::SuperDiscountBuyToken(int numOfTokens)
{
    Send("buy_token", { GetMatchNumber(), std::to_string(numOfTokens) }, Tail::Full);
}

void AnalyticsEvent::RenewContract(Words status, int noOfPlayers)
{
    Send("Renew_Contract", { status, std::to_string(noOfPlayers), "", GetVisitCount() }, Tail::Full);
}

void AnalyticsEvent::RenewContractClick(Words status, Words noOfPlayers, Words noOfContracts, Words msg, Words gemsStatus,
                                        int gemsSink)
{
    Record rest;
    // The gems spent are wrapped as a wallet item because the slot is filled from a list of items.
    // This describes the cost and doesn't charge it.
    rest[SecondRewards] = GetSecondRewardsString({ { .type = ItemType::Wallet, .subType = "Gems", .value = gemsSink } });
    Send("Renew_Contract_Click", { status, noOfPlayers, noOfContracts, GetVisitCount(), msg, gemsStatus }, Tail::Full, rest);
}

void AnalyticsEvent::LevelUpRewards(Rewards rewardsList)
{
    Send("level_up_reward", { "TRUE", "SOURCE", "LEVEL_UP" }, Tail::Full, GetRewardSlots("source|", rewardsList));
}
