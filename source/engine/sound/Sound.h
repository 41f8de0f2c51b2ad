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
    float       pitch     = 1;  // also how fast it plays
    bool        isLooping = false;
    std::string group;  // of the mixer; empty: as loud as it is
};

// Every sound that plays. Game objects have AudioSources for that; what belongs to none plays here.
//
// How far a sound is follows the clock in real time, never the audio device: a match without one, or one that runs faster
// than life, takes the same course. The time scale changes no sound.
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

    // Also while its start is delayed, but not while it is paused.
    bool GetIsPlaying(SoundId sound) const;

    // How far into its clip it is; 0 if it is over.
    float GetSeconds(SoundId sound) const;

    // Still to be heard, now or after a pause.
    bool GetExists(SoundId sound) const { return Find(sound) != nullptr; }

    Mixer& GetMixer() { return m_Mixer; }
    void   LoadMixer(std::string_view path);  // a missing one leaves all sounds as loud as they are

    void Update(float realSeconds);  // for the engine's loop, at the end of a frame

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
