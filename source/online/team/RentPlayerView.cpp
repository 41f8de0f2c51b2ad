/*
 * Picks players for hire each time the screen is shown, puts one in each widget and sells them
 * through the purchase helper. The widgets are wired once in OnInitialize; OnShow only changes
 * what they display.
 */
#include "online/team/RentPlayerView.h"

#include "data/ranked/RankedDataUpdater.h"
#include "engine/Random.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "online/ranked/ShopTables.h"
#include "online/shops/PlayerShopWidget.h"
#include "online/shops/RankedGoods.h"
#include "online/shops/RankedIAPHelper.h"
#include "online/team/PlayerManagementView.h"

#include <fmt/format.h>

REFLECT(RentPlayerView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Players);
}

void RentPlayerView::OnInitialize()
{
    for (std::size_t i = 0; i < m_Players.size(); ++i)
    {
        PlayerShopWidget& widget = *m_Players[i].Get();
        // Capturing the reference binds to the widget itself, not to the loop's variable, so it
        // stays valid after the loop.
        widget.onbuyHandler      = [this, &widget](const RankedPlayerDatum& player) { OnClickBuyPlayer(widget, player); };
        // The button is looked up by the name that is replaced here, so this can't simply run
        // again. The names start at Hire1.
        widget.GetGameObject().FindBelow("BuyBtn")->SetName(fmt::format("Hire{}", i + 1));
    }
}

void RentPlayerView::OnShow()
{
    const RankedDataUpdater& team = RankedDataUpdater::Instance();
    RankedPlayerPicker       picker(team.GetPlayerList(), team.GetInventory(), Random::Other());
    picker.allowDuplicates    = false;
    const RankedCards players = picker.GetPlayersForHiring();
    for (std::size_t i = 0; i < m_Players.size(); ++i)
    {
        // If the picker returns fewer players than there are widgets, the rest are hidden.
        m_Players[i].Get()->GetGameObject().SetActive(i < players.size());
        if (i < players.size())
            m_Players[i].Get()->Show(*players[i], false);
    }
}

void RentPlayerView::OnClickBuyPlayer(PlayerShopWidget& widget, const RankedPlayerDatum& player)
{
    // The callback is dropped if this view is gone by then. It holds the player by reference, so
    // the datum must stay in place until the purchase ends.
    RankedIAPHelper::RealCurrencyPurchase(GetPlayerProduct(player.CardType), std::to_string(player.ID),
                                          WhileAlive(*this, [&widget, &player] {
                                              TakeParkedGoods();
                                              widget.Show(player, true);
                                          }));
}

void RentPlayerView::OnClickBack()
{
    GetStateMachine()->SwitchState<PlayerManagementView>();
}
