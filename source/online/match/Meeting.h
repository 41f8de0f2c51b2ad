#pragma once

#include "online/wire/MLEventCodes.h"
#include "protocol/Value.h"

// The ball that a player has reached, and his score as one number. Sent with MLState::kGamePlay.
struct Meeting
{
    int ball = -1, score = 0;

    Protocol::Table ToTable() const { return { { MLEventCodes::Params[0], ball }, { MLEventCodes::Params[1], score } }; }
    static Meeting  Read(const Protocol::Table& data)
    {
        return { data.Get<std::int32_t>(MLEventCodes::Params[0]), data.Get<std::int32_t>(MLEventCodes::Params[1]) };
    }
};
