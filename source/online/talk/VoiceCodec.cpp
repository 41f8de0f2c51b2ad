/*
 * Wraps Opus for one voice without showing its types in the header. Each call handles one mono
 * packet of 24000 * 0.06 = 1440 samples. Encoder and decoder carry state from packet to packet, so
 * separate voices need separate objects.
 */
#include "online/talk/VoiceCodec.h"

#include <opus/opus.h>

namespace
{
constexpr int         BitsPerSecond = 20'000;
constexpr int         ExpectedLoss  = 5;  // per cent
// In bytes. At the chosen bit rate a packet takes about 20000 * 0.06 / 8 = 150, so this leaves
// ample room.
constexpr std::size_t LargestPacket = 1000;

const unsigned char* ToBuffer(const Bytes& bytes)
{
    return reinterpret_cast<const unsigned char*>(bytes.data());
}
}

struct VoiceEncoder::State
{
    State()
        : encoder(opus_encoder_create(Voice::Rate, 1, OPUS_APPLICATION_VOIP, nullptr), &opus_encoder_destroy)
    {
        opus_encoder_ctl(encoder.get(), OPUS_SET_BITRATE(BitsPerSecond));
        opus_encoder_ctl(encoder.get(), OPUS_SET_PACKET_LOSS_PERC(ExpectedLoss));
    }
    std::unique_ptr<OpusEncoder, void (*)(OpusEncoder*)> encoder;
};

struct VoiceDecoder::State
{
    std::unique_ptr<OpusDecoder, void (*)(OpusDecoder*)> decoder{ opus_decoder_create(Voice::Rate, 1, nullptr),
                                                                  &opus_decoder_destroy };
};

VoiceEncoder::VoiceEncoder()
    : m_State(std::make_unique<State>())
{}
// Defined here, where State is complete, because the unique_ptr has to delete it.
VoiceEncoder::~VoiceEncoder() = default;

Bytes VoiceEncoder::Encode(const Voice::Samples& samples)
{
    Bytes     packet(LargestPacket);
    const int size = opus_encode(m_State->encoder.get(), samples.data(), static_cast<int>(samples.size()),
                                 reinterpret_cast<unsigned char*>(packet.data()), static_cast<opus_int32>(packet.size()));
    // Opus reports an error as a negative number, which becomes an empty packet.
    packet.resize(static_cast<std::size_t>(std::max(size, 0)));
    return packet;
}

VoiceDecoder::VoiceDecoder()
    : m_State(std::make_unique<State>())
{}
VoiceDecoder::~VoiceDecoder() = default;

bool VoiceDecoder::Decode(const Bytes* packet, Voice::Samples& samples)
{
    // A negative error and a packet with fewer samples than expected both fail the comparison
    // below. For a lost packet, the size of the array tells Opus how much sound to invent.
    const int count =
        opus_decode(m_State->decoder.get(), packet ? ToBuffer(*packet) : nullptr,
                    packet ? static_cast<opus_int32>(packet->size()) : 0, samples.data(), static_cast<int>(samples.size()), 0);
    return count == static_cast<int>(samples.size());
}
