/*
 * Turns what happens in the gallery into analytics events: entering, looking at an exhibit,
 * claiming one and taking a step of the tour. Values are sent as text in a fixed order, so their
 * positions matter as much as their contents. Level and wallet are read at the moment of the call.
 */
#include "modes/gallery/GalleryReports.h"

#include "core/defines/ItemAttributes.h"
#include "core/defines/Wallet.h"
#include "modes/gallery/MuseumItemsData.h"
#include "telemetry/AnalyticsEvent.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <fmt/format.h>

void ReportGalleryEntered()
{
    const int level = GameManager::Instance()->GetUserProfile().playerLevel;
    AnalyticsEvent::Instance().Send("gallery_details", { std::to_string(level) }, AnalyticsEvent::Tail::Account);
}

void ReportExhibitSeen(int exhibit, const MuseumItem& item, bool isLocked)
{
    const bool canPay = GameManager::Instance()->GetUserWallet().CanPurchase(Wallet::VQTCoins, item.price);
    // The last value depends on the lock first: an exhibit that isn't locked sends "true" in lower
    // case, whatever the wallet holds. A locked one sends "True" if the player can pay its price
    // and "False" if not.
    AnalyticsEvent::Instance().Send("gallery_on_interact",
                                    { "default", std::to_string(exhibit), std::to_string(item.price),
                                      isLocked ? "True" : "False",
                                      !isLocked ? "true"
                                      : canPay  ? "True"
                                                : "False" },
                                    AnalyticsEvent::Tail::Account);
}

void ReportExhibitClaimed(int exhibit, const MuseumItem& item)
{
    AnalyticsEvent&                   analytics = AnalyticsEvent::Instance();
    // The price goes out twice: as text among the values, and as a wallet item in the reward
    // slots.
    const std::vector<ItemAttributes> paid{ { .type = ItemType::Wallet, .subType = "VQTCoins", .value = item.price } };
    analytics.Send("gallery_on_claim", { "default", std::to_string(exhibit), std::to_string(item.price) },
                   AnalyticsEvent::Tail::Full, analytics.GetRewardSlots("", paid));
}

void ReportTourStep(int step, double seconds)
{
    // Step 3 after 2.5 seconds sends "Gallery_Step_3" and "2.5".
    AnalyticsEvent::Instance().FTUEEvents(fmt::format("Gallery_Step_{}", step), "Gallery_FTUE", false, "",
                                          fmt::format("{}", seconds));
}
