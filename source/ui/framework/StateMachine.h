#pragma once

#include "engine/scenes/Component.h"
#include "ui/framework/AnimationQueueSystem.h"
#include "ui/framework/Contract.h"

#include <deque>
#include <string>

namespace Orvel::UI
{
// Stands on the root of a scene's screens, which are its direct children. A scene that needs nothing special uses it as it
// is, and names its first screen; others derive, and initialise it when they are ready.
//
// With a `screenFolder`, it makes further screens when they are first asked for, each from the template of its name.
class StateMachine : public Component, public IUIStateMachine
{
    REFLECTED(StateMachine);

public:
    // The class name of every screen that was switched to, in any machine.
    static inline Listeners<const std::string&> onShowScreen;

    IUIState*                     CurrentState() const override { return m_CurrentState.Get(); }
    std::string                   GetCurrentStateName() const;  // empty if there is none
    Observable<Handle<IUIState>>& stateChangeObservable() override { return m_StateChangeObservable; }
    IUIState*                     GetPreviousState() const override;
    bool GetIsMovingOn() const { return !m_StatesToTransition.empty(); }  // once this screen is at rest

    void InitializeStateMachine() override;

    // A switch waits while the current screen still moves; the way back never does.
    void OnClickBack() override;

    // By the name of its class or object, for scene files: onClick = Machine.Open(TeamsView)
    void      Open(const std::string& screen);
    bool      GetHasScreen(const std::string& screen) const;
    IUIState* GetScreen(const std::string& screen);  // none if there is none
    void      ShowOverlay(const std::string& overlay);

    void HideAllStates();  // also forgets the way back
    void HideCurrentState();

    virtual void Tick();

protected:
    // Back, with nowhere to go.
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
    std::string GetScreenFile(const std::string& screen) const;  // empty if it has none
    IUIState*   MakeScreen(const std::string& screen);
    void        CreateBlocker();
    void        ShowBlocker(bool isShown);

    void Ask(IUIState& state);
    void Switch(IUIState& state, bool addsToStack);
    void AddToStack(IUIState& left, IUIState& next);
    void HideState(IUIState& state);
    void ShowState(IUIState& state);
    void AnimationQueueFinishHandler(TransistionState transition);

    std::string                   m_FirstScreen;
    std::string                   m_ScreenFolder;
    bool                          m_WasStateMachineInitialized = false;
    std::vector<Handle<IUIState>> m_States;  // in the order of the scene
    Handle<IUIState>              m_CurrentState;
    std::vector<Handle<IUIState>> m_StateStack;          // the way back
    std::deque<Handle<IUIState>>  m_StatesToTransition;  // wanted while a screen moved
    Handle<GameObject>            m_BlockRaycaster;
    AnimationQueueSystem          m_QueueSystem;
    Observable<Handle<IUIState>>  m_StateChangeObservable;
};
}
