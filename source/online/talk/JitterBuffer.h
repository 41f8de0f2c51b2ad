#pragma once

#include "engine/files/Bytes.h"

#include <cstdint>
#include <map>
#include <optional>

// Voice packets come in bursts, late or never, and must be played evenly. The first ones of a sentence wait until there are a
// few more.
class JitterBuffer
{
public:
    void Add(std::uint16_t number, Bytes packet);

    struct Turn
    {
        std::optional<Bytes> packet;  // none: it was lost on the way
    };
    // What is played next; nothing while nobody speaks.
    std::optional<Turn> Take(float secondsSinceLast);

private:
    std::map<std::int64_t, Bytes> m_Packets;  // by number, counted on beyond its range
    std::int64_t                  m_Newest        = 0;
    std::int64_t                  m_Next          = 0;
    float                         m_SecondsWaited = 0;
    bool                          m_IsPlaying     = false;
};
