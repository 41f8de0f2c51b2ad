#pragma once

#include <functional>
#include <vector>

struct ItemAttributes;
struct StoreBundle;

// Shows the goods in the popup. They must already be granted.
void ShowReceivedGoods(const std::vector<ItemAttributes>& goods);
// The wallet has too little: what brings more of it.
void OfferMissingMoney(const StoreBundle& bundle);
// Why the wallet hasn't paid: it has too little, or the bundle isn't on sale any more.
void ExplainRefusal(const StoreBundle& bundle, void (*tellShortage)(const StoreBundle& bundle) = &OfferMissingMoney);

// Leads the player through the purchase of a bundle: a question before the wallet pays, a video, or a payment with real money.
// Then it shows the goods, or what went wrong. `onEnd` gets the result, unless the player has cancelled.
void StartBundlePurchase(const StoreBundle& bundle, std::function<void(bool isBought)> onEnd);
// The same for a screen that has asked already. It may show the goods, and a wallet that has too little, in a way of its own.
void PayForBundle(const StoreBundle& bundle, std::function<void(bool isBought)> onEnd,
                  std::function<void(const std::vector<ItemAttributes>& goods)> showGoods = &ShowReceivedGoods,
                  void (*tellShortage)(const StoreBundle& bundle)                         = &OfferMissingMoney);
