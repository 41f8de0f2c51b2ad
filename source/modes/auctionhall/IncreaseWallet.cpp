/*
 * Adds money to the purse of the user's team, for coins or for a watched video. Plus and minus
 * only change the chosen amount and redraw the figures. OnOk takes the coins first and calls
 * Credit only if that succeeds, while the video leads to Credit without a price. Credit changes
 * the book, tells the listeners of the floor and redraws this screen.
 */
#include "modes/auctionhall/IncreaseWallet.h"

#include "core/defines/Wallet.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Text.h"
#include "modes/auctionhall/AuctionController.h"
#include "setup/options/Costs.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"
#include "user/manager/GameManager.h"
#include "user/profile/InternetStatus.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserWallet.h"

REFLECT(IncreaseWallet)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_WalletBalance);
    FIELD(m_AmountText);
    FIELD(m_CoinAmountText);
    FIELD(m_CostText);
    FIELD(m_LessCoinsText);
    METHOD(OnPlus);
    METHOD(OnMinus);
    METHOD(OnOk);
    METHOD(OnWatchVideo);
}

namespace
{
using Orvel::UI::PopupBuilder;

// The texts of this screen name these figures, too.
constexpr int coinsDeductionFactor  = 5000;  // the price of one step
// What one step adds to the purse: 200L for 5000 coins.
constexpr int walletIncrementFactor = 200;
constexpr int watchVideoCoinFactor  = 100;

int GetCost(int amount)
{
    // The division comes first and counts whole steps: 600 / 200 * 5000 is 15000. A remainder
    // would cost nothing, so the amount must stay a multiple of the step.
    return amount / walletIncrementFactor * coinsDeductionFactor;
}
}

void IncreaseWallet::OnShow()
{
    m_CurrentWalletToIncrease = 0;
    ShowAmounts();
}

void IncreaseWallet::ShowAmounts()
{
    const AuctionBook& book = AuctionController::Instance()->GetBook();
    // Each redraw removes the message about missing coins, so OnOk sets it without redrawing
    // afterwards.
    SetWords(m_LessCoinsText, "");
    SetWords(m_WalletBalance, std::to_string(book.getWalletBalance(book.GetUserTeam())));
    SetWords(m_AmountText, std::to_string(m_CurrentWalletToIncrease));
    SetWords(m_CoinAmountText, FormatAmount(GameManager::Instance()->GetUserWallet().Get(Wallet::Coins)));
    SetWords(m_CostText, FormatAmount(GetCost(m_CurrentWalletToIncrease)));
}

void IncreaseWallet::OnPlus()
{
    m_CurrentWalletToIncrease += walletIncrementFactor;
    ShowAmounts();
}

void IncreaseWallet::OnMinus()
{
    // Stops at one step: 600 goes to 400 and 200, and then stays. An amount of 0 stays 0, so it
    // can't become negative.
    if (m_CurrentWalletToIncrease > walletIncrementFactor)
        m_CurrentWalletToIncrease -= walletIncrementFactor;
    ShowAmounts();
}

void IncreaseWallet::Credit(int amount)
{
    AuctionController& auction = *AuctionController::Instance();
    // The balance is raised before the call to the listeners, so that they read the new one.
    auction.GetBook().incrementWalletBalanceOfUser(amount);
    auction.GetFloor().onChanged.Call();
    ShowAmounts();
}

void IncreaseWallet::OnOk()
{
    const int cost = GetCost(m_CurrentWalletToIncrease);
    // Nothing is chosen yet, or the last purchase has just reset the amount.
    if (cost == 0)
        return;
    const ProfileTransaction transaction;  // the price is saved after the auction, which has the money
    // If the purchase fails, the chosen amount stays, so the user can try again or take a smaller
    // one.
    if (!PurchaseManager::Instance().TryPurchase(Wallet::Coins, cost, false))
    {
        SetWords(m_LessCoinsText, "YOU DON'T HAVE ENOUGH COINS");
        return;
    }
    // The field is already 0 when Credit redraws. For 400L the user pays 10000 coins, the purse
    // gets 400L, and the screen shows an amount and a cost of 0.
    Credit(std::exchange(m_CurrentWalletToIncrease, 0));  // a second tap doesn't pay again
}

void IncreaseWallet::OnWatchVideo()
{
    PopupBuilder::Reset()
        .SetTitle("Fill the purse")
        .SetDescription("WATCH A VIDEO TO ADD 100L TO YOUR PURSE?")
        .SetButton("OK", WhileAlive(*this,
                                    [this] {
                                        // This tells the user about a missing connection, so the screen needn't.
                                        if (isInternetConnectionAvailable(true))
                                            WatchVideoThen(*this, "Auction", [this] { Credit(watchVideoCoinFactor); });
                                    }))
        .SetButton("CANCEL")
        .Show();
}
