#pragma once

#include "engine/files/Bytes.h"

#include <cstdint>
#include <map>
#include <optional>

// Voice packets arrive unevenly, late or not at all, but must be played evenly. So the first packets of a sentence wait until a
// few more have arrived.
class JitterBuffer
{
public:
    void Add(std::uint16_t number, Bytes packet);

    struct Turn
    {
        std::optional<Bytes> packet;  // none: the packet was lost
    };
    // The next packet to play; none while nobody speaks.
    std::optional<Turn> Take(float secondsSinceLast);

private:
    std::map<std::int64_t, Bytes> m_Packets;  // by number, which doesn't wrap around here
    std::int64_t                  m_Newest        = 0;
    std::int64_t                  m_Next          = 0;
    float                         m_SecondsWaited = 0;
    bool                          m_IsPlaying     = false;
};
