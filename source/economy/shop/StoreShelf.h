#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/scenes/Component.h"

#include <vector>

class UIStoreItem;
struct StoreBundle;

// A row of tiles, one for each bundle.
class StoreShelf : public Component
{
    REFLECTED(StoreShelf);

public:
    Listeners<bool> onPurchaseEnded;  // of any of its tiles

    void Show(const std::vector<const StoreBundle*>& bundles);

private:
    Handle<UIStoreItem>              m_SampleTile;
    std::vector<Handle<UIStoreItem>> m_Tiles;
};
