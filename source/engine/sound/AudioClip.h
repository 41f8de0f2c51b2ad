#pragma once

#include "engine/files/Bytes.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class Resources;

// A sound with one or two channels. Long ones stay compressed in memory, and are decoded while they play.
class AudioClip
{
public:
    // Reads Ogg Vorbis. Null, with a message in the log, if the bytes are damaged or in another format.
    [[nodiscard]] static std::shared_ptr<AudioClip> Read(Bytes bytes, std::string_view name);

    // For sounds made by code. The samples of both channels alternate.
    AudioClip(std::vector<std::int16_t> samples, int channels, int rate, std::string name = {});

    const std::string& GetName() const { return m_Name; }
    int                GetChannels() const { return m_Channels; }
    int                GetRate() const { return m_Rate; }  // samples of one channel in a second
    std::size_t        GetFrames() const { return m_Frames; }
    float              GetSeconds() const { return static_cast<float>(m_Frames) / static_cast<float>(m_Rate); }

private:
    friend class AudioClipReader;
    AudioClip() = default;

    std::string               m_Name;
    int                       m_Channels = 1;
    int                       m_Rate     = 1;
    std::size_t               m_Frames   = 0;  // a frame has one sample of each channel
    std::size_t               m_Lead     = 0;  // frames before the start, in a compressed loop
    std::vector<std::int16_t> m_Samples;
    Bytes                     m_Compressed;  // instead of the samples
};

// Reads a clip from any place to its end, or as a seamless loop.
class AudioClipReader
{
public:
    AudioClipReader(std::shared_ptr<const AudioClip> clip, float fromSeconds = 0);
    AudioClipReader(AudioClipReader&& other) noexcept;
    AudioClipReader& operator=(AudioClipReader&& other) noexcept;
    ~AudioClipReader();

    // The number of samples that were read; only smaller at the end of a clip that doesn't loop.
    std::size_t Read(std::span<std::int16_t> samples, bool isLooping);

    const AudioClip& GetClip() const { return *m_Clip; }

private:
    friend class AudioClip;
    struct Decoder;

    std::size_t ReadToEnd(std::span<std::int16_t> samples);
    void        MoveTo(std::size_t frame);

    std::shared_ptr<const AudioClip> m_Clip;
    std::size_t                      m_Frame = 0;  // the next one
    std::unique_ptr<Decoder>         m_Decoder;
};

// For Load<AudioClip>("Sounds/Click").
void RegisterAudioClips(Resources& resources);
