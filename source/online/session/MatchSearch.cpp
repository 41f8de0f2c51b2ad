#include "online/session/MatchSearch.h"

#include "online/wire/MLEventCodes.h"

#include <fmt/format.h>

using namespace MLEventCodes;
using Defines::MatchType;

namespace
{
constexpr float MAX_MATCHING_WAIT_TIME                = 60;
constexpr float RANKED_MODES_MAX_MATCHING_WAIT_TIME   = 100;
constexpr float UNRANKED_MAX_MATCHING_WAIT_TIME       = 120;
constexpr float LongestWaitForFour                    = 300;
constexpr float WaitForRoomTimeout                    = 30;   // seconds to wait for a friend's room
constexpr float LastTryForRoom                        = 2;    // seconds before that wait ends
constexpr float InviteExpiry                          = 120;  // seconds for the friend, as long as a link to the room is valid
constexpr int   RANKED_MODES_JOIN_RANDOM_ROOM_RETRIES = 7;
constexpr float RANKED_MODES_JOIN_RANDOM_DELAY        = 3;
constexpr float LongestAnswer                         = 5;
constexpr int   Endless                               = 1'000'000;

bool GetIsTeamKind(MatchType type)
{
    return type == MatchType::RANKED_ULTIMATE_TEAM || type == MatchType::RANKED_PREMIER_LEAGUE ||
           type == MatchType::RANKED_PRO_TEAM;
}

float GetLongestSearch(const SearchTerms& terms)
{
    if (!terms.room.empty())
        return terms.opensRoom ? InviteExpiry : WaitForRoomTimeout;
    if (terms.type == MatchType::MULTIPLAYER || terms.type == MatchType::WORLDCUP_EVENT)
        return UNRANKED_MAX_MATCHING_WAIT_TIME;
    if (terms.type == MatchType::_2PVS2P)
        return LongestWaitForFour;
    return GetIsTeamKind(terms.type) ? RANKED_MODES_MAX_MATCHING_WAIT_TIME : MAX_MATCHING_WAIT_TIME;
}
}

std::string_view DescribeOtherGame(Protocol::RoomError error)
{
    if (error == Protocol::RoomError::GameIsOlder)
        return "YOUR GAME IS OLDER THAN THEIRS. UPDATE IT TO JOIN";
    if (error == Protocol::RoomError::GameIsNewer)
        return "THEIR GAME IS OLDER THAN YOURS. ASK THEM TO UPDATE IT";
    return {};
}

std::string GetLobbyName(const SearchTerms& terms)
{
    using enum MatchType;
    switch (terms.type)
    {
    case MULTIPLAYER: return fmt::format("Unranked_{}", terms.overs);
    case RANKED_MULTIPLAYER: return "Ranked";
    case FRIENDLY: return fmt::format("FRIENDLY_{}", terms.overs);
    case FRIENDLY_PREMIUM: return "PREMIUM_FRIENDLY";
    case WORLDCUP_EVENT: return "WORLDCUP_EVENT";
    case COOP: return "COOP";
    case _2PVS2P: return "2PVS2P";
    case RANKED_ULTIMATE_TEAM:
    case RANKED_PRO_TEAM: return "Ranked_UT_PT";
    case RANKED_PREMIER_LEAGUE: return "Ranked_PL";
    default: return fmt::format("Default_{}", terms.overs);
    }
}

RoomOptions GetRoomOptions(const SearchTerms& terms)
{
    return { .lobby            = GetLobbyName(terms),
             .maxPlayers       = terms.maxPlayers,
             .isVisible        = terms.room.empty(),
             .properties       = { { ROOM_PROP_OVERS, std::to_string(terms.overs) },
                                   { ROOM_PROP_CREATER_RANK, terms.rank },
                                   { ROOM_PROP_ROOM_AVAILABLE, "true" },
                                   { ROOM_PROP_ROOM_ID, "" },
                                   { ROOM_PROP_MATCH_TYPE, static_cast<std::int32_t>(terms.type) },
                                   { ROOM_PROP_MATCH_ENDED, false } },
             .listedProperties = { ROOM_PROP_OVERS, ROOM_PROP_ROOM_AVAILABLE, ROOM_PROP_ROOM_ID, ROOM_PROP_CREATER_RANK,
                                   ROOM_PROP_MATCH_TYPE, ROOM_PROP_MATCH_ENDED, ROOM_PROP_NAMES } };
}

MatchSearch::MatchSearch(RoomClient& client)
    : m_Client(client)
{
    m_Client.onJoined.Add(this, &MatchSearch::OnJoined);
    m_Client.onRefused.Add(this, &MatchSearch::OnRefused);
    m_Client.onPlayerEntered.Add(this, &MatchSearch::OnPlayerEntered);
    m_Client.onRoomPropertiesChanged.Add(this, &MatchSearch::OnRoomPropertiesChanged);
    m_Client.onEvent.Add(this, &MatchSearch::OnEvent);
}

MatchSearch::~MatchSearch()
{
    m_Client.onJoined.RemoveAll(this);
    m_Client.onRefused.RemoveAll(this);
    m_Client.onPlayerEntered.RemoveAll(this);
    m_Client.onRoomPropertiesChanged.RemoveAll(this);
    m_Client.onEvent.RemoveAll(this);
}

std::vector<MatchSearch::Attempt> MatchSearch::Plan(const SearchTerms& terms)
{
    const RoomOptions options = GetRoomOptions(terms);
    const auto        look    = [&](std::string filter) {
        return RoomSearch{ .lobby = options.lobby, .filter = std::move(filter), .maxPlayers = terms.maxPlayers };
    };
    if (!GetIsTeamKind(terms.type))
    {
        RoomSearch search = look("");
        search.properties = options.properties;
        search.elseCreate = options;
        return { { search, Endless, RANKED_MODES_JOIN_RANDOM_DELAY } };
    }

    // First searches for the same kind of team, then for others that may play against it, always for the same stake.
    const auto lookFor = [&](const std::string& kinds) {
        RoomSearch search = look(fmt::format("{} = \"true\" AND {}", ROOM_PROP_ROOM_AVAILABLE, kinds));
        search.properties = { { ROOM_PROP_CREATER_RANK, terms.rank }, { ROOM_PROP_OVERS, std::to_string(terms.overs) } };
        return search;
    };
    const RoomSearch same  = lookFor(fmt::format("{} = {}", ROOM_PROP_MATCH_TYPE, static_cast<int>(terms.type)));
    const RoomSearch wider = terms.type == MatchType::RANKED_PREMIER_LEAGUE
                                 ? same
                                 : lookFor(fmt::format("({0} = {1} OR {0} = {2})", ROOM_PROP_MATCH_TYPE,
                                                       static_cast<int>(MatchType::RANKED_PRO_TEAM),
                                                       static_cast<int>(MatchType::RANKED_ULTIMATE_TEAM)));
    RoomSearch       last  = wider;
    last.elseCreate        = options;
    return { { same, RANKED_MODES_JOIN_RANDOM_ROOM_RETRIES, RANKED_MODES_JOIN_RANDOM_DELAY },
             { wider, RANKED_MODES_JOIN_RANDOM_ROOM_RETRIES, RANKED_MODES_JOIN_RANDOM_DELAY },
             { last, Endless, RANKED_MODES_JOIN_RANDOM_DELAY } };
}

bool MatchSearch::GetIsSearching() const
{
    using enum RankBasedMatchmakingState;
    return m_State == FINDING || m_State == WAITING_FOR_SERVER_RESPONSE || m_State == WAITING;
}

void MatchSearch::Start(const SearchTerms& terms)
{
    m_Terms             = terms;
    m_Attempts          = Plan(terms);
    m_Attempt           = 0;
    m_Tries             = 0;
    m_SecondsLeft       = GetLongestSearch(terms);
    m_SecondsUntilTry   = 0;
    m_IsCancelRequested = false;
    m_HasSeat           = false;
    m_IsTakenOver       = false;
    m_Problem           = {};
    m_OtherRoom.clear();
    SetState(RankBasedMatchmakingState::FINDING);
}

void MatchSearch::Update(float seconds)
{
    using enum RankBasedMatchmakingState;
    if (!GetIsSearching())
        return;
    // Others may still join the room of a player who has lost his line for a moment.
    if (m_State != WAITING || m_Client.GetState() == RoomClient::State::InRoom)
        m_SecondsLeft -= seconds;
    const bool isAnswerDue = m_State == WAITING_FOR_SERVER_RESPONSE && m_Client.GetState() == RoomClient::State::Joining;
    if (isAnswerDue)
        m_AnswerSeconds -= seconds;
    if (isAnswerDue && m_AnswerSeconds > 0)
        return;
    if (m_IsCancelRequested || m_SecondsLeft <= 0 || isAnswerDue)
        return End(m_IsCancelRequested);

    m_SecondsUntilTry -= seconds;
    if (m_State == FINDING && m_SecondsUntilTry <= 0)
        Try();
}

bool MatchSearch::Ask(const RoomSearch& search)
{
    if (!m_OtherRoom.empty())
    {
        const bool isAsked = m_Client.Join(m_OtherRoom);
        if (isAsked)
            m_OtherRoom.clear();
        return isAsked;
    }
    if (m_Terms.room.empty())
        return m_Client.JoinRandom(search);
    if (m_HasSeat)
        return m_Client.Rejoin(m_Terms.room);
    if (m_Terms.opensRoom && !m_IsTakenOver)
        return m_Client.Create(m_Terms.room, GetRoomOptions(m_Terms));
    Protocol::Table wanted{ { ROOM_PROP_MATCH_TYPE, static_cast<std::int32_t>(m_Terms.type) } };
    if (m_Terms.type == MatchType::_2PVS2P)
        wanted.Set(ROOM_PROP_CREATER_RANK, m_Terms.rank);
    return m_Client.Join(m_Terms.room, false, wanted);
}

std::optional<SearchTerms> MatchSearch::GetOtherMatch() const
{
    const Protocol::Table& other = m_Client.GetOtherMatch();
    const std::int32_t*    type  = other.Find<std::int32_t>(ROOM_PROP_MATCH_TYPE);
    if (!type || m_Terms.room.empty())
        return std::nullopt;
    return SearchTerms{ .type = static_cast<MatchType>(*type),
                        .rank = other.Get<std::int32_t>(ROOM_PROP_CREATER_RANK),
                        .room = m_Terms.room };
}

void MatchSearch::Try()
{
    const Attempt& attempt = m_Attempts[m_Attempt];
    if (!Ask(attempt.search))
        return;  // the line is lost, so the next frame tries again
    m_AnswerSeconds = LongestAnswer;
    // Waits twice as long after each try for a friend's room, because the server treats many wrong codes as guessing. The last
    // try comes at the end, so that a friend who has opened his room meanwhile is found.
    m_SecondsUntilTry = m_Terms.room.empty() ? attempt.pause : std::exp2(static_cast<float>(m_Tries));
    if (const float untilLastTry = m_SecondsLeft - LastTryForRoom; !m_Terms.room.empty() && untilLastTry > 1)
        m_SecondsUntilTry = std::min(m_SecondsUntilTry, untilLastTry);
    if (++m_Tries >= attempt.tries)
    {
        ++m_Attempt;
        m_Tries = 0;
    }
    SetState(RankBasedMatchmakingState::WAITING_FOR_SERVER_RESPONSE);
}

void MatchSearch::OnRefused(Protocol::Kind request, Protocol::RoomError error)
{
    using enum Protocol::Kind;
    if (request != JoinRandom && request != Join && request != Create)
        return;
    // If the room in which the player was waiting is gone, the search starts again.
    if (m_State != RankBasedMatchmakingState::WAITING_FOR_SERVER_RESPONSE && m_State != RankBasedMatchmakingState::WAITING)
        return;
    // After a lost line or a restart, the player's own old room may still exist, with the friend in it.
    m_HasSeat = error == Protocol::RoomError::NameTaken || error == Protocol::RoomError::SeatedButAbsent;
    // Or the player has left his room, and his friends still wait in it.
    m_IsTakenOver = m_Terms.opensRoom && error == Protocol::RoomError::UnknownReturner;
    m_Problem =
        error == Protocol::RoomError::AnotherMatch ? "YOUR FRIEND PLAYS ANOTHER KIND OF MATCH" : DescribeOtherGame(error);
    if (!m_Problem.empty())
        return End(false);
    // A full server may have room again before the search ends. For a friend's code, this answer means too many wrong codes.
    const bool isFull = error == Protocol::RoomError::TooManyRequests || error == Protocol::RoomError::Unavailable;
    if (isFull && (m_Terms.room.empty() || m_Terms.opensRoom))
        m_Problem = "SERVER IS FULL TRY LATER...";
    else if (error == Protocol::RoomError::RoomFull && !m_Terms.room.empty())
        m_Problem = "YOUR FRIEND'S ROOM IS FULL";  // another friend was faster
    SetState(RankBasedMatchmakingState::FINDING);
}

bool MatchSearch::GetIsFull() const
{
    return static_cast<std::size_t>(std::ranges::count_if(m_Client.GetRoom().players, [](const auto& player) {
               return !player.second.isSpectator && !player.second.isAbsent;
           })) >= static_cast<std::size_t>(m_Terms.maxPlayers);
}

void MatchSearch::OnJoined(bool)
{
    using enum RankBasedMatchmakingState;
    if (m_State != WAITING && m_State != WAITING_FOR_SERVER_RESPONSE)
        return;
    m_Problem = {};
    if (m_HasSeat && m_State == WAITING_FOR_SERVER_RESPONSE && !TakeOver())
        return;
    if (m_Terms.type == MatchType::_2PVS2P && m_State == WAITING_FOR_SERVER_RESPONSE)
        m_SecondsLeft = LongestWaitForFour;
    SetState(GetIsFull() ? MATCHED : WAITING);
    OnRoomPropertiesChanged(m_Client.GetRoom().properties);
}

// The player has returned to a room from before this search. If a match had already begun there, it is given up.
bool MatchSearch::TakeOver()
{
    m_HasSeat = false;
    if (m_Client.GetRoom().properties.Find(Protocol::Property::MatchId))
    {
        m_Client.Leave();
        SetState(RankBasedMatchmakingState::FINDING);
        return false;
    }
    if (m_Terms.opensRoom)
        m_Client.SetRoomProperties(GetRoomOptions(m_Terms).properties);
    return true;
}

void MatchSearch::OnPlayerEntered(const RoomPlayer&)
{
    if (m_State == RankBasedMatchmakingState::WAITING && GetIsFull())
        SetState(RankBasedMatchmakingState::MATCHED);
}

// If that room can't be entered any more, the search goes on as it began.
void MatchSearch::OnEvent(const RoomEvent& event)
{
    const auto* room = std::get_if<std::string>(&event.payload);
    if (event.code != Protocol::EventCode::OtherRoom || event.sender != 0 || !room ||
        m_State != RankBasedMatchmakingState::WAITING)
        return;
    m_OtherRoom       = *room;
    m_SecondsUntilTry = 0;
    m_Client.Leave();
    SetState(RankBasedMatchmakingState::FINDING);
}

// A player with the same version may still come, so the search goes on.
void MatchSearch::OnRoomPropertiesChanged(const Protocol::Table& changes)
{
    if (m_State != RankBasedMatchmakingState::WAITING || !changes.Get(Protocol::Property::Outdated, false))
        return;
    m_Problem = "OTHERS WAIT WITH A NEWER GAME. UPDATE YOURS TO PLAY THEM";
    onChanged.Call();
}

void MatchSearch::End(bool isWanted)
{
    m_Client.Leave();  // others who wait there can still be found
    SetState(RankBasedMatchmakingState::CANCELED);
    onTerminated.Call(isWanted);
}

void MatchSearch::SetState(RankBasedMatchmakingState state)
{
    m_State = state;
    onChanged.Call();
}
