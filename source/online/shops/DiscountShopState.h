#pragma once

#include "online/shops/MultiplayerOffer.h"
#include "ui/framework/AbstractResuableUI.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class ShopItemView;

// The row of today's offers, used by both screens below.
class DiscountShelf : public Component
{
    REFLECTED(DiscountShelf);

public:
    std::function<void(const MultiplayerOffer& offer)> onBuy;

    void Show(const std::vector<MultiplayerOffer>& offers);

private:
    Handle<ShopItemView>              m_SampleItem;
    Handle<GameObject>                m_ItemNAText;  // shown if there are no offers today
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

// The offers as a popup over any multiplayer screen
class OffersMultiplayer : public AbstractAnimatableResuableUI
{
    REFLECTED(OffersMultiplayer);

protected:
    void OnShow() override;
    void OnHardwareBackClick() override { Close(); }

private:
    Handle<DiscountShelf> m_Shelf;
};
