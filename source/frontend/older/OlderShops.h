#pragma once

#include "core/defines/KitBagItems.h"
#include "engine/Handle.h"
#include "ui/framework/AbstractResuableUI.h"
#include "ui/framework/AnimatableState.h"

#include <vector>

class Button;
class StoreShelf;

// An earlier store had a screen for each kind of goods: currency, bundles, tournaments, subscriptions and equipment. Each shows its
// shelves of today's store one after the other.
class OlderShopView : public Orvel::UI::AnimatableState
{
    REFLECTED(OlderShopView);

protected:
    void OnShow() override;

private:
    std::vector<StoreBundleType> m_Shelves;
    Handle<StoreShelf>           m_Shelf;
};

// From there one went to the shops of the single player, or, with a login, to multiplayer.
class StoreView : public Orvel::UI::AnimatableState
{
    REFLECTED(StoreView);

protected:
    void OnShow() override;

private:
    void OnClickMultiplayer();

    Handle<Button> m_Multiplayer;
};

// The single player's limited offers, over any screen.
class OffersSinglelPlayer : public AbstractAnimatableResuableUI
{
    REFLECTED(OffersSinglelPlayer);

protected:
    void OnShow() override;
    void OnHardwareBackClick() override { Close(); }

private:
    Handle<StoreShelf> m_Shelf;
};

// Lists the shops. One that is given in advance opens at once.
class SinglePlayerStorePanelView : public Orvel::UI::AnimatableState
{
    REFLECTED(SinglePlayerStorePanelView);

public:
    std::string skuName;  // the object of a shop: "CurrencyShopView"

protected:
    void OnRevealAnimationFinish() override;
};
