#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "online/rooms/RoomClient.h"

#include <deque>

class UITossSelection;
struct SeatedPlayer;

// One player calls, the winner chooses, and all see the same coin. The caller's device throws it.
class OnlineToss : public Component
{
    REFLECTED(OnlineToss);

public:
    const SeatedPlayer* FindAwaited() const;  // who has to call or to choose now; none between the two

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
    std::deque<RoomEvent>   m_Events;    // of others who are a few seconds ahead
    std::string             m_Returned;  // the user whose game was killed in the middle of the toss
};
