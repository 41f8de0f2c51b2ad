#pragma once

#include "engine/net/MessageLine.h"

#include <memory>
#include <string>

// A WebSocket to a server. It has its own thread, so that the connection stays alive while the game loads a scene. Destroying
// it closes the connection.
class WebSocket : public MessageLine
{
public:
    struct Options
    {
        std::string address;    // as in HttpRequest: http://HOST:8017/rooms
        std::string pinnedKey;  // as in HttpRequest

        Bytes       heartbeat;  // sent regularly, so that neither side closes the connection
        float       heartbeatSeconds = 5;
        float       connectSeconds   = 10;
        float       silenceSeconds   = 20;  // the line closes after this time without data from the server
        std::size_t largestMessage   = 1u << 20;
    };

    explicit WebSocket(Options options);
    ~WebSocket() override;

    void                 Send(Bytes message) override;
    std::vector<Arrival> TakeArrivals() override;
    State                GetState() const override;
    double               GetSeconds() const override;

    std::string GetProblem() const;  // why it closed

private:
    class Worker;
    std::unique_ptr<Worker> m_Worker;
};
