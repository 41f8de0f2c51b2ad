/*
 * Gathers the players for a co-op or two-against-two match and begins its set-up once the team of
 * each seated player is known. Open keeps the terms in s_Terms and picks the screen, and OnShow
 * clears what an earlier search left behind. The others' teams arrive in OnEvent and are kept by
 * user, and FindTeam looks them up next to the player's own. OnUpdate redraws the seats, keeps a
 * friends' room going and counts down to SetUpMatch, which sets m_HasLoaded and so stops further
 * updates and events.
 */
#include "online/four/TeamMatchUpView.h"

#include "core/defines/MatchSettings.h"
#include "core/events/Toasts.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/four/SeatCard.h"
#include "online/four/TeamRooms.h"
#include "online/session/MLManager.h"
#include "online/setup/OnlineSetup.h"
#include "online/tours/ToursData.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

using namespace MLEventCodes;
using Defines::MatchType;
using Protocol::Table;

REFLECT(TeamMatchUpView)
{
    Base<MatchUpScreen>();
    FIELD(m_Seats);
    FIELD(m_TimerText);
}
REFLECT(CoopMatchUpRandomView)
{
    Base<TeamMatchUpView>();
    FIELD(m_MeritsText);
}
REFLECT(Mode2Pvs2PMatchUpView)
{
    Base<TeamMatchUpView>();
}

namespace
{
constexpr float SecondsToSeeAll   = 3;
constexpr float SecondsForFriends = 30;  // then others may take the free seats

constexpr int CoopOvers = 20, CoopPlayers = 2;  // for the search; one of two partners may choose another length later
constexpr int FourOvers = 5, FourPlayers = 4;
}

void TeamMatchUpView::Open(IUIStateMachine& menu, const SearchTerms& terms)
{
    const bool isCoop  = terms.type == MatchType::COOP;
    s_Terms            = terms;  // an invitation only has some of the terms
    s_Terms.overs      = isCoop ? CoopOvers : FourOvers;
    s_Terms.maxPlayers = isCoop ? CoopPlayers : FourPlayers;
    // OnMet compares this with the room's property, so co-op uses one fixed value whatever the
    // caller passed.
    s_Terms.rank       = isCoop ? 0 : terms.rank;
    ToursData::Instance().EndTour();
    if (isCoop)
        menu.SwitchState<CoopMatchUpRandomView>();
    else
        menu.SwitchState<Mode2Pvs2PMatchUpView>();
}

void TeamMatchUpView::OnShow()
{
    // A team left from an earlier search would count as known if the same user came back with
    // another one.
    m_Teams.clear();
    m_ShownPlayers   = 0;
    m_SecondsToSetUp = -1;
    m_SecondsAlone   = 0;
    backBtn.Get()->GetGameObject().SetActive(true);
    ShowInvitation(s_Terms.opensRoom);
    MatchUpScreen::OnShow();
    // ShowSeats dereferences m_OwnTeam, so it has to wait until there is one.
    if (m_OwnTeam)
        ShowSeats();
}

void TeamMatchUpView::Leave(std::string_view message)
{
    Toasts::Raise(message);
    GetStateMachine()->OnClickBack();
}

const SharedTeam* TeamMatchUpView::FindTeam(const SeatedPlayer& player) const
{
    // The player's own team isn't in m_Teams, which holds only what others have sent. Null means
    // that this player's team hasn't arrived yet.
    if (player.user == MLManager::Instance().GetSeats().GetOwnUser())
        return &*m_OwnTeam;
    const auto found = m_Teams.find(player.user);
    return found == m_Teams.end() ? nullptr : &found->second;
}

bool TeamMatchUpView::GetHasAllTeams() const
{
    const std::vector<SeatedPlayer>& players = MLManager::Instance().GetSeats().GetPlayers();
    // all_of is true for an empty list, so without the first check the countdown would start
    // before anybody has a seat.
    return !players.empty() && std::ranges::all_of(players, [this](const SeatedPlayer& player) { return FindTeam(player); });
}

void TeamMatchUpView::ShowSeats()
{
    MLManager&        session  = MLManager::Instance();
    const RoomClient& client   = session.GetClient();
    const bool        isSeated = !session.GetSeats().GetPlayers().empty();
    // During the search, the sides as they will be: friends should know who plays with whom.
    const MatchSeats  seats = !isSeated && client.GetState() == RoomClient::State::InRoom
                                  ? MatchSeats(client.GetRoom(), s_Terms.type, client.GetUser())
                                  : session.GetSeats();

    // All cards are emptied first, so that a player who has left the room disappears from his
    // seat.
    for (const Handle<SeatCard>& card : m_Seats)
        card.Get()->ShowEmpty();
    const auto show = [this](std::size_t place, const std::string& name, const SharedTeam* team) {
        if (place >= m_Seats.size())
            return;
        m_Seats[place].Get()->ShowPlayer(name);
        if (team)
            m_Seats[place].Get()->ShowTeam(*team);
    };
    show(0, m_OwnTeam->name, &*m_OwnTeam);
    // Place 0 is the player's own. With two against two, the partner gets 1 and the opponents get
    // 2 and 3, in the order of the seats.
    std::size_t partner = 1, opponent = 2;
    for (const SeatedPlayer& player : seats.GetPlayers())
        if (player.user != seats.GetOwnUser())
            show(seats.GetIsOnOwnSide(player.user) ? partner++ : opponent++, player.name, FindTeam(player));
}

void TeamMatchUpView::ShowTime()
{
    const MatchSearch& search = MLManager::Instance().GetSearch();
    // Rounded up, so 12.3 seconds show as 13, and 0 appears only when no time is left. Without a
    // search the text is empty.
    SetWords(m_TimerText, search.GetIsSearching() ? fmt::format("{:.0f}", std::ceil(search.GetSecondsLeft())) : "");
}

std::string_view TeamMatchUpView::DescribeSearch(RankBasedMatchmakingState step) const
{
    using enum RankBasedMatchmakingState;
    switch (step)
    {
    case FINDING: return "FINDING MATCH";
    case WAITING:
        // A co-op player without a friend waits for a stranger, so for him this step reads the
        // same as the search itself.
        if (s_Terms.type == MatchType::COOP && !GetIsWithFriend())
            return "FINDING MATCH";
        // Only the room's owner knows when others are let in.
        return !s_Terms.opensRoom || m_SecondsAlone >= SecondsForFriends ? "WAITING FOR PLAYERS TO JOIN..."
               : s_Terms.type == MatchType::COOP                         ? "WAITING FOR YOUR PARTNER..."
                                                                         : "WAITING FOR YOUR FRIENDS...";
    case CANCELED: return "CANCELING...";
    case MATCHED: return "MATCH FOUND";
    default: return "";
    }
}

void TeamMatchUpView::OnUpdate()
{
    ShowTime();
    if (m_HasLoaded)
        return;
    MLManager& session = MLManager::Instance();
    if (session.GetSearch().GetIsSearching())
    {
        const RoomClient& client  = session.GetClient();
        const std::size_t players = client.GetState() == RoomClient::State::InRoom ? client.GetRoom().players.size() : 0;
        // The seats are redrawn only when the number of players changes, for example from 1 to 2.
        // The number is kept because DescribeEnd needs it after the search.
        if (players != std::exchange(m_ShownPlayers, players))
            ShowSeats();
    }
    TakeOverRoom();
    LetOthersIn();
    // The countdown below moves only in frames in which all teams are known.
    if (!GetHasAllTeams())
        return WaitForAnswers();
    // A value below 0 starts the countdown at 3 seconds. It ends at or below 0 again, and only
    // m_HasLoaded, set in SetUpMatch, keeps the next frame from starting it anew.
    if (m_SecondsToSetUp < 0)
        m_SecondsToSetUp = SecondsToSeeAll;
    m_SecondsToSetUp -= Clock::Get().GetUnscaledFrameSeconds();
    if (m_SecondsToSetUp <= 0)
        SetUpMatch();
}

// The friend who opened the room has left. Without a host, nobody would be let in, and the others would wait in vain.
void TeamMatchUpView::TakeOverRoom()
{
    MLManager& session = MLManager::Instance();
    if (s_Terms.opensRoom || !GetIsWithFriend() || !session.GetSearch().GetIsSearching() || !session.GetClient().GetIsMaster())
        return;
    // From now on LetOthersIn and DescribeSearch treat this player as the room's owner. It also
    // makes the check above fail from the next frame on, so the takeover happens once.
    s_Terms.opensRoom = true;
    ShowInvitation(true);
    SetStatus(DescribeSearch(RankBasedMatchmakingState::WAITING));
}

// If invited friends are missing for too long, other players may take the free seats.
void TeamMatchUpView::LetOthersIn()
{
    MLManager& session = MLManager::Instance();
    // The time runs only with at least two players in the room, so an owner who is still alone
    // keeps it closed. If the room falls below two again, the count stops but isn't reset.
    if (!s_Terms.opensRoom || s_Terms.type != MatchType::_2PVS2P || session.GetClient().GetRoom().players.size() < 2 ||
        !session.GetSearch().GetIsSearching())
        return;
    const float before = std::exchange(m_SecondsAlone, m_SecondsAlone + session.GetRealSeconds());
    // Comparing the time before and after this frame makes the condition true in a single frame,
    // such as 29.99 before and 30.01 after. The room is therefore opened to others just once.
    if (before < SecondsForFriends && m_SecondsAlone >= SecondsForFriends)
    {
        session.GetClient().SetRoomAccess(true, true);
        SetStatus(DescribeSearch(RankBasedMatchmakingState::WAITING));
    }
}

void TeamMatchUpView::SetUpMatch()
{
    const MatchSeats&  seats  = MLManager::Instance().GetSeats();
    const bool         isCoop = s_Terms.type == MatchType::COOP;
    OnlineSetup::Teams own, opponents;
    // FindTeam can be dereferenced here because OnUpdate calls this method only after
    // GetHasAllTeams was true.
    for (const SeatedPlayer& player : seats.GetPlayers())
        if (!isCoop)  // co-op partners play with a team from the tables
            (seats.GetIsOnOwnSide(player.user) ? own : opponents).push_back(*FindTeam(player));
    OnlineTerms terms{ .overs = s_Terms.overs };
    // Co-op gets a difficulty, and the other mode gets the stadium of its room: 4 for RoomEden, or
    // 0, that of the first room, if the rank matches none.
    if (isCoop)
        terms.difficulty = static_cast<int>(GameDifficulty::MEDIUM);
    else
        terms.stadium = GetTeamRoom(static_cast<UserRoomType2Pvs2P>(s_Terms.rank)).stadium;
    // Set before the set-up begins, so that neither the next frame nor a late event acts on this
    // screen again.
    m_HasLoaded = true;
    OnlineSetup::Begin({ .type = s_Terms.type, .terms = terms, .isMaster = seats.GetOwnSide() == UserTeam::TeamA }, own,
                       opponents);
}

std::string_view TeamMatchUpView::DescribeEnd(bool isWanted) const
{
    if (isWanted)
        return m_IsCancelled ? "MATCHMAKING CANCELLED" : "HOST CANCELLED THE CHALLENGE";
    // The count includes the player himself: 1 is a room without a friend, and 0 means he never
    // got into one.
    const bool isAlone = m_ShownPlayers < 2;
    return !GetIsWithFriend() || !isAlone ? "FAILED TO FIND A SUITABLE MATCH, PLEASE TRY AGAIN LATER!"
           : s_Terms.opensRoom            ? "YOUR FRIEND HASN'T COME"
                                          : "UNABLE TO FIND YOUR FRIEND'S ROOM";
}

void CoopMatchUpRandomView::Prepare()
{
    SetWords(m_MeritsText, DescribeMerits());
}

void TeamMatchUpView::OnPlayerLeft()
{
    Leave("A PLAYER HAS LEFT");
}

void TeamMatchUpView::OnMet()
{
    // SetUpMatch takes the stadium from the player's own rank, so his rank has to match the
    // room's. The check comes first, so the base class's OnMet doesn't run for a player who
    // leaves.
    if (MLManager::Instance().GetClient().GetRoom().properties.Get<std::int32_t>(ROOM_PROP_CREATER_RANK) != s_Terms.rank)
        return Leave("YOUR FRIEND PLAYS IN ANOTHER ROOM");
    MatchUpScreen::OnMet();
    ShowSeats();
}

void TeamMatchUpView::OnEvent(const RoomEvent& event)
{
    const Table*        data   = std::get_if<Table>(&event.payload);
    const SeatedPlayer* sender = MLManager::Instance().FindSender(event);
    if (!data || !sender || m_HasLoaded)
        return;
    // Only the first team of each user counts; a repeated one is ignored.
    if (event.code == kRankedSharedDataSync && !FindTeam(*sender))
    {
        const std::optional<SharedTeam> team = ReadTeam(*data);
        // A team that can't be read or has nobody in its eleven ends the match-up here, before it
        // reaches a card or the set-up.
        if (!team || team->eleven.empty())
            return Leave("A PLAYER'S TEAM CAN'T PLAY HERE");
        m_Teams[sender->user] = *team;
        ShowSeats();
    }
}
