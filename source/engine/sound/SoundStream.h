#pragma once

#include <cstdint>
#include <memory>
#include <span>

// Sound that is created while it plays, such as another player's voice. Silent without an audio device.
class SoundStream
{
public:
    explicit SoundStream(int rate);
    ~SoundStream();

    // Adds samples of one channel after those that are still waiting.
    void Play(std::span<const std::int16_t> samples);
    void SetVolume(float volume);

    // Whether less than this time is left to play. Always false without an audio device.
    bool GetNeedsMore(float seconds);

private:
    struct Source;

    bool Open();

    std::unique_ptr<Source> m_Source;
    int                     m_Rate;
    float                   m_Volume = 1;
};
