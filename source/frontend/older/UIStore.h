#pragma once

#include "economy/store/StoreTransactionHandler.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class StoreShelf;

// The older menu's store and the kit bag, which is the same list with gear alone. It hears of purchases while it is shown.
class UIStore : public Component
{
    REFLECTED(UIStore);

public:
    void OpenStorePanel(StoreTransactionHandler::ProductID product);  // on the shelf of that product

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnProcessPurchase(StoreTransactionHandler::TransactionResult result);
    void OnShelfClick(const std::string& shelf);
    void ShowShelf(StoreBundleType shelf);

    Handle<StoreShelf> m_Shelf;
    StoreBundleType    m_FirstShelf{};
};
