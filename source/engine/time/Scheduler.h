#pragma once

#include "engine/Handle.h"
#include "engine/Service.h"
#include "engine/time/Routine.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

class Component;
class GameObject;

enum class Segment {
    Frame,      // after the frame hooks
    FixedStep,  // after the step hooks: what decides play belongs here
    RealTime,   // once a frame, also at time scale 0; waits read real time
    EndOfFrame,
    Slow,  // ten times a real second
};

struct RoutineOptions
{
    Segment            segment = Segment::Frame;
    int                layer   = 0;  // StopLayer ends all of a layer; 0 is none
    std::string        tag;
    Handle<GameObject> owner;  // with an owner, it ends when that is destroyed or inactive at a resume
};

// Routines and calls that belong to no component: hiding a screen doesn't end them.
class Scheduler : public Service<Scheduler>
{
public:
    Scheduler();
    ~Scheduler();

    // The first step runs inside this call, the second in the next pass.
    RoutineId Start(Routine routine, RoutineOptions options = {});

    // Stopping only marks: a routine that stops itself runs on to its next wait.
    void Stop(RoutineId routine);
    void StopLayer(int layer);
    void StopTag(std::string_view tag);
    bool GetIsAlive(RoutineId routine) const;

    // Ownerless; never inside this call. Refused, with a message in the log, for a delay that is no number.
    RoutineId After(float gameSeconds, std::function<void()> call);
    RoutineId AfterReal(float seconds, std::function<void()> call);

private:
    friend class Component;
    friend class Engine;
    friend class GameObject;
    class Runner;

    void RunSegment(Segment segment);
    void RunTimedCalls();  // of components, by method name

    // Routines of components are a family of their own: no layer, tag or owner of the others ever reaches them.
    std::unique_ptr<Runner> m_Ownerless;
    std::unique_ptr<Runner> m_OfComponents;

    struct TimedCalls;
    std::unique_ptr<TimedCalls> m_TimedCalls;
};
