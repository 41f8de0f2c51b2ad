#include "modes/auction/AuctionLeague.h"
#include "modes/tournaments/TournamentStory.h"
#include "modes/tournaments/Tournaments.h"
#include "ui/popup/PopupBuilder.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"

// The auction's card on the home screen. Once the squads are made, it leads to the league that they play.
namespace
{
void OpenAuction(Orvel::UI::StateMachine&)
{
    AuctionLeague& league = AuctionLeague::Instance();
    if (league.GetIsFinished() && !league.Begin())
        return;
    Tournaments::Instance().setTournamentType(AuctionLeague::Type);
    GameManager::Instance()->LoadLevelAsync(league.GetHasSquads() ? Defines::SceneID::UI_TOURNAMENT_MENU
                                                                  : Defines::SceneID::AUCTION_SCENE);
}

// A new league needs new squads.
void AskForNewAuction()
{
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("RESTART")
        .SetDescription("ALL PLAYERS GO BACK, AND THE AUCTION STARTS AGAIN.")
        .SetButton("YES",
                   [] {
                       if (AuctionLeague::Instance().Begin())
                           GameManager::Instance()->LoadLevelAsync(Defines::SceneID::AUCTION_SCENE);
                   })
        .SetButton("NO")
        .Show();
}

const TournamentStory s_AuctionLeague({ .types = { AuctionLeague::Type }, .onNewWanted = &AskForNewAuction });

const ModeEntry s_Auction({ .card = "Auction", .open = &OpenAuction });
}
