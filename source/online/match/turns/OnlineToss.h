#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "online/rooms/RoomClient.h"

#include <deque>

class UITossSelection;
struct SeatedPlayer;

// The toss of an online match: one player calls, the winner chooses, and all see the same coin. The caller's device decides how
// it lands.
class OnlineToss : public Component
{
    REFLECTED(OnlineToss);

public:
    const SeatedPlayer* FindAwaited() const;  // who must call or choose now; null in between

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void                JoinScreen(UITossSelection& screen);
    const SeatedPlayer* GetCaller() const;
    const SeatedPlayer* GetChooser(bool isOwnSide) const;
    void                OnEvent(const RoomEvent& event);
    void                Take(const RoomEvent& event);
    void                AnswerForReturned();

    Handle<UITossSelection> m_Screen;
    std::deque<RoomEvent>   m_Events;    // from devices that are a few seconds ahead
    std::string             m_Returned;  // the user whose game was restarted during the toss
};
