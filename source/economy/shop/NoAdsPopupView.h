#pragma once

#include "ui/framework/AbstractResuableUI.h"

class StoreShelf;

// Offers to remove interstitial adverts, for some days or permanently.
class NoAdsPopupView : public AbstractAnimatableResuableUI
{
    REFLECTED(NoAdsPopupView);

protected:
    void OnInitialize() override;
    void OnShow() override;
    void OnHide() override;
    void OnHardwareBackClick() override { Close(); }

private:
    void OnPurchaseComplete(bool isBought);

    Handle<StoreShelf> m_Shelf;
};
