/*
 * Opens the shop screen by its name when OpenShop is called.
 */
#include "online/shops/TeamMoneyButton.h"

#include "engine/reflection/Reflect.h"
#include "user/bars/StoreEntry.h"

REFLECT(TeamMoneyButton)
{
    METHOD(OpenShop);
}

void TeamMoneyButton::OpenShop()
{
    OpenScreen(*this, "McAndMpShopView");
}
