#pragma once

#include "engine/scenes/Component.h"

#include <map>
#include <string>

class UIPauseScreen;
struct RoomEvent;

// Each player may pause an online match three times, for fifteen seconds. The others' game stands still with his.
class OnlinePause : public Component
{
    REFLECTED(OnlinePause);

public:
    bool AskForPause();  // false: he has used them up, and was told

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void OnEvent(const RoomEvent& event);
    void Show(UIPauseScreen* screen) const;
    void End();
    void SendPause(bool isPaused) const;

    std::map<std::string, int> m_CurrentInGamePauseAttempts;  // by user
    std::string                m_Pauser;                      // the user; empty: play goes on
    float                      m_SecondsLeft = 0;             // real ones
    bool                       m_IsMenuOpen  = false;         // opened by this pause
    bool                       m_IsOwn       = false;
};
