#pragma once

#include "engine/files/Bytes.h"

#include <array>
#include <cstdint>
#include <memory>
#include <span>

// Voices travel as Opus packets of 60 ms: one over the line costs more than the few bytes in it.
namespace Voice
{
inline constexpr int         Rate            = 24000;  // samples in a second
inline constexpr float       SecondsOfPacket = 0.06f;
inline constexpr std::size_t SamplesOfPacket = 1440;
using Samples                                = std::array<std::int16_t, SamplesOfPacket>;
}

class VoiceEncoder
{
public:
    VoiceEncoder();
    ~VoiceEncoder();

    Bytes Encode(const Voice::Samples& samples);

private:
    struct State;
    std::unique_ptr<State> m_State;
};

// For one voice: each packet builds on the ones before it.
class VoiceDecoder
{
public:
    VoiceDecoder();
    ~VoiceDecoder();

    // None in place of a packet that was lost: the voice goes on as it likely did. False for nonsense.
    [[nodiscard]] bool Decode(const Bytes* packet, Voice::Samples& samples);

private:
    struct State;
    std::unique_ptr<State> m_State;
};
