#pragma once

#include "engine/Listeners.h"
#include "ui/framework/StateMachine.h"

#include <string>

class MatchInfo;
enum class Stoppage;

// The screens of a match, one at a time. Whatever stops play shows some of them, and each road leads back to InGameState.
class GamePlayUIController : public Orvel::UI::StateMachine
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
        return CurrentState() && CurrentState() == GetStateOfType<T>();
    }

    Listeners<bool>               OnInGameMainPanelEnable;  // the panels of play come and go
    Listeners<const std::string&> ShowInGameInfo;           // short news for the player

    // The darkness behind all screens but play and pause.
    void ShowBlackBg(bool isShown);

    // What comes after a screen that a stoppage has shown: who is missing is chosen, then play goes on.
    void ShowPlayerSelectionScreen();
    void EndStoppage(bool isFollowOn);

protected:
    void OnCreate() override { m_Instance = this; }
    void OnStart() override;
    void OnDestroyStateMachine() override;

private:
    void OnStoppage(Stoppage stoppage);

    static inline Handle<GamePlayUIController> m_Instance;

    // Where the match stood when its score card was last shown: once is enough.
    struct Moment
    {
        int innings = 0;
        int balls   = 0;
        int wickets = 0;

        bool operator==(const Moment&) const = default;
    };

    Handle<GameObject> blackBg;
    Moment             m_LastCard;
};
