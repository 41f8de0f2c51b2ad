#pragma once

#include <cstdint>
#include <memory>

class AudioClip;

enum class ChannelId : std::uint32_t { None = 0 };

// The audio device. Each audible sound has a channel. Without a device there are no channels, and callers needn't care. If the
// device is lost, this searches again, and the sounds continue.
class Speakers
{
public:
    // `isSilent` is for runs that aren't in real time.
    explicit Speakers(bool isSilent);
    ~Speakers();

    // None without a device, or if all channels are in use. The channel ends with the clip.
    ChannelId Start(std::shared_ptr<const AudioClip> clip, float fromSeconds, bool isLooping);
    void      Set(ChannelId channel, float volume, float pitch, bool isPaused);

    void Stop(ChannelId channel);

    // Call it once per frame. False if the device was lost, and with it all channels.
    bool Update(float realSeconds);

private:
    struct Device;

    bool Open();

    std::unique_ptr<Device> m_Device;
    bool                    m_IsSilent;
    float                   m_SecondsToNextTry = 0;
};
