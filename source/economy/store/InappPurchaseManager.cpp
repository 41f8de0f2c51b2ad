#include "economy/store/InappPurchaseManager.h"

#include "economy/store/PurchaseManager.h"

#include <fmt/format.h>

void InappPurchaseManager::Pay(const StoreBundle& bundle, int order, Answer answer)
{
    if (!m_Payment)
        return answer("You can't pay on this device.");
    m_IsPaying = true;
    m_Payment(bundle, order,
              [this, answer = std::move(answer), isAnswered = std::make_shared<bool>()](const std::string& error) {
                  if (std::exchange(*isAnswered, true))
                      return;
                  m_IsPaying = false;
                  answer(error);
              });
}

std::string InappPurchaseManager::GetLocalizePriceString(const std::string& productID) const
{
    const StoreBundle* bundle = PurchaseManager::Instance().GetStoreBundleItem(productID);
    if (!bundle || bundle->purchaseCost.type != ItemType::IAP)
        return {};
    return fmt::format("${}.{:02}", bundle->currentPrice / 100, bundle->currentPrice % 100);
}
