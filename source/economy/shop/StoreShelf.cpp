#include "economy/shop/StoreShelf.h"

#include "economy/shop/UIStoreItem.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

REFLECT(StoreShelf)
{
    FIELD(m_SampleTile);
}

void StoreShelf::Show(const std::vector<const StoreBundle*>& bundles)
{
    while (m_Tiles.size() < bundles.size())
    {
        UIStoreItem* tile = m_SampleTile.Get()->GetGameObject().Clone(&GetGameObject()).Get<UIStoreItem>();
        tile->onPurchaseEnded.Add(*this, [this](bool isBought) { onPurchaseEnded.Call(isBought); });
        m_Tiles.emplace_back(tile);
    }
    for (std::size_t i = 0; i < m_Tiles.size(); ++i)
    {
        m_Tiles[i].Get()->GetGameObject().SetActive(i < bundles.size());
        if (i < bundles.size())
            m_Tiles[i].Get()->SetProductProperties(*bundles[i]);
    }
}
