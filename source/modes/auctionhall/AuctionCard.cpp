#include "modes/auction/AuctionLeague.h"
#include "modes/tournaments/FixtureTexts.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/TournamentStory.h"
#include "modes/tournaments/Tournaments.h"
#include "telemetry/AnalyticsEvent.h"
#include "ui/popup/PopupBuilder.h"
#include "user/home/ModeEntry.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

// The auction's card on the home screen. Once the squads are complete, it opens the league.
namespace
{
void OpenAuction(Orvel::UI::StateMachine&)
{
    AuctionLeague& league = AuctionLeague::Instance();
    // If the game was closed after the last match, the player first sees the champions and his prize.
    const bool     isNew = league.GetIsFinished() && Tournaments::Instance().Get(AuctionLeague::Type).duePrize.empty();
    if (isNew && !league.Begin())
        return;
    Tournaments::Instance().setTournamentType(AuctionLeague::Type);
    AnalyticsEvent::Instance().TournamentEnter(AuctionLeague::Type, !isNew);
    GameManager::Instance()->LoadLevelAsync(league.GetHasSquads() ? Defines::SceneID::UI_TOURNAMENT_MENU
                                                                  : Defines::SceneID::AUCTION_SCENE);
}

// Also during the auction itself
bool GetIsUnderWay()
{
    const TournamentProgressionData& record = Tournaments::Instance().Get(AuctionLeague::Type);
    return !AuctionLeague::Instance().GetIsFinished() && record.tournamentPrefs->userTeam >= 0;
}

std::string DescribeLeague()
{
    const TournamentProgressionData& record = Tournaments::Instance().Get(AuctionLeague::Type);
    if (!GetIsUnderWay())
        return "";
    return record.isStarted ? TournamentFactory::GetCardNote(record) : "Your auction goes on";
}

// A new league starts with a new auction.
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
        .SetSafeButton("NO")
        .Show();
}

// A player who is injured is missing in the squad, so the user is told.
void TellInjury()
{
    constexpr std::array InjuryReasons{ "MUSCLE PULL", "GROIN STRAIN", "ANKLE SPRAIN", "SHOULDER INJURY" };

    const auto hurt = AuctionLeague::Instance().TakeInjury();
    if (!hurt || !TournamentFactory::FindUserFixture(GetShownRun()))
        return;
    Orvel::UI::PopupBuilder::Reset()
        .SetTitle("INJURED")
        .SetDescription(fmt::format("{}\n{}\nMATCHES TO MISS: {}",
                                    AuctionLeague::Instance().GetBook()->GetPlayer(hurt->playerId)->Name,
                                    InjuryReasons[static_cast<std::size_t>(hurt->reason)], hurt->InjuredMatches),
                        true)
        .SetButton("OK")
        .Show();
}

const TournamentStory
    s_AuctionLeague({ .types = { AuctionLeague::Type }, .onHomeOpened = &TellInjury, .onNewWanted = &AskForNewAuction });

const ModeEntry s_Auction({ .card = "Auction", .open = &OpenAuction, .getNote = &DescribeLeague, .getRibbon = [] {
                               return std::string(GetIsUnderWay() ? "Resume" : "");
                           } });
}
