#pragma once

#include "ui/framework/StateMachine.h"

// The screens of the challenges, with a different ground behind them for each tier. After a win the player's marker walks on.
class ChallengeCanvasController : public Orvel::UI::StateMachine
{
    REFLECTED(ChallengeCanvasController);

public:
    static ChallengeCanvasController* Instance() { return s_Instance.Get(); }

    void OpenTier(int tier);
    void OpenChallenge(int challengeNo);
    int  GetTier() const { return m_Tier; }
    int  GetChallenge() const { return m_Challenge; }

    // Fills the bar at the top of a screen: the tier (0: the player's name), and all stars except those that are still flying
    // there.
    static void ShowHeader(GameObject& screen, int tier, int flyingStars = 0);

protected:
    void OnCreate() override { s_Instance = this; }
    void OnStart() override;

private:
    void        ShowWelcome() const;
    void        OnScreenChanged(const Handle<IUIState>&);
    void        ShowBackground(bool isShown);
    Routine     ShowGround(int tier);
    std::string ChooseGround(int tier) const;

    static inline Handle<ChallengeCanvasController> s_Instance;

    Handle<GameObject> m_MainBgPanel;
    int                m_Tier      = 1;
    int                m_Challenge = 0;  // the one that was opened last
    std::string        m_Ground;         // the scene that is loaded
    bool               m_IsGroundComing    = false;
    bool               m_IsBackgroundShown = true;
};
