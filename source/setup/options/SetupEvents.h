#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"

#include <optional>
#include <string>

struct MatchDraft;

// The analytics events of the match set-up. A price of none stands for "paid with a video".
namespace SetupEvents
{
// Of a quick match, Test or super over whose entry has just been written.
void ReportMatchStart(const MatchDraft& draft, int entryCoins);

void OnProcamPurchaseEvent(const std::optional<ItemAttributes>& price);

// The action is "wallet_rent", "watch_ad", "buy_iap" or "rent_noads_iap".
void OnStadiumRentBuyClick(StadiumTags stadium, const std::string& action);
void OnStadiumRentBuyClickResult(StadiumTags stadium, const std::string& action);
void OnStadiumPurchase(StadiumTags stadium, const std::optional<ItemAttributes>& price);
}
