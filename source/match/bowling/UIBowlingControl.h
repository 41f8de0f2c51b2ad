#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "match/bowling/BowlingTypes.h"

class BowlerSpeedBar;
class Button;
class ChangeBowlerSideUI;
class DeliveryInput;
class SelectBowlingDeliveryUI;
class SwingOrSpinBGUI;
class SwipeArea;
class ThumbStick;

// All with which one bowls. It shows what can be decided now, and tells what was pressed: with a finger, the mouse, keys or a
// gamepad.
class UIBowlingControl : public Component
{
    REFLECTED(UIBowlingControl);

public:
    Listeners<int>       onButton;  // a delivery, or -1 for OK
    Listeners<ButtonTag> onSideChosen;
    Listeners<>          onNewBall;

    void Show(const DeliveryInput& input, BowlerArmAndSide armAndSide, bool isNewBallDue);
    void ShowToBatsman(const DeliveryInput& input);  // what the computer has chosen
    void Hide();

    // By the stick, the keys or a swipe: how fast, up to 1. Each step asks once.
    Vector2 GetSteering(float stepSeconds);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void OnOk() { onButton.Call(-1); }
    void OnLeft() { onSideChosen.Call(ButtonTag::kMoveLeft); }
    void OnRight() { onSideChosen.Call(ButtonTag::kMoveRight); }
    void OnNewBall() { onNewBall.Call(); }
    void OnDelivery(int type) { onButton.Call(type); }
    void TakeFocus();

    Handle<ThumbStick>              m_Stick;
    Handle<SwipeArea>               m_SwipeArea;
    Handle<Button>                  m_ButtonOk;
    Handle<Button>                  m_NewBall;
    Handle<ChangeBowlerSideUI>      m_SidePanel;
    Handle<SelectBowlingDeliveryUI> m_Deliveries;
    Handle<SwingOrSpinBGUI>         m_SwingOrSpin;
    Handle<SwingOrSpinBGUI>         m_ComputersBall;
    Handle<BowlerSpeedBar>          m_SpeedBar;

    BowlerDeliveryState m_State      = BowlerDeliveryState::kNone;  // what is shown
    float               m_SteeredFor = 0;                           // seconds
};
