/*
 * Fills the pause screen with the figures of the user's team, read anew from the book each time it
 * is shown. OnUpdate lets the Start button close the screen through OnClickBack, as long as the
 * resume button is in sight. Restart and exit are handed to AuctionController.
 */
#include "modes/auctionhall/AuctionPauseView.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/Control.h"
#include "engine/ui/Text.h"
#include "modes/auctionhall/AuctionController.h"
#include "modes/auctionhall/AuctionRow.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"

using enum AuctionManager::Player_Category;

REFLECT(AuctionPauseView)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_TeamSign);
    FIELD(m_Counts);
    FIELD(m_OverseasCounts);
    FIELD(m_RTMCountText);
    FIELD(m_WalletBalanceText);
    FIELD(m_ResumeButton);
    METHOD(OnRestart);
    METHOD(OnExit);
}

void AuctionPauseView::OnShow()
{
    // Each group belongs to the texts at the same index in m_Counts and m_OverseasCounts, so both
    // need at least as many texts as there are groups. Index 1 counts pace and spin bowlers
    // together, and the last group names all five categories to get the total.
    static const std::vector<std::vector<AuctionManager::Player_Category>> Groups{
        { BATSMAN },
        { PACE_BOWLER, SPIN_BOWLER },
        { ALL_ROUNDER },
        { WICKET_KEEPER },
        { BATSMAN, PACE_BOWLER, SPIN_BOWLER, ALL_ROUNDER, WICKET_KEEPER },
    };
    const AuctionBook& book = AuctionController::Instance()->GetBook();
    const int          user = book.GetUserTeam();
    m_TeamSign.Get()->Show(user);
    for (std::size_t i = 0; i < Groups.size(); ++i)
    {
        SetWords(m_Counts[i], std::to_string(book.GetCount(user, Groups[i], false)));
        SetWords(m_OverseasCounts[i], std::to_string(book.GetCount(user, Groups[i], true)));
    }
    SetWords(m_RTMCountText, std::to_string(book.getTeamData(user)->rtmsAvailable));
    SetWords(m_WalletBalanceText, GetPriceText(book.getWalletBalance(user)));
}

// The same button as for pausing. Not while a question lies above the menu.
void AuctionPauseView::OnUpdate()
{
    if (Input::Get().GetWentDown(PadButton::Start) && m_ResumeButton.Get()->GetIsInSight())
        OnClickBack();
}

void AuctionPauseView::OnRestart()
{
    AuctionController::Instance()->AskForRestart();
}

void AuctionPauseView::OnExit()
{
    AuctionController::Instance()->AskForExit();
}
