#pragma once

#include "economy/store/InappPurchaseManager.h"

// A replacement for the payment service with --test-store: asks the player in a popup, and takes no money.
void AskForTestPayment(const StoreBundle& bundle, int order, InappPurchaseManager::Answer answer);
bool GetWasTestPaid(int order);
