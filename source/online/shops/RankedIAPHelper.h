#pragma once

#include "core/defines/RankedTypes.h"

#include <functional>
#include <string>

class IUIStateMachine;
struct RankedUserModel;

// A price in the ranked team's currencies
struct RankedPrice
{
    MultiplayerCurrencyType currency = MultiplayerCurrencyType::None;
    int                     amount   = 0;

    std::string GetText() const;  // "250 MP"
};

enum class ItemPurchaseType { InGame, RealCurrency };
enum class PurchaseStatus { OK = 200, NotFound = 404, NotAcceptable = 406 };  // without a team; with too little money

// Payments in all online shops.
namespace RankedIAPHelper
{
// Takes the price and calls `give` in one save, so a kill leaves either both or neither.
[[nodiscard]] PurchaseStatus InGameCurrencyPurchase(const RankedPrice&                           price,
                                                    const std::function<void(RankedUserModel&)>& give);

// Buys for real money, from the store. `onPaid` is called when the goods can be taken with TakeParkedGoods; if the payment
// fails, the player is told why. `subject` is the id of the item, for products that stand for many.
void RealCurrencyPurchase(const std::string& productID, const std::string& subject, std::function<void()> onPaid);

// Asks the player first. Then it takes the price, or says what is missing and opens the shop for MC and MP. `onBought` shows
// the goods.
void AskAndBuy(IUIStateMachine& menu, const std::string& item, const RankedPrice& price,
               std::function<void(RankedUserModel&)> give, std::function<void()> onBought);
void ShowShortage(IUIStateMachine& menu, MultiplayerCurrencyType currency);
}
