/*
 * Plays clips for an object through the shared Sound, which it addresses by ids. One main sound
 * follows the settings while it plays; sounds played once run beside it with a copy of the
 * settings from their start. Stopping, pausing and resuming affect both kinds, but the played time
 * and the playing state are those of the main sound.
 */
#include "engine/sound/AudioSource.h"

#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/sound/AudioClip.h"

REFLECT(SoundSettings)
{
    FIELD(volume);
    FIELD(pitch);
    FIELD(isLooping);
    FIELD(group);
}

REFLECT(AudioSource)
{
    FIELD(m_ClipPath);
    FIELD(m_PlaysWhenEnabled);
    FIELD(m_Settings);
    METHOD(Stop);
}

void AudioSource::OnEnable()
{
    // A clip that was set earlier wins over the path, and enabling again doesn't load it again.
    if (!m_Clip && !m_ClipPath.empty())
        m_Clip = Resources::Get().Load<AudioClip>(m_ClipPath);
    if (m_PlaysWhenEnabled)
        Play();
}

void AudioSource::OnDisable()
{
    Stop();
}

void AudioSource::SetClip(std::shared_ptr<AudioClip> clip)
{
    // Setting the same clip again doesn't interrupt it. Another clip stops the main sound, and
    // waits for Play.
    if (clip == m_Clip)
        return;
    Sound::Get().Stop(m_Sound);
    m_Clip = std::move(clip);
}

void AudioSource::SetVolume(float volume)
{
    m_Settings.volume = volume;
    ApplySettings();
}

void AudioSource::SetPitch(float pitch)
{
    m_Settings.pitch = pitch;
    ApplySettings();
}

void AudioSource::SetLooping(bool isLooping)
{
    m_Settings.isLooping = isLooping;
    ApplySettings();
}

void AudioSource::SetGroup(std::string_view group)
{
    m_Settings.group = group;
    ApplySettings();
}

void AudioSource::ApplySettings()
{
    Sound::Get().Change(m_Sound, m_Settings);
}

void AudioSource::Play(float delaySeconds, float fromSeconds)
{
    // Stops even if the source is disabled and nothing new starts, so there is at most one main
    // sound.
    Sound::Get().Stop(m_Sound);
    if (GetIsActiveAndEnabled())
        m_Sound = Sound::Get().Play(m_Clip, m_Settings, delaySeconds, fromSeconds);
}

void AudioSource::PlayOnce(std::shared_ptr<AudioClip> clip)
{
    if (!GetIsActiveAndEnabled())
        return;

    // A copy, so that the main sound keeps its own looping.
    SoundSettings settings = m_Settings;
    settings.isLooping     = false;
    // Forgets sounds that have ended; otherwise the list would grow with each call.
    std::erase_if(m_PlayedOnce, [](SoundId sound) { return !Sound::Get().GetExists(sound); });
    m_PlayedOnce.push_back(Sound::Get().Play(std::move(clip), settings));
}

void AudioSource::Stop()
{
    Sound::Get().Stop(m_Sound);
    for (const SoundId sound : m_PlayedOnce)
        Sound::Get().Stop(sound);
    m_PlayedOnce.clear();
}

void AudioSource::Pause()
{
    SetPaused(true);
}

void AudioSource::Resume()
{
    SetPaused(false);
}

void AudioSource::SetPaused(bool isPaused)
{
    Sound::Get().SetPaused(m_Sound, isPaused);
    for (const SoundId sound : m_PlayedOnce)
        Sound::Get().SetPaused(sound, isPaused);
}

float AudioSource::GetPlayedSeconds() const
{
    return Sound::Get().GetSeconds(m_Sound);
}

bool AudioSource::GetIsPlaying() const
{
    return Sound::Get().GetIsPlaying(m_Sound);
}
