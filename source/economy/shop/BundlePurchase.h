#pragma once

#include <functional>
#include <vector>

struct ItemAttributes;
struct StoreBundle;

// In the popup; they have been granted already.
void ShowReceivedGoods(const std::vector<ItemAttributes>& goods);
// The wallet has too little: what brings more of it.
void OfferMissingMoney(const StoreBundle& bundle);

// Leads the player through a purchase with whatever the bundle costs: a question before the wallet pays, a video, or money. Then it
// shows him his goods, or what went wrong. `onEnd` hears whether he has got them, unless he backed out.
void StartBundlePurchase(const StoreBundle& bundle, std::function<void(bool isBought)> onEnd = {},
                         std::function<void(const std::vector<ItemAttributes>& goods)> showGoods = &ShowReceivedGoods);
// The same for a screen that has asked already. It may have words of its own for a wallet that has too little.
void PayForBundle(const StoreBundle& bundle, std::function<void(bool isBought)> onEnd = {},
                  std::function<void(const std::vector<ItemAttributes>& goods)> showGoods = &ShowReceivedGoods,
                  void (*tellShortage)(const StoreBundle& bundle)                         = &OfferMissingMoney);
