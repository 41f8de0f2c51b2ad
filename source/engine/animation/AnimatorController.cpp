/*
 * Turns the description in an AnimatorFile into lists of parameters, states and transitions that
 * refer to each other by index. The constructor adds the file's parameters first, then all states,
 * and only then the transitions, because these look up their targets among the finished states.
 * Its Builder reads the conditions from text and collects problems instead of stopping: a
 * transition that can't be read is left out, and the rest stays usable.
 */
#include "engine/animation/AnimatorController.h"

#include "engine/Words.h"
#include "engine/reflection/Reflect.h"

#include <algorithm>

REFLECT(AnimatorFile::Transition)
{
    FIELD(when);
    FIELD(to);
}

REFLECT(AnimatorFile::State)
{
    FIELD(name);
    FIELD(clip);
    FIELD(speed);
    FIELD(speedBy);
    FIELD(isMirrored);
    FIELD(mirrorBy);
    FIELD(blendSeconds);
    FIELD(on);
    FIELD(next);
    FIELD(transitions);
}

REFLECT(AnimatorFile::Series)
{
    FIELD(of);
    FIELD(state);
}

REFLECT(AnimatorFile)
{
    FIELD(parameters);
    FIELD(mirrorBy);
    FIELD(movesBy);
    FIELD(states);
    FIELD(series);
}

namespace
{
std::string PutIn(std::string text, const std::string& name)
{
    // Goes on behind the inserted name, so a name that contains "$" itself can't keep the loop
    // running. "Bat$" with "Left" gives "BatLeft".
    for (std::size_t at = text.find('$'); at != std::string::npos; at = text.find('$', at + name.size()))
        text.replace(at, 1, name);
    return text;
}

std::vector<AnimatorFile::State> GetAllStates(const AnimatorFile& file)
{
    // The states of series come after the listed ones, so the first listed state keeps index 0,
    // where animators begin.
    std::vector<AnimatorFile::State> states = file.states;
    for (const AnimatorFile::Series& series : file.series)
        for (const std::string& name : series.of)
        {
            AnimatorFile::State& state = states.emplace_back(series.state);
            // Only these three texts take the name. In the targets and conditions of transitions,
            // "$" stays as it is.
            for (std::string* text : { &state.name, &state.clip, &state.on })
                *text = PutIn(*text, name);
        }
    return states;
}

template <class List, class Key, class Member>
std::optional<std::size_t> FindBy(const List& list, const Key& key, Member member)
{
    // The first match wins, which is why a second state of the same name can't be found by it.
    const auto found = std::ranges::find(list, key, member);
    return found != list.end() ? std::optional(static_cast<std::size_t>(found - list.begin())) : std::nullopt;
}
}

class AnimatorController::Builder
{
public:
    Builder(AnimatorController& controller, TextProblems& problems)
        : m_Controller(controller)
        , m_Problems(problems)
    {}

    // Adds the parameter if it is new. A known one keeps its value: if the file sets a speed
    // parameter to 2, the initial value of 1 for speedBy is ignored.
    std::size_t GetParameter(std::string_view name, float initialValue = 0)
    {
        if (const std::optional<std::size_t> known = m_Controller.FindParameter(name))
            return *known;
        m_Controller.m_Parameters.push_back({ std::string(name), initialValue });
        return m_Controller.m_Parameters.size() - 1;
    }

    void AddTransition(std::vector<Transition>& list, const std::string& state, std::string_view when, std::string_view to)
    {
        const std::optional<std::size_t> target = m_Controller.FindState(to);
        if (!target)
            return Complain(state, "leads to \"" + std::string(to) + "\", but there is no such state.");

        Transition transition{ {}, *target };
        // "IsFar, Kind = 2" gives two conditions, which must both be met. An empty text gives
        // none, so the transition is open at once.
        while (!when.empty())
        {
            const std::size_t      comma = when.find(',');
            const std::string_view text  = Trim(when.substr(0, comma));
            // Returning here drops the whole transition. Without the condition that failed, it
            // would open too early.
            if (!AddCondition(transition, text))
                return Complain(state, "waits for \"" + std::string(text) +
                                           "\". Write a parameter, \"!IsFar\", \"Kind = 2\", \"end\" or \"80%\".");
            when.remove_prefix(comma == std::string_view::npos ? when.size() : comma + 1);
        }
        list.push_back(std::move(transition));
    }

    void Complain(const std::string& state, const std::string& problem)
    {
        m_Problems.push_back({ 0, "State \"" + state + "\" " + problem });
    }

private:
    bool AddCondition(Transition& transition, std::string_view text)
    {
        if (text.empty())
            return false;
        // Becomes the value 1, by which the animator recognises an end and carries the time beyond
        // it into the next state.
        if (text == "end")
            text = "100%";
        if (text.back() == '%')
        {
            // "80%" gives 0.8. The number must fill the text before the sign, so "80 %" is
            // refused.
            const std::optional<float> percent = ReadNumber<float>(text.substr(0, text.size() - 1));
            transition.conditions.push_back({ Comparison::HasCome, 0, percent.value_or(0) / 100 });
            return percent.has_value();
        }

        const std::size_t sign = text.find_first_of("=<>");
        if (sign == std::string_view::npos)
        {
            // "!IsFar" is cut by one character, as true counts as 1 in substr(); "IsFar" is cut by
            // none.
            const bool isNot = text.front() == '!';
            transition.conditions.push_back(
                { isNot ? Comparison::IsNotSet : Comparison::IsSet, GetParameter(Trim(text.substr(isNot))) });
            return true;
        }
        // In "Kind = 2" the sign is at 5, which leaves "Kind" and "2" after trimming. If the
        // number can't be read, the condition is added with 0, but the result is false and the
        // caller drops the transition.
        const std::optional<float> number     = ReadNumber<float>(Trim(text.substr(sign + 1)));
        const Comparison           comparison = text[sign] == '='   ? Comparison::Equals
                                                : text[sign] == '>' ? Comparison::IsMore
                                                                    : Comparison::IsLess;
        transition.conditions.push_back({ comparison, GetParameter(Trim(text.substr(0, sign))), number.value_or(0) });
        return number.has_value();
    }

    AnimatorController& m_Controller;
    TextProblems&       m_Problems;
};

AnimatorController::AnimatorController(const AnimatorFile& file, const FindClip& findClip, TextProblems& problems)
    : m_MovesBy(file.movesBy)
{
    Builder builder(*this, problems);
    for (const auto& [name, value] : file.parameters)
        builder.GetParameter(name, value);

    const std::vector<AnimatorFile::State> states = GetAllStates(file);
    for (const AnimatorFile::State& state : states)
    {
        // The slot keeps the clip's name from the file, so that an animator can still find the
        // state by it after its clip was replaced.
        State made{ .name         = state.name,
                    .slot         = state.clip,
                    .hash         = HashOf(state.name),
                    .clip         = state.clip.empty() ? nullptr : findClip(state.clip),
                    .speed        = state.speed,
                    .isMirrored   = state.isMirrored,
                    .blendSeconds = state.blendSeconds };
        // If code never sets the speed parameter, the clip plays at its normal speed.
        if (!state.speedBy.empty())
            made.speedBy = builder.GetParameter(state.speedBy, 1);
        if (const std::string& mirrorBy = state.mirrorBy.empty() ? file.mirrorBy : state.mirrorBy; !mirrorBy.empty())
            made.mirrorBy = builder.GetParameter(mirrorBy);
        // Compares hashes, so two different names with the same hash are reported as well. The
        // state is added all the same, because the loop over the transitions needs the same
        // indices in both lists.
        if (FindState(made.hash))
            builder.Complain(state.name, "stands there twice. The second one is never reached by its name.");
        m_States.push_back(std::move(made));
    }
    if (m_States.empty())
    {
        builder.Complain("", "is all there is: a controller needs at least one.");
        // Animators read state 0 without checking that there is one.
        m_States.emplace_back();
    }

    // A second pass, because a state may lead to one that stands further down.
    for (std::size_t i = 0; i < states.size(); ++i)
    {
        const AnimatorFile::State& state = states[i];
        // A state's own "on" is a transition from any state to itself.
        if (!state.on.empty())
            builder.AddTransition(m_FromAnywhere, state.name, state.on, state.name);
        for (const AnimatorFile::Transition& transition : state.transitions)
            builder.AddTransition(m_States[i].transitions, state.name, transition.when, transition.to);
        // Added last, so that the state's other transitions come first if several are open at the
        // end.
        if (!state.next.empty())
            builder.AddTransition(m_States[i].transitions, state.name, "end", state.next);
    }
    // Tells animators to check this list in every step, as the progress of a clip changes no
    // parameter.
    for (const Transition& transition : m_FromAnywhere)
        m_DoesAnywhereWait |= std::ranges::count(transition.conditions, Comparison::HasCome, &Condition::comparison) > 0;
}

int AnimatorController::HashOf(std::string_view state)
{
    // FNV-1a. Other players' devices and old replays identify states by it: never change it.
    std::uint32_t hash = 2166136261;
    // The cast matters for letters beyond ASCII: char is signed on some platforms, and a negative
    // value would give another hash there.
    for (const char letter : state)
        hash = (hash ^ static_cast<std::uint8_t>(letter)) * 16777619;
    return static_cast<int>(hash);
}

std::optional<std::size_t> AnimatorController::FindState(std::string_view name) const
{
    return FindBy(m_States, name, &State::name);
}

std::optional<std::size_t> AnimatorController::FindState(int hash) const
{
    return FindBy(m_States, hash, &State::hash);
}

std::optional<std::size_t> AnimatorController::FindParameter(std::string_view name) const
{
    return FindBy(m_Parameters, name, &Parameter::name);
}
