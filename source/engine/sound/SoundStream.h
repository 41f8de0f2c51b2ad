#pragma once

#include <cstdint>
#include <memory>
#include <span>

// Sound that is made while it plays, such as a voice from another machine. Without an audio device it is silent.
class SoundStream
{
public:
    explicit SoundStream(int rate);
    ~SoundStream();

    // Behind what still waits. One channel.
    void Play(std::span<const std::int16_t> samples);
    void SetVolume(float volume);

    // Whether less than that is left to play. Never without an audio device.
    bool GetNeedsMore(float seconds);

private:
    struct Source;

    bool Open();

    std::unique_ptr<Source> m_Source;
    int                     m_Rate;
    float                   m_Volume = 1;
};
