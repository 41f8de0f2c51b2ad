#pragma once

#include "online/wire/MLEventCodes.h"
#include "protocol/Value.h"

// Before which ball a player stands, and the score so far as one number. It comes with MLState::kGamePlay.
struct Meeting
{
    int ball = -1, score = 0;

    Protocol::Table ToTable() const { return { { MLEventCodes::Params[0], ball }, { MLEventCodes::Params[1], score } }; }
    static Meeting  Read(const Protocol::Table& data)
    {
        return { data.Get<std::int32_t>(MLEventCodes::Params[0]), data.Get<std::int32_t>(MLEventCodes::Params[1]) };
    }
};
