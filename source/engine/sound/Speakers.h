#pragma once

#include <cstdint>
#include <memory>

class AudioClip;

enum class ChannelId : std::uint32_t { None = 0 };

// The machine's audio device. Each sound gets a channel while it can be heard. Without a device there
// are no channels, and nobody above needs to care. One that is lost is looked for again, and what still plays comes back.
class Speakers
{
public:
    // Silent on purpose: for runs whose clock isn't that of the world.
    explicit Speakers(bool isSilent);
    ~Speakers();

    // None without a device, or if all channels are taken. The channel is gone when the clip has been played.
    ChannelId Start(std::shared_ptr<const AudioClip> clip, float fromSeconds, bool isLooping);
    void      Set(ChannelId channel, float volume, float pitch, bool isPaused);

    void Stop(ChannelId channel);

    // Once a frame. False if the device was lost since: every channel is gone.
    bool Update(float realSeconds);

private:
    struct Device;

    bool Open();

    std::unique_ptr<Device> m_Device;
    bool                    m_IsSilent;
    float                   m_SecondsToNextTry = 0;
};
