#include "economy/shop/NoAdsPopupView.h"

#include "economy/shop/StoreShelf.h"
#include "economy/store/PurchaseManager.h"
#include "engine/reflection/Reflect.h"
#include "telemetry/AnalyticsEvent.h"

REFLECT(NoAdsPopupView)
{
    Base<AbstractAnimatableResuableUI>();
    FIELD(m_Shelf);
}

void NoAdsPopupView::OnInitialize()
{
    m_Shelf.Get()->onPurchaseEnded.Add(this, &NoAdsPopupView::OnPurchaseComplete);
}

void NoAdsPopupView::OnShow()
{
    AnalyticsEvent::Instance().OnNoAdsClicked();
    PurchaseManager&                store  = PurchaseManager::Instance();
    std::vector<const StoreBundle*> offers = store.GetShelf(StoreBundleType::NoAds);
    if (!store.inappPurchaseManager.GetCanPay())
        std::erase_if(offers, [](const StoreBundle* offer) { return offer->purchaseCost.type == ItemType::IAP; });
    m_Shelf.Get()->Show(offers);
}

void NoAdsPopupView::OnHide()
{
    AnalyticsEvent::Instance().OnNoAdsAction("close");
}

void NoAdsPopupView::OnPurchaseComplete(bool isBought)
{
    AnalyticsEvent::Instance().OnNoAdsAction(isBought ? "purchase_succes" : "purchase_fail");
    if (isBought)
        Close();
}
