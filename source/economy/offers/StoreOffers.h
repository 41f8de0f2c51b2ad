#pragma once

#include "core/defines/KitBagItems.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>
#include <vector>

struct StoreBundle;

// Offers bundles for real money when the player doesn't have enough of something.
class StoreOffers : public Component
{
    REFLECTED(StoreOffers);

public:
    static constexpr std::size_t MostOffers = 2;

    // The smallest bundles that contain at least the missing amount, the cheapest first.
    static std::vector<const StoreBundle*> Choose(StoreBundleType type, int missing);

    // False if nothing is offered: because nothing is missing, no bundle is big enough, or nobody can pay here.
    bool Offer(StoreBundleType type, int missing);

private:
    void        Fill(GameObject& offer, const StoreBundle& bundle);
    void        OnPurchaseClick(int offer);
    static void Buy(const std::string& productID);

    std::vector<Handle<GameObject>> m_Offers;            // each with a caption, a tile and a button
    std::string                     m_Words = "Buy {}";  // the captions, with the amount
    std::vector<std::string>        m_ProductIDs;        // of the offers that are shown
};
