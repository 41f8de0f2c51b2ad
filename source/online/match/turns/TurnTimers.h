#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "online/match/turns/Turns.h"

#include <array>
#include <map>
#include <string>

class GamePlayController;
struct RoomEvent;
namespace Orvel::UI
{
class MPTimerPanel;
}

// Each player has only so long for a choice. His own device counts, and chooses for him when the time is over: the others get that
// like any other choice. They only see the time run down on his card.
class TurnTimers : public Component
{
    REFLECTED(TurnTimers);

public:
    void Join(GamePlayController& play);

protected:
    void OnFrame() override;
    void OnDestroy() override;

private:
    void UpdateOwnTurn();
    void OnEvent(const RoomEvent& event);
    void ShowPlayers();
    void ShowTimes();
    void ShowPartners(Orvel::UI::MPTimerPanel& panel);

    Handle<GamePlayController>       m_Play;
    std::map<std::string, Countdown> m_Times;            // by user
    std::vector<std::string>         m_Cards;            // the players in the order of their cards
    std::array<std::size_t, 2>       m_InFront{ 0, 2 };  // among four: the card of each side whose player has chosen last
    Turn                             m_OwnTurn  = Turn::None;
    bool                             m_IsPaused = false;  // the own time
    bool                             m_IsTold   = false;  // the others see it run
    bool                             m_HasFaces = false;
};
