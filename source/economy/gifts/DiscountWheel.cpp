/*
 * Draws a discounted item, keeps it as the player's offer and sells it. The wheel itself holds
 * just the table. The offer, the kind of the next spin and the cooldown live in the game's shared
 * state, so a new wheel object carries on where the last one stopped. Spin replaces the stored
 * offer, GetOffer rebuilds a bundle from it, and BuyOffer clears it after payment.
 */
#include "economy/gifts/DiscountWheel.h"

#include "core/defines/Constants.h"
#include "core/util/RandomPicker.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/manager/GameManager.h"
#include "user/notifications/MobileNotificationManager.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserProfile.h"
#include "user/remote/RemoteTable.h"

REFLECT(DiscountData)
{
    FIELD(uid);
    FIELD(discountPercentage);
    FIELD(probability);
}

REFLECT(DiscountWheelData)
{
    FIELD(items);
    FIELD(discounts);
}

DiscountWheel::DiscountWheel()
{
    [[maybe_unused]] const bool isLoaded =
        LoadRemoteTable("DiscountWheelData", "Data/DiscountWheelData", m_Data);  // a failure is logged
    // The server's table may contain such items, but each wedge shows the first of its goods.
    if (std::erase_if(m_Data.items, [](const StoreBundle& item) { return item.GetAllItems().empty(); }) > 0)
        Log::Warning("The discount wheel leaves out items without goods.");
}

SpinType DiscountWheel::GetNextSpin()
{
    GameManager& game = *GameManager::Instance();
    // The running timer is what marks the free spin as used. When it ends, the next spin is free
    // again, whatever the profile says.
    if (!game.GetTimerManager().IsTimerRunning(Defines::FreeSinCoolDownTimerKey))
        return SpinType::Free;
    // Tokens that the player has need no video, which he can still watch when they are gone.
    return game.GetUserWallet().Get(Wallet::DiscountWheelTokens) > 0 ? SpinType::IAP
                                                                     : game.GetUserProfile().discountWheelSpinType;
}

// Everything that can refuse the spin comes before the first change to the timer, the profile or
// the reports.
std::optional<std::size_t> DiscountWheel::Spin()
{
    // Less than a day, or the spin of somebody who plays every evening would come a little later each time.
    constexpr float FreeSpinHours = 20, SecondsInAnHour = 3600;
    constexpr int   FreeSpinReminder = 1;

    const ProfileTransaction transaction;
    // Read once and kept, because the timer and the profile change below and GetNextSpin would
    // then give a different answer.
    const SpinType           spin     = GetNextSpin();
    const DiscountData*      discount = RandomPicker<DiscountData>().Pick(m_Data.discounts);
    // The payment stands last in the condition, so no token is taken when there is no discount or
    // item to draw.
    if (!discount || m_Data.items.empty() ||
        (spin == SpinType::IAP && !PurchaseManager::Instance().TryPurchase(MakeCurrency(Wallet::DiscountWheelTokens, 1))))
        return std::nullopt;

    GameManager& game = *GameManager::Instance();
    if (spin == SpinType::Free)
    {
        // Starts the cooldown, after which GetNextSpin stops answering Free. The reminder below
        // gets the same span in seconds, 20 × 3600 = 72000, so that it arrives when the spin is
        // back.
        game.GetTimerManager().RegisterTimeEvent(Defines::FreeSinCoolDownTimerKey, {}, TimerManager::eUnitType::HOURS,
                                                 FreeSpinHours, true);
        if (RemoteConfigHandler::Instance().GetMobileNotificationKeys().isSuperDiscount)
            MobileNotificationManager::Instance().RemindLater(FreeSpinReminder, "Your free spin of the discount wheel is back!",
                                                              FreeSpinHours * SecondsInAnHour,
                                                              Defines::FreeSinCoolDownTimerKey);
    }
    // A spin for a video is left out because the panel reports that one itself, before the video
    // starts.
    if (spin != SpinType::Ads)
        AnalyticsEvent::Instance().SuperDiscountAction(spin == SpinType::Free ? "free_shuffle" : "token_shuffle");
    // Must come before the new offer is stored: Report reads the offer from the profile, and this
    // event is about the one being dropped. On a first spin there is none, and nothing is sent.
    Report("super_discount_result_action", "reshuffle");

    // Items are drawn without weights, unlike the discounts.
    const auto   place   = static_cast<std::size_t>(Random::Other().Int(0, static_cast<int>(m_Data.items.size())));
    UserProfile& profile = game.GetUserProfile();
    // A free spin makes the next one cost a video, and a video makes the next one cost a token.
    // Token spins change nothing here, so with 2 tokens after the free spin, the player uses both
    // and can then still watch the video.
    if (spin != SpinType::IAP)
        profile.discountWheelSpinType = spin == SpinType::Free ? SpinType::Ads : SpinType::IAP;
    // Just the product and the percentage are stored. Name, goods and price come from the table at
    // each read.
    profile.discountOffer = { m_Data.items[place].productID, discount->discountPercentage };
    Report("super_discount_result", "");
    return place;
}

std::optional<StoreBundle> DiscountWheel::GetOffer() const
{
    const DiscountOffer& offer = GameManager::Instance()->GetUserProfile().discountOffer;
    const auto           item  = std::ranges::find(m_Data.items, offer.productID, &StoreBundle::productID);
    // A stored product that the current table no longer lists counts as no offer.
    if (item == m_Data.items.end())
        return std::nullopt;
    // A copy, so the discount doesn't stick to the item in the table.
    StoreBundle bundle        = *item;
    bundle.discountPercentage = offer.discountPercentage;
    bundle.SetData(StoreBundleType::NoStoreIAP);
    return bundle;
}

std::vector<ItemAttributes> DiscountWheel::BuyOffer()
{
    const ProfileTransaction          transaction;
    const std::optional<StoreBundle>  offer = GetOffer();
    const std::vector<ItemAttributes> goods =
        offer ? PurchaseManager::Instance().BuyWithWallet(*offer) : PurchaseManager::Items();
    // Without an offer or without payment the list is empty, and a stored offer stays for another
    // try.
    if (goods.empty())
        return {};
    // Report reads the stored offer, so it has to run before the next line clears it.
    Report("super_discount_result_action", "buy");
    GameManager::Instance()->GetUserProfile().discountOffer = {};
    return goods;
}

void DiscountWheel::Report(std::string_view event, const std::string& action) const
{
    const std::optional<StoreBundle> offer = GetOffer();
    if (!offer)
        return;
    // Relies on the constructor, which removes bundles without goods.
    const ItemAttributes item = offer->GetAllItems().front();
    AnalyticsEvent::Instance().Send(event,
                                    { AnalyticsEvent::GetMatchNumber(), ToText(item.type) + " " + item.subType,
                                      std::to_string(item.value), std::to_string(offer->discountPercentage), action },
                                    AnalyticsEvent::Tail::Full);
}
