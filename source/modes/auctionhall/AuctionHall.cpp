/*
 * Runs the people, cameras and big screen of the hall from the state of the auction. Each frame
 * OnFrame reads who is acting, from the floor's intro team or else from AuctionRoom, and turns the
 * act into the name of a mark on a timeline. When the team, the mark or the act's clock shows a
 * change, Film sends one director to that mark with its cameras on, and the others to Idle with
 * theirs off. The stage's director serves the auctioneer; a table's director serves the team at
 * the same index in the book's list.
 */
#include "modes/auctionhall/AuctionHall.h"

#include "data/tables/Countries.h"
#include "engine/Random.h"
#include "engine/animation/Director.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "match/cast/PlayerPortrait.h"
#include "modes/auctionhall/AuctionController.h"
#include "modes/auctionhall/AuctionRow.h"
#include "presentation/scoreboard/TeamSign.h"
#include "ui/SceneParts.h"

#include <utility>

REFLECT(AuctionHall)
{
    FIELD(m_Stage);
    FIELD(m_Tables);
    FIELD(m_Banners);
    FIELD(m_ScreenTitle);
    FIELD(m_ScreenPlayer);
    FIELD(m_ScreenFace);
    FIELD(m_ScreenName);
    FIELD(m_ScreenPrice);
}

namespace
{
constexpr float IdleSeconds = 9;  // how long both timelines idle before their first act

std::string GetMark(AuctionRoom::Auctioneer act)
{
    using enum AuctionRoom::Auctioneer;
    switch (act)
    {
    case Idle: return "Idle";
    case Intro: return "Intro";
    case Announce: return "Announce";
    // Both outcomes share one mark, so the mark alone doesn't tell them apart.
    case Sold:
    case Unsold: return "Sold";
    case Bid: return "Bid";
    case Rtm: return "Rtm";
    case RtmAccept: return "RtmAccept";
    case RtmCancel: return "RtmCancel";
    }
    return {};
}

std::string GetMark(AuctionRoom::Bidder act)
{
    using enum AuctionRoom::Bidder;
    switch (act)
    {
    case Idle: return "Idle";
    case Bid: return "Bid";
    case SoldWin: return "SoldWin";
    case Unsold: return "Unsold";
    case Decides: return "Decides";
    case Rtm: return "Rtm";
    case RtmReject: return "RtmReject";
    }
    return {};
}
}

// Binds each track to the child whose path equals the track's name. A role without such a child
// stays unbound, so the children in the scene must keep the names of the tracks.
void AuctionHall::OnStart()
{
    // The people of the hall are children of each director, with the names of their roles.
    for (Director* director : GetGameObject().GetAllBelow<Director>())
        for (const std::string& role : director->GetTrackNames())
            if (GameObject* person = director->GetGameObject().FindPath(role))
                director->Bind(role, person);
}

// Pairs places with teams by index, for the tables and again for the banners. Surplus places or
// teams are left out.
void AuctionHall::NameTables(const std::vector<int>& teams)
{
    for (const auto& places : { m_Tables, m_Banners })
        for (std::size_t i = 0; i < places.size() && i < teams.size(); ++i)
            for (TeamSign* sign : places[i].Get()->GetAllBelow<TeamSign>())
                sign->Show(teams[i]);
    // The signs are written once, while OnFrame looks up the table of a team in the book's list
    // each time. The order of that list must therefore stay the same during the auction.
    m_AreTablesNamed = true;
}

void AuctionHall::OnFrame()
{
    if (!AuctionController::Instance()->GetHasFloor())
        return;
    const AuctionFloor& floor = AuctionController::Instance()->GetFloor();
    const AuctionRoom&  room  = floor.GetRoom();
    if (!m_AreTablesNamed)
        NameTables(floor.GetBook().GetTeams());
    ShowOnScreen(floor);

    // In the intro the cameras show one table after the other, without an act of AuctionRoom.
    const int         team    = floor.GetIntroTeam() != -1 ? floor.GetIntroTeam() : room.GetActingTeam();
    const std::string mark    = floor.GetIntroTeam() != -1 ? "Announce"
                                : team != -1               ? GetMark(room.GetBidder(team))
                                                           : GetMark(room.GetAuctioneer());
    const float       seconds = team != -1 ? room.GetBidderAct().seconds : room.GetAuctioneerAct().seconds;
    // The clock of an act runs up, so a smaller value than in the last frame means a new act: 2.5
    // followed by 0.1 gives true. This catches a team that bids twice in a row, where team and
    // mark stay equal.
    const bool        isAgain = seconds < std::exchange(m_ActSeconds, seconds);

    const std::vector<int>& teams    = floor.GetBook().GetTeams();
    const auto              table    = std::ranges::find(teams, team) - teams.begin();
    // The auctioneer, and a team beyond the last table, are filmed by the stage. With 8 tables,
    // the team at index 8 has none and falls back to it.
    Director*               director = team == -1 || table >= std::ssize(m_Tables)
                                           ? m_Stage.Get()
                                           : m_Tables[static_cast<std::size_t>(table)].Get()->Get<Director>();
    if (std::exchange(m_Filmed, team) != team || std::exchange(m_Mark, mark) != mark || isAgain)
        Film(director, mark);
    // People without an act repeat their idle part, before the timeline reaches the first act.
    else if (mark == "Idle" && director->GetSeconds() > IdleSeconds)
        director->JumpTo("Idle");
}

// The big screen behind the rostrum, as the people in the hall see it.
void AuctionHall::ShowOnScreen(const AuctionFloor& floor)
{
    const int player = floor.GetPlayer(), price = floor.GetBook().GetCurrentBid();
    if (player == m_ShownPlayer && price == m_ShownPrice)
        return;
    // m_ShownPlayer keeps its old value until the exchange below, which tells a new player from a
    // mere new bid. If the price goes from 100 to 120 for the same player, the method returns
    // there and leaves face and name alone.
    m_ShownPrice = price;
    SetShown(m_ScreenTitle, player == -1);
    SetShown(m_ScreenPlayer, player != -1);
    SetWords(m_ScreenPrice, GetPriceText(price));
    if (std::exchange(m_ShownPlayer, player) == player || player == -1)
        return;
    // The record is looked up only here, after the return for -1, which stands for no player.
    const AuctionManager::PlayerInAuction& shown = *floor.GetBook().GetPlayer(player);
    m_ScreenFace.Get()->Show(shown,
                             shown.RTM_TeamID != -1 ? shown.RTM_TeamID : Countries::Instance().GetTeam(shown.Nationality));
    m_ScreenName.Get()->SetPlainText(shown.Name);
}

// Draws one of the timeline's takes each time, because 220 players come under the hammer.
void AuctionHall::Film(Director* filmed, const std::string& mark)
{
    // A director without a timeline gets no take, but is still sent to its mark below.
    if (const std::shared_ptr<Timeline>& timeline = filmed->GetTimeline())
        filmed->SetTake(Random::Other().Int(0, timeline->GetTakeCount()));
    // Every director of the hall is visited, not just the new one, so that the one that filmed
    // before stops filming and its people go back to Idle.
    const auto direct = [&](Director& director) {
        director.SetFilms(&director == filmed);
        director.JumpTo(&director == filmed ? mark : "Idle");
        director.Play();
    };
    direct(*m_Stage.Get());
    for (const Handle<GameObject>& table : m_Tables)
        direct(*table.Get()->Get<Director>());
}
