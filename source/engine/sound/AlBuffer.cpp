#include "engine/sound/AlBuffer.h"

#include <AL/al.h>

void FillAlBuffer(unsigned int buffer, std::span<const std::int16_t> samples, int channels, int rate)
{
    // Mono is copied to both channels, because OpenAL plays it 4.6 dB softer than equal stereo channels.
    std::vector<std::int16_t> both;
    if (channels == 1)
    {
        both.reserve(2 * samples.size());
        for (const std::int16_t sample : samples)
            both.insert(both.end(), 2, sample);
        samples = both;
    }
    alBufferData(buffer, AL_FORMAT_STEREO16, samples.data(), static_cast<ALsizei>(samples.size_bytes()), rate);
}
