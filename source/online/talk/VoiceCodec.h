#pragma once

#include "engine/files/Bytes.h"

#include <array>
#include <cstdint>
#include <memory>
#include <span>

// Voices are sent as Opus packets of 60 ms. Shorter ones would mean more packets, whose overhead is larger than their content.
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

// Decodes one player's voice, whose packets depend on the ones before.
class VoiceDecoder
{
public:
    VoiceDecoder();
    ~VoiceDecoder();

    // Pass null for a lost packet: the decoder then invents the missing sound. False if the packet is invalid.
    [[nodiscard]] bool Decode(const Bytes* packet, Voice::Samples& samples);

private:
    struct State;
    std::unique_ptr<State> m_State;
};
