#include "modes/auction/AuctionLeague.h"
#include "modes/tournaments/Tournaments.h"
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

const ModeEntry s_Auction({ .card = "Auction", .open = &OpenAuction });
}
