/*
 * Shows one shelf of the store at a time, beginning with m_FirstShelf whenever it is enabled.
 * While enabled, it occupies the transaction handler's single purchase callback and reports
 * failures as a toast. Shelf buttons and OpenStorePanel both end in ShowShelf.
 */
#include "frontend/older/UIStore.h"

#include "core/defines/KitBagItems.h"
#include "economy/shop/StoreShelf.h"
#include "economy/store/PurchaseManager.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"

REFLECT(UIStore)
{
    FIELD(m_Shelf);
    FIELD(m_FirstShelf);
    METHOD(OnShelfClick);
}

void UIStore::OnEnable()
{
    StoreTransactionHandler::Instance().OnProcessPurchaseCB = [this](auto result, const std::string&) {
        OnProcessPurchase(result);
    };
    ShowShelf(m_FirstShelf);
}

void UIStore::OnDisable()
{
    // The callback captures this, so it must not outlast the enabled store. Only a handler that
    // already exists is touched.
    if (StoreTransactionHandler::IsIntanceCreated())
        StoreTransactionHandler::Instance().OnProcessPurchaseCB = {};
}

void UIStore::OnProcessPurchase(StoreTransactionHandler::TransactionResult result)
{
    using enum StoreTransactionHandler::TransactionResult;
    if (result == PurchaseFailed || result == InitializationFailed)
        Machine::Get().ShowToast("Purchasing failed");
}

void UIStore::OnShelfClick(const std::string& shelf)
{
    // Text that names no shelf falls back to the first one.
    ShowShelf(FromText<StoreBundleType>(shelf).value_or(m_FirstShelf));
}

void UIStore::ShowShelf(StoreBundleType shelf)
{
    m_Shelf.Get()->Show(PurchaseManager::Instance().GetShelf(shelf));
}

void UIStore::OpenStorePanel(StoreTransactionHandler::ProductID product)
{
    // Switches to the product's shelf; a product without store data leaves the present shelf in
    // place.
    if (const StoreBundle* bundle = StoreTransactionHandler::Instance().GetStoreData(product))
        ShowShelf(bundle->bundleCategary);
}
