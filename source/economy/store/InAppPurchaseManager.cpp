#include "economy/store/InAppPurchaseManager.h"

#include "economy/store/PurchaseManager.h"

#include <fmt/format.h>

void InAppPurchaseManager::Pay(const StoreBundle& bundle, Answer answer)
{
    if (!m_Payment)
        return answer("There is no store on this device to pay in.");
    if (std::exchange(m_IsPaying, true))
        return answer("Another purchase is still under way.");
    m_Payment(bundle, [this, answer = std::move(answer)](const std::string& error) {
        if (std::exchange(m_IsPaying, false))
            answer(error);
    });
}

std::string InAppPurchaseManager::GetLocalizePriceString(const std::string& productID) const
{
    const StoreBundle* bundle = PurchaseManager::Instance().GetStoreBundleItem(productID);
    if (!bundle || bundle->purchaseCost.type != ItemType::IAP)
        return {};
    return fmt::format("${}.{:02}", bundle->purchaseCost.value / 100, bundle->purchaseCost.value % 100);
}
