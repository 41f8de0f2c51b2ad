#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"

#include <string>

class FieldSettingScreen;
class MatchInfo;
class TimerUtil;
struct RoomEvent;

// The fielding player has a minute in each over to change the field. The other players see how much of it is left.
class FieldClock : public Component
{
    REFLECTED(FieldClock);

public:
    bool GetIsOpen() const { return m_IsOpen; }  // this player is changing his field
    bool GetIsChanging() const;                  // somebody is

protected:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override;

private:
    void Refill(const MatchInfo&);
    void UpdateScreen();
    void EndWait();
    void OnEvent(const RoomEvent& event);

    Handle<FieldSettingScreen> m_Screen;
    Handle<TimerUtil>          m_Wait;                         // shown while another player changes the field
    float                      m_FieldChangeTimerPerOver = 0;  // seconds that are left, to whoever sets the field in this over
    bool                       m_IsOpen                  = false;
};
