#pragma once

#include "core/singletons/MonoSingleton.h"
#include "core/sound/SoundDataHolder.h"
#include "engine/Listeners.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Tweens.h"

#include <deque>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

class AudioClip;
class Control;

// One audio source of the pool.
struct AudioSouceData
{
    Handle<AudioSource> audioSource;
    SoundEventID        eventID = SoundEventID::None;
    std::string         category;
    bool                isInUse     = false;
    int                 playNumber  = 0;  // lets a stop timer check that the source still plays the same sound
    TweenId             fade        = TweenId::None;
    bool                isFadingOut = false;
};

enum class SnapShotType { Default, Pause };

// Plays the game's effects and music by event. Sounds/Catalogue.json defines how each one sounds:
//
//     SoundManager::Instance().PlayGameSFX(SoundEventID::SFX_Bowled);
//
// Controls play their click by themselves.
class SoundManager : public MonoSingleton<SoundManager>
{
    REFLECTED(SoundManager);

public:
    // For the commentary, which stops, pauses and resumes with the other sounds.
    static inline Listeners<>     onVoiceStopped;
    static inline Listeners<bool> onVoicePaused;

    bool isReplay = false;  // set during replays

    // The player's switches. Settings screens write them and the preferences "PlaySound" and "PlayMusic", where 0 is on.
    bool isSoundButtonOn = true;
    bool isMusicButtonOn = true;

    // Null if the sound is switched off or missing. An event that is already playing continues. A loop without a duration plays
    // until it is stopped. With `dontPlay`, the caller starts the returned source.
    AudioSouceData* PlayEventSound(SoundEventID event, float initialDelay = 0, bool loop = false, float loopDuration = 0,
                                   bool dontPlay = false);
    void            PlayGameSFX(SoundEventID event, float delay = 0);  // not in replays
    void            PlayOneShotEventSound(SoundEventID event);         // even if the same sound is already playing
    void            PlaySFXEventSound(std::string_view eventName, float volume, float minPitch, float maxPitch);
    void            PlaySoundSequence(std::vector<SoundEventID> events);
    void            PlaySpecialCrowdEffect();

    // Called once per ball, with the legal balls of the innings so far. In some overs, the keeper talks to a spinner who speaks
    // his language, after the third ball.
    void KeeperInstruction(int teamBallsFaced, bool isSpinnerOfHisLanguage);

    // Background sound. Only one plays at a time: the others fade out.
    void PlayMainMenuSound() { SwitchBackdrop(SoundEventID::Music_Menu); }
    void PlayNetAbianceSound() { SwitchBackdrop(SoundEventID::Music_Nets); }
    void PlayGalleryMusic() { SwitchBackdrop(SoundEventID::Music_Gallery); }
    void PlaySoundOfCrowd();

    void StopSound(SoundEventID event);
    void StopSound() { StopCategorySound("SFX"); }
    void StopAnthem() { StopCategorySound("Anthem"); }
    void StopCategorySound(std::string_view category);
    void StopMainMenuSound();
    void StopCrowdSoundSource();
    void StopAllSound();  // also the commentary

    // Resumed sounds continue where they were paused.
    void PauseSound(SoundEventID event);
    void UnPauseSound(SoundEventID event);
    void PauseAllSound();  // also the commentary
    void UnPauseAllSound();

    // For pause menus and adverts: the match gets softer, and the commentary waits, until the last component that has paused
    // them resumes them or is destroyed.
    void PauseGameSound(Component& who);
    void ResumeGameSound(Component& who);
    void SwitchSnapshot(SnapShotType type, float seconds = 0.5f);

    static bool          isThisMusicID(SoundEventID event);
    bool                 isSoundPlaying(SoundEventID event);
    bool                 isCategorySoundPlaying(std::string_view category) const;
    AudioSouceData*      GetAudioSourceData(SoundEventID event);  // null if it isn't playing
    const SoundClipInfo* GetClipInfo(SoundEventID event) const;

    // Clips stay loaded until the player leaves a match.
    std::shared_ptr<AudioClip> GetAudioClip(const SoundClipInfo& info);  // one of the event's clips, at random
    std::shared_ptr<AudioClip> GetAudioClip(const std::string& path);
    void                       ReleaseAudioClips();  // except those that load at the start

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void            ForgetPausers(const Component* who);
    void            LoadCatalogue();
    AudioSouceData& GetAvailableAudioSource();
    AudioSouceData& Prepare(const SoundClipInfo& info, std::shared_ptr<AudioClip> clip, float volume, float pitch);
    Routine         StopSoundAfterTime(int playNumber, float seconds);
    Routine         PlaySequence(std::vector<SoundEventID> events);
    void            SwitchBackdrop(SoundEventID wanted);
    void            Free(AudioSouceData& entry);
    void            OnControlPressed(Control& control);

    std::vector<Handle<Component>>                    m_Pausers;
    std::vector<SoundClipInfo>                        soundDataList;
    std::map<std::string, std::shared_ptr<AudioClip>> catchAudioClips;
    std::deque<AudioSouceData>                        audioSourcePool;  // grows when needed; pointers to entries stay valid
    Handle<AudioSource>                               playOneshotSFXAudioSource;
    std::map<SoundEventID, float>                     m_MusicStoppedAt;  // where the music continues next time, in seconds
    SoundEventID                                      m_LastOneShot      = SoundEventID::None;
    std::int64_t                                      m_LastOneShotFrame = -1;
    int                                               m_LastPlayNumber   = 0;
    bool                                              bKeeperInstruction = true;  // the keeper may speak again
};
