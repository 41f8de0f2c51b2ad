#pragma once

#include <string>
#include <vector>

enum class StoreBundleType;
struct ItemAttributes;
struct StoreBundle;

// The rewarded-video placement of a shelf; empty if it has none.
std::string GetPlacementName(StoreBundleType type);

// The analytics events of the store.
namespace StoreEvents
{
using Goods = const std::vector<ItemAttributes>&;

void VirtuaCurrencyPurchaseInit(const StoreBundle& bundle);
void VirtuaCurrencyPurchaseSuccess(const StoreBundle& bundle, Goods goods);
void VirtuaCurrencyPurchaseFail(const StoreBundle& bundle);
void StoreRewardAdAnalytics(const StoreBundle& bundle, int watched, Goods goods);  // `goods` is empty until the last video
void IAPPurchaseEnded(const StoreBundle& bundle, Goods goods, const std::string& error);
}
