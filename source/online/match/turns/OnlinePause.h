#pragma once

#include "engine/scenes/Component.h"

#include <map>
#include <string>

class IUIState;
struct RoomEvent;

// Each player may pause an online match three times, for fifteen seconds. The match then stops on all devices.
class OnlinePause : public Component
{
    REFLECTED(OnlinePause);

public:
    bool AskForPause();  // false if the player has no pauses left, which he is told
    bool GetIsPaused() const { return !m_Pauser.empty(); }
    bool GetIsMenuOpen() const { return m_IsMenuOpen; }  // or a screen that it leads to

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnEvent(const RoomEvent& event);
    void Show(IUIState* screen) const;
    void End();
    void SendPause(bool isPaused) const;

    std::map<std::string, int> m_CurrentInGamePauseAttempts;  // by user
    std::string                m_Pauser;                      // the user who has paused; empty: no pause
    float                      m_SecondsLeft = 0;             // in real time
    bool                       m_IsMenuOpen  = false;         // this pause has opened the menu
    bool                       m_IsOwn       = false;
};
