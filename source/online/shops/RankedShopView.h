/*
 * Declares a screen that clones its tiles from a sample, keeps them between visits and has a
 * single private method through which packs are bought.
 */
#pragma once

#include "online/shops/RankedIAPHelper.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class ShopItemView;
struct CardCurrencyData;

// The shop for packs of players
class RankedShopView : public Orvel::UI::AnimatableState
{
    REFLECTED(RankedShopView);

protected:
    void OnShow() override;

private:
    void Buy(const CardCurrencyData& pack, ItemPurchaseType type);

    Handle<ShopItemView>              m_SampleItem;
    Handle<GameObject>                m_Items;
    std::vector<Handle<ShopItemView>> m_Tiles;
};
