#pragma once

#include "engine/Listeners.h"
#include "match/gameplay/Presenters.h"
#include "ui/framework/StateMachine.h"

#include <string>

// The screens of a match, one at a time. Whatever stops play shows some of them, and each road leads back to InGameState.
class GamePlayUIController : public Orvel::UI::StateMachine, public ScreenPresenter
{
    REFLECTED(GamePlayUIController);

public:
    static GamePlayUIController* Instance() { return m_Instance.Get(); }  // none outside a match scene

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

    Listeners<bool>               OnInGameMainPanelEnable;  // the panels of play come and go
    Listeners<const std::string&> ShowInGameInfo;           // short news for the player

    // The darkness behind all screens but play and pause.
    void ShowBlackBg(bool isShown);

    // From the pause screen on, through all that it leads to, until the match shows something again.
    void SetIsSoundPaused(bool isPaused);

    // The match asks for a screen and waits until that calls Continue.
    void ShowScoreCard(ScoreCardEvent event, Resume done) override;
    void ShowSummary(Resume done) override;
    void ShowSelection(Resume done) override;
    void ShowPlay() override;
    void ShowResult() override;
    void Continue() const { m_Done(); }

protected:
    void OnCreate() override { m_Instance = this; }
    void OnStart() override;
    void OnDestroyStateMachine() override;

private:
    static inline Handle<GamePlayUIController> m_Instance;

    Handle<GameObject> blackBg;
    Resume             m_Done;
    bool               m_IsSoundPaused = false;
};
