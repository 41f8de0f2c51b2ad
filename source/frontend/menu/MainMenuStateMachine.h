#pragma once

#include "core/defines/MatchKind.h"
#include "ui/framework/StateMachine.h"

namespace Orvel::UI
{
// The screens of the main menu.
class MainMenuStateMachine : public StateMachine
{
    REFLECTED(MainMenuStateMachine);

public:
    static MainMenuStateMachine* Instance() { return m_Instance.Get(); }  // none outside the main menu

    template <class T>
    T* SwitchScreen()
    {
        return SwitchState<T>();
    }
    template <class T>
    bool CheckIsCurrentState() const
    {
        return dynamic_cast<const T*>(CurrentState()) != nullptr;
    }

protected:
    void OnCreate() override { m_Instance = this; }
    void OnStart() override;
    void OnExitStateMachine() override;
    void OnDestroyStateMachine() override;

private:
    void SwitchStatesAccordingToTheirPreviousMatchType(const MatchKind& last);
    void SwitchToSinglePlayerHandler();

    static inline Handle<MainMenuStateMachine> m_Instance;

    bool m_EnableHomePanelDefault = true;
};
}
