/*
 * Fills a wallet with six-digit balances, loads the main menu and measures the top bar on two
 * screens, first at home and then in the store. On both, the counters have to stand side by side
 * from left to right without an overlap.
 */
#include "core/defines/Wallet.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/UiRect.h"
#include "tests/TestGame.h"
#include "ui/framework/StateMachine.h"
#include "user/bars/UiTopBar.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <gtest/gtest.h>

TEST(TopBar, HasRoomForARichPlayersBalances)
{
    TestGame game;
    for (const Wallet currency : { Wallet::Coins, Wallet::Gems, Wallet::VQTCoins, Wallet::Tickets })
        game.GetWallet().Add(currency, 987'654);
    game.GetWallet().Add(Wallet::Energy, 12);
    game.GetProfile().currentFTUEState = FTUEState::FTUE_Complete;
    game.LoadScene("Main_Menu");

    const auto expectRoom = [](const char* screen, const std::string& counters) {
        SCOPED_TRACE(screen);
        const GameObject& bar   = GameObject::Find(screen)->GetBelow<UiTopBar>()->GetGameObject();
        // Holds the right edge of the counter before, so the order of the names has to be that on
        // the screen. Edges are the centre plus or minus half the width: an icon 40 wide centred
        // at 100 begins at 80.
        float             taken = 0;
        for (const char* currency : { "Coins", "Gems", "Tokens", "Tickets", "Energy" })
        {
            SCOPED_TRACE(currency);
            const GameObject* counter = bar.FindPath(counters + currency);
            UiRect&           sign    = UiRect::Of(*counter->FindPath("Icon"));
            UiRect&           add     = UiRect::Of(*counter->FindPath("Add"));
            EXPECT_GT(sign.GetCenterInWorld().x - sign.GetSize().x / 2, taken);
            taken = add.GetCenterInWorld().x + add.GetSize().x / 2;
        }
    };
    expectRoom("HomePanelView", "Counters/");
    GameObject::FindAll<Orvel::UI::StateMachine>().front()->Open("UIStorePanelView");
    game.RunSeconds(1);
    expectRoom("UIStorePanelView", "");
}
