#include "engine/scenes/GameObject.h"
#include "modes/gallery/MuseumItems.h"
#include "modes/gallery/Showcase.h"
#include "tests/TestGame.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

class Gallery : public GameTest
{};

TEST_F(Gallery, AnExhibitIsPaidOnceAndStaysBought)
{
    const auto enter = [this]() -> MuseumItems& {
        LoadScene("Museum_Day");
        return *GameObject::FindFirst<MuseumItems>();
    };
    MuseumItems*             items = &enter();
    MuseumClickableShowcase* first = items->GetFirstShowcaseItem();
    const int                price = first->GetMuseumItem().price;
    EXPECT_LE(price, 250) << "A new visitor's coins must be enough for the tour.";

    GetWallet().Set(Wallet::VQTCoins, price - 1);
    EXPECT_FALSE(items->BuyItem(*first));
    EXPECT_TRUE(first->GetIsLocked());

    GetWallet().Set(Wallet::VQTCoins, price);
    EXPECT_TRUE(items->BuyItem(*first));
    EXPECT_FALSE(items->BuyItem(*first));
    EXPECT_EQ(GetWallet().Get(Wallet::VQTCoins), 0);

    Restart();
    EXPECT_FALSE(enter().GetFirstShowcaseItem()->GetIsLocked());
}
