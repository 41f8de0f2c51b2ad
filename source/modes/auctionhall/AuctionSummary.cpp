/*
 * Shows the figures of the teams side by side, one row for each. OnShow pairs rows and teams by
 * index in the order of the book, and each AuctionTeamRow then writes the data of its team into
 * its texts.
 */
#include "modes/auctionhall/AuctionSummary.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "modes/auctionhall/AuctionController.h"
#include "modes/auctionhall/AuctionRow.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"

REFLECT(AuctionTeamRow)
{
    FIELD(m_Sign);
    FIELD(m_FundsRemainingText);
    FIELD(m_OverseasPlayerText);
    FIELD(m_TotalPlayersText);
    FIELD(m_RTMremainingText);
}

REFLECT(AuctionSummary)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_Rows);
}

void AuctionTeamRow::Show(const AuctionBook& book, int team)
{
    const AuctionManager::Auction_TeamData& data = *book.getTeamData(team);
    m_Sign.Get()->Show(team);
    // Written without GetPriceText, so an empty purse reads "0L" and not "-".
    SetWords(m_FundsRemainingText, std::to_string(data.moneyInPurse) + "L");
    SetWords(m_OverseasPlayerText, std::to_string(data.overseasPlayers));
    SetWords(m_TotalPlayersText, std::to_string(data.totalPlayersBaught));
    SetWords(m_RTMremainingText, std::to_string(data.rtmsAvailable));
}

void AuctionSummary::OnShow()
{
    const AuctionBook& book = AuctionController::Instance()->GetBook();
    for (std::size_t i = 0; i < m_Rows.size(); ++i)
    {
        // Rows without a team are hidden: with 10 rows and 8 teams, the rows at index 8 and 9
        // disappear.
        SetShown(m_Rows[i], i < book.GetTeams().size());
        if (i < book.GetTeams().size())
            m_Rows[i].Get()->Get<AuctionTeamRow>()->Show(book, book.GetTeams()[i]);
    }
}
