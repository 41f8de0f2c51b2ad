#pragma once

#include "core/defines/MatchDefines.h"
#include "engine/Listeners.h"
#include "online/rooms/RoomClient.h"

#include <string>
#include <string_view>
#include <vector>

// The state of the search for an opponent.
enum class RankBasedMatchmakingState {
    NONE                        = 0,
    FINDING                     = 1,
    FAILED_TO_FIND_PLAYERS      = 2,
    WAITING_FOR_SERVER_RESPONSE = 3,
    CREATE_ROOM_FAILURE         = 4,
    CREATE_ROOM_SUCCESS         = 5,
    FAILED                      = 6,
    CANCELED                    = 7,
    WAITING                     = 8,  // in this player's own room, which others can find
    MATCHED                     = 9,
    WAITING_FOR_FRIEND          = 10,
};

// The kind of match that is looked for.
struct SearchTerms
{
    Defines::MatchType type       = Defines::MatchType::MULTIPLAYER;  // one of the online kinds
    int                overs      = 2;
    int                rank       = 0;  // players only meet others with the same value
    int                maxPlayers = 2;
    std::string        room;               // the code of a friend's room; empty: any opponent
    bool               opensRoom = false;  // opens the room, and waits for the friend
};

// The message if two players have different versions of the game, with who must update. Empty for other errors.
std::string_view DescribeOtherGame(Protocol::RoomError error);

std::string GetLobbyName(const SearchTerms& terms);
RoomOptions GetRoomOptions(const SearchTerms& terms);

// Finds a room with an opponent, or opens one and waits. Two players who search at once always meet, because the server
// searches and opens a room in one step.
class MatchSearch
{
public:
    explicit MatchSearch(RoomClient& client);
    ~MatchSearch();
    MatchSearch(const MatchSearch&)            = delete;
    MatchSearch& operator=(const MatchSearch&) = delete;

    void Start(const SearchTerms& terms);
    // Cancels at once, or as soon as the server has answered. If an opponent was found before that, the match takes place.
    void Cancel() { m_IsCancelRequested = GetIsSearching(); }
    void Update(float seconds);

    RankBasedMatchmakingState GetState() const { return m_State; }
    bool                      GetIsSearching() const;
    float                     GetSecondsLeft() const { return m_SecondsLeft; }  // above 0 at the end: no answer from the server
    const std::string&        GetRoom() const { return m_Terms.room; }          // the friend's room, if that is searched
    // Why the friend's room can't be entered, or no opponent can be found, as a message for the player; otherwise empty.
    std::string_view          GetProblem() const { return m_Problem; }
    // What the friend plays, if his room waits for another kind of match than was looked for.
    std::optional<SearchTerms> GetOtherMatch() const;

    Listeners<>     onChanged;
    Listeners<bool> onTerminated;  // no opponent was found; true if the player has cancelled

private:
    // One kind of search, tried several times.
    struct Attempt
    {
        RoomSearch search;
        int        tries = 1;
        float      pause = 0;  // seconds after each try
    };

    static std::vector<Attempt> Plan(const SearchTerms& terms);

    void Try();
    bool Ask(const RoomSearch& search);
    void OnJoined(bool isNew);
    bool TakeOver();
    void OnRefused(Protocol::Kind request, Protocol::RoomError error);
    void OnPlayerEntered(const RoomPlayer& player);
    void OnEvent(const RoomEvent& event);
    void OnRoomPropertiesChanged(const Protocol::Table& changes);
    void SetState(RankBasedMatchmakingState state);
    void End(bool isWanted);
    bool GetIsFull() const;

    RoomClient&               m_Client;
    RankBasedMatchmakingState m_State = RankBasedMatchmakingState::NONE;
    SearchTerms               m_Terms;
    std::vector<Attempt>      m_Attempts;
    std::size_t               m_Attempt         = 0;
    int                       m_Tries           = 0;
    float                     m_SecondsLeft     = 0;
    float                     m_SecondsUntilTry = 0;
    float                     m_AnswerSeconds   = 0;  // until the server must have answered
    std::string_view          m_Problem;
    std::string               m_OtherRoom;  // in which others wait for the same; empty after it was tried
    bool                      m_IsCancelRequested = false;
    bool                      m_HasSeat           = false;  // in the friend's room, from before this search
    bool                      m_IsTakenOver       = false;  // a friend is the host of the player's room now
};
