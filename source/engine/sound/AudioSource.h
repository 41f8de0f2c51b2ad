#pragma once

#include "engine/reflection/Reflected.h"
#include "engine/scenes/Component.h"
#include "engine/sound/Sound.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

class AudioClip;

// Plays sounds for a game object, which may have many of these. It falls silent with its object.
class AudioSource : public Component
{
    REFLECTED(AudioSource);

public:
    // Another clip ends the one that plays.
    void                              SetClip(std::shared_ptr<AudioClip> clip);
    const std::shared_ptr<AudioClip>& GetClip() const { return m_Clip; }

    float              GetVolume() const { return m_Settings.volume; }
    void               SetVolume(float volume);
    float              GetPitch() const { return m_Settings.pitch; }
    void               SetPitch(float pitch);
    void               SetLooping(bool isLooping);
    const std::string& GetGroup() const { return m_Settings.group; }
    void               SetGroup(std::string_view group);

    // The clip from its beginning, or from later on, in real seconds from now.
    void  Play(float delaySeconds = 0, float fromSeconds = 0);
    float GetPlayedSeconds() const;  // of the clip; 0 if it isn't playing

    // Another clip beside what plays, with this source's settings of now.
    void PlayOnce(std::shared_ptr<AudioClip> clip, float volume = 1);

    // Of everything that it plays.
    void Stop();
    void Pause();
    void Resume();

    // The clip of Play: also during a delayed start, but not while paused.
    bool GetIsPlaying() const;

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void ApplySettings();
    void SetPaused(bool isPaused);

    std::string                m_ClipPath;  // a scene file's; code sets the clip itself
    bool                       m_PlaysWhenEnabled = false;
    SoundSettings              m_Settings;
    std::shared_ptr<AudioClip> m_Clip;
    SoundId                    m_Sound = SoundId::None;
    std::vector<SoundId>       m_PlayedOnce;
};
