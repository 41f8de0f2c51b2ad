#pragma once

#include "engine/Listeners.h"
#include "online/rooms/RoomClient.h"

#include <map>
#include <string>

// The events of one match. A line may be lost and come back: ordered events still reach every player, each once and in the
// order in which they were sent.
class EventChannel
{
public:
    explicit EventChannel(RoomClient& client);
    ~EventChannel();
    EventChannel(const EventChannel&)            = delete;
    EventChannel& operator=(const EventChannel&) = delete;

    // Sends to all others. If the line is lost, an ordered event is kept, and the others ask for it later.
    void RaiseEvent(std::uint8_t code, Protocol::Table content);
    // For events that are useless if they arrive late.
    void RaisePassingEvent(std::uint8_t code, Protocol::Table content);

    // Events of other players, each only once. The channel's own messages aren't passed on.
    Listeners<const RoomEvent&> onEvent;

    void            RequestBuffer();  // asks the others to repeat what this device has missed
    // For a device that enters a running match, and begins with the next event.
    void            BeginLate(const std::string& room);
    // The number of each player's last event, by user. They are sent with a running match, which already contains these events.
    Protocol::Table GetLastIds() const;
    void            BeginBehind(const Protocol::Table& lastIds);
    // After a restart, this device continues with higher numbers.
    void            GoOnBehind(int lastId);
    // Call it when the match is over or given up, because the next one may begin in the same room.
    void            Forget() { m_Room.clear(); }
    void            Update(float seconds);

private:
    static constexpr int MarginOfRestart = 100;  // the other devices may have received a few more

    struct Sent
    {
        std::uint8_t    code = 0;
        Protocol::Table data;
    };
    struct Peer
    {
        int   lastId     = 0;  // of the last event from this player
        float patience   = 0;  // seconds until a missing event is requested again
        int   nextRepeat = 0;  // the next event to repeat for this player; 0: none
        float repeatIn   = 0;
    };

    void  OnJoined(bool isNew);
    void  BeginRoom(const std::string& room);
    void  Take(const RoomEvent& event);
    bool  IsValidEvent(Peer& peer, const RoomEvent& event, const Protocol::Table& data);
    void  Request(Peer& peer, int number);
    void  Repeat(Peer& peer, const std::string& user);
    Peer* FindSender(const RoomEvent& event);
    int   GetPing() const;

    RoomClient&                 m_Client;
    std::string                 m_Room;   // the room to which all of this belongs
    std::map<std::string, Peer> m_Peers;  // by user
    std::map<int, Sent>         m_Sent;   // by number
    int                         m_EventSentCount    = 0;
    float                       m_SpectatorRepeatIn = 0;
    bool                        m_IsLate            = false;
};
