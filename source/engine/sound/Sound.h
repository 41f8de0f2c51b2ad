#pragma once

#include "engine/Service.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/Speakers.h"

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

class AudioClip;

enum class SoundId : std::uint64_t { None = 0 };

struct SoundSettings
{
    float       volume    = 1;
    float       pitch     = 1;  // also changes the speed
    bool        isLooping = false;
    std::string group;  // of the mixer; empty: full volume
};

// Plays all sounds. Game objects use AudioSource; other sounds can be played directly here.
//
// The progress of sounds follows the real-time clock, not the audio device, so matches without a device, or faster than real
// time, behave the same. The time scale has no effect on sounds.
class Sound : public Service<Sound>
{
public:
    explicit Sound(bool isSilent);
    ~Sound();

    SoundId Play(std::shared_ptr<const AudioClip> clip, const SoundSettings& settings = {}, float delaySeconds = 0,
                 float fromSeconds = 0);
    void    Stop(SoundId sound);
    void    SetPaused(SoundId sound, bool isPaused);
    void    Change(SoundId sound, const SoundSettings& settings);

    // Also true during a delay, but not while paused.
    bool GetIsPlaying(SoundId sound) const;

    // The position in its clip; 0 after the end.
    float GetSeconds(SoundId sound) const;

    // Whether it is playing, delayed or paused.
    bool GetExists(SoundId sound) const { return Find(sound) != nullptr; }

    Mixer& GetMixer() { return m_Mixer; }
    void   LoadMixer(std::string_view path);  // if it is missing, all sounds have full volume

    void Update(float realSeconds);  // called by the engine at the end of a frame

private:
    struct Playing;

    Playing*       Find(SoundId sound);
    const Playing* Find(SoundId sound) const { return const_cast<Sound*>(this)->Find(sound); }
    void           SendToSpeakers(Playing& playing);

    Mixer                m_Mixer;
    Speakers             m_Speakers;
    std::vector<Playing> m_Playing;
    SoundId              m_LastId = SoundId::None;
};
