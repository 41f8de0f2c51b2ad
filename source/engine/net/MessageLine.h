#pragma once

#include "engine/files/Bytes.h"

#include <vector>

// A connection that carries whole messages, in order, in both directions. None of its calls waits.
class MessageLine
{
public:
    enum class State { Connecting, Open, Closed };  // a closed line stays closed

    struct Arrival
    {
        Bytes  message;
        double seconds = 0;  // by the line's own clock: the game may look only some time later
    };

    virtual ~MessageLine() = default;

    virtual void                 Send(Bytes message) = 0;  // also while it still connects
    virtual std::vector<Arrival> TakeArrivals()      = 0;  // a closed line gives out what came before
    virtual State                GetState() const    = 0;
    virtual double               GetSeconds() const  = 0;
};
