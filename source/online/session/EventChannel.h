#pragma once

#include "engine/Listeners.h"
#include "online/rooms/RoomClient.h"

#include <map>
#include <string>

// The events of one match. A line may be lost and come back; the ordered ones still reach everybody, each once and in the order in
// which it was sent.
class EventChannel
{
public:
    explicit EventChannel(RoomClient& client);
    ~EventChannel();
    EventChannel(const EventChannel&)            = delete;
    EventChannel& operator=(const EventChannel&) = delete;

    // To all others. An ordered event that the line doesn't take is kept, and they ask for it when it is back.
    void RaiseEvent(std::uint8_t code, Protocol::Table content);
    // For what is worth nothing if it comes late.
    void RaisePassingEvent(std::uint8_t code, Protocol::Table content);

    // From other players, never twice. What the channel needs for itself stays out.
    Listeners<const RoomEvent&> onEvent;

    void RequestBuffer();  // the others send again what this device has missed
    // This device enters a match under way, and begins with whatever comes next.
    void BeginLate(const std::string& room);
    // The number of the last event from a player that was taken here. After a restart of his game he goes on behind it.
    int  GetLastId(const std::string& user) const;
    void GoOnBehind(int lastId) { m_EventSentCount = std::max(m_EventSentCount, lastId + MarginOfRestart); }
    // The match is over, or given up. A friend's next room may have the same name.
    void Forget() { m_Room.clear(); }
    void Update(float seconds);

private:
    static constexpr int MarginOfRestart = 100;  // another device may have had a few more

    struct Sent
    {
        std::uint8_t    code = 0;
        Protocol::Table data;
    };
    struct Peer
    {
        int   lastId     = 0;  // of the last event that was taken from him
        float patience   = 0;  // seconds until he is asked again for what is missing
        int   nextRepeat = 0;  // of ours, while he gets some again; 0: none
        float repeatIn   = 0;
    };

    void  OnJoined(bool isNew);
    void  BeginRoom(const std::string& room);
    void  Take(const RoomEvent& event);
    bool  IsValidEvent(Peer& peer, const RoomEvent& event, const Protocol::Table& data);
    void  Request(Peer& peer, int number);
    void  Repeat(Peer& peer, const std::string& user, float seconds);
    Peer* FindSender(const RoomEvent& event);
    int   GetPing() const;

    RoomClient&                 m_Client;
    std::string                 m_Room;   // to which all of this belongs
    std::map<std::string, Peer> m_Peers;  // by user
    std::map<int, Sent>         m_Sent;   // by number
    int                         m_EventSentCount = 0;
    bool                        m_IsLate         = false;
};
