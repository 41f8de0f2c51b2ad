#pragma once

#include "engine/scenes/Component.h"
#include "ui/framework/AnimationQueueSystem.h"
#include "ui/framework/Contract.h"

#include <deque>
#include <string>

class Control;

namespace Orvel::UI
{
// Stands on the object whose direct children are a scene's screens. Simple scenes use this class and name their first screen;
// others derive from it, and initialise it when they are ready.
//
// With a `screenFolder`, further screens are created when they are first needed, each from the template with its name.
class StateMachine : public Component, public IUIStateMachine
{
    REFLECTED(StateMachine);

public:
    // Called with the class name of every screen that is opened, in any machine.
    static inline Listeners<const std::string&> onShowScreen;

    IUIState*                     CurrentState() const override { return m_CurrentState.Get(); }
    std::string                   GetCurrentStateName() const;  // empty if there is none
    Observable<Handle<IUIState>>& stateChangeObservable() override { return m_StateChangeObservable; }
    IUIState*                     GetPreviousState() const override;
    bool                          GetIsMovingOn() const { return !m_StatesToTransition.empty(); }  // another screen waits

    void InitializeStateMachine() override;

    // Opening a screen waits until the current one has stopped moving; going back doesn't.
    void OnClickBack() override;

    // Opens a screen by the name of its class or object, for scene files: onClick = Machine.Open(TeamsView)
    void      Open(const std::string& screen);
    bool      GetHasScreen(const std::string& screen) const;
    IUIState* GetScreen(const std::string& screen);  // null if there is none
    void      ShowOverlay(const std::string& overlay);

    void HideAllStates();  // also forgets the way back
    void HideCurrentState();

    virtual void Tick();

protected:
    // Called when the player goes back from the first screen.
    virtual void OnExitStateMachine() {}
    virtual void OnDestroyStateMachine() {}

    void OnStart() override;
    void OnFrame() override { Tick(); }
    void OnDestroy() override;

    const std::vector<Handle<IUIState>>& GetStates() const override { return m_States; }
    IUIState*                            MakeState(std::type_index wanted) override;
    void                                 SwitchTo(IUIState* state, std::type_index wanted) override;

private:
    void        AddState(GameObject& child);
    IUIState*   FindScreen(const std::string& screen) const;
    std::string GetScreenFile(const std::string& screen) const;  // empty if there is no file
    IUIState*   MakeScreen(const std::string& screen);
    void        CreateBlocker();
    void        ShowBlocker(bool isShown);

    void            Ask(IUIState& state);
    void            Switch(IUIState& state, bool addsToStack);
    // Returns what had the focus when `next` was left the last time, if the player goes back to it.
    Handle<Control> AddToStack(IUIState& left, IUIState& next, Control* focused);
    void            HideState(IUIState& state);
    void            ShowState(IUIState& state);
    void            AnimationQueueFinishHandler(TransistionState transition);

    // The screens to which the back key returns.
    struct Left
    {
        Handle<IUIState> state;
        Handle<Control>  focused;  // gets the focus again
    };

    std::string                   m_FirstScreen;
    std::string                   m_ScreenFolder;
    bool                          m_WasStateMachineInitialized = false;
    std::vector<Handle<IUIState>> m_States;  // in the order of the scene
    Handle<IUIState>              m_CurrentState;
    std::vector<Left>             m_StateStack;
    std::deque<Handle<IUIState>>  m_StatesToTransition;  // screens that wait for an animation
    Handle<GameObject>            m_BlockRaycaster;
    AnimationQueueSystem          m_QueueSystem;
    Observable<Handle<IUIState>>  m_StateChangeObservable;
};
}
