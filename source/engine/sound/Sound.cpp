/*
 * Keeps a list of sounds and moves their positions with the time given to Update; the audio device
 * only follows. Play just adds an entry. Update then advances the mixer and the speakers, drops
 * the sounds that have ended, and lets SendToSpeakers start missing channels and pass on volume,
 * pitch and pause. A sound without a channel still keeps its time, so it can become audible later
 * at the right position.
 */
#include "engine/sound/Sound.h"

#include "engine/resources/Resources.h"
#include "engine/sound/AudioClip.h"

namespace
{
// With a pitch of 0 or less, a sound would never reach its end.
constexpr float LowestPitch = 0.05f;
}

struct Sound::Playing
{
    SoundId                          id = SoundId::None;
    std::shared_ptr<const AudioClip> clip;
    SoundSettings                    settings;
    // What is left of the delay; Advance counts it down to 0.
    float                            delaySeconds = 0;
    float                            seconds      = 0;  // of the clip
    bool                             isPaused     = false;
    bool                             isNew        = true;
    // Whether the clip's first sample was already dealt with, by a start or by playing from a
    // later position.
    bool                             hasBegun     = false;
    ChannelId                        channel      = ChannelId::None;

    // Returns false at the end.
    bool Advance(float realSeconds)
    {
        // All sounds of a frame start together at its end.
        if (std::exchange(isNew, false))
            realSeconds = 0;
        if (isPaused)
            return true;

        // Splits the frame between delay and clip: with 0.01 s of delay left and a frame of 0.03
        // s, the clip moves on by 0.02 s times the pitch.
        const float waited = std::min(delaySeconds, realSeconds);
        delaySeconds -= waited;
        seconds += (realSeconds - waited) * settings.pitch;
        if (settings.isLooping && clip->GetFrames() > 0)
            seconds = std::fmod(seconds, clip->GetSeconds());
        return seconds < clip->GetSeconds();
    }
};

Sound::Sound(bool isSilent)
    : m_Speakers(isSilent)
{}

Sound::~Sound() = default;

Sound::Playing* Sound::Find(SoundId sound)
{
    const auto found = std::find_if(m_Playing.begin(), m_Playing.end(), [sound](const Playing& p) { return p.id == sound; });
    return found == m_Playing.end() ? nullptr : &*found;
}

void Sound::LoadMixer(std::string_view path)
{
    const Resources& resources = Resources::Get();
    if (resources.GetExists(std::string(path) + ".json"))
        if (const std::shared_ptr<MixerData> data = Resources::Get().Load<MixerData>(path))
            m_Mixer = Mixer(*data);
}

SoundId Sound::Play(std::shared_ptr<const AudioClip> clip, const SoundSettings& settings, float delaySeconds, float fromSeconds)
{
    if (!clip)
        return SoundId::None;
    // Ids aren't reused, so one that is kept after its sound's end finds nothing.
    m_LastId = SoundId(std::uint64_t(m_LastId) + 1);
    m_Playing.push_back({ .id           = m_LastId,
                          .clip         = std::move(clip),
                          .delaySeconds = std::max(delaySeconds, 0.f),
                          .seconds      = fromSeconds,
                          .hasBegun     = fromSeconds > 0 });
    // Going through Change applies the lowest pitch here too.
    Change(m_LastId, settings);
    return m_LastId;
}

void Sound::Stop(SoundId sound)
{
    if (Playing* playing = Find(sound))
    {
        m_Speakers.Stop(playing->channel);
        m_Playing.erase(m_Playing.begin() + (playing - m_Playing.data()));
    }
}

void Sound::SetPaused(SoundId sound, bool isPaused)
{
    if (Playing* playing = Find(sound))
        playing->isPaused = isPaused;
}

void Sound::Change(SoundId sound, const SoundSettings& settings)
{
    // If looping changes, the old channel fades out, and the next Update starts another at the
    // current position.
    Playing* playing = Find(sound);
    if (!playing)
        return;

    // Some seconds are decoded in advance, and depend on whether the clip loops.
    if (settings.isLooping != playing->settings.isLooping)
        m_Speakers.Stop(std::exchange(playing->channel, ChannelId::None));
    playing->settings       = settings;
    playing->settings.pitch = std::max(settings.pitch, LowestPitch);
}

bool Sound::GetIsPlaying(SoundId sound) const
{
    const Playing* playing = Find(sound);
    return playing && !playing->isPaused;
}

float Sound::GetSeconds(SoundId sound) const
{
    const Playing* playing = Find(sound);
    return playing ? playing->seconds : 0;
}

void Sound::Update(float realSeconds)
{
    m_Mixer.Update(realSeconds);
    // A new device counts its channel ids from 1 again, so ids kept from the lost one could match
    // the channels of other sounds.
    if (!m_Speakers.Update(realSeconds))
        for (Playing& playing : m_Playing)
            playing.channel = ChannelId::None;

    // Sounds at their end are still audible for a moment, because the device is slightly behind the clock.
    std::erase_if(m_Playing, [realSeconds](Playing& playing) { return !playing.Advance(realSeconds); });
    for (Playing& playing : m_Playing)
        SendToSpeakers(playing);
}

void Sound::SendToSpeakers(Playing& playing)
{
    if (playing.delaySeconds > 0)
        return;
    // If Start returns None, this tries again in the next frame.
    if (playing.channel == ChannelId::None && !playing.isPaused)
    {
        // After a delay, the start lies within this frame, but sounds must begin at their first sample.
        const float from = std::exchange(playing.hasBegun, true) ? playing.seconds : 0;
        playing.channel  = m_Speakers.Start(playing.clip, from, playing.settings.isLooping);
    }
    m_Speakers.Set(playing.channel, playing.settings.volume * m_Mixer.GetVolume(playing.settings.group), playing.settings.pitch,
                   playing.isPaused);
}
