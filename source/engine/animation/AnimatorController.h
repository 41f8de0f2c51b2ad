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

// A state machine, written in JSON:
//
//     { "mirrorBy": "MirrorAnimation", "movesBy": "MainRoot",
//       "parameters": { "RunningSpeed": 1 },
//       "states": [
//         { "name": "Idle",  "clip": "Clips/Fielder/Idle",  "on": "TriggerIdle" },
//         { "name": "Run",   "clip": "Clips/Fielder/Run",   "on": "TriggerRun", "speedBy": "RunningSpeed" },
//         { "name": "Throw", "clip": "Clips/Fielder/Throw", "on": "TriggerThrow, !IsFar", "next": "Idle",
//           "transitions": [["TriggerCancel", "Run"]] } ] }
//
// Similar states can be written as a series, in which $ stands for the name:
//
//     "series": [{ "of": ["Dive", "Slide"], "state": { "name": "$", "clip": "Clips/Fielder/$", "on": "Trigger$", "next": "Idle" } }]
//
// Several conditions are separated by commas, and all must be true: "TriggerRun", "!IsFar", "Kind = 2", "Speed > 0.5", and
// "end" or "80%" for the progress of the clip. Parameters needn't be declared; `parameters` is for initial values other than 0.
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
        std::string             clip;       // the resource; code can replace it by this name or by the state's
        float                   speed = 1;  // negative: backwards
        std::string             speedBy;    // a parameter that multiplies it
        bool                    isMirrored = false;
        std::string             mirrorBy;              // replaces the controller's
        float                   blendSeconds = 0.15f;  // when this state starts
        std::string             on;                    // starts this state from any other one
        std::string             next;                  // the state after its clip's end
        // Checked in order. Those with a trigger are checked before every state's `on`, the others after it.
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
    std::vector<State>           states;    // the first one is the initial state
    std::vector<Series>          series;
};

// A state machine, ready to run. Shared by all animators that use it, so it never changes.
class AnimatorController
{
public:
    enum class Comparison { IsSet, IsNotSet, Equals, IsMore, IsLess, HasCome };

    struct Condition
    {
        Comparison  comparison = Comparison::IsSet;
        std::size_t parameter  = 0;
        float       value      = 0;  // for HasCome: the part of the clip
    };

    struct Transition
    {
        std::vector<Condition> conditions;
        std::size_t            to = 0;
    };

    struct State
    {
        std::string                name;
        std::string                slot;  // the clip's name in the file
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

    // Mistakes are added to `problems`, and the parts that contain them are left out.
    AnimatorController(const AnimatorFile& file, const FindClip& findClip, TextProblems& problems);

    // The same on every device: it depends on the state's name alone.
    static int HashOf(std::string_view state);

    std::optional<std::size_t> FindState(std::string_view name) const;
    std::optional<std::size_t> FindState(int hash) const;
    std::optional<std::size_t> FindParameter(std::string_view name) const;

    const std::vector<State>&      GetStates() const { return m_States; }
    const std::vector<Transition>& GetFromAnywhere() const { return m_FromAnywhere; }
    bool                           GetDoesAnywhereWait() const { return m_DoesAnywhereWait; }  // for a part of a clip
    const std::vector<Parameter>&  GetParameters() const { return m_Parameters; }

    const std::string& GetMovesBy() const { return m_MovesBy; }

private:
    class Builder;

    std::vector<State>      m_States;  // at least one
    std::vector<Transition> m_FromAnywhere;
    std::vector<Parameter>  m_Parameters;
    bool                    m_DoesAnywhereWait = false;

    std::string m_MovesBy;
};
