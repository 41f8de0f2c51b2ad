#pragma once

#include "engine/Handle.h"
#include "engine/Service.h"
#include "engine/time/Routine.h"
#include "engine/time/TimedCalls.h"

#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

class Component;
class GameObject;

enum class Segment {
    Frame,      // after the frame hooks
    FixedStep,  // after the step hooks; for everything that decides play
    RealTime,   // like Frame, but `Seconds` counts real time, so it continues at time scale 0
    EndOfFrame,
    Slow,  // like Frame, but only ten times per real second
};

// Must be trivially copyable, because GCC 12 copies such values inside a co_await byte by byte.
struct RoutineOptions
{
    Segment            segment = Segment::Frame;
    int                layer   = 0;  // for StopLayer; 0: none
    Handle<GameObject> owner;        // if set, the routine ends when the owner is destroyed, or inactive at a resume
};
static_assert(std::is_trivially_copyable_v<RoutineOptions>);

// Runs routines that don't belong to a component, so they don't end when a screen is hidden.
class Scheduler : public Service<Scheduler>
{
public:
    Scheduler();
    ~Scheduler();

    // Runs the first part inside this call, and continues in the next pass.
    RoutineId Start(Routine routine, const RoutineOptions& options = {});

    // A routine that stops itself continues until its next wait; others end immediately, with their clean-up.
    void Stop(RoutineId routine);
    void StopLayer(int layer);
    bool GetIsAlive(RoutineId routine) const;

    // Calls a function later, without an owner, and never inside this call. Refused, with a message in the log, if the delay
    // isn't a finite number.
    RoutineId After(float gameSeconds, std::function<void()> call);
    RoutineId AfterReal(float seconds, std::function<void()> call);

private:
    friend class Component;
    friend class Engine;
    friend class Scenes;

    struct Task;

    // The data that a pass needs to check a waiting routine. Kept small, because there may be ten thousand.
    struct Entry
    {
        RoutineId             id;
        Wait::Kind            wait;
        Segment               segment;
        double                due = 0;  // of waits for seconds
        std::unique_ptr<Task> task;     // null after its end
    };

    // Frame also runs RealTime and Slow routines, all in the order in which they were started.
    void RunSegment(Segment segment);
    void RunTimedCalls() { m_TimedCalls.Run(); }
    void StopOrphans();  // ends routines whose owner is destroyed

    RoutineId    Add(Routine routine, const RoutineOptions& options);
    void         Begin(RoutineId routine);  // runs its first part
    RoutineId    CallLater(Wait wait, std::function<void()> call);
    void         Resume(std::size_t index);
    bool         GetIsDue(const Entry& entry, Segment pass, bool isSlowPass) const;
    bool         GetIsOver(const Wait& wait) const;
    void         NoteWait(Entry& entry) const;
    void         End(std::size_t index);
    void         StopEach(const std::function<bool(const Task&)>& isMeant);
    const Entry* Find(RoutineId routine) const;

    std::vector<Entry> m_Entries;  // by id, which is also the order of starting
    std::uint64_t      m_LastId          = 0;
    double             m_NextSlowPass    = 0;
    bool               m_HasEndedEntries = false;
    bool               m_IsClosing       = false;
    TimedCalls         m_TimedCalls;
};
