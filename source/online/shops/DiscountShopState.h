#pragma once

#include "online/shops/MultiplayerOffer.h"
#include "ui/framework/AbstractResuableUI.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class ShopItemView;

// Today's offers in a row. Both screens below show them.
class DiscountShelf : public Component
{
    REFLECTED(DiscountShelf);

public:
    std::function<void(const MultiplayerOffer& offer)> onBuy;

    void Show(const std::vector<MultiplayerOffer>& offers);

private:
    Handle<ShopItemView>              m_SampleItem;
    Handle<GameObject>                m_ItemNAText;  // there are none today
    std::vector<Handle<ShopItemView>> m_WidgetViews;
};

class DiscountShopState : public Orvel::UI::AnimatableState
{
    REFLECTED(DiscountShopState);

protected:
    void OnShow() override;

private:
    Handle<DiscountShelf> m_Shelf;
};

// The same over any screen of online play
class OffersMultiplayer : public AbstractAnimatableResuableUI
{
    REFLECTED(OffersMultiplayer);

protected:
    void OnShow() override;
    void OnHardwareBackClick() override { Close(); }

private:
    Handle<DiscountShelf> m_Shelf;
};
