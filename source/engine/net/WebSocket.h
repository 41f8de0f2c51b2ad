#pragma once

#include "engine/net/MessageLine.h"

#include <memory>
#include <string>

// A WebSocket to a server, on a thread of its own: it connects, answers and keeps the line alive also while the game loads a
// scene. Destroying it hangs up.
class WebSocket : public MessageLine
{
public:
    struct Options
    {
        std::string address;    // as of an HttpRequest: http://HOST:8017/rooms
        std::string pinnedKey;  // as there

        Bytes       heartbeat;  // sent at intervals, so that neither side takes the other for gone
        float       heartbeatSeconds = 5;
        float       connectSeconds   = 10;
        float       silenceSeconds   = 20;  // without a byte from the server; then the line is closed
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
