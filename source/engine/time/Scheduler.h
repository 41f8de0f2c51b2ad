#pragma once

#include "engine/Handle.h"
#include "engine/Service.h"
#include "engine/time/Routine.h"
#include "engine/time/TimedCalls.h"

#include <functional>
#include <memory>
#include <string_view>
#include <type_traits>
#include <vector>

class Component;
class GameObject;

enum class Segment {
    Frame,      // after the frame hooks
    FixedStep,  // after the step hooks: what decides play belongs here
    RealTime,   // as Frame, and `Seconds` reads real time: it runs on at time scale 0
    EndOfFrame,
    Slow,  // as Frame, ten times a real second
};

// All of it can be copied byte by byte: GCC 12 does just that to such a value inside a co_await.
struct RoutineOptions
{
    Segment            segment = Segment::Frame;
    int                layer   = 0;  // StopLayer ends all of a layer; 0 is none
    std::string_view   tag;          // StopTag does the same; empty is none. Needed only during the call.
    Handle<GameObject> owner;        // with an owner, it ends when that is destroyed or inactive at a resume
};
static_assert(std::is_trivially_copyable_v<RoutineOptions>);

// Runs routines. Those started here belong to no component: hiding a screen doesn't end them.
class Scheduler : public Service<Scheduler>
{
public:
    Scheduler();
    ~Scheduler();

    // The first step runs inside this call, the second in the next pass.
    RoutineId Start(Routine routine, const RoutineOptions& options = {});

    // A routine that stops itself runs on to its next wait; others end here, with their clean-up.
    void Stop(RoutineId routine);
    void StopLayer(int layer);
    void StopTag(std::string_view tag);
    bool GetIsAlive(RoutineId routine) const;

    // Ownerless; never inside this call. Refused, with a message in the log, for a delay that is no finite number.
    RoutineId After(float gameSeconds, std::function<void()> call);
    RoutineId AfterReal(float seconds, std::function<void()> call);

private:
    friend class Component;
    friend class Engine;
    friend class Scenes;

    struct Task;

    // What a pass must know of a routine to see that it still waits, close together: there may be ten thousand.
    struct Entry
    {
        RoutineId             id;
        Wait::Kind            wait;
        Segment               segment;
        double                due = 0;  // of waits for seconds
        std::unique_ptr<Task> task;     // none once it has ended
    };

    // Frame runs the real-time and slow ones too, all in the order in which they were started.
    void RunSegment(Segment segment);
    void RunTimedCalls() { m_TimedCalls.Run(); }
    void StopOrphans();  // those whose owner is destroyed, without waiting for their turn

    RoutineId    Add(Routine routine, const RoutineOptions& options);
    void         Begin(RoutineId routine);  // its first step
    RoutineId    CallLater(Wait wait, std::function<void()> call);
    void         Resume(std::size_t index);
    bool         GetIsDue(const Entry& entry, Segment pass, bool isSlowPass) const;
    bool         GetIsOver(const Wait& wait) const;
    void         NoteWait(Entry& entry) const;
    void         End(std::size_t index);
    void         StopEach(const std::function<bool(const Task&)>& isMeant);
    const Entry* Find(RoutineId routine) const;

    std::vector<Entry> m_Entries;  // by id, which is the order of starting
    std::uint64_t      m_LastId          = 0;
    double             m_NextSlowPass    = 0;
    bool               m_HasEndedEntries = false;
    bool               m_IsClosing       = false;
    TimedCalls         m_TimedCalls;
};
