/*
 * Plays sounds by event: a request passes the sound or music switch, is looked up in the
 * catalogue, gets a clip from the cache and then a source from a growing pool. Each pooled play
 * has its own number, by which its stop timer finds the entry again, and Free returns the entry to
 * the pool. Backdrops replace each other with fades, and music continues where it stopped.
 * One-shots such as clicks bypass the pool on a source of their own. The commentary follows
 * through two listener lists.
 */
#include "core/sound/SoundManager.h"

#include "core/context/GameContext.h"
#include "core/defines/MatchLaws.h"
#include "core/defines/MatchTerms.h"
#include "core/logging/LoggerUtil.h"
#include "core/settings/Settings.h"
#include "core/sound/FadeAudioSource.h"
#include "core/sound/UISoundHandler.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Words.h"
#include "engine/app/Application.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/ui/Ui.h"

#include <fmt/format.h>

REFLECT(SoundManager)
{}

namespace
{
constexpr const char* CataloguePath            = "Sounds/Catalogue";
constexpr const char* EffectsGroup             = "Effects";
constexpr float       FadeSeconds              = 1;
constexpr int         OversBetweenInstructions = 4;
// Events numbered from 500 to 799, both included, count as music: PlayEventSound checks the music
// switch for them, and Free remembers where they stopped.
constexpr int         FirstMusic               = 500;
constexpr int         LastMusic                = 799;

constexpr SoundEventID Backdrops[] = { SoundEventID::Music_Menu, SoundEventID::Music_Nets, SoundEventID::Music_Gallery,
                                       SoundEventID::SFX_CrowdNoise };

// Nobody wants to hear a game that he has put away, or during a call.
void SetIsMinimised(bool isMinimised)
{
    Sound::Get().GetMixer().SetDucking("Master", isMinimised ? 0 : 1);
}
}

void SoundManager::OnCreate()
{
    // The base call decides whether this is the one instance. A second copy must leave before it
    // listens for presses, or each press would click twice.
    MonoSingleton::OnCreate();
    if (!GetIsInstance())
        return;

    isSoundButtonOn           = Settings::GetIsOn(Settings::Switch::Sound);
    isMusicButtonOn           = Settings::GetIsOn(Settings::Switch::Music);
    playOneshotSFXAudioSource = &GetGameObject().Add<AudioSource>();
    playOneshotSFXAudioSource.Get()->SetGroup(EffectsGroup);
    LoadCatalogue();
    Ui::Get().onPressed.Add(this, &SoundManager::OnControlPressed);
    Application::Get().onPauseChanged.Add(*this, &SetIsMinimised);
}

void SoundManager::LoadCatalogue()
{
    const std::shared_ptr<SoundDataHolder> catalogue = Resources::Get().Load<SoundDataHolder>(CataloguePath);
    if (!catalogue)
        return;
    for (const SoundCategoryData& category : catalogue->soundData)
        soundDataList.insert(soundDataList.end(), category.soundDataList.begin(), category.soundDataList.end());

    // Loaded in the background, so that the first click plays without delay.
    for (const SoundClipInfo& info : soundDataList)
        if (info.clipLoadType == ClipLoadType::Clip)
            for (const std::string& path : info.clipPathArray)
                Resources::Get().LoadLater<AudioClip>(
                    path, [manager = Handle<SoundManager>(this), path](std::shared_ptr<AudioClip> clip) {
                        // The load may finish after the manager is destroyed, hence the handle
                        // instead of a plain pointer.
                        if (manager && clip)
                            manager.Get()->catchAudioClips[path] = std::move(clip);
                    });
}

bool SoundManager::isThisMusicID(SoundEventID event)
{
    const int number = static_cast<int>(event);
    return number >= FirstMusic && number <= LastMusic;
}

const SoundClipInfo* SoundManager::GetClipInfo(SoundEventID event) const
{
    // If an event is listed twice, the first entry wins. The pointer goes into soundDataList,
    // which must not change while a caller holds it.
    const auto found = std::ranges::find(soundDataList, event, &SoundClipInfo::eventID);
    return found != soundDataList.end() ? &*found : nullptr;
}

std::shared_ptr<AudioClip> SoundManager::GetAudioClip(const SoundClipInfo& info)
{
    if (info.clipPathArray.empty())
        return nullptr;
    const int chosen = Random::Other().Int(0, static_cast<int>(info.clipPathArray.size()));
    return GetAudioClip(info.clipPathArray[static_cast<std::size_t>(chosen)]);
}

std::shared_ptr<AudioClip> SoundManager::GetAudioClip(const std::string& path)
{
    if (const auto known = catchAudioClips.find(path); known != catchAudioClips.end())
        return known->second;
    std::shared_ptr<AudioClip> clip = Resources::Get().Load<AudioClip>(path);
    // A failed load is not remembered, so the next play of this path tries again.
    if (clip)
        catchAudioClips[path] = clip;
    return clip;
}

void SoundManager::ReleaseAudioClips()
{
    LoggerUtil::Log("ReleaseAudioClips");
    std::set<std::string> kept;
    for (const SoundClipInfo& info : soundDataList)
        if (info.clipLoadType == ClipLoadType::Clip)
            kept.insert(info.clipPathArray.begin(), info.clipPathArray.end());
    std::erase_if(catchAudioClips, [&kept](const auto& entry) { return !kept.contains(entry.first); });
}

AudioSouceData& SoundManager::GetAvailableAudioSource()
{
    // isInUse also protects an entry that is prepared but not started, as in SwitchBackdrop; by
    // its silence alone it would look free.
    for (AudioSouceData& entry : audioSourcePool)
        if (!entry.isInUse && !entry.audioSource.Get()->GetIsPlaying())
            return entry;
    return audioSourcePool.emplace_back(AudioSouceData{ .audioSource = &GetGameObject().Add<AudioSource>() });
}

// Claims a pool entry and sets up its source anew, as an earlier sound may have left its own
// values there. The caller starts it. Play numbers begin at 1, because 0 marks a free entry.
AudioSouceData& SoundManager::Prepare(const SoundClipInfo& info, std::shared_ptr<AudioClip> clip, float volume, float pitch)
{
    AudioSouceData& entry = GetAvailableAudioSource();
    entry.isInUse         = true;
    entry.eventID         = info.eventID;
    entry.category        = info.category;
    entry.playNumber      = ++m_LastPlayNumber;

    AudioSource& source = *entry.audioSource.Get();
    source.SetGroup(info.outputMixer);
    source.SetVolume(volume);
    source.SetPitch(pitch);
    source.SetLooping(false);
    source.SetClip(std::move(clip));
    return entry;
}

AudioSouceData* SoundManager::PlayEventSound(SoundEventID event, float initialDelay, bool loop, float loopDuration,
                                             bool dontPlay)
{
    if (!(isThisMusicID(event) ? isMusicButtonOn : isSoundButtonOn))
        return nullptr;
    // A sound that is already playing keeps its loop setting and its timer: the other arguments of
    // this call are ignored.
    if (isSoundPlaying(event))
        return GetAudioSourceData(event);

    const SoundClipInfo*             info = GetClipInfo(event);
    const std::shared_ptr<AudioClip> clip = info ? GetAudioClip(*info) : nullptr;
    if (!clip)
        return nullptr;

    const float     pitch  = Random::Other().Float(info->minPitch, info->maxPitch);
    AudioSouceData& entry  = Prepare(*info, clip, info->clipVolume, pitch);
    AudioSource&    source = *entry.audioSource.Get();
    source.SetLooping(loop);
    if (!dontPlay)
        source.Play(initialDelay);

    // Pitch changes the length: a clip of 3 seconds at pitch 1.5 lasts 2, so with a delay of 1 the
    // timer waits 3 seconds. A loop with a duration of 0 gets no timer and plays until something
    // frees it.
    if (!loop)
        StartRoutine(StopSoundAfterTime(entry.playNumber, initialDelay + clip->GetSeconds() / pitch));
    else if (loopDuration > 0)
        StartRoutine(StopSoundAfterTime(entry.playNumber, initialDelay + loopDuration));
    return &entry;
}

Routine SoundManager::StopSoundAfterTime(int playNumber, float seconds)
{
    co_await Seconds(seconds);
    // If the sound was stopped early, its number is gone from the pool and nothing matches.
    // Without this check, an old timer would cut off a newer sound on the same source.
    for (AudioSouceData& entry : audioSourcePool)
        if (entry.playNumber == playNumber)
            Free(entry);
}

void SoundManager::PlayGameSFX(SoundEventID event, float delay)
{
    if (isSoundButtonOn && !isReplay)
        PlayEventSound(event, delay);
}

void SoundManager::PlaySpecialCrowdEffect()
{
    PlayGameSFX(SoundEventID::SFX_CrowdEffect);
}

void SoundManager::KeeperInstruction(int teamBallsFaced, bool isSpinnerOfHisLanguage)
{
    // Overs count from 0. With six-ball overs, 27 balls give over 4 and remainder 3, so the flag
    // is raised and a suitable spinner hears the line; 3 balls give over 0, where the keeper stays
    // silent.
    const int overs = teamBallsFaced / BallsPerOver;
    if (overs % OversBetweenInstructions == 0)
        bKeeperInstruction = true;
    if (overs == 0 || !bKeeperInstruction || !isSpinnerOfHisLanguage || teamBallsFaced % BallsPerOver != 3)
        return;
    PlayGameSFX(SoundEventID::SFX_Instruction);
    bKeeperInstruction = false;
}

void SoundManager::PlayOneShotEventSound(SoundEventID event)
{
    // Every control clicks by itself. If a screen also plays the click, the sound must not get louder.
    const std::int64_t frame    = Clock::Get().GetFrameNumber();
    const bool         isDouble = event == m_LastOneShot && frame == m_LastOneShotFrame;
    if (!isSoundButtonOn || isDouble)
        return;

    const SoundClipInfo*             info = GetClipInfo(event);
    const std::shared_ptr<AudioClip> clip = info ? GetAudioClip(*info) : nullptr;
    if (!clip)
        return;
    m_LastOneShot       = event;
    m_LastOneShotFrame  = frame;
    AudioSource& source = *playOneshotSFXAudioSource.Get();
    source.SetVolume(info->clipVolume);
    source.SetGroup(info->outputMixer);
    source.SetPitch(Random::Other().Float(info->minPitch, info->maxPitch));
    source.PlayOnce(clip);
}

void SoundManager::PlaySFXEventSound(std::string_view eventName, float volume, float minPitch, float maxPitch)
{
    if (!isSoundButtonOn)
        return;
    const std::optional<SoundEventID> event = FromText<SoundEventID>(eventName);
    if (!event)
        return Log::Warning(fmt::format("PlaySFXEventSound valid eventID not found for  eventString{}", eventName));
    if (isSoundPlaying(*event))
        return;

    const SoundClipInfo*             info = GetClipInfo(*event);
    const std::shared_ptr<AudioClip> clip = info ? GetAudioClip(*info) : nullptr;
    if (!clip)
        return;
    // Volume and pitch come from the caller in place of the catalogue's values; clip, group and
    // category are still the catalogue's.
    const float     pitch = Random::Other().Float(minPitch, maxPitch);
    AudioSouceData& entry = Prepare(*info, clip, volume, pitch);
    entry.audioSource.Get()->Play();
    StartRoutine(StopSoundAfterTime(entry.playNumber, clip->GetSeconds() / pitch));
}

void SoundManager::PlaySoundSequence(std::vector<SoundEventID> events)
{
    StartRoutine(PlaySequence(std::move(events)));
}

// The list is taken by value, because the routine outlives the call that starts it. Each event
// starts once the one before it falls silent, whether it ended or was stopped. One that can't
// play, because it is switched off or has no clip, ends the whole sequence.
Routine SoundManager::PlaySequence(std::vector<SoundEventID> events)
{
    for (const SoundEventID event : events)
    {
        if (!PlayEventSound(event))
            co_return;
        co_await Until([this, event] { return !isSoundPlaying(event); });
    }
}

// Example: Music_Menu gives way to Music_Nets, and the menu is wanted again after half a second.
// The menu is still fading out, so it is freed, which saves its position; the nets begin to fade
// out; then the menu starts again from that position and fades in.
void SoundManager::SwitchBackdrop(SoundEventID wanted)
{
    for (const SoundEventID backdrop : Backdrops)
    {
        AudioSouceData* entry = GetAudioSourceData(backdrop);
        if (!entry)
            continue;
        if (entry->isFadingOut)
            Free(*entry);  // stop a fading sound immediately if the backdrop changes again
        else if (backdrop != wanted)
        {
            // A fade-in may still be running, and two tweens on one volume would work against each
            // other.
            Tweens::Get().Stop(entry->fade);
            entry->isFadingOut = true;
            // The callback keeps a pointer to the entry, which holds because the pool is a deque
            // that grows only at its end.
            entry->fade =
                FadeAudioSource::StartFadeOut(*entry->audioSource.Get(), FadeSeconds, 0, [this, entry] { Free(*entry); });
        }
    }

    if (isSoundPlaying(wanted))
        return;
    // Prepared with dontPlay, so that StartFadeIn can set the volume to 0 before anything is
    // heard. The position is 0 for a sound without a saved one. GetClipInfo can't return null
    // here, as PlayEventSound has just found the clip through it. With the switch off, the old
    // backdrop still fades out and nothing follows.
    if (AudioSouceData* entry = PlayEventSound(wanted, 0, true, 0, true))
        entry->fade = FadeAudioSource::StartFadeIn(*entry->audioSource.Get(), FadeSeconds, GetClipInfo(wanted)->clipVolume,
                                                   m_MusicStoppedAt[wanted]);
}

void SoundManager::PlaySoundOfCrowd()
{
    if (GameContext::Get().GetMatchTerms().isHighlightMatch)
        return;
    // Without music to take over from, the crowd doesn't fade in: in a paused match, a fade would stay silent.
    if (!isSoundPlaying(SoundEventID::Music_Menu))
        PlayEventSound(SoundEventID::SFX_CrowdNoise, 0, true);
    // A crowd that was just started counts as playing, so this merely fades out the other
    // backdrops.
    SwitchBackdrop(SoundEventID::SFX_CrowdNoise);
}

void SoundManager::Free(AudioSouceData& entry)
{
    // The fade goes first, or it would go on changing the volume of a source that may already play
    // another sound.
    Tweens::Get().Stop(entry.fade);
    if (AudioSource* source = entry.audioSource.Get())
    {
        if (isThisMusicID(entry.eventID))
            m_MusicStoppedAt[entry.eventID] = source->GetPlayedSeconds();
        source->Stop();
        source->SetClip(nullptr);
    }
    // Everything but the source returns to its default, and with play number 0, pending stop
    // timers pass this entry by.
    entry = { .audioSource = entry.audioSource };
}

void SoundManager::StopSound(SoundEventID event)
{
    LoggerUtil::Log("StopSound : " + ToText(event));
    if (AudioSouceData* entry = GetAudioSourceData(event); entry && entry->audioSource.Get()->GetIsPlaying())
        Free(*entry);
}

void SoundManager::StopCategorySound(std::string_view category)
{
    for (AudioSouceData& entry : audioSourcePool)
        if (GetIsSameWord(entry.category, category))
            Free(entry);
}

void SoundManager::StopMainMenuSound()
{
    if (!GameContext::Get().GetMatchTerms().isHighlightMatch)
        StopSound(SoundEventID::Music_Menu);
}

void SoundManager::StopCrowdSoundSource()
{
    StopSound(SoundEventID::SFX_CrowdEffect);
    StopSound(SoundEventID::SFX_CrowdNoise);
}

void SoundManager::StopAllSound()
{
    LoggerUtil::Log("StopAllSound");
    onVoiceStopped.Call();
    // Free comes before the clearing: it stops the fades, whose callbacks point into the pool, and
    // saves the music positions. Pointers that PlayEventSound returned are invalid afterwards.
    for (AudioSouceData& entry : audioSourcePool)
    {
        Free(entry);
        GetGameObject().Remove(*entry.audioSource.Get());
    }
    audioSourcePool.clear();
}

void SoundManager::PauseSound(SoundEventID event)
{
    if (AudioSouceData* entry = GetAudioSourceData(event))
        entry->audioSource.Get()->Pause();
}

void SoundManager::UnPauseSound(SoundEventID event)
{
    if (AudioSouceData* entry = GetAudioSourceData(event))
        entry->audioSource.Get()->Resume();
}

void SoundManager::PauseAllSound()
{
    playOneshotSFXAudioSource.Get()->Pause();
    for (AudioSouceData& entry : audioSourcePool)
        entry.audioSource.Get()->Pause();
    onVoicePaused.Call(true);
}

void SoundManager::UnPauseAllSound()
{
    playOneshotSFXAudioSource.Get()->Resume();
    for (AudioSouceData& entry : audioSourcePool)
        entry.audioSource.Get()->Resume();
    if (m_Pausers.empty())
        onVoicePaused.Call(false);
}

void SoundManager::PauseGameSound(Component& who)
{
    // Removing the component first keeps it in the list once, so a single resume is enough however
    // often it paused. If it was the only one, listeners hear false and then true.
    ResumeGameSound(who);
    m_Pausers.push_back(&who);
    SwitchSnapshot(SnapShotType::Pause);
    onVoicePaused.Call(true);
}

void SoundManager::ResumeGameSound(Component& who)
{
    ForgetPausers(&who);
}

// If a component has paused the sound and is destroyed without resuming it, this resumes it.
void SoundManager::OnFrame()
{
    ForgetPausers(nullptr);
}

// Also removes components that no longer exist.
void SoundManager::ForgetPausers(const Component* who)
{
    const auto isOver = [who](const Handle<Component>& pauser) { return !pauser || pauser == who; };
    // OnFrame comes here too, so the sound is restored only by the call that removes the last
    // pauser. If a menu and an advert have both paused, the first to resume changes nothing.
    if (std::erase_if(m_Pausers, isOver) == 0 || !m_Pausers.empty())
        return;
    SwitchSnapshot(SnapShotType::Default);
    onVoicePaused.Call(false);
}

void SoundManager::SwitchSnapshot(SnapShotType type, float seconds)
{
    Sound::Get().GetMixer().Blend(type == SnapShotType::Pause ? "Pause" : "Default", seconds);
}

// In slow motion a clip ends before its stop timer, and may have been played again since: the latest play counts.
AudioSouceData* SoundManager::GetAudioSourceData(SoundEventID event)
{
    AudioSouceData* latest = nullptr;
    for (AudioSouceData& entry : audioSourcePool)
        if (entry.isInUse && entry.eventID == event && (!latest || entry.playNumber > latest->playNumber))
            latest = &entry;
    return latest;
}

bool SoundManager::isSoundPlaying(SoundEventID event)
{
    const AudioSouceData* entry = GetAudioSourceData(event);
    // An entry can be in use while its source is silent, so the source is asked as well.
    return entry && entry->audioSource.Get()->GetIsPlaying();
}

bool SoundManager::isCategorySoundPlaying(std::string_view category) const
{
    return std::ranges::any_of(audioSourcePool, [category](const AudioSouceData& entry) {
        return GetIsSameWord(entry.category, category) && entry.audioSource.Get()->GetIsPlaying();
    });
}

void SoundManager::OnControlPressed(Control& control)
{
    const UISoundHandler* own = control.GetComponent<UISoundHandler>();
    PlayOneShotEventSound(own ? own->GetEventID() : SoundEventID::SFX_ButtonClick);
}
