#include "engine/time/Scheduler.h"

#include "engine/Attempt.h"
#include "engine/Log.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr double SlowPassSeconds = 0.1;

// Game time has rounding errors. Without this tolerance, a wait could last one step too long.
constexpr double RoundingPartOfStep = 0.01;

Segment GetPassOf(Segment segment)
{
    return segment == Segment::RealTime || segment == Segment::Slow ? Segment::Frame : segment;
}

Routine CallAfter(Wait wait, std::function<void()> call)
{
    co_await std::move(wait);
    call();
}
}

struct Scheduler::Task
{
    Routine            routine;
    int                layer = 0;
    Handle<GameObject> owner;
    bool               hasBegun  = false;
    bool               isRunning = false;  // the routine, or its condition, is currently running
    bool               isStopped = false;

    bool GetIsOwnerDestroyed() const { return owner.GetId() != ObjectId{} && !owner; }
    bool GetIsOwnerInactive() const { return owner && !owner.Get()->GetIsActiveInScene(); }
};

Scheduler::Scheduler() = default;

Scheduler::~Scheduler()
{
    // Clean-up code may use this scheduler, so it runs while all members still exist.
    m_IsClosing = true;
    for (std::size_t i = 0; i < m_Entries.size(); ++i)
        End(i);
}

RoutineId Scheduler::Start(Routine routine, const RoutineOptions& options)
{
    const RoutineId id = Add(std::move(routine), options);
    Begin(id);
    return id;
}

RoutineId Scheduler::Add(Routine routine, const RoutineOptions& options)
{
    if (m_IsClosing)
        return RoutineId::None;

    const auto id   = static_cast<RoutineId>(++m_LastId);
    auto       task = std::make_unique<Task>(Task{ std::move(routine), options.layer, options.owner });
    m_Entries.push_back({ id, Wait::Kind::Pass, options.segment, 0, std::move(task) });
    return id;
}

void Scheduler::Begin(RoutineId routine)
{
    if (const Entry* entry = Find(routine))
        Resume(static_cast<std::size_t>(entry - m_Entries.data()));
}

void Scheduler::RunSegment(Segment pass)
{
    const double now        = Clock::Get().GetRealSeconds();
    const bool   isSlowPass = pass == Segment::Frame && now >= m_NextSlowPass;
    if (isSlowPass)
        m_NextSlowPass = now + SlowPassSeconds;

    // Timed calls run with the steps. While there are none, those without a delay still run here.
    if (pass == Segment::Frame && (Clock::Get().GetScale() == 0 || Clock::Get().GetStepSeconds() == 0))
        m_TimedCalls.Run();

    // Routines that start now continue in the next pass. The list only grows during this loop, so indices stay valid.
    const std::size_t count = m_Entries.size();
    for (std::size_t i = 0; i < count; ++i)
        if (GetIsDue(m_Entries[i], pass, isSlowPass))
            Resume(i);

    if (std::exchange(m_HasEndedEntries, false))
        std::erase_if(m_Entries, [](const Entry& entry) { return !entry.task; });
}

bool Scheduler::GetIsDue(const Entry& entry, Segment pass, bool isSlowPass) const
{
    if (!entry.task)
        return false;
    if (entry.wait == Wait::Kind::EndOfFrame)
        return pass == Segment::EndOfFrame;
    if (GetPassOf(entry.segment) != pass || (entry.segment == Segment::Slow && !isSlowPass))
        return false;

    const Clock& clock = Clock::Get();
    switch (entry.wait)
    {
    case Wait::Kind::GameSeconds: return clock.GetGameSeconds() + clock.GetStepSeconds() * RoundingPartOfStep >= entry.due;
    case Wait::Kind::RealSeconds: return clock.GetRealSeconds() >= entry.due;
    default: return true;
    }
}

void Scheduler::Resume(std::size_t index)
{
    // Entries may move when routines start, but tasks don't.
    Task& task     = *m_Entries[index].task;
    task.isRunning = true;
    // A condition may use the owner, so it isn't checked after the owner's destruction. An inactive owner only matters when the
    // wait is over, and not before the first step, which may activate it.
    bool       isOver = task.GetIsOwnerDestroyed();
    const auto goOn   = [&] {
        if (!isOver && GetIsOver(task.routine.GetWait()))
            isOver = (std::exchange(task.hasBegun, true) && task.GetIsOwnerInactive()) || !task.routine.Resume();
    };
    if (!Attempt(goOn, "A routine"))
        isOver = true;
    task.isRunning = false;

    if (isOver || task.isStopped)
        End(index);
    else
        NoteWait(m_Entries[index]);
}

bool Scheduler::GetIsOver(const Wait& wait) const
{
    switch (wait.kind)
    {
    case Wait::Kind::Until: return wait.condition();
    case Wait::Kind::Routine: return !GetIsAlive(wait.routine);
    default: return true;
    }
}

void Scheduler::NoteWait(Entry& entry) const
{
    const Wait& wait = entry.task->routine.GetWait();
    if (wait.kind == entry.wait && (wait.kind == Wait::Kind::Until || wait.kind == Wait::Kind::Routine))
        return;

    const bool   isReal  = wait.kind == Wait::Kind::RealSeconds || entry.segment == Segment::RealTime;
    const double seconds = wait.seconds > 0 ? wait.seconds : 0;
    entry.wait           = wait.kind == Wait::Kind::GameSeconds && isReal ? Wait::Kind::RealSeconds : wait.kind;
    entry.due            = seconds + (isReal ? Clock::Get().GetRealSeconds() : Clock::Get().GetGameSeconds());
}

void Scheduler::End(std::size_t index)
{
    std::unique_ptr<Task>& task = m_Entries[index].task;
    if (!task)
        return;
    if (task->isRunning)
    {
        task->isStopped = true;
        return;
    }
    // Removed first, because its clean-up may start others, which moves the entries.
    const std::unique_ptr<Task> ended = std::move(task);
    m_HasEndedEntries                 = true;
}

const Scheduler::Entry* Scheduler::Find(RoutineId routine) const
{
    const auto found = std::ranges::lower_bound(m_Entries, routine, {}, &Entry::id);
    return found != m_Entries.end() && found->id == routine && found->task ? &*found : nullptr;
}

bool Scheduler::GetIsAlive(RoutineId routine) const
{
    const Entry* entry = Find(routine);
    return entry && !entry->task->isStopped && !entry->task->GetIsOwnerDestroyed();
}

void Scheduler::Stop(RoutineId routine)
{
    if (const Entry* entry = Find(routine))
        End(static_cast<std::size_t>(entry - m_Entries.data()));
}

void Scheduler::StopLayer(int layer)
{
    if (layer != 0)
        StopEach([layer](const Task& task) { return task.layer == layer; });
}

void Scheduler::StopOrphans()
{
    StopEach(&Task::GetIsOwnerDestroyed);
}

void Scheduler::StopEach(const std::function<bool(const Task&)>& isMeant)
{
    // Clean-up may start new routines in the same layer, which aren't stopped.
    const std::size_t count = m_Entries.size();
    for (std::size_t i = 0; i < count; ++i)
        if (m_Entries[i].task && isMeant(*m_Entries[i].task))
            End(i);
}

RoutineId Scheduler::After(float gameSeconds, std::function<void()> call)
{
    return CallLater(Seconds(gameSeconds), std::move(call));
}

RoutineId Scheduler::AfterReal(float seconds, std::function<void()> call)
{
    return CallLater(RealSeconds(seconds), std::move(call));
}

RoutineId Scheduler::CallLater(Wait wait, std::function<void()> call)
{
    if (std::isfinite(wait.seconds))
        return Start(CallAfter(std::move(wait), std::move(call)));

    Log::Error("A call after " + std::to_string(wait.seconds) + " s was refused: that is no finite number.");
    return RoutineId::None;
}
