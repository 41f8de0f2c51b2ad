#include "economy/shop/UIStoreItem.h"

#include "economy/shop/BundlePurchase.h"
#include "economy/shop/GoodsPicture.h"
#include "economy/store/PurchaseManager.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Routine.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "ui/widgets/CurrencyIcons.h"
#include "ui/widgets/UIGenericButton.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

REFLECT(UIStoreItem)
{
    FIELD(m_Title);
    FIELD(m_Picture);
    FIELD(m_Amount);
    FIELD(m_Note);
    FIELD(m_Discount);
    FIELD(m_DiscountText);
    FIELD(m_Info);
    FIELD(m_Buy);
    METHOD(OnBuyClick);
    METHOD(OnInfoClick);
}

namespace
{
const char* ChooseTileLook(const ItemAttributes& item, const StoreBundle& bundle)
{
    if (!bundle.IsSingleItemBundle())
        return "CardSlate";
    if (item.type != ItemType::Wallet)
        return item.subType.ends_with("_3") ? "CardRed" : item.subType.ends_with("_1") ? "CardSteel" : "CardBlue";
    switch (GetCurrencyOf(item))
    {
    case Wallet::Gems: return "CardBlue";
    case Wallet::Energy: return "CardSteel";
    case Wallet::Tickets: return "CardSea";
    default: return "CardTeal";
    }
}

std::string GetBundleAmount(const StoreBundle& bundle)
{
    const ItemAttributes item = bundle.GetAllItems().front();
    if (!bundle.IsSingleItemBundle())
        return bundle.GetCardCount() > 0 ? std::to_string(bundle.GetCardCount()) : "";
    if (item.type == ItemType::Wallet)
        return FormatAmount(item.value);
    return item.value > 1 ? "×" + FormatAmount(item.value) : "";
}

std::string DescribeBundle(const StoreBundle& bundle)
{
    const std::vector<ItemAttributes> items   = bundle.GetAllItems();
    const ItemAttributes&             item    = items.front();
    const UserProfile&                profile = GameManager::Instance()->GetUserProfile();
    if (const int cards = bundle.GetCardCount(); cards > 0)
        return cards == 1 ? "card, plus coins" : "cards, plus coins";
    if (items.size() > 1)
        return items.size() > bundle.StoreProductItemGroupList.size() ? "A lucky draw" : "A mixed bag";
    if (item.type == ItemType::Wallet)
        return GetItemName(item);
    if (item.subType.starts_with("KitBag"))
        return "Bat, ball, gloves, shoes";
    if (const std::optional<KitBagItems> gear = FromText<KitBagItems>(item.subType); item.type == ItemType::SinglePlayerBuff)
        return fmt::format("You have {}", profile.GetKitbagItemAvailableQuantity(*gear));
    if (const auto buff = FromText<MultiplayerBuffItemID>(item.subType); item.type == ItemType::MultiPlayerBuff)
    {
        const int owned = profile.GetMultiplayerBuffItemAvailableQuantity(*buff);
        return owned == 0 && GetNeedsFastBowler(*buff) ? "Needs a fast bowler" : fmt::format("You have {}", owned);
    }
    return item.type == ItemType::NoAds ? "Rewarded videos stay" : "Yours to keep";
}
}

void UIStoreItem::SetProductProperties(const StoreBundle& bundle)
{
    m_Bundle = bundle;
    m_ShownState.clear();
    const ItemAttributes item = bundle.GetAllItems().front();

    GetComponent<Image>()->SetLook(ChooseTileLook(item, bundle));
    SetWords(m_Title, bundle.productName);
    m_Picture.Get()->Show(bundle.bundleImageName, item);
    SetWords(m_Amount, GetBundleAmount(bundle));
    SetShown(m_Discount, bundle.discountPercentage > 0);
    SetWords(m_DiscountText, fmt::format("{}% off", bundle.discountPercentage));
    SetShown(m_Info, !bundle.IsSingleItemBundle());
    m_Buy.Get()->GetGameObject().SetName("Buy_" + bundle.productID);
    UpdateProductProperties();
}

void UIStoreItem::OnEnable()
{
    StopAllRoutines();
    StartRoutine(FollowCoolDown());
}

Routine UIStoreItem::FollowCoolDown()
{
    constexpr float RefreshSeconds = 0.25f;
    for (;;)
    {
        co_await RealSeconds(RefreshSeconds);
        if (!m_Bundle.productID.empty())
            UpdateProductProperties();
    }
}

void UIStoreItem::UpdateProductProperties()
{
    const PurchaseManager& store    = PurchaseManager::Instance();
    const BundleState      state    = store.GetState(m_Bundle);
    const std::string      timeLeft = m_Bundle.GetOfferTimeString();
    SetWords(m_Note, timeLeft.empty() ? DescribeBundle(m_Bundle) : timeLeft);

    const std::string label = state == BundleState::CoolingDown  ? m_Bundle.GetCoolDownTimeString()
                              : state == BundleState::NotItsTurn ? "Later"
                              : state == BundleState::Taken      ? "Taken"
                              : state == BundleState::Over       ? "Offer is over"
                                                                 : std::to_string(store.GetAdWatchCount(m_Bundle.productID));
    if (std::exchange(m_ShownState, label) == label)
        return;
    UIGenericButton& button = *m_Buy.Get();
    if (state == BundleState::OnSale)
        return ShowPrice(button);
    button.SetUIButtonType(label, ButtonType::GRAY);
    button.GetButton()->SetIsInteractable(false);
}

void UIStoreItem::ShowPrice(UIGenericButton& button) const
{
    const PurchaseManager& store = PurchaseManager::Instance();
    const ItemAttributes   cost  = m_Bundle.GetCurrentCost();
    if (cost.type == ItemType::Ads)
        button.SetAdButton(cost.value > 1 ? fmt::format("{}/{}", store.GetAdWatchCount(m_Bundle.productID), cost.value) : "",
                           "Free", ButtonType::GREEN);
    else if (cost.type == ItemType::IAP)
        button.SetUIButtonType(store.inappPurchaseManager.GetLocalizePriceString(m_Bundle.productID), &cost);
    else
        button.SetUIButtonType(FormatAmount(cost.value), &cost);
}

void UIStoreItem::OnBuyClick()
{
    if (PurchaseManager::Instance().GetState(m_Bundle) == BundleState::OnSale)
        StartBundlePurchase(m_Bundle, WhileAlive(*this, [this](bool isBought) { onPurchaseEnded.Call(isBought); }));
}

void UIStoreItem::OnInfoClick()
{
    if (m_Bundle.GetCardCount() > 0)
        Orvel::UI::PopupBuilder::ShowPackRewardsPopup(m_Bundle);
    else
        Orvel::UI::PopupBuilder::ShowKitBagRewardsPopup(m_Bundle);
}
