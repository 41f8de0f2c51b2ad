#include "online/shops/RankedIAPHelper.h"

#include "data/ranked/RankedDataUpdater.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "online/cloud/CloudSave.h"
#include "online/shops/McAndMpShopView.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/notices/FullScreenRaycastBlocker.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

std::string RankedPrice::GetText() const
{
    return fmt::format("{} {}", FormatAmount(std::abs(amount)), ToText(currency));
}

PurchaseStatus RankedIAPHelper::InGameCurrencyPurchase(const RankedPrice&                           price,
                                                       const std::function<void(RankedUserModel&)>& give)
{
    RankedDataUpdater&     team  = RankedDataUpdater::Instance();
    const RankedUserModel* model = team.GetModel();
    if (!model || (price.currency != MultiplayerCurrencyType::MC && price.currency != MultiplayerCurrencyType::MP))
        return PurchaseStatus::NotFound;
    const auto balance = price.currency == MultiplayerCurrencyType::MC ? &RankedUserModel::mc : &RankedUserModel::mp;
    const int  amount  = std::abs(price.amount);
    if (model->*balance < amount)
        return PurchaseStatus::NotAcceptable;
    team.Change([&](RankedUserModel& changed) {
        changed.*balance -= amount;
        give(changed);
    });
    CloudSave::Instance().UploadNow([](CloudSave::Outcome) {});  // or another device could draw a pack again
    return PurchaseStatus::OK;
}

void RankedIAPHelper::RealCurrencyPurchase(const std::string& productID, const std::string& subject,
                                           std::function<void()> onPaid)
{
    constexpr float BlockerAlpha = 0.5f;

    PurchaseManager& store = PurchaseManager::Instance();
    store.PurchaseProduct(
        productID,
        [onPaid = std::move(onPaid)](const auto&, const std::string& error) {
            if (error.empty())
                onPaid();
            else
                PopupBuilder::ShowPurchaseErrorPopup(error);
        },
        subject);
    if (store.inappPurchaseManager.GetIsPaying())
        ResuableUIContainer::Show<Orvel::UI::FullScreenRaycastBlocker>()->UpdateView("PURCHASING, PLEASE WAIT..", BlockerAlpha);
}

void RankedIAPHelper::AskAndBuy(IUIStateMachine& menu, const std::string& item, const RankedPrice& price,
                                std::function<void(RankedUserModel&)> give, std::function<void()> onBought)
{
    const auto buy = [&menu, price, give = std::move(give), onBought = std::move(onBought)] {
        if (InGameCurrencyPurchase(price, give) == PurchaseStatus::OK)
            onBought();
        else
            ShowShortage(menu, price.currency);
    };
    // With the price, because the question covers the button that shows it
    PopupBuilder::Reset()
        .SetTitle("Purchase")
        .SetDescription(fmt::format("Do you want to continue to purchase the {} item?\n{}", item, price.GetText()), true)
        .SetButton("Yes", WhileAlive(menu, buy))
        .SetButton("No")
        .Show();
}

void RankedIAPHelper::ShowShortage(IUIStateMachine& menu, MultiplayerCurrencyType currency)
{
    PopupBuilder::Reset()
        .SetTitle(currency == MultiplayerCurrencyType::MC ? "INSUFFICIENT MCS" : "INSUFFICIENT MPS")
        .SetDescription("Your team earns more from its daily gifts, and for players that you discard.")
        .SetButton("Go to shop", WhileAlive(menu, [&menu] { menu.SwitchState<McAndMpShopView>(); }))
        .SetButton("Not now")
        .Show();
}
