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

// Limits the time that each player has for a choice. The player's own device counts, and makes the choice when the time runs
// out: the others receive it like any other. They only see the time on his card.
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
    std::vector<std::string>         m_Cards;            // the users in the order of their cards
    std::array<std::size_t, 2>       m_InFront{ 0, 2 };  // the card of each side that stands out
    Turn                             m_OwnTurn  = Turn::None;
    bool                             m_IsPaused = false;  // whether the player's own time is paused
    bool                             m_IsTold   = false;  // whether the others were told that it runs
    bool                             m_HasFaces = false;
};
