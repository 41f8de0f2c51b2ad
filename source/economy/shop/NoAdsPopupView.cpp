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
    m_Shelf.Get()->Show(PurchaseManager::Instance().GetShelf(StoreBundleType::NoAds));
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
