/*
 * Moves the player between screens, with one current at a time and a stack for the way back.
 * Requests come through Open or SwitchTo to Ask, which queues them while the current screen is
 * animating and otherwise calls Switch. Switch hides the old screen, records it, tells the
 * listeners and shows the new one. The animation queue reports to AnimationQueueFinishHandler,
 * which works the blocker and takes the waiting requests. InitializeStateMachine has to run before
 * screens can be made from templates.
 */
#include "ui/framework/StateMachine.h"

#include "engine/Attempt.h"
#include "engine/Log.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Ui.h"
#include "ui/framework/AnimatableState.h"
#include "ui/framework/ResuableUIContainer.h"

#include <fmt/format.h>

REFLECT(Orvel::UI::StateMachine)
{
    FIELD(m_FirstScreen);
    FIELD(m_ScreenFolder);
    METHOD(Open);
    METHOD(ShowOverlay);
    METHOD(OnClickBack);
}

namespace Orvel::UI
{
namespace
{
constexpr int BlockerOrder = 1000;

const std::string& GetClassName(const IUIState& state)
{
    // The state has to be a Component as well, otherwise this reference cast throws std::bad_cast.
    return dynamic_cast<const Component&>(state).GetType().GetName();
}

// An exception in one screen must not affect the others.
template <class Call>
void Try(const IUIState& state, const char* task, const Call& call)
{
    Attempt(call, [&] { return fmt::format("{} of {}", task, GetClassName(state)); });
}
}

void StateMachine::OnStart()
{
    InitializeStateMachine();
    if (!m_FirstScreen.empty())
        Open(m_FirstScreen);
}

void StateMachine::InitializeStateMachine()
{
    // Derived classes may initialise the machine before OnStart does, so a second call returns
    // here and adds no screen twice.
    if (std::exchange(m_WasStateMachineInitialized, true))
        return;

    ResuableUIContainer::CreateInstance(*this);
    for (GameObject* child : GetGameObject().GetChildren())
        AddState(*child);
    m_QueueSystem.transistionHandler.Add(this, &StateMachine::AnimationQueueFinishHandler);
    CreateBlocker();
}

void StateMachine::AddState(GameObject& child)
{
    IUIState* state = child.Get<IUIState>();
    if (!state)
        return;

    // Registered before Init, so a screen whose Init throws can still be found and opened.
    m_States.push_back(state);
    Try(*state, "Init", [&] { state->Init(*this); });
    child.SetActive(false);
    if (AnimatableState* animatable = dynamic_cast<AnimatableState*>(state))
        animatable->SetTransitionLeftToRight();
}

// While a screen moves, nothing on it can be pressed. Popups are above the blocker.
void StateMachine::CreateBlocker()
{
    GameObject& blocker = GameObject::Create("BlockRaycaster", &GetGameObject());
    blocker.SetActive(false);
    UiRect::Of(blocker).FillParent();
    blocker.Add<Canvas>().SetOrder(BlockerOrder);
    blocker.Add<Image>().SetColor({ 0, 0, 0, 0 });
    m_BlockRaycaster = &blocker;
}

void StateMachine::ShowBlocker(bool isShown)
{
    // Empty until CreateBlocker has run at the end of InitializeStateMachine.
    GameObject* blocker = m_BlockRaycaster.Get();
    if (!blocker)
        return;
    blocker->SetActive(isShown);
    if (isShown)
        blocker->SetAsLastSibling();
}

std::string StateMachine::GetCurrentStateName() const
{
    const IUIState* current = CurrentState();
    return current ? GetClassName(*current) : "";
}

IUIState* StateMachine::GetPreviousState() const
{
    // Only looks at the top entry. The result is also null if that screen has been destroyed since
    // it was left.
    return m_StateStack.empty() ? nullptr : m_StateStack.back().state.Get();
}

void StateMachine::SwitchTo(IUIState* state, std::type_index wanted)
{
    if (state)
        return Ask(*state);
    const Type* type = Type::Find(wanted);
    Log::Error(fmt::format("State: {} which is trying to access does not exist in the statemachine: {}",
                           type ? type->GetName() : wanted.name(), GetGameObject().GetName()));
}

IUIState* StateMachine::MakeState(std::type_index wanted)
{
    const Type* type = Type::Find(wanted);
    return type ? MakeScreen(type->GetName()) : nullptr;
}

std::string StateMachine::GetScreenFile(const std::string& screen) const
{
    // The file is looked for with its ending, but the path is returned without it, as Load gets
    // it. Folder "UI/Screens" and screen "TeamsView" check "UI/Screens/TeamsView.scene" and return
    // "UI/Screens/TeamsView".
    const std::string path = m_ScreenFolder + "/" + screen;
    return !m_ScreenFolder.empty() && Resources::Get().GetExists(path + ".scene") ? path : "";
}

IUIState* StateMachine::MakeScreen(const std::string& screen)
{
    const std::string path = GetScreenFile(screen);
    // A screen made before the initialisation would be a child already, and InitializeStateMachine
    // would add it a second time.
    if (!m_WasStateMachineInitialized || path.empty())
        return nullptr;
    const std::shared_ptr<Template> look = Resources::Get().Load<Template>(path);
    if (!look)
        return nullptr;
    Control* const focused = Ui::Get().focus.Get();
    GameObject&    object  = look->Instantiate(&GetGameObject());
    AddState(object);
    Ui::Get().focus.Set(focused);  // a control of the new screen may have taken it, although the screen isn't shown yet
    return object.Get<IUIState>();
}

bool StateMachine::GetHasScreen(const std::string& screen) const
{
    // Answers without creating the screen, unlike GetScreen.
    return FindScreen(screen) || !GetScreenFile(screen).empty();
}

IUIState* StateMachine::FindScreen(const std::string& screen) const
{
    // The first match in the order of m_States wins, by class name or object name. Destroyed
    // screens have empty handles and are passed over.
    for (const Handle<IUIState>& state : m_States)
        if (const Component* component = dynamic_cast<const Component*>(state.Get()))
            if (component->GetType().GetName() == screen || component->GetGameObject().GetName() == screen)
                return state.Get();
    return nullptr;
}

IUIState* StateMachine::GetScreen(const std::string& screen)
{
    IUIState* state = FindScreen(screen);
    return state ? state : MakeScreen(screen);
}

void StateMachine::Open(const std::string& screen)
{
    if (IUIState* state = GetScreen(screen))
        return Ask(*state);
    Log::Error(fmt::format("State: {} which is trying to access does not exist in the statemachine: {}", screen,
                           GetGameObject().GetName()));
}

void StateMachine::ShowOverlay(const std::string& overlay)
{
    ResuableUIContainer::Show(overlay);
}

void StateMachine::Ask(IUIState& state)
{
    // Waits only for another screen while the current one moves. A request for the current screen
    // itself goes straight to Switch, which has nothing to change then.
    const IAnimatable* current = dynamic_cast<const IAnimatable*>(CurrentState());
    if (current && current->isAnimating && &state != CurrentState())
        m_StatesToTransition.push_back(&state);
    else
        Switch(state, true);
}

void StateMachine::Switch(IUIState& state, bool addsToStack)
{
    IUIState* current = CurrentState();
    if (current == &state)
        return ShowBlocker(false);

    Handle<Control> before;  // had the focus when the player left the screen to which he returns now
    if (current)
    {
        // A question may have led on: its button is gone when the player returns.
        Control* const focused = Ui::Get().focus.GetIn(dynamic_cast<Component&>(*current).GetGameObject());
        // The focus was read before this, because hiding switches the screen's object off together
        // with the focused control.
        HideState(*current);
        if (addsToStack)
            before = AddToStack(*current, state, focused);
    }
    // Set before the listeners are told, so CurrentState already gives them the new screen.
    m_CurrentState = &state;
    m_StateChangeObservable.Set(&state);
    // A listener may already have switched to another screen.
    if (CurrentState() != &state)
        return;

    // Also drops the entry that AddToStack has just made. Going back from an initial screen
    // therefore leads to OnExitStateMachine.
    if (state.isInitialState())
        m_StateStack.clear();
    ShowState(state);
    // Has to follow ShowState, whose focus.Begin would otherwise have the last word.
    if (before)
        Ui::Get().focus.Reach(*before.Get());
    // State::Show has made the screen the last sibling, so the blocker must move behind it again
    // to stay on top.
    if (GameObject* blocker = m_BlockRaycaster.Get())
        blocker->SetAsLastSibling();
    onShowScreen.Call(GetClassName(state));
}

Handle<Control> StateMachine::AddToStack(IUIState& left, IUIState& next, Control* focused)
{
    // Opening a screen that is already on the stack counts as going back to it. With A and B on
    // the stack and C current, opening A erases both entries and pushes C without a focus. Opening
    // D finds nothing, erases nothing and leaves A, B, C.
    const auto            found  = std::ranges::find(m_StateStack, Handle<IUIState>(&next), &Left::state);
    const bool            isBack = found != m_StateStack.end();
    // Copied before the erase, which destroys the entry.
    const Handle<Control> before = isBack ? found->focused : Handle<Control>();
    m_StateStack.erase(found, m_StateStack.end());
    // After going back, the focus is often on the back button. Next time the screen begins anew.
    if (left.isStackable())
        m_StateStack.push_back({ &left, isBack ? nullptr : focused });
    return before;
}

void StateMachine::HideState(IUIState& state)
{
    if (IAnimatable* view = dynamic_cast<IAnimatable*>(&state))
        m_QueueSystem.Enqueue(*view, AnimationQueueSystem::AnimationType::Hide);
    Try(state, "Hide", [&] { state.Hide(); });
}

void StateMachine::ShowState(IUIState& state)
{
    if (IAnimatable* view = dynamic_cast<IAnimatable*>(&state))
        m_QueueSystem.Enqueue(*view, AnimationQueueSystem::AnimationType::Reveal);
    // If Show throws, the switch still goes on, with the focus, the blocker and onShowScreen.
    Try(state, "Show", [&] { state.Show(); });
    Ui::Get().focus.Begin();
}

void StateMachine::AnimationQueueFinishHandler(TransistionState transition)
{
    if (transition == TransistionState::Start)
        return ShowBlocker(true);

    // Reached for every transition value except Start.
    ShowBlocker(false);
    if (dynamic_cast<IAnimatable*>(CurrentState()))  // not play, whose keys belong to batting and bowling
        Ui::Get().focus.Begin();
    // Screens without an animation end at once, as do repeated requests for the same screen, so the next one follows.
    while (!m_StatesToTransition.empty() && !m_QueueSystem.GetIsPlaying())
    {
        // Empty if the screen was destroyed while it waited; then the next request gets its turn.
        IUIState* next = m_StatesToTransition.front().Get();
        m_StatesToTransition.pop_front();
        if (next)
            Switch(*next, true);
    }
}

void StateMachine::OnClickBack()
{
    if (m_StateStack.empty())
        return OnExitStateMachine();

    // A copy, since pop_back destroys the entry. The entry is removed even if its screen no longer
    // exists, so the next press tries the one before it.
    const Left previous = m_StateStack.back();
    m_StateStack.pop_back();
    if (!previous.state)
        return Log::Error("State doesn't exist in the stack.");
    // Calls Switch directly, so it doesn't wait for an animation. With false the screen being left
    // isn't stacked: from C with A and B on the stack, B is shown and only A remains. Switch then
    // doesn't look for an earlier focus either, so it is restored below.
    Switch(*previous.state.Get(), false);
    if (previous.focused)
        Ui::Get().focus.Reach(*previous.focused.Get());
}

void StateMachine::HideAllStates()
{
    // Goes through a copy, because a screen's Hide may cause another screen to be added, and
    // growing m_States would invalidate the loop.
    for (const Handle<IUIState>& state : std::vector(m_States))
        if (IUIState* one = state.Get())
            HideState(*one);
    m_StateStack.clear();
    m_CurrentState = nullptr;
}

void StateMachine::HideCurrentState()
{
    if (IUIState* current = CurrentState())
        HideState(*current);
    // The stack stays, so the player can still go back. The next Switch finds no current screen
    // and therefore stacks nothing.
    m_CurrentState = nullptr;
}

void StateMachine::Tick()
{
    if (IUIState* current = CurrentState())
        current->Tick();
}

void StateMachine::OnDestroy()
{
    m_StateChangeObservable.Dispose();
    // At this point the handles are already empty, but the screens still exist.
    for (GameObject* child : GetGameObject().GetChildren())
        if (State* state = child->Get<State>())
            state->Dispose();
    m_QueueSystem.Dispose();
    // Comes last, so a derived class cleans up after its screens have been disposed.
    OnDestroyStateMachine();
}
}
