#pragma once

#include "core/defines/KitBagItems.h"
#include "engine/Handle.h"
#include "ui/framework/AbstractResuableUI.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class Button;
class StoreShelf;

// Screens of an older store: currency, bundles, tournaments, subscriptions and equipment. Each shows the matching shelves of
// today's store.
class OlderShopView : public Orvel::UI::AnimatableState
{
    REFLECTED(OlderShopView);

protected:
    void OnShow() override;

private:
    std::vector<StoreBundleType> m_Shelves;
    Handle<StoreShelf>           m_Shelf;
};

// Leads to the single player's shops or, for players with a login, to the multiplayer shop.
class StoreView : public Orvel::UI::AnimatableState
{
    REFLECTED(StoreView);

protected:
    void OnShow() override;

private:
    void OnClickMultiplayer();

    Handle<Button> m_Multiplayer;
};

// The single player's limited offers, as a popup over any screen.
class OffersSinglelPlayer : public AbstractAnimatableResuableUI
{
    REFLECTED(OffersSinglelPlayer);

protected:
    void OnShow() override;
    void OnHardwareBackClick() override { Close(); }

private:
    Handle<StoreShelf> m_Shelf;
};

// Lists the shops. If one is given, it opens at once.
class SinglePlayerStorePanelView : public Orvel::UI::AnimatableState
{
    REFLECTED(SinglePlayerStorePanelView);

public:
    std::string skuName;  // the name of the shop's object: "CurrencyShopView"

protected:
    void OnRevealAnimationFinish() override;
};
