/*
 * Opens eras and innings for money or videos and hands out the prize of a finished era. Each
 * function loads the progress, changes its own copy and saves it, so a caller that holds an older
 * copy has to load again. Payments go through PayThen, while videos are counted in the progress
 * itself until there are enough. Both ways of opening an innings end in OpenMatch, which also
 * opens what follows from it, saves and reports.
 */
#include "modes/legend/LegendUnlocks.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/LegendaryCampaign.h"
#include "economy/store/Goods.h"
#include "economy/store/PurchaseManager.h"
#include "modes/legend/LegendProgress.h"
#include "modes/legend/LegendReports.h"
#include "user/profile/ProfileTransaction.h"

namespace
{
// Unlocks first, then takes the price from the wallet, in one save: if the game is closed in between, the player hasn't paid
// for nothing.
template <class Unlock>
bool PayThen(const std::vector<ItemAttributes>& conditions, Unlock unlock)
{
    // Only the first condition is looked at. Something that is to be unlocked by videos, or has no
    // condition, can't be bought here.
    if (conditions.empty() || conditions.front().type != ItemType::Wallet)
        return false;
    // Lives until the function returns, so the payment and the save made by unlock both fall
    // within it. TryPurchase runs first, and if it fails, unlock isn't called and everything stays
    // locked.
    const ProfileTransaction transaction;
    const ItemAttributes&    price = conditions.front();
    if (!PurchaseManager::Instance().TryPurchase(GetCurrencyOf(price), price.value, true))
        return false;
    unlock();
    return true;
}

// The event of a match that has become playable only knows wins and videos, so one that was paid for isn't reported.
void OpenMatch(LegendaryUserProgressionData& progress, const LegendaryCampaignData& era, int matchId, bool isByVideo)
{
    // Neither search is checked here: the callers have already found this innings in the same
    // progress.
    LegendaryCampaignProgressionData& campaign = *progress.Find(era.campaignId);
    campaign.Find(matchId)->isUnlocked         = true;
    OpenedMatches opened                       = OpenNextMatches(era, campaign, matchId, false);
    opened.playable                            = isByVideo ? matchId : 0;
    // Saved once, after the innings and those that follow it have been handled, and before the
    // event goes out.
    SaveLegendProgress(progress);
    ReportOpenedMatches(opened, false);
}
}

bool UnlockEraForMoney(int campaignId)
{
    const LegendaryCampaignData*      era      = FindLegendaryCampaign(campaignId);
    LegendaryUserProgressionData      progress = LoadLegendProgress();
    LegendaryCampaignProgressionData* campaign = progress.Find(campaignId);
    // An era that is already unlocked returns false before PayThen, so it can't be paid for twice.
    // The lambda may refer to the local variables because PayThen calls it before it returns.
    return era && campaign && !campaign->isUnlocked && PayThen(era->unlockConditions, [&] {
               campaign->isUnlocked = true;
               SaveLegendProgress(progress);
           });
}

bool CountVideoForEra(int campaignId)
{
    LegendaryUserProgressionData      progress = LoadLegendProgress();
    LegendaryCampaignProgressionData* campaign = progress.Find(campaignId);
    if (!campaign)
        return false;
    // With |= an era that is already open stays open, whatever the count says. The progress is
    // saved even if more videos are needed, or this one would be lost.
    campaign->isUnlocked |= CountUnlockVideo(campaign->noOfUnlockAdWatched, campaign->totalNoOfUnlockAd);
    SaveLegendProgress(progress);
    return campaign->isUnlocked;
}

bool UnlockMatchForMoney(int campaignId, int matchId)
{
    const LegendaryCampaignData*     era      = FindLegendaryCampaign(campaignId);
    const LegendaryMatchInfo*        match    = GameDataReader::Instance().GetLegendaryMatchInfo(matchId - 1);
    LegendaryUserProgressionData     progress = LoadLegendProgress();
    // The innings has to be known to the progress as well as to the table, which is what OpenMatch
    // relies on.
    const LegendaryMatchProgression* entry    = progress.Find(campaignId, matchId);
    return era && match && entry && !entry->isUnlocked &&
           PayThen(match->unlockConditions, [&] { OpenMatch(progress, *era, matchId, false); });
}

bool CountVideoForMatch(int campaignId, int matchId)
{
    const LegendaryCampaignData* era      = FindLegendaryCampaign(campaignId);
    LegendaryUserProgressionData progress = LoadLegendProgress();
    LegendaryMatchProgression*   match    = progress.Find(campaignId, matchId);
    if (!era || !match)
        return false;
    const bool isOpen = CountUnlockVideo(match->noOfUnlockAdWatched, match->totalNoOfUnlockAd);
    // OpenMatch runs only for the video that turns a locked innings into an open one, so its
    // events aren't repeated. It saves the new count too; in the other case that is left to the
    // next branch.
    if (isOpen && !match->isUnlocked)
        OpenMatch(progress, *era, matchId, true);
    else
        SaveLegendProgress(progress);
    // The entry belongs to the progress that was just changed, so the event carries the new state.
    ReportUnlockVideo(*match);
    return isOpen;
}

// Brings the saved entries in line with the table. The era must exist in the progress, as the
// search for it isn't checked.
LegendaryUserProgressionData LoadPricedMatches(int campaignId)
{
    LegendaryUserProgressionData      progress   = LoadLegendProgress();
    LegendaryCampaignProgressionData* campaign   = progress.Find(campaignId);
    bool                              hasChanged = false;
    for (auto& [id, match] : campaign->legendaryMatchProgressions)
    {
        const LegendaryMatchInfo* info = GameDataReader::Instance().GetLegendaryMatchInfo(id - 1);
        if (!info || match.isUnlocked)
            continue;
        // An innings without conditions is free and is opened at once.
        match.isUnlocked = info->unlockConditions.empty();
        hasChanged |= match.isUnlocked;
        // The exchange stores the number of videos from the table and returns the old one. If 3
        // were saved and the table now says 2, the entry becomes 2 and counts as changed; equal
        // numbers cause no save.
        for (const ItemAttributes& condition : info->unlockConditions)
            if (condition.type == ItemType::Ads)
                hasChanged |= std::exchange(match.totalNoOfUnlockAd, condition.value) != condition.value;
    }
    if (hasChanged)
        SaveLegendProgress(progress);
    return progress;
}

bool TakeEraPrize(int campaignId)
{
    const LegendaryCampaignData*      era      = FindLegendaryCampaign(campaignId);
    LegendaryUserProgressionData      progress = LoadLegendProgress();
    LegendaryCampaignProgressionData* campaign = progress.Find(campaignId);
    // isCampaignCompleted marks that the prize has been given, not just that the era is over, so
    // later calls stop here.
    if (!era || !campaign || campaign->isCampaignCompleted || !GetIsEraOver(*era, *campaign))
        return false;
    // The profile remembers the keys of rewards, so closing the game before the next line doesn't give them twice.
    PurchaseManager::Instance().GiveOnce("era/" + std::to_string(campaignId), era->rewardsList);
    campaign->isCampaignCompleted = true;
    SaveLegendProgress(progress);
    return true;
}
