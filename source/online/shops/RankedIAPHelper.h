#pragma once

#include "core/defines/RankedTypes.h"

#include <functional>
#include <string>

class IUIStateMachine;
struct RankedUserModel;

// A price in the ranked team's money
struct RankedPrice
{
    MultiplayerCurrencyType currency = MultiplayerCurrencyType::None;
    int                     amount   = 0;

    std::string GetText() const;  // "250 MP"
};

enum class ItemPurchaseType { InGame, RealCurrency };
enum class PurchaseStatus { OK = 200, NotFound = 404, NotAcceptable = 406 };  // no team; a balance that is too small

// The way in which every online shop is paid.
namespace RankedIAPHelper
{
// The price and what `give` does are one save: a kill leaves either both or neither.
[[nodiscard]] PurchaseStatus InGameCurrencyPurchase(const RankedPrice&                           price,
                                                    const std::function<void(RankedUserModel&)>& give);

// With real money, from the store. `onPaid` is called when the goods wait for the team, which TakeParkedGoods gives them to; who
// doesn't pay is told why. `subject` is the id of what is bought, for products that stand for many things.
void RealCurrencyPurchase(const std::string& productID, const std::string& subject, std::function<void()> onPaid);

// Asks first. Then it pays, or says what is missing and leads to the shop of MC and MP. `onBought` shows the goods.
void AskAndBuy(IUIStateMachine& menu, const std::string& item, const RankedPrice& price,
               std::function<void(RankedUserModel&)> give, std::function<void()> onBought);
void ShowShortage(IUIStateMachine& menu, MultiplayerCurrencyType currency);
}
