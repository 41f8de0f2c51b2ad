/*
 * Lets the player pick a lobby and then a full room, joins that room as a spectator and starts the
 * match scene from the data that a seated player sends. Two flags hold the progress: m_IsJoining
 * is set by Watch, m_HasEntered once the data could be read. A timer in OnUpdate lists the lobbies
 * before joining and repeats the request for the match afterwards, while the answers arrive
 * through the events subscribed in OnShow. A failed attempt ends in Leave, which goes back to the
 * hub.
 */
#include "online/spectate/SpectateAdmin.h"

#include "core/events/Toasts.h"
#include "core/util/Terms.h"
#include "engine/WhileAlive.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "online/match/MatchSnapshot.h"
#include "online/match/OnlineMatchStart.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "online/session/OnlineScreens.h"
#include "ui/SceneParts.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

using Orvel::UI::PopupBuilder;

REFLECT(SpectateAdmin)
{
    Base<Orvel::UI::AnimatableState>();
    FIELD(m_LobbyTemplate);
    FIELD(m_RoomTemplate);
    FIELD(m_Playing);
    FIELD(m_NoMatches);
    FIELD(m_NoneBegun);
}

namespace
{
constexpr float SecondsBetweenRefreshs = 5;

struct LobbyTitle
{
    std::string_view lobby, title;
};
// Compared with the whole name of the lobby. GetTitle falls back to "Unranked" for a name that
// isn't listed.
constexpr LobbyTitle Titles[]{
    { "Ranked", "Ranked" },
    { "Ranked_UT_PT", "Dream and pro" },
    { "Ranked_PL", "Premier league" },
    { "PREMIUM_FRIENDLY", "Friendlies" },
    { "WORLDCUP_EVENT", "Contest" },
    { "COOP", "Co-op" },
    { "2PVS2P", "Two on two" },
};

// A title for players, because the lobby's name is meant for the server. Friendlies and unranked matches have a lobby for each
// length, such as FRIENDLY_5.
std::string GetTitle(const std::string& lobby)
{
    // Without an underscore, find returns npos, and npos + 1 wraps to 0, so substr gives the whole
    // name instead of throwing. FRIENDLY_5 gives "5" and the title "5-over friendlies".
    // PREMIUM_FRIENDLY doesn't start with FRIENDLY_ and so reaches the table.
    const std::string overs = lobby.substr(lobby.find('_') + 1);
    if (lobby.starts_with("FRIENDLY_"))
        return overs + "-over friendlies";
    if (lobby.starts_with("Unranked_"))
        return overs + "-over unranked";
    const auto* found = std::ranges::find(Titles, lobby, &LobbyTitle::lobby);
    return std::string(found == std::end(Titles) ? "Unranked" : found->title);
}
}

void SpectateAdmin::OnInitialize()
{
    SetShown(m_LobbyTemplate, false);
    SetShown(m_RoomTemplate, false);
}

void SpectateAdmin::OnShow()
{
    MLManager& session = MLManager::Instance();
    session.GetClient().onLobbies.Add(this, &SpectateAdmin::OnLobbyStatisticsUpdate);
    session.GetClient().onRooms.Add(this, &SpectateAdmin::OnRoomListUpdate);
    session.GetEvents().onEvent.Add(this, &SpectateAdmin::OnEvent);
    session.onMLEvent.Add(this, &SpectateAdmin::OnMLEvent);
    session.EstablishConnection();
    m_Lobby.clear();
    // With 0 the next OnUpdate acts at once instead of after five seconds.
    m_SecondsToRefresh = 0;
    m_IsJoining = m_HasEntered = false;
    // Empty lists hide the entries left from an earlier visit and show the notice that there are
    // no matches until the server answers.
    OnLobbyStatisticsUpdate({});
    OnRoomListUpdate({});
}

void SpectateAdmin::OnHide()
{
    MLManager& session = MLManager::Instance();
    session.GetClient().onLobbies.RemoveAll(this);
    session.GetClient().onRooms.RemoveAll(this);
    session.GetEvents().onEvent.RemoveAll(this);
    session.onMLEvent.RemoveAll(this);
    session.GetClient().WatchLobby("");
    // An attempt that was broken off is disconnected here. Once m_HasEntered is set the connection
    // stays, because the match scene goes on using the session.
    if (m_IsJoining && !m_HasEntered)
        session.Disconnect();
}

void SpectateAdmin::OnUpdate()
{
    MLManager& session = MLManager::Instance();
    // Unscaled time keeps the interval at five real seconds whatever the speed of the game. Code
    // elsewhere sets the field to 0 to get a refresh on the next frame.
    if ((m_SecondsToRefresh -= Clock::Get().GetUnscaledFrameSeconds()) > 0)
        return;
    m_SecondsToRefresh = SecondsBetweenRefreshs;
    if (!m_IsJoining)
        session.GetClient().ListLobbies();
    else if (!m_HasEntered && session.GetIsWatchedMatchOver())
        Leave("THE MATCH IS OVER");  // nobody is left to answer
    else if (!m_HasEntered && session.GetClient().GetState() == RoomClient::State::InRoom)
    {
        // The request is repeated: the players answer before a ball, and may not have started yet.
        if (++m_Requests == 2)
            ShowProgress("LIVE COVERAGE BEGINS WITH THE NEXT BALL");
        // The first request goes out as soon as the room is joined, the second five seconds later,
        // and only the second changes the popup. Watch sets the count back to 0 for each match.
        session.AskForMatch();
    }
}

Text& SpectateAdmin::ShowEntry(Entries& entries, const Handle<GameObject>& sample, const std::string& name,
                               std::function<void()> onTouch)
{
    // A new name gets an empty handle from operator[], so the entry is cloned on first use and
    // found again later. `onTouch` is attached only to a new clone and dropped otherwise, so a
    // handler may depend on the name but not on data that changes between updates.
    Handle<GameObject>& entry = entries[name];
    if (!entry)
    {
        entry = &sample.Get()->Clone(sample.Get()->GetParent());
        entry.Get()->Get<Button>()->onClick.Add(*this, std::move(onTouch));
    }
    entry.Get()->SetActive(true);
    return *entry.Get()->GetBelow<Text>(true);  // also while the lists are hidden because there are no matches
}

void SpectateAdmin::OnLobbyStatisticsUpdate(const std::map<std::string, int>& lobbies)
{
    // Entries are hidden and not destroyed, so a lobby that comes back gets its old button again.
    for (const auto& [name, entry] : m_Lobbies)
        SetShown(entry, lobbies.contains(name));
    for (const auto& [name, count] : lobbies)
        if (!name.empty())
            ShowEntry(m_Lobbies, m_LobbyTemplate, name, [this, name] {
                ChooseLobby(name);
            }).SetText(fmt::format("{}-{} Matches", GetTitle(name), count));
    SetShown(m_Playing, !lobbies.empty());
    SetShown(m_NoMatches, lobbies.empty());
    // The chosen lobby can disappear from the statistics. The first one in the order of names then
    // takes its place, since std::map is sorted.
    if (!lobbies.contains(m_Lobby) && !lobbies.empty())
        ChooseLobby(lobbies.begin()->first);
}

void SpectateAdmin::ChooseLobby(const std::string& name)
{
    m_Lobby = name;
    // Clears the rooms of the previous lobby at once, so they can't be tapped while the new list
    // is on its way.
    OnRoomListUpdate({});
    MLManager::Instance().GetClient().WatchLobby(name);
}

void SpectateAdmin::OnRoomListUpdate(const std::vector<ListedRoom>& rooms)
{
    // ShowEntry shows the rooms that still qualify again, so those that have closed or are no
    // longer full stay hidden.
    for (const auto& [name, entry] : m_Rooms)
        SetShown(entry, false);
    bool hasBegun = false;
    for (const ListedRoom& room : rooms)
        // A player who still waits for an opponent has no match to watch. The names of rooms are meant for the server.
        if (room.players >= room.maxPlayers)
        {
            hasBegun = true;
            // The doubled braces come out of fmt::format as a single pair, which keeps the place
            // for the names: with 5 overs the first step gives "{}: 5 overs", and WithName then
            // fills in the players. They are added last, so braces in a name are not read as part
            // of this format.
            ShowEntry(m_Rooms, m_RoomTemplate, room.name, [this, name = room.name] { Watch(name); })
                .SetPlainText(WithName(
                    fmt::format("{{}}: {} overs", room.properties.Get<std::string>(MLEventCodes::ROOM_PROP_OVERS, "2")),
                    room.properties.Get<std::string>(MLEventCodes::ROOM_PROP_NAMES, "Match in progress")));
        }
    SetShown(m_NoneBegun, !hasBegun);
}

void SpectateAdmin::Watch(const std::string& room)
{
    // From here on OnUpdate stops listing lobbies, and OnMLEvent and OnEvent begin to react.
    m_IsJoining = true;
    m_Requests  = 0;
    ShowProgress("JOINING MATCH...");
    MLManager::Instance().SpectateRoom(room);
}

// Each stage of joining replaces the popup and gives it the Exit button again, so the player can
// leave at any stage.
void SpectateAdmin::ShowProgress(std::string_view words)
{
    PopupBuilder::Reset()
        .SetTitle("SPECTATE")
        .SetDescription(words)
        .SetButton("Exit", WhileAlive(*this, [this] { Leave("YOU HAVE LEFT THE MATCH"); }))
        .Show();
}

void SpectateAdmin::OnMLEvent(const MLEventData& news)
{
    if (!m_IsJoining || m_HasEntered)
        return;
    if (news.Parameters.contains(MLManagerEvents::kPlayerJoinedTheRoom))
    {
        // Lets OnUpdate ask for the match on the next frame instead of after the rest of the
        // interval.
        m_SecondsToRefresh = 0;
        ShowProgress("FETCHING MATCH INFORMATION");
    }
    else if (const auto failure = news.Parameters.find(MLManagerEvents::kReJoinRoomOpFailed); failure != news.Parameters.end())
        Leave(failure->second.empty() ? "THE MATCH IS OVER" : failure->second);
    else if (news.Parameters.contains(MLManagerEvents::kMasterServerAuthFailed) ||
             news.Parameters.contains(MLManagerEvents::kConnectionMaxAttemptsFailure))
        Leave(MLManager::Instance().GetIsElsewhere() ? "YOU'RE ONLINE ON ANOTHER DEVICE." : "COULD NOT REACH THE SERVER");
}

void SpectateAdmin::OnEvent(const RoomEvent& event)
{
    MLManager&             session = MLManager::Instance();
    const Protocol::Table* data    = std::get_if<Protocol::Table>(&event.payload);
    const SeatedPlayer*    sender  = session.FindSender(event);
    if (!m_IsJoining || m_HasEntered || event.code != MLEventCodes::KSpecMatchData || !data || !sender)
        return;
    if (data->GetEntries().empty())
        return;  // a player whose game was closed also asks for the match
    // The second argument is true if the sender doesn't sit on the own side, so an answer from a
    // player of either team can be used.
    const MLUserData                 match    = ReadSession(*data, !session.GetSeats().GetIsOnOwnSide(sender->user));
    const std::optional<SharedTeam>  own      = ReadTeam(MLUserData::Read(match.userDataModel));
    const std::optional<SharedTeam>  opponent = ReadTeam(MLUserData::Read(match.opponentDataModel));
    const std::optional<OnlineTerms> terms    = ReadTerms(MLUserData::Read(match.matchSettings));
    // Both teams and the terms are dereferenced below, so a single unreadable part ends the
    // attempt before anything is prepared.
    if (!own || !opponent || !terms)
        return Leave("THIS MATCH CAN'T BE SHOWN HERE");
    // Set before the scene loads: further answers to the repeated request are then ignored, and
    // OnHide keeps the connection.
    m_HasEntered = true;
    PopupBuilder::Reset().Hide();
    PrepareOnlineMatch(session.GetMatchType(), *own, *opponent, *terms, match.isMaster, true);
    GameManager::Instance()->LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}

// The flags stay as they are, because OnHide reads them to decide whether to disconnect. OnShow
// resets them for the next visit.
void SpectateAdmin::Leave(std::string_view message)
{
    PopupBuilder::Reset().Hide();
    Toasts::Raise(message);
    OnlineScreens::OpenHub(*GetStateMachine());
}
