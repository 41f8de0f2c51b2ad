#pragma once

#include "engine/files/Bytes.h"

#include <vector>

// A connection that transmits whole messages, in order, in both directions. Its functions never wait.
class MessageLine
{
public:
    enum class State { Connecting, Open, Closed };  // a closed line never opens again

    struct Arrival
    {
        Bytes  message;
        double seconds = 0;  // when it arrived, by the line's own clock, because the game may read it later
    };

    virtual ~MessageLine() = default;

    virtual void                 Send(Bytes message) = 0;  // possible while it is still connecting
    virtual std::vector<Arrival> TakeArrivals()      = 0;  // a closed line still returns earlier messages
    virtual State                GetState() const    = 0;
    virtual double               GetSeconds() const  = 0;
};
