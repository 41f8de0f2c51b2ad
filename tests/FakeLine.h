/*
 * Replaces the connection with plain lists: Send decodes what the client says into `sent`, and Say
 * queues a server's message until TakeArrivals fetches it. State and clock change only when the
 * test sets them.
 */
#pragma once

#include "online/rooms/RoomClient.h"

// The server's end of the line, in the test's hand.
struct FakeLine : MessageLine
{
    explicit FakeLine(std::string path)
        : path(std::move(path))
    {}

    void                 Send(Bytes message) override { sent.push_back(Protocol::DecodeMessage(message).value()); }
    // Leaves an empty list behind, so each arrival is handed out once.
    std::vector<Arrival> TakeArrivals() override { return std::exchange(arrivals, {}); }
    State                GetState() const override { return state; }
    double               GetSeconds() const override { return seconds; }

    void Say(Protocol::Kind kind, Protocol::Table fields = {})
    {
        // Stamped with the clock's value at this moment; set `seconds` before calling.
        arrivals.push_back({ Protocol::Encode({ kind, std::move(fields) }), seconds });
    }

    std::string                    path;
    std::vector<Protocol::Message> sent;
    std::vector<Arrival>           arrivals;
    State                          state   = State::Open;
    double                         seconds = 1;
};
