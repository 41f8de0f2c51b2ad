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

// One voice of the pool.
struct AudioSouceData
{
    Handle<AudioSource> audioSource;
    SoundEventID        eventID = SoundEventID::None;
    std::string         category;
    bool                isInUse     = false;
    int                 playNumber  = 0;  // tells a stop timer whether it still means this sound
    TweenId             fade        = TweenId::None;
    bool                isFadingOut = false;
};

enum class SnapShotType { Default, Pause };

// Plays all effects and music of the game by events, never by files: how each sounds stands in Sounds/Catalogue.json.
//
//     SoundManager::Instance().PlayGameSFX(SoundEventID::SFX_Bowled);
//
// Every press of a control clicks by itself.
class SoundManager : public MonoSingleton<SoundManager>
{
    REFLECTED(SoundManager);

public:
    // The commentary listens: it stops, pauses and resumes with the rest of the sound.
    static inline Listeners<>     onVoiceStopped;
    static inline Listeners<bool> onVoicePaused;

    bool isReplay = false;  // set while a ball is shown again

    // The player's switches. Settings screens write them and the preferences "PlaySound" and "PlayMusic", where 0 is on.
    bool isSoundButtonOn = true;
    bool isMusicButtonOn = true;

    // None if it can't be heard: switched off, or missing. An event that plays already goes on. A loop without a duration
    // ends when somebody stops it. With `dontPlay` everything is ready, and the caller starts it.
    AudioSouceData* PlayEventSound(SoundEventID event, float initialDelay = 0, bool loop = false, float loopDuration = 0,
                                   bool dontPlay = false);
    void            PlayGameSFX(SoundEventID event, float delay = 0);  // silent in replays
    void            PlayOneShotEventSound(SoundEventID event);         // beside itself, if it must
    void            PlaySFXEventSound(std::string_view eventName, float volume, float minPitch, float maxPitch);
    void            PlaySoundSequence(std::vector<SoundEventID> events);
    void            PlaySpecialCrowdEffect();

    // Once a ball, with the legal balls of the innings so far: the keeper has a word with his spinner, three balls into an
    // over, and not in every one. Only where his language is heard.
    void KeeperInstruction(int teamBallsFaced, bool isSpinnerOfHisLanguage);

    // What is heard behind everything. One of them at a time: the others fade away.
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

    // They go on where they were, if they aren't over by then.
    void PauseSound(SoundEventID event);
    void UnPauseSound(SoundEventID event);
    void PauseAllSound();  // also the commentary
    void UnPauseAllSound();

    // Under a pause menu or an advert the match is softer, not silent, and the commentary waits: until the last component that
    // paused them has resumed them, or is gone.
    void PauseGameSound(Component& who);
    void ResumeGameSound(Component& who);
    void SwitchSnapshot(SnapShotType type, float seconds = 0.5f);

    static bool          isThisMusicID(SoundEventID event);
    bool                 isSoundPlaying(SoundEventID event);
    bool                 isCategorySoundPlaying(std::string_view category) const;
    AudioSouceData*      GetAudioSourceData(SoundEventID event);  // none if it isn't in use
    const SoundClipInfo* GetClipInfo(SoundEventID event) const;

    // Clips are kept until they are released, which is done when a match is left.
    std::shared_ptr<AudioClip> GetAudioClip(const SoundClipInfo& info);  // one of them, by chance
    std::shared_ptr<AudioClip> GetAudioClip(const std::string& path);
    void                       ReleaseAudioClips();  // but those that are there from the start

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
    std::deque<AudioSouceData>                        audioSourcePool;  // grows when all are busy; entries stay in place
    Handle<AudioSource>                               playOneshotSFXAudioSource;
    std::map<SoundEventID, float>                     m_MusicStoppedAt;  // seconds of its clip, where it goes on next time
    SoundEventID                                      m_LastOneShot      = SoundEventID::None;
    std::int64_t                                      m_LastOneShotFrame = -1;
    int                                               m_LastPlayNumber   = 0;
    bool                                              bKeeperInstruction = true;  // the keeper may speak again
};
