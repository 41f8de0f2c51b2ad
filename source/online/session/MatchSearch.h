#pragma once

#include "core/defines/MatchDefines.h"
#include "engine/Listeners.h"
#include "online/rooms/RoomClient.h"

#include <string>
#include <string_view>
#include <vector>

// How far the search for an opponent is.
enum class RankBasedMatchmakingState {
    NONE                        = 0,
    FINDING                     = 1,
    FAILED_TO_FIND_PLAYERS      = 2,
    WAITING_FOR_SERVER_RESPONSE = 3,
    CREATE_ROOM_FAILURE         = 4,
    CREATE_ROOM_SUCCESS         = 5,
    FAILED                      = 6,
    CANCELED                    = 7,
    WAITING                     = 8,  // in a room of ours, which others can find
    MATCHED                     = 9,
    WAITING_FOR_FRIEND          = 10,
};

// The kind of match that is looked for.
struct SearchTerms
{
    Defines::MatchType type       = Defines::MatchType::MULTIPLAYER;  // one kind, without the bit of all online matches
    int                overs      = 2;
    int                rank       = 0;  // whoever plays for a rank meets his equals
    int                maxPlayers = 2;
    std::string        room;               // a friend's, by its code; none: whoever looks for the same
    bool               opensRoom = false;  // and waits there for the friend
};

// Who has to update, where the games of two players can't play together. Empty for any other reason.
std::string_view DescribeOtherGame(Protocol::RoomError error);

std::string GetLobbyName(const SearchTerms& terms);
RoomOptions GetRoomOptions(const SearchTerms& terms);

// Finds a room with an opponent, or opens one and waits there. Two who search at once always meet: the server looks and opens in
// one step.
class MatchSearch
{
public:
    explicit MatchSearch(RoomClient& client);
    ~MatchSearch();
    MatchSearch(const MatchSearch&)            = delete;
    MatchSearch& operator=(const MatchSearch&) = delete;

    void Start(const SearchTerms& terms);
    // At once, or as soon as the server has answered. Whoever has been found by then is played.
    void Cancel() { m_IsCancelRequested = GetIsSearching(); }
    void Update(float seconds);

    RankBasedMatchmakingState GetState() const { return m_State; }
    bool                      GetIsSearching() const;
    float                     GetSecondsLeft() const { return m_SecondsLeft; }  // above 0 at the end: the server was silent
    const std::string&        GetRoom() const { return m_Terms.room; }          // a friend's, if it is looked for
    // Why the friend can't be met, or nobody comes, in words for the player; empty while nothing is known against it.
    std::string_view          GetProblem() const { return m_Problem; }

    Listeners<>     onChanged;
    Listeners<bool> onTerminated;  // without an opponent; whether the player wanted it

private:
    // One way to look, tried several times.
    struct Attempt
    {
        RoomSearch search;
        int        tries = 1;
        float      pause = 0;  // seconds after each
    };

    static std::vector<Attempt> Plan(const SearchTerms& terms);

    void Try();
    bool Ask(const RoomSearch& search);
    void OnJoined(bool isNew);
    bool TakeOver();
    void OnRefused(Protocol::Kind request, Protocol::RoomError error);
    void OnPlayerEntered(const RoomPlayer& player);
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
    float                     m_AnswerSeconds   = 0;  // that the server still has
    std::string_view          m_Problem;
    bool                      m_IsCancelRequested = false;
    bool                      m_HasSeat           = false;  // in the friend's room, since before this search
};
