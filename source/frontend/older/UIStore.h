#pragma once

#include "economy/store/StoreTransactionHandler.h"
#include "engine/Handle.h"
#include "engine/scenes/Component.h"

class StoreShelf;
enum class StoreBundleType;

// The older menu's store and kit bag. Both are the same list; the kit bag only has gear. Updated after purchases while it is
// open.
class UIStore : public Component
{
    REFLECTED(UIStore);

public:
    void OpenStorePanel(StoreTransactionHandler::ProductID product);  // scrolls to this product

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
