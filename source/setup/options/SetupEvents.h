#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"

#include <optional>
#include <string>

struct MatchDraft;

// The analytics events of the match set-up. Without a price, the player has paid with a video.
namespace SetupEvents
{
// For a quick match, Test or super over that is about to start.
void ReportMatchStart(const MatchDraft& draft, int entryCoins);

void OnProcamPurchaseEvent(const std::optional<ItemAttributes>& price);

// The action is "wallet_rent", "watch_ad", "buy_iap" or "rent_noads_iap".
void OnStadiumRentBuyClick(StadiumTags stadium, const std::string& action);
void OnStadiumRentBuyClickResult(StadiumTags stadium, const std::string& action);
void OnStadiumPurchase(StadiumTags stadium, const std::optional<ItemAttributes>& price);
}
