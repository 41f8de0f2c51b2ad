#include "presentation/commentary/CommentaryManager.h"

#include "core/settings/Settings.h"
#include "core/sound/SoundManager.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/sound/AudioClip.h"
#include "engine/time/Clock.h"
#include "engine/time/Scheduler.h"

#include <fmt/format.h>

REFLECT(CommentaryManager)
{}

namespace
{
constexpr std::string_view CommentaryFolders[] = { "GameSound/KV_2/English", "GameSound/KV_2/Hindi", "Sounds" };
constexpr std::string_view ClipEnding          = ".ogg";

Routine CallAfter(float gameSeconds, std::function<void()> call)
{
    co_await Seconds(gameSeconds);
    call();
}
}

void CommentaryManager::OnCreate()
{
    m_CommentarySource = &GetGameObject().Add<AudioSource>();
    SoundManager::onVoiceStopped.Add(this, &CommentaryManager::StopSound);
    SoundManager::onVoicePaused.Add(*this,
                                    [this](bool isPaused) { isPaused ? PauseCommentarySound() : ResumeCommentarySound(); });
    Settings::onChanged.Add(*this, [this] {
        if (!Settings::GetIsOn(Settings::Switch::Commentary))
            StopSound();
    });
    for (const std::string_view folder : CommentaryFolders)
        for (const std::string& file : Resources::Get().GetPathsIn(folder, ClipEnding))
            m_ClipPaths.insert(file.substr(0, file.size() - ClipEnding.size()));
}

// Clips are loaded here, because lines are requested in fixed steps, which mustn't wait for the disk.
void CommentaryManager::OnLateFrame()
{
    AudioSource& source = *m_CommentarySource.Get();
    if (m_Queue.empty() || m_IsPaused || source.GetIsPlaying())
        return;
    const std::string path = std::move(m_Queue.front());
    m_Queue.pop_front();
    source.SetGroup(IsHindiCommentaryPlay() ? "Commentary Hindi" : "Commentary English");
    source.SetClip(Resources::Get().Load<AudioClip>(path));
    source.Play();
    onLineStarted.Call(path);
}

bool CommentaryManager::IsHindiCommentaryPlay() const
{
    return Settings::GetCommentaryLanguage() == CommentaryLanguage::Hindi;
}

bool CommentaryManager::GetIsSpeaking() const
{
    return !m_Queue.empty() || m_IsPaused || m_CommentarySource.Get()->GetIsPlaying();
}

bool CommentaryManager::GetIsSilenced() const
{
    return isMuted || !Settings::GetIsOn(Settings::Switch::Commentary);
}

bool CommentaryManager::IsCommentaryIsPlaying() const
{
    return studio.GetHasFloor() || GetIsSilenced() || GetIsSpeaking() || SoundManager::Instance().isCategorySoundPlaying("DRS");
}

std::string CommentaryManager::FindClip(Folder folder, std::string_view name) const
{
    std::string path = fmt::format("{}/{}", CommentaryFolders[static_cast<int>(folder)], name);
    return m_ClipPaths.contains(path) ? path : std::string();
}

// The toss call and the words of a review exist only in English, so both languages use them; every other line exists in both.
// Frequent lines have several versions, in clips named "comm_slipsinplace-2" and so on, which take turns.
std::string CommentaryManager::FindLine(std::string_view name)
{
    const bool   isHindi = IsHindiCommentaryPlay() && !FindClip(Folder::Hindi, name).empty();
    const Folder folder  = isHindi ? Folder::Hindi : Folder::English;
    int&         wording = m_Wordings[std::string(name)];
    std::string  next    = FindClip(folder, fmt::format("{}-{}", name, ++wording));
    if (!next.empty())
        return next;
    wording = 1;
    return FindClip(folder, name);
}

bool CommentaryManager::Play(std::string path)
{
    if (path.empty())
        return false;
    m_Queue.push_back(std::move(path));
    return true;
}

bool CommentaryManager::PlayCommentaryWithFIleName(std::string_view name)
{
    return !IsCommentaryIsPlaying() && Play(FindLine(name));
}

bool CommentaryManager::PlayCommentaryWithCommonFolder(std::string_view name)
{
    return !IsCommentaryIsPlaying() && Play(FindClip(Folder::Common, name));
}

void CommentaryManager::Say(CommentaryLine line)
{
    if (line.isEvent)
        PlayCommentary(line.name);
    else
        PlayCommentaryWithFIleName(line.name);
}

void CommentaryManager::SayNext(std::string_view name)
{
    StopAfterLine();
    if (!GetIsSilenced())
        Play(FindLine(name));
}

void CommentaryManager::StartCorutine(float realSeconds, CommentaryLine line)
{
    Later(realSeconds, [this, line] { Say(line); });
}

// Uses game time, so that a pause also delays the line.
void CommentaryManager::Later(float realSeconds, std::function<void()> call)
{
    const float           scale      = Clock::Get().GetScale();
    std::function<void()> unlessDead = [this, call = std::move(call)] {
        if (!memory.ball.isDeadBall)
            call();
    };
    m_DelayedLines.push_back(StartRoutine(CallAfter(realSeconds * (scale > 0 ? scale : 1), std::move(unlessDead))));
}

void CommentaryManager::CancelDelayedLines()
{
    for (const RoutineId line : std::exchange(m_DelayedLines, {}))
        StopRoutine(line);
}

void CommentaryManager::PlayCommentarySequence(std::string_view first, std::string_view second)
{
    if (IsCommentaryIsPlaying())
        return;
    Play(FindLine(first));
    Play(FindLine(second));
}

void CommentaryManager::playAudiosInSequence(const std::vector<std::string>& names)
{
    StopSound();
    for (const std::string& name : names)
        Play(FindClip(Folder::Common, name));
}

void CommentaryManager::StopAfterLine()
{
    StopRoutine(m_StudioRoutine);
    studio.GiveWay();
    m_Queue.clear();
}

void CommentaryManager::StopSound()
{
    StopAfterLine();
    m_IsPaused = false;
    m_CommentarySource.Get()->Stop();
    m_CommentarySource.Get()->SetClip(nullptr);
}

void CommentaryManager::PauseCommentarySound()
{
    m_IsPaused = GetIsSpeaking();
    m_CommentarySource.Get()->Pause();
}

void CommentaryManager::ResumeCommentarySound()
{
    m_IsPaused = false;
    m_CommentarySource.Get()->Resume();
}
