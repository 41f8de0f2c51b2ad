#pragma once

#include "engine/reflection/Reflected.h"
#include "engine/scenes/Component.h"
#include "engine/sound/Sound.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class AudioClip;

// Plays sounds for a game object. An object can have several. The sounds stop when the object is deactivated.
class AudioSource : public Component
{
    REFLECTED(AudioSource);

public:
    // Changing the clip stops the current one.
    void                              SetClip(std::shared_ptr<AudioClip> clip);
    const std::shared_ptr<AudioClip>& GetClip() const { return m_Clip; }

    float              GetVolume() const { return m_Settings.volume; }
    void               SetVolume(float volume);
    float              GetPitch() const { return m_Settings.pitch; }
    void               SetPitch(float pitch);
    void               SetLooping(bool isLooping);
    const std::string& GetGroup() const { return m_Settings.group; }
    void               SetGroup(std::string_view group);

    // Plays the clip, optionally after a delay in real seconds, and not from its start.
    void  Play(float delaySeconds = 0, float fromSeconds = 0);
    float GetPlayedSeconds() const;  // of the clip; 0 if it isn't playing

    // Plays another clip at the same time, with the source's current settings.
    void PlayOnce(std::shared_ptr<AudioClip> clip);

    // Stops all its sounds.
    void Stop();
    void Pause();
    void Resume();

    // For the clip of Play: also true during a delay, but not while paused.
    bool GetIsPlaying() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void ApplySettings();
    void SetPaused(bool isPaused);

    std::string                m_ClipPath;  // only from scene files; code sets the clip itself
    bool                       m_PlaysWhenEnabled = false;
    SoundSettings              m_Settings;
    std::shared_ptr<AudioClip> m_Clip;
    SoundId                    m_Sound = SoundId::None;
    std::vector<SoundId>       m_PlayedOnce;
};
