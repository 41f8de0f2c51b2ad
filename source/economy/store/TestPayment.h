#pragma once

#include "economy/store/InappPurchaseManager.h"

// Stands in for a payment service under --test-store: asks the player in a popup, and takes no money.
void AskForTestPayment(const StoreBundle& bundle, int order, InappPurchaseManager::Answer answer);
bool GetWasTestPaid(int order);
