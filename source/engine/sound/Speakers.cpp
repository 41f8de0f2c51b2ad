/*
 * Plays clips through OpenAL and decodes them a little ahead. Each channel joins a source with a
 * reader and a fixed set of buffers, which go round between its free list and the source's queue:
 * Fill reads samples into free buffers and queues them, and TakeBack collects the played ones.
 * Start creates a channel, Set makes it audible, and Update refills it and removes it at its end
 * or after a fade. When the device is lost, Update drops it with all channels and looks for
 * another at intervals.
 */
#include "engine/sound/Speakers.h"

#include "engine/Log.h"
#include "engine/sound/AlBuffer.h"
#include "engine/sound/AudioClip.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>

namespace
{
constexpr float SecondsBetweenTries = 5;
constexpr int   MostChannels        = 64;
constexpr float FadeSeconds         = 0.05f;  // stopping without a fade would click

// The queue must last for the longest frame, such as loading a scene. It is filled in small parts in each frame, so that
// starting a sound is quick.
constexpr std::size_t ChunksPerSecond    = 8;
// 32 chunks last 4 s at a pitch of 1, but only 2 s at a pitch of 2.
constexpr std::size_t MostChunks         = 4 * ChunksPerSecond;
// 4 chunks, so an empty queue needs 8 calls of Fill until it is full.
constexpr std::size_t MostChunksPerFrame = ChunksPerSecond / 2;

struct Channel
{
    ChannelId           id     = ChannelId::None;
    ALuint              source = 0;
    AudioClipReader     reader;
    bool                isLooping       = false;
    bool                isPaused        = false;
    bool                isStopped       = false;
    float               secondsToSilent = 0;      // after that it is really paused or stopped
    bool                isRead          = false;  // everything is queued
    // Buffers that aren't in the source's queue; at first, all of them.
    std::vector<ALuint> freeBuffers;
};

struct CloseDevice
{
    void operator()(ALCdevice* device) const { alcCloseDevice(device); }
    void operator()(ALCcontext* context) const
    {
        // A context can't be destroyed while it is current.
        alcMakeContextCurrent(nullptr);
        alcDestroyContext(context);
    }
};
}

struct Speakers::Device
{
    // Members are destroyed in reverse order, so the context goes before the device it was created
    // on.
    std::unique_ptr<ALCdevice, CloseDevice>  device;
    std::unique_ptr<ALCcontext, CloseDevice> context;
    std::vector<Channel>                     channels;
    std::uint32_t                            lastId = 0;
    // Space for one chunk in Fill, shared by the channels.
    std::vector<std::int16_t>                samples;

    ~Device()
    {
        // Runs before the members are destroyed, while the context that the sources need still
        // exists.
        while (!channels.empty())
            Remove(channels.back());
    }

    Channel* Find(ChannelId id)
    {
        const auto found = std::find_if(channels.begin(), channels.end(), [id](const Channel& c) { return c.id == id; });
        return found == channels.end() ? nullptr : &*found;
    }

    // `channel` must be an element of `channels`. The erase moves later elements, so neither this
    // reference nor pointers to those may be used afterwards.
    void Remove(Channel& channel)
    {
        // Stopping a playing or paused source marks its whole queue as played, so TakeBack gets
        // those buffers too and they can be deleted.
        alSourceStop(channel.source);
        TakeBack(channel);
        alDeleteSources(1, &channel.source);
        alDeleteBuffers(static_cast<ALsizei>(channel.freeBuffers.size()), channel.freeBuffers.data());
        channels.erase(channels.begin() + (&channel - channels.data()));
    }

    // Reuses buffers that were played.
    void TakeBack(Channel& channel)
    {
        ALint played = 0;
        alGetSourcei(channel.source, AL_BUFFERS_PROCESSED, &played);
        // The list grows first, because OpenAL writes the ids of the played buffers straight into
        // its new end.
        const std::size_t before = channel.freeBuffers.size();
        channel.freeBuffers.resize(before + static_cast<std::size_t>(played));
        alSourceUnqueueBuffers(channel.source, played, channel.freeBuffers.data() + before);
    }

    void Fill(Channel& channel)
    {
        const AudioClip&  clip  = channel.reader.GetClip();
        const auto        rate  = static_cast<std::size_t>(clip.GetRate());
        // Divides before multiplying, so a chunk holds whole frames: stereo at 44100 gives 5512 *
        // 2 = 11024 samples, while 88200 / 8 = 11025 would split a pair.
        const std::size_t count = rate / ChunksPerSecond * static_cast<std::size_t>(clip.GetChannels());
        samples.resize(count);

        for (std::size_t i = 0; i < MostChunksPerFrame && !channel.isRead && !channel.freeBuffers.empty(); ++i)
        {
            const std::size_t length = channel.reader.Read(samples, channel.isLooping);
            channel.isRead           = length < count;
            // If the clip's length is an exact multiple of a chunk, its end shows only as an empty
            // read.
            if (length == 0)
                return;
            const ALuint buffer = channel.freeBuffers.back();
            channel.freeBuffers.pop_back();
            FillAlBuffer(buffer, std::span(samples).first(length), clip.GetChannels(), clip.GetRate());
            alSourceQueueBuffers(channel.source, 1, &buffer);
        }
    }

    static ALint GetState(const Channel& channel)
    {
        ALint state = AL_STOPPED;
        alGetSourcei(channel.source, AL_SOURCE_STATE, &state);
        return state;
    }

    // Refills the channel, then decides what becomes of it. Finished fades come first. After them,
    // a source that has stopped by itself is at its end if everything was read; otherwise its
    // queue ran empty. The channel may be gone afterwards.
    void Update(Channel& channel, float realSeconds)
    {
        // Comes before Fill, which can then use these buffers in the same frame.
        TakeBack(channel);
        Fill(channel);

        channel.secondsToSilent -= realSeconds;
        const bool isSilent = channel.secondsToSilent <= 0;
        if (channel.isStopped && isSilent)
            Remove(channel);
        else if (channel.isPaused && isSilent)
            alSourcePause(channel.source);
        else if (GetState(channel) != AL_STOPPED)
            return;
        else if (channel.isRead)
            Remove(channel);
        else
            alSourcePlay(channel.source);  // restarts it if the queue was empty in a very long frame
    }

    bool GetIsConnected() const
    {
        // Without the extension a loss can't be noticed, and the device counts as connected.
        ALCint isConnected = ALC_TRUE;
        if (alcIsExtensionPresent(device.get(), "ALC_EXT_disconnect"))
            alcGetIntegerv(device.get(), ALC_CONNECTED, 1, &isConnected);
        return isConnected == ALC_TRUE;
    }
};

Speakers::Speakers(bool isSilent)
    : m_IsSilent(isSilent)
{
    // A device that is missing here isn't looked for later, unlike one that is lost during the
    // game.
    if (isSilent || Open())
        return;
    Log::Warning("There is no audio device. The game goes on silently.");
    m_IsSilent = true;  // each attempt would print the system's error messages
}

Speakers::~Speakers() = default;

bool Speakers::Open()
{
    // Only a complete device gets into m_Device; if a step fails, the local one closes what was
    // opened.
    auto opened = std::make_unique<Device>();
    opened->device.reset(alcOpenDevice(nullptr));
    if (opened->device)
        opened->context.reset(alcCreateContext(opened->device.get(), nullptr));
    if (!opened->context || !alcMakeContextCurrent(opened->context.get()))
        return false;
    m_Device = std::move(opened);
    return true;
}

ChannelId Speakers::Start(std::shared_ptr<const AudioClip> clip, float fromSeconds, bool isLooping)
{
    if (!m_Device || m_Device->channels.size() >= MostChannels)
        return ChannelId::None;

    ALuint source = 0;
    // Clears older errors, so the check shows whether this source could be created. The system may
    // allow fewer than MostChannels.
    alGetError();
    alGenSources(1, &source);
    if (alGetError() != AL_NO_ERROR)
        return ChannelId::None;

    alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
    const auto id = ChannelId(++m_Device->lastId);
    Channel    channel{ .id = id, .source = source, .reader{ std::move(clip), fromSeconds }, .isLooping = isLooping };
    channel.freeBuffers.resize(MostChunks);
    alGenBuffers(MostChunks, channel.freeBuffers.data());
    // Queues the first half second at most, but the source stays silent until Set plays it.
    m_Device->Fill(channel);
    m_Device->channels.push_back(std::move(channel));
    return id;
}

void Speakers::Set(ChannelId id, float volume, float pitch, bool isPaused)
{
    Channel* channel = m_Device ? m_Device->Find(id) : nullptr;
    if (!channel)
        return;

    // A pause only silences the source at first; Update really pauses it when the fade is over.
    alSourcef(channel->source, AL_GAIN, isPaused ? 0 : volume);
    alSourcef(channel->source, AL_PITCH, pitch);
    // Only when the pause begins, because a Set in each frame would otherwise restart the fade
    // time again and again.
    if (isPaused && !channel->isPaused)
        channel->secondsToSilent = FadeSeconds;
    // Covers the first start as well as going on after a pause.
    if (!isPaused && m_Device->GetState(*channel) != AL_PLAYING)
        alSourcePlay(channel->source);
    channel->isPaused = isPaused;
}

void Speakers::Stop(ChannelId id)
{
    Channel* channel = m_Device ? m_Device->Find(id) : nullptr;
    if (!channel)
        return;

    alSourcef(channel->source, AL_GAIN, 0);
    // The source plays on without volume until Update removes the channel.
    channel->isStopped       = true;
    channel->secondsToSilent = FadeSeconds;
}

bool Speakers::Update(float realSeconds)
{
    if (m_IsSilent)
        return true;

    if (!m_Device)
    {
        // The wait is 0 at first, so the search after a first loss begins in the next Update and
        // then repeats every 5 s.
        m_SecondsToNextTry -= realSeconds;
        if (m_SecondsToNextTry <= 0)
        {
            m_SecondsToNextTry = SecondsBetweenTries;
            if (Open())
                Log::Info("There is an audio device again.");
        }
        // True, because the call that noticed the loss has already returned false.
        return true;
    }

    if (!m_Device->GetIsConnected())
    {
        Log::Warning("The audio device is lost. The game goes on silently until there is one again.");
        m_Device.reset();
        return false;
    }

    // Goes backwards because a channel can be removed on the way, which moves only those already
    // updated.
    for (std::size_t i = m_Device->channels.size(); i-- > 0;)
        m_Device->Update(m_Device->channels[i], realSeconds);
    return true;
}
