#include "engine/animation/Director.h"

#include "engine/Attempt.h"
#include "engine/animation/CameraBrain.h"
#include "engine/animation/Clip.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

#include <algorithm>
#include <cmath>

REFLECT(Director)
{
    // After tweens and animators, before whoever follows an actor.
    HookOrder(-1000);
    FIELD(m_Timeline);
    FIELD(m_PlaysWhenEnabled);
}

namespace
{
// The last entry that has begun by then; none before the first.
template <class Entry>
const Entry* FindAt(const std::vector<Entry>& entries, double seconds)
{
    const auto next = std::ranges::upper_bound(entries, static_cast<float>(seconds), {}, &Entry::at);
    return next == entries.begin() ? nullptr : &*std::prev(next);
}

void ShowPlace(const std::vector<TimelinePlace>& places, double seconds, GameObject& object)
{
    const TimelinePlace* last = FindAt(places, seconds);
    if (!last)
        last = &places.front();
    const TimelinePlace* next = last == &places.back() ? last : last + 1;
    const float          way  = next->at - last->at;
    const float          part = way > 0 ? Clamp01((static_cast<float>(seconds) - last->at) / way) : 0;
    const float          turn = std::remainder(next->yawDegrees - last->yawDegrees, 360.0f);
    object.GetTransform().SetLocalPose(last->position + (next->position - last->position) * part,
                                       FromEulerDegrees({ 0, last->yawDegrees + turn * part, 0 }));
}
}

void Director::OnEnable()
{
    if (m_Timeline && m_Parts.empty())
        SetTimeline(m_Timeline);
    if (m_PlaysWhenEnabled)
        Play();
}

void Director::SetTimeline(std::shared_ptr<Timeline> timeline)
{
    Stop();
    m_Timeline = std::move(timeline);
    m_Parts.clear();
    m_Signals.clear();
    if (!m_Timeline)
        return;

    for (std::size_t i = 0; i < m_Timeline->tracks.size(); ++i)
    {
        const TimelineTrack& track = m_Timeline->tracks[i];
        Part&                part  = m_Parts.emplace_back();
        for (const TimelineClip& entry : track.clips)
            part.clips.push_back(Resources::Get().Load<Clip>(entry.clip));
        for (const TimelineSignal& signal : track.signals)
            m_Signals.push_back({ signal.at, i, signal.method });
    }
    std::ranges::stable_sort(m_Signals, {}, &Signal::at);
}

void Director::Play()
{
    if (!m_Timeline || m_Phase == Phase::Playing)
        return;
    if (m_Phase == Phase::Ended)
        SetSeconds(0);
    m_Phase = Phase::Playing;
    // Whoever starts it late in a frame must not see the actors as they stood before.
    Show();
}

void Director::Pause()
{
    if (m_Phase == Phase::Playing)
        m_Phase = Phase::Paused;
}

void Director::Resume()
{
    if (m_Phase == Phase::Paused)
        m_Phase = Phase::Playing;
}

void Director::Stop()
{
    m_Phase = Phase::Stopped;
    SetSeconds(0);
}

void Director::SetSeconds(double seconds)
{
    m_Seconds   = seconds;
    m_IsCut     = true;
    m_IsAtStart = true;
    ++m_JumpCount;
}

std::vector<std::string> Director::GetTrackNames() const
{
    std::vector<std::string> names;
    if (m_Timeline)
        for (const TimelineTrack& track : m_Timeline->tracks)
            names.push_back(track.name);
    return names;
}

GameObject* Director::GetObject(std::size_t track) const
{
    if (GameObject* bound = m_Parts[track].bound.Get())
        return bound;
    const std::string& path = m_Timeline->tracks[track].object;
    return path.empty() ? nullptr : GetGameObject().FindPath(path);
}

GameObject* Director::GetBound(std::string_view track) const
{
    for (std::size_t i = 0; i < m_Parts.size(); ++i)
        if (m_Timeline->tracks[i].name == track)
            return GetObject(i);
    return nullptr;
}

void Director::Bind(std::string_view track, GameObject* object)
{
    for (std::size_t i = 0; i < m_Parts.size(); ++i)
        if (m_Timeline->tracks[i].name == track)
            m_Parts[i].bound = object;
}

void Director::OnLateFrame()
{
    const bool wasPlaying = GetIsPlaying();
    if (wasPlaying)
        Advance(Clock::Get().GetFrameSeconds());
    // Whoever pauses or ends it sees that moment, and a jump is seen even while it is paused.
    if (m_Phase != Phase::Stopped && (wasPlaying || m_IsCut))
        Show();
}

void Director::Advance(double seconds)
{
    const bool                isAtStart = std::exchange(m_IsAtStart, false);
    const double              last      = m_Seconds;
    const double              now       = std::min<double>(m_IsCut ? last : last + seconds, m_Timeline->seconds);
    const int                 jumpCount = m_JumpCount;
    // A handler may put another timeline in the place of this one.
    const std::vector<Signal> signals = m_Signals;
    for (const Signal& signal : signals)
    {
        if (signal.at > now || signal.at < last || (signal.at == last && !isAtStart))
            continue;
        // Whoever pauses it here finds it at this moment, and what comes later comes after the pause.
        m_Seconds            = signal.at;
        GameObject* receiver = GetObject(signal.track);
        Attempt([&] { (receiver ? *receiver : GetGameObject()).Send(signal.method); },
                [&] { return "Signal " + signal.method + " of \"" + GetGameObject().GetName() + "\""; });
        if (m_JumpCount != jumpCount || m_Phase != Phase::Playing || !GetIsActiveAndEnabled())
            return;
    }

    m_Seconds = now;
    if (now >= m_Timeline->seconds)
        m_Phase = Phase::Ended;
}

void Director::Show()
{
    // Whoever is shown or hidden may put another timeline in the place of this one.
    const std::shared_ptr<Timeline> timeline = m_Timeline;
    for (std::size_t i = 0; i < m_Parts.size() && m_Timeline == timeline; ++i)
    {
        const TimelineTrack& track  = timeline->tracks[i];
        GameObject*          object = GetObject(i);
        if (!object)
            continue;

        if (!track.places.empty())
            ShowPlace(track.places, m_Seconds, *object);
        if (!track.clips.empty())
            ShowClip(track, m_Parts[i], *object);
        if (!track.cuts.empty())
            ShowCut(track, *object);
        if (!track.shown.empty())
            object->SetActive(std::ranges::any_of(
                track.shown, [this](const TimelineSpan& span) { return m_Seconds >= span.from && m_Seconds < span.until; }));
    }
    m_IsCut = false;
}

void Director::ShowClip(const TimelineTrack& track, Part& part, GameObject& object)
{
    const TimelineClip* found = FindAt(track.clips, m_Seconds);
    const std::size_t   entry = found ? static_cast<std::size_t>(found - track.clips.data()) : 0;
    const auto&         clip  = part.clips[entry];
    if (!found || !clip)
        return;

    const bool isSameActor = part.rig && part.shownObject == &object;
    if (!isSameActor)
    {
        part.rig         = std::make_unique<Rig>(object);
        part.shownObject = &object;
    }
    if (m_IsCut)
        part.rig->StartBlend(0);
    else if (isSameActor && std::exchange(part.entry, entry) != entry)
        part.rig->StartBlend(found->blendSeconds);
    part.entry = entry;

    part.rig->AdvanceBlend(Clock::Get().GetFrameSeconds());
    const double seconds = found->from + (m_Seconds - found->at) * found->speed;
    const bool   isLoop  = clip->isLooping && clip->seconds > 0;
    part.rig->Show(clip, static_cast<float>(isLoop ? std::fmod(seconds, clip->seconds) : seconds), false);
}

void Director::ShowCut(const TimelineTrack& track, GameObject& object) const
{
    CameraBrain*       brain = object.Get<CameraBrain>();
    const TimelineCut* cut   = FindAt(track.cuts, m_Seconds);
    if (!brain || !cut)
        return;

    const GameObject* camera = GetGameObject().FindPath(cut->camera);
    brain->Show(camera ? camera->Get<VirtualCamera>() : nullptr, cut->blendSeconds);
}
