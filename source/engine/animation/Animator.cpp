/*
 * Plays one state of a controller at a time and poses the objects below through a rig. Each
 * Advance() first looks for an open transition, then adds to m_Part, which counts in lengths of
 * the clip, shows the pose and calls the events that were passed. Play() and transitions both go
 * through GoTo() to Begin(), which raises m_BeginCount, so that code in the middle of a step
 * notices when a listener has started another state. Prepare() has to fill m_Parameters and
 * m_Clips first, because the controller's indices are used in both.
 */
#include "engine/animation/Animator.h"

#include "engine/Attempt.h"
#include "engine/Log.h"
#include "engine/animation/Animators.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

#include <algorithm>
#include <cmath>

REFLECT(Animator)
{
    FIELD(m_Controller);
    FIELD(m_Speed);
    FIELD(m_IsInRealTime);
}

namespace
{
constexpr double MostLoopsInStep     = 1000;    // whose events are called; normal speeds need far fewer
constexpr float  StillSeconds        = 1;       // the length of a state without a clip
constexpr float  ShortestClipSeconds = 0.001f;  // limits the number of loops in a step

bool GetIsNamed(const AnimatorController::State& state, std::string_view slot)
{
    const std::string_view clip = state.slot;
    // "bat/Drive" is found by its full name or by "Drive". Without a folder, rfind() returns npos,
    // and npos + 1 is 0, so the whole name is compared.
    return state.name == slot || clip == slot || clip.substr(clip.rfind('/') + 1) == slot;
}
}

void Animator::OnEnable()
{
    Prepare();
    if (m_Controller)
        Begin(0, 0, 0);
    Animators::Get().Add(*this);
}

void Animator::OnDisable()
{
    Animators::Get().Remove(*this);
    // A trigger that nobody used must not fire when the animator is enabled again. Other
    // parameters keep their values.
    ResetAllTriggers();
}

void Animator::SetController(std::shared_ptr<AnimatorController> controller)
{
    m_Controller = std::move(controller);
    m_Clips.clear();
    // Without a controller, Begin() isn't called, but a step that is under way must still notice
    // that its state is gone.
    ++m_BeginCount;
    Prepare();
    if (m_Controller)
        Begin(0, 0, 0);
}

// Scenes only name the controller, and code may use an animator before it is active.
void Animator::Prepare()
{
    // Filled clips mean that everything is prepared. SetController() clears them to have it done
    // again.
    if (!m_Controller || !m_Clips.empty())
        return;

    // Keeps the values that code has already set, such as the bowler's hand.
    const std::vector<Parameter> old = std::exchange(m_Parameters, {});
    // Conditions refer to parameters by index, so the controller's come first and in its order.
    // Old values then replace those of the same name, and names that the controller doesn't have
    // are appended.
    for (const AnimatorController::Parameter& parameter : m_Controller->GetParameters())
        m_Parameters.push_back({ parameter.name, parameter.value });
    for (const Parameter& parameter : old)
        GetParameter(parameter.name) = parameter;

    for (const State& state : m_Controller->GetStates())
        m_Clips.push_back(state.clip);
    m_State = 0;
}

Animator::Parameter& Animator::GetParameter(std::string_view name)
{
    const auto found = std::ranges::find(m_Parameters, name, &Parameter::name);
    return found != m_Parameters.end() ? *found : m_Parameters.emplace_back(Parameter{ std::string(name) });
}

void Animator::SetTrigger(std::string_view name)
{
    Parameter& parameter = GetParameter(name);
    parameter.value      = 1;
    // The first SetTrigger() makes a parameter a trigger for good. From then on, a transition that
    // waits for it to be set also resets it.
    parameter.isTrigger  = true;
    m_IsAsked            = true;
}

void Animator::ResetAllTriggers()
{
    for (Parameter& parameter : m_Parameters)
        if (parameter.isTrigger)
            parameter.value = 0;
    m_IsAsked = true;
}

void Animator::SetFloat(std::string_view name, float value)
{
    // Only a changed value asks for a new check of the transitions from any state, so code may set
    // the same value in every step at little cost.
    m_IsAsked |= std::exchange(GetParameter(name).value, value) != value;
}

float Animator::GetFloat(std::string_view name) const
{
    const auto found = std::ranges::find(m_Parameters, name, &Parameter::name);
    return found != m_Parameters.end() ? found->value : 0;
}

bool Animator::Play(std::string_view state, float fromPart, float blendSeconds)
{
    const std::optional<std::size_t> found = m_Controller ? m_Controller->FindState(state) : std::nullopt;
    if (found)
        GoTo(*found, fromPart, blendSeconds);
    else
        Log::Error("The animator of \"" + GetGameObject().GetName() + "\" has no state \"" + std::string(state) +
                   "\". It stays in \"" + GetStateName() + "\".");
    return found.has_value();
}

bool Animator::Play(int stateHash, float fromPart, float blendSeconds)
{
    const std::optional<std::size_t> found = m_Controller ? m_Controller->FindState(stateHash) : std::nullopt;
    if (found)
        GoTo(*found, fromPart, blendSeconds);
    return found.has_value();
}

const std::string& Animator::GetStateName() const
{
    static const std::string none;
    return m_Controller ? GetState().name : none;
}

int Animator::GetStateHash() const
{
    return m_Controller ? GetState().hash : 0;
}

bool Animator::GetIsBlendingInto(std::string_view state) const
{
    return m_Rig && m_Rig->GetIsBlending() && GetIsIn(state);
}

void Animator::SetClip(std::string_view slot, std::shared_ptr<Clip> clip)
{
    Prepare();
    bool isKnown = false;
    // Several states can share a clip, and all that match are changed. Without a controller there
    // are no clips, so the loop doesn't touch it.
    for (std::size_t i = 0; i < m_Clips.size(); ++i)
        if (const State& state = m_Controller->GetStates()[i]; GetIsNamed(state, slot))
        {
            m_Clips[i] = clip ? clip : state.clip;
            isKnown    = true;
        }
    if (!isKnown)
        Log::Error("The animator of \"" + GetGameObject().GetName() + "\" has no place for a clip named \"" +
                   std::string(slot) + "\". Nothing changes.");
}

std::vector<std::shared_ptr<Clip>> Animator::GetClips()
{
    Prepare();
    return m_Clips;
}

void Animator::GoTo(std::size_t state, float fromPart, float blendSeconds)
{
    Prepare();
    // A copy, because a listener may replace the controller that holds the name.
    const std::string left = GetStateName();
    Begin(state, fromPart, blendSeconds);
    // Called last, when the new state is complete. A listener may therefore start yet another
    // state, and callers can't rely on the state or the controller afterwards.
    onStateLeft.Call(left);
}

void Animator::Begin(std::size_t state, float fromPart, float blendSeconds)
{
    m_State        = state;
    m_Part         = fromPart;
    // Lets SendEvents() include an event that lies exactly where the state begins.
    m_HasJustBegun = true;
    m_IsPoseOld    = true;
    m_IsAsked      = true;
    ++m_BeginCount;
    if (!m_Rig)
        m_Rig = std::make_unique<Rig>(GetGameObject());
    m_Rig->SetMover(m_Controller->GetMovesBy());
    m_Rig->StartBlend(blendSeconds);
}

void Animator::Advance(float seconds)
{
    if (m_Controller)
        seconds += TakeTransition(seconds);
    // A listener to the end of the old state may have removed the controller.
    if (!m_Controller)
        return;

    // Read after the transition, so that only a state started by a listener during this step holds
    // back the events.
    const int    beginCount   = m_BeginCount;
    const double lastPart     = m_Part;
    const bool   hasJustBegun = std::exchange(m_HasJustBegun, false);
    // Half a second at speed 2 in a clip of 4 seconds adds 0.5 * 2 / 4 = 0.25.
    m_Part += static_cast<double>(seconds) * GetStateSpeed() / GetClipSeconds();
    m_Rig->AdvanceBlend(seconds);
    if (!m_Controller->GetMovesBy().empty())
        MoveObject(lastPart);
    ShowPose();
    // Events are only called forwards. If a listener to the pose has begun another state, lastPart
    // belongs to the old one and can't be compared.
    if (m_BeginCount == beginCount && m_Part >= lastPart)
        SendEvents(lastPart, hasJustBegun);
}

void Animator::Refresh()
{
    // Shows a state that was begun since the last pose, for example by Play(), without waiting for
    // the next step.
    if (m_Controller && m_IsPoseOld)
        ShowPose();
}

void Animator::ShowPose()
{
    // Cleared before the listeners are called, because one of them may begin a state, which makes
    // the pose old again.
    m_IsPoseOld                       = false;
    const std::shared_ptr<Clip>& clip = m_Clips[m_State];
    if (!clip)
        return;

    // In a loop, 2.25 becomes 0.25, and backwards -0.25 becomes 0.75.
    const double part = clip->isLooping ? m_Part - std::floor(m_Part) : m_Part;
    m_Rig->Show(clip, static_cast<float>(part * clip->seconds), GetIsMirrored());
    onPosed.Call();
}

void Animator::MoveObject(double lastPart)
{
    const std::shared_ptr<Clip>& clip = m_Clips[m_State];
    if (!clip)
        return;
    const auto move = [&](double from, double to) {
        m_Rig->Move(*clip, static_cast<float>(from * clip->seconds), static_cast<float>(to * clip->seconds), GetIsMirrored());
    };
    // A step across the end of a loop is moved in two pieces, or the jump back to the clip's
    // beginning would count as movement. From 0.9 to 1.2 it moves 0.9 to 1 and 0 to 0.2; backwards
    // from 0.1 to -0.2 it moves 0.1 to 0 and 1 to 0.8.
    const double lastLoop = std::floor(lastPart), loop = std::floor(m_Part);
    if (!clip->isLooping || loop == lastLoop)
        return move(clip->isLooping ? lastPart - lastLoop : lastPart, clip->isLooping ? m_Part - loop : m_Part);
    const bool isForwards = m_Part > lastPart;
    move(lastPart - lastLoop, isForwards ? 1 : 0);
    move(isForwards ? 0 : 1, m_Part - loop);
}

bool Animator::GetIsMirrored() const
{
    const bool isMirrored = GetState().mirrorBy && m_Parameters[*GetState().mirrorBy].value != 0;
    // The parameter flips the state's own setting, so a state that is already mirrored becomes
    // normal when it is set.
    return isMirrored != GetState().isMirrored;
}

// Returns how long ago the new state should have begun, because a clip rarely ends exactly at the end of a step.
float Animator::TakeTransition(float stepSeconds)
{
    // The order decides which transition wins: the state's own with a trigger, then those from any
    // state, then the rest of its own. The flag for the second group is replaced before Take(),
    // because Begin() sets it again for the new state. It stays set if one of them waits for a
    // part of the clip, which comes without a change of parameters.
    for (const Transition& transition : GetState().transitions)
        if (GetIsOpen(transition) && GetUsesTrigger(transition))
        {
            Take(transition);
            return 0;
        }

    // There may be more than a hundred, so they are only checked after a parameter has changed.
    if (std::exchange(m_IsAsked, m_Controller->GetDoesAnywhereWait()))
        for (const Transition& transition : m_Controller->GetFromAnywhere())
            // A condition that stays true must not restart its own state. A trigger is reset when it is used.
            if (GetIsOpen(transition) && (transition.to != m_State || GetUsesTrigger(transition)))
            {
                Take(transition);
                return 0;
            }

    for (const Transition& transition : GetState().transitions)
        if (GetIsOpen(transition))
        {
            // All three values are taken before Take(), which resets m_Part and may lose the
            // controller. With a clip of 1 second at speed 1 and m_Part at 1.02, the end was 0.02
            // seconds ago, so a step of 0.05 advances the new state by 0.07.
            const double past  = std::abs(m_Part < 0 ? m_Part : m_Part - 1) * GetClipSeconds();
            const float  speed = std::abs(GetStateSpeed());
            const bool   isEnd = std::ranges::any_of(transition.conditions, [](const AnimatorController::Condition& condition) {
                return condition.comparison == AnimatorController::Comparison::HasCome && condition.value == 1;
            });
            Take(transition);
            return isEnd && speed > 0 ? std::min(static_cast<float>(past) / speed, stepSeconds) : 0;
        }
    return 0;
}

bool Animator::GetIsOpen(const Transition& transition) const
{
    // A transition without conditions is open at once.
    return std::ranges::all_of(transition.conditions,
                               [this](const AnimatorController::Condition& condition) { return GetIsMet(condition); });
}

bool Animator::GetIsMet(const AnimatorController::Condition& condition) const
{
    using Comparison = AnimatorController::Comparison;
    // Backwards, progress counts from the end: 0.8 is reached when m_Part has fallen to 0.2. This
    // returns before the parameter is read, because such a condition has none and the list may be
    // empty.
    if (condition.comparison == Comparison::HasCome)
        return (GetStateSpeed() < 0 ? 1 - m_Part : m_Part) >= condition.value;

    const float value = m_Parameters[condition.parameter].value;
    switch (condition.comparison)
    {
    case Comparison::IsSet: return value != 0;
    case Comparison::IsNotSet: return value == 0;
    case Comparison::Equals: return value == condition.value;
    case Comparison::IsMore: return value > condition.value;
    default: return value < condition.value;
    }
}

bool Animator::GetUsesTrigger(const Transition& transition) const
{
    return std::ranges::any_of(transition.conditions, [this](const AnimatorController::Condition& condition) {
        return condition.comparison == AnimatorController::Comparison::IsSet && m_Parameters[condition.parameter].isTrigger;
    });
}

void Animator::Take(const Transition& transition)
{
    // Done before GoTo(), so that a trigger which a listener sets again isn't lost.
    for (const AnimatorController::Condition& condition : transition.conditions)
        if (condition.comparison == AnimatorController::Comparison::IsSet && m_Parameters[condition.parameter].isTrigger)
            m_Parameters[condition.parameter].value = 0;
    GoTo(transition.to, 0, m_Controller->GetStates()[transition.to].blendSeconds);
}

void Animator::SendEvents(double lastPart, bool hasJustBegun)
{
    // The call may start another state, replace the clip or destroy this animator.
    const std::shared_ptr<const Clip> clip       = m_Clips[m_State];
    const int                         beginCount = m_BeginCount;
    const double                      part       = m_Part;
    if (!clip || clip->events.empty())
        return;

    const double seconds   = GetClipSeconds();
    // The first and last loop touched by this step; a clip that doesn't loop gets a single pass.
    // Take a looping clip of 2 seconds with an event at 0.5, and a step from 0.9 to 1.3: pass 0
    // puts the event at 0.25, which is over, and pass 1 at 1.25, which is called.
    const double lastLoop  = clip->isLooping ? std::floor(part) : 0;
    const double firstLoop = clip->isLooping ? std::floor(lastPart) : 0;
    for (int pass = 0; pass <= std::min(lastLoop - firstLoop, MostLoopsInStep); ++pass)
        for (const ClipEvent& event : clip->events)
        {
            const double at = firstLoop + pass + event.seconds / seconds;
            // The step's end is included and its start is not, so an event exactly between two
            // steps is called once.
            if (at > part || at < lastPart || (at == lastPart && !hasJustBegun))
                continue;
            Attempt([&] { GetGameObject().Send(event.method, event.argument); },
                    [&] { return "Event " + event.method + " of clip " + clip->name; });
            // The remaining events belong to a state that has ended.
            if (m_BeginCount != beginCount || GetIsDestroyed())
                return;
        }
}

float Animator::GetStateSpeed() const
{
    const State& state = GetState();
    // The factors multiply, so a parameter of 0 stops the state, and two negative ones play
    // forwards.
    return m_Speed * state.speed * (state.speedBy ? m_Parameters[*state.speedBy].value : 1);
}

float Animator::GetClipSeconds() const
{
    const std::shared_ptr<Clip>& clip = m_Clips[m_State];
    // Never 0, because Advance() and SendEvents() divide by it. A clip without length counts as a
    // still one.
    return clip && clip->seconds > 0 ? std::max(clip->seconds, ShortestClipSeconds) : StillSeconds;
}
