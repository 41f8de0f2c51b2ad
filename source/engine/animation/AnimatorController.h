#pragma once

#include "engine/animation/Clip.h"
#include "engine/reflection/TextProblem.h"

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A state machine as people write it, in JSON:
//
//     { "mirrorBy": "MirrorAnimation", "movesBy": "MainRoot",
//       "parameters": { "RunningSpeed": 1 },
//       "states": [
//         { "name": "Idle",  "clip": "Clips/Fielder/Idle",  "on": "TriggerIdle" },
//         { "name": "Run",   "clip": "Clips/Fielder/Run",   "on": "TriggerRun", "speedBy": "RunningSpeed" },
//         { "name": "Throw", "clip": "Clips/Fielder/Throw", "on": "TriggerThrow, !IsFar", "next": "Idle",
//           "transitions": [["TriggerCancel", "Run"]] } ] }
//
// States that differ only by a name are a series, in which $ stands for it:
//
//     "series": [{ "of": ["Dive", "Slide"], "state": { "name": "$", "clip": "Clips/Fielder/$", "on": "Trigger$", "next": "Idle" } }]
//
// Conditions stand side by side, and all must hold: "TriggerRun", "!IsFar", "Kind = 2", "Speed > 0.5", or "end" and "80%"
// for how far the clip must have come. Parameters needn't be declared; `parameters` gives those that don't begin at 0.
struct AnimatorFile
{
    struct Transition
    {
        std::string when;
        std::string to;
    };

    struct State
    {
        std::string             name;
        std::string             clip;       // the resource; code may put another one in its place by either name
        float                   speed = 1;  // negative: backwards
        std::string             speedBy;    // a parameter that multiplies it
        bool                    isMirrored = false;
        std::string             mirrorBy;              // instead of the controller's
        float                   blendSeconds = 0.15f;  // on the way into this state
        std::string             on;                    // when any state gives way to this one
        std::string             next;                  // the state after its clip's end
        // Looked at in their order. Those that wait for a trigger come before every state's `on`, the others after.
        std::vector<Transition> transitions;
    };

    struct Series
    {
        std::vector<std::string> of;
        State                    state;
    };

    std::map<std::string, float> parameters;
    std::string                  mirrorBy;  // a parameter that exchanges left and right
    std::string                  movesBy;   // the bone that moves the whole object (root motion)
    std::vector<State>           states;    // it begins with the first
    std::vector<Series>          series;
};

// The same, ready to run. Shared by every animator that uses it, so it never changes.
class AnimatorController
{
public:
    enum class Comparison { IsSet, IsNotSet, Equals, IsMore, IsLess, HasCome };

    struct Condition
    {
        Comparison  comparison = Comparison::IsSet;
        std::size_t parameter  = 0;
        float       value      = 0;  // of HasCome: the part of the clip
    };

    struct Transition
    {
        std::vector<Condition> conditions;
        std::size_t            to = 0;
    };

    struct State
    {
        std::string                name;
        std::string                slot;  // the clip's name as it was written
        int                        hash = 0;
        std::shared_ptr<Clip>      clip;
        float                      speed = 1;
        std::optional<std::size_t> speedBy;
        std::optional<std::size_t> mirrorBy;
        bool                       isMirrored   = false;
        float                      blendSeconds = 0;
        std::vector<Transition>    transitions;
    };

    struct Parameter
    {
        std::string name;
        float       value = 0;  // in the beginning
    };

    using FindClip = std::function<std::shared_ptr<Clip>(std::string_view path)>;

    // What is wrong is added to the problems and left out.
    AnimatorController(const AnimatorFile& file, const FindClip& findClip, TextProblems& problems);

    // The same on every device: it depends on the state's name alone.
    static int HashOf(std::string_view state);

    std::optional<std::size_t> FindState(std::string_view name) const;
    std::optional<std::size_t> FindState(int hash) const;
    std::optional<std::size_t> FindParameter(std::string_view name) const;

    const std::vector<State>&      GetStates() const { return m_States; }
    const std::vector<Transition>& GetFromAnywhere() const { return m_FromAnywhere; }
    bool GetDoesAnywhereWait() const { return m_DoesAnywhereWait; }  // for a part of a clip, not for parameters alone
    const std::vector<Parameter>& GetParameters() const { return m_Parameters; }

    const std::string& GetMovesBy() const { return m_MovesBy; }

private:
    class Builder;

    std::vector<State>      m_States;  // one at least
    std::vector<Transition> m_FromAnywhere;
    std::vector<Parameter>  m_Parameters;
    bool                    m_DoesAnywhereWait = false;

    std::string m_MovesBy;
};
