/*
 * Shows the players of the current pool and the buttons that fit the stage of the auction. Refresh
 * draws everything and remembers the stage and the size of the pool; OnUpdate calls it again when
 * either has changed. From here the user can go on with PoolNext, ask to skip the pool, or go back
 * if the stage allows it.
 */
#include "modes/auctionhall/PlayerList.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "modes/auctionhall/AuctionController.h"
#include "modes/auctionhall/AuctionHUD.h"
#include "modes/auctionhall/AuctionRow.h"
#include "ui/SceneParts.h"
#include "user/manager/GameManager.h"

REFLECT(PlayerList)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_PoolNameText);
    FIELD(m_PlayerSample);
    FIELD(m_SkipPoolButton);
    FIELD(m_NextButton);
    FIELD(m_LoadingPanel);
    METHOD(PoolNext);
    METHOD(OnSkipPool);
}

void PlayerList::OnShow()
{
    Refresh();
}

// While a pool is skipped, the list gets shorter player by player.
void PlayerList::OnUpdate()
{
    const AuctionFloor& floor = AuctionController::Instance()->GetFloor();
    // Comparing these two values saves filling all rows again in each frame.
    if (std::pair(floor.GetStage(), floor.GetPool().size()) != std::pair(m_ShownStage, m_ShownCount))
        Refresh();
}

void PlayerList::Refresh()
{
    const AuctionFloor& floor     = AuctionController::Instance()->GetFloor();
    const AuctionBook&  book      = floor.GetBook();
    const bool          isWaiting = floor.GetStage() == AuctionFloor::Stage::PoolList;
    m_ShownStage                  = floor.GetStage();
    m_ShownCount                  = floor.GetPool().size();
    SetWords(m_PoolNameText, book.getPoolName());
    ShowAuctionRows(*m_PlayerSample.Get(), book, book.GetPoolPlayers());
    // Also before the first player is called: nobody has to sit through him to skip the pool.
    SetShown(m_SkipPoolButton, floor.GetCanSkipPool());
    // Only at the stage PoolList does the auction wait for this button, and PoolNext checks the
    // same stage.
    SetShown(m_NextButton, isWaiting);
    const bool isSkipping = floor.GetStage() == AuctionFloor::Stage::SkippingPool;
    SetShown(m_LoadingPanel, isSkipping);
    // There is no way back while the auction waits for the next button or a pool is being skipped.
    backBtn.Get()->GetGameObject().SetActive(!isWaiting && !isSkipping);
}

void PlayerList::OnClickBack()
{
    // Asks the button itself, so the rule about going back is kept in Refresh alone. The check is
    // needed because OnClickBack can be called without the button.
    if (!backBtn.Get()->GetGameObject().GetIsActive())
        return GameManager::Instance()->showToastOnUiThread("GOING TO PREVIOUS SCREEN NOT ALLOWED", false);
    AnimatableState::OnClickBack();
}

void PlayerList::PoolNext()
{
    AuctionFloor& floor = AuctionController::Instance()->GetFloor();
    // At another stage a tap must not call a player, as the auction isn't waiting for it.
    if (floor.GetStage() != AuctionFloor::Stage::PoolList)
        return;
    // After a skipped pool the empty list stays, and then shows the next pool.
    if (!floor.GetPool().empty())
        GetStateMachine()->SwitchState<AuctionHUD>();
    // This runs for an empty pool, too. The screen then stays open, and OnUpdate redraws it once
    // the stage or the size of the pool changes.
    floor.announcePlayer();
}

void PlayerList::OnSkipPool()
{
    AuctionController::Instance()->AskForPoolSkip();
}
