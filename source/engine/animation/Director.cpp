/*
 * Plays a timeline by turning its tracks into parts and the signals of all tracks into one list
 * sorted by time. In each late frame Advance moves the time on and sends the signals that are due,
 * and then Show makes the picture. A part and its track have the same index in m_Parts and in the
 * timeline's tracks, so both must be replaced together, as SetTimeline does. Signal handlers may
 * pause, jump or replace the timeline in the middle of Advance; m_JumpCount and m_Phase tell it
 * when to give up its own time.
 */
#include "engine/animation/Director.h"

#include "engine/Attempt.h"
#include "engine/animation/Clip.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/time/Clock.h"

#include <algorithm>

REFLECT(Director)
{
    // After tweens and animators, before components that follow an actor.
    HookOrder(-1000);
    FIELD(m_Timeline);
    FIELD(m_PlaysWhenEnabled);
    FIELD(m_IsMirrored);
    FIELD(m_Films);
}

// Parts that already exist are kept, with their bindings and loans, when the component is switched
// off and on again. Only a timeline that has no parts yet is set up here.
void Director::OnEnable()
{
    if (m_Timeline && m_Parts.empty())
        SetTimeline(m_Timeline);
    if (m_PlaysWhenEnabled)
        Play();
}

void Director::SetTimeline(std::shared_ptr<Timeline> timeline)
{
    // The parts hold addresses of entries in the old timeline, so they go before it is released.
    Clear();
    m_Timeline = std::move(timeline);
    // Each new timeline begins with the first take, so SetTake has to be called after this method.
    m_Take     = 0;
    if (!m_Timeline)
        return;

    for (const TimelineTrack& track : m_Timeline->tracks)
    {
        // The part is added after this loop, so the size is still the index of this track: signals
        // of the second track get 1.
        for (const TimelineSignal& signal : track.signals)
            m_Signals.push_back({ signal, m_Parts.size() });
        m_Parts.push_back(MakePart(track));
    }
    // Stable, so that signals with the same time are sent in the order of their tracks, and within
    // a track as they are listed.
    std::ranges::stable_sort(m_Signals, {}, [](const Signal& entry) { return entry.signal.at; });
}

void Director::Clear()
{
    m_Signals.clear();
    // Through SetSeconds this also raises m_JumpCount, by which Advance notices that a handler has
    // replaced the timeline.
    Stop();
    for (const Part& part : m_Parts)
        if (GameObject* made = part.made.Get())
            made->Destroy();
    // The loans end together with their parts.
    m_Parts.clear();
    m_PausedSeconds = 0;
    m_Until         = Forever;
    if (VirtualCamera* camera = m_Camera.Get())
        camera->GetGameObject().SetActive(false);
}

// The loaded clips are found by the address of their entry, so the timeline's lists must not
// change while its parts exist. If a track is a spot, its prop is ignored; a track with neither
// gets no object of its own.
Director::Part Director::MakePart(const TimelineTrack& track)
{
    Part part;
    for (const std::vector<TimelineClip>* entries : { &track.clips, &track.waits })
        for (const TimelineClip& entry : *entries)
            part.clips[&entry] = Resources::Get().Load<Clip>(entry.clip);

    if (track.isSpot)
        part.made = &GameObject::Create(track.name, &GetGameObject());
    else if (const auto prop = track.prop.empty() ? nullptr : Resources::Get().Load<Template>(track.prop))
        part.made = &prop->Instantiate(&GetGameObject());
    return part;
}

// Switching off takes effect immediately. Switching on only sets the flag and leaves the camera to
// a later picture.
void Director::SetFilms(bool isFilming)
{
    m_Films = isFilming;
    if (VirtualCamera* camera = m_Camera.Get(); camera && !isFilming)
        camera->GetGameObject().SetActive(false);
}

// Continues from m_Seconds after a pause or stop, and from 0 after the end.
void Director::Play()
{
    if (!m_Timeline || m_Phase == Phase::Playing)
        return;
    if (m_Phase == Phase::Ended)
        SetSeconds(0);
    m_Phase = Phase::Playing;
    // Shows the first picture immediately, because the actors' places are still those from before.
    Show();
}

void Director::PlayPart(double from, double until)
{
    // Play does nothing while the phase is Playing and goes back to 0 when it is Ended. Stop rules
    // out both, and must come before SetSeconds because it sets the time to 0.
    Stop();
    SetSeconds(from);
    // Stays in force for later calls of Play, until Clear or another PlayPart.
    m_Until = until;
    Play();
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

// Shows nothing itself, and OnLateFrame shows nothing in this phase, so the actors are free for
// their own animators again.
void Director::Stop()
{
    m_Phase = Phase::Stopped;
    SetSeconds(0);
}

void Director::SetSeconds(double seconds)
{
    // Signals exactly at the new time are still sent. As the list is sorted, the number of earlier
    // ones is also the index of the next: with signals at 1, 2, 2 and 5, a jump to 2 gives index
    // 1.
    const auto isPast = [seconds](const Signal& entry) { return entry.signal.at < seconds; };
    m_NextSignal      = static_cast<std::size_t>(std::ranges::count_if(m_Signals, isPast));
    m_Seconds         = seconds;
    // Keeps Advance from adding the frame's length to the time that was asked for.
    m_IsCut           = true;
    ++m_JumpCount;
}

// Counts only shots of the present take. If the shots have the takes 0, 1 and 0, number 2 in take
// 0 is the third shot. Numbers below 1 or above the number of shots give the timeline's end.
double Director::GetEndOfShot(int number) const
{
    if (!m_Timeline)
        return 0;
    for (const TimelineShot& shot : m_Timeline->shots)
        if (shot.take == m_Take && --number == 0)
            return shot.until;
    return m_Timeline->seconds;
}

bool Director::JumpTo(const std::string& mark)
{
    if (!m_Timeline || !m_Timeline->marks.contains(mark))
        return false;
    SetSeconds(m_Timeline->marks.at(mark));
    return true;
}

std::vector<std::string> Director::GetTrackNames() const
{
    std::vector<std::string> names;
    if (m_Timeline)
        for (const TimelineTrack& track : m_Timeline->tracks)
            names.push_back(track.name);
    return names;
}

// A bound object comes first, then the track's path, then the prop or spot. If a path is given,
// the prop or spot is not used, even when the path leads nowhere. The index must belong to an
// existing part.
GameObject* Director::GetObject(std::size_t track) const
{
    if (GameObject* bound = m_Parts[track].bound.Get())
        return bound;
    const std::string& path = m_Timeline->tracks[track].object;
    return path.empty() ? m_Parts[track].made.Get() : GetGameObject().FindPath(path);
}

GameObject* Director::GetBound(std::string_view track) const
{
    for (std::size_t i = 0; i < m_Parts.size(); ++i)
        if (m_Timeline->tracks[i].name == track)
            return GetObject(i);
    return nullptr;
}

// If several tracks have the same name, the first is taken, as in GetBound.
Director::Part* Director::FindPart(std::string_view track)
{
    for (std::size_t i = 0; i < m_Parts.size(); ++i)
        if (m_Timeline->tracks[i].name == track)
            return &m_Parts[i];
    return nullptr;
}

void Director::Bind(std::string_view track, GameObject* object)
{
    if (Part* part = FindPart(track))
    {
        // Ends an earlier loan before another object takes its place. Binding null thus also ends
        // the loan.
        part->loan.reset();
        part->bound = object;
    }
}

void Director::Lend(std::string_view track, GameObject& actor)
{
    // Bind ends the old loan first. Otherwise, two loans of the same actor would exist for a
    // moment when it is lent again.
    Bind(track, &actor);
    if (Part* part = FindPart(track))
        part->loan = std::make_unique<ActorLoan>(actor);
}

// Busy places are written relative to the timeline, so they are converted before they are
// compared. Height counts as well: a place 1.5 metres above a busy one is in the way.
bool Director::GetIsInTheWay(Vector3 worldPlace) const
{
    constexpr float ClearMetres = 1.6f;
    return m_Timeline && std::ranges::any_of(m_Timeline->busyPlaces, [&](Vector3 place) {
               return glm::distance(ToWorld(place), worldPlace) < ClearMetres;
           });
}

void Director::OnLateFrame()
{
    // Remembered because Advance can change the phase, and onEnded is called only in the frame in
    // which playing turns into the end.
    const bool wasPlaying = GetIsPlaying();
    if (wasPlaying)
        Advance(Clock::Get().GetFrameSeconds());
    else if (GetIsPaused())
        m_PausedSeconds += Clock::Get().GetFrameSeconds();

    // Also while paused or at the end, because otherwise the actors' own animators would move them.
    if (m_Phase != Phase::Stopped)
        Show();
    // Comes last, because a listener may replace the timeline that Show needs.
    if (wasPlaying && m_Phase == Phase::Ended)
        onEnded.Call();
}

void Director::Advance(double seconds)
{
    // Never beyond the timeline's end: at 9.99 of 10 seconds, a frame of 0.02 gives 10.
    const double now       = std::min<double>(m_IsCut ? m_Seconds : m_Seconds + seconds, m_Timeline->seconds);
    // A handler that jumps, stops or replaces the timeline has set a new time, which the end of
    // this method would overwrite. The count also reveals a jump to the same time.
    const int    jumpCount = m_JumpCount;
    // Leaves m_Seconds as it was. With the limit 4, a frame of 0.02 after 3.99 would give 4.01, so
    // the picture of 3.99 stays, and signals after it are not sent.
    if (now >= m_Until)  // the last picture stays
    {
        m_Phase = Phase::Ended;
        return;
    }
    while (m_NextSignal < m_Signals.size() && m_Signals[m_NextSignal].signal.at <= now)
    {
        // A copy, because the handler may replace the timeline.
        const Signal next = m_Signals[m_NextSignal++];
        // If a handler pauses, the timeline stays at this time, and later signals wait, including those with the same time.
        m_Seconds = next.signal.at;
        // The index has already moved on, so a signal is not repeated when its handler pauses, and
        // a jump made by the handler keeps the index that it has set.
        Send(next);
        if (m_JumpCount != jumpCount || m_Phase != Phase::Playing || !GetIsActiveAndEnabled())
            return;
    }

    m_Seconds = now;
    // Checked after the loop, so signals that stand exactly at the end are still sent.
    if (now >= m_Timeline->seconds)
        m_Phase = Phase::Ended;
}

void Director::Send(const Signal& entry)
{
    // Still used after the receiver's method has run, so the entry must not be an element of
    // m_Signals, which a handler can clear.
    const TimelineSignal& signal   = entry.signal;
    // Without an object for the track, the director's own object receives the signal.
    GameObject*           receiver = GetObject(entry.track);
    Attempt(
        [&] {
            (receiver ? *receiver : GetGameObject())
                .Send(signal.method, signal.argument.empty() ? MessageArgument() : MessageArgument(signal.argument));
            onSignal.Call(signal);
        },
        [&] { return "Signal " + signal.method + " of \"" + GetGameObject().GetName() + "\""; });
}
