#pragma once

#include "engine/Handle.h"
#include "engine/Listeners.h"
#include "engine/Math.h"
#include "engine/scenes/Component.h"
#include "match/bowling/BowlingTypes.h"
#include "match/bowling/BowlingWidgets.h"

#include <initializer_list>
#include <string_view>

class DeliveryInput;
class SwipeArea;
class ThumbStick;
struct Steering;

// The bowling controls. They show what can be chosen now, and report what was pressed by touch, mouse, keys or gamepad. The
// batting player sees the bowler's choices on a small panel of them.
class UIBowlingControl : public Component
{
    REFLECTED(UIBowlingControl);

public:
    struct ForBowler
    {
        BowlerArmAndSide     armAndSide   = BowlerArmAndSide::RightArmOverTheWicket;
        Defines::BatsmanHand striker      = Defines::BatsmanHand::kRightHand;
        bool                 isSpinner    = false;
        bool                 isNewBallDue = false;
        bool                 isInNets     = false;  // in nets the side of the wicket is chosen before and stays
        BallLook             ball;
    };
    struct ForBatsman
    {
        bool             showsMovement = true;
        std::string_view title         = "Movement";  // the name of the delivery, if the batsman may know it
        BallLook         ball;
    };

    Listeners<int>       onButton;  // a delivery, or -1 for OK
    Listeners<ButtonTag> onSideChosen;

    void ShowToBowler(const DeliveryInput& input, const ForBowler& how);
    void ShowToBatsman(const DeliveryInput& input, const ForBatsman& how);
    void ShowTapToContinue();
    void Hide();

    // With the stick, the keys or a drag.
    bool     GetIsSteering() const { return m_Page == Page::Aim || m_Page == Page::Movement; }
    Steering GetSteering(float stepSeconds);

protected:
    void OnStart() override;
    void OnFrame() override;

private:
    enum class Page { None, FieldView, Aim, Delivery, Movement, Speed, RunUp, TapToContinue, Opponent };

    static Page GetBowlersPage(const DeliveryInput& input);

    void OnOk() { onButton.Call(-1); }
    void OnLeft() { onSideChosen.Call(ButtonTag::kMoveLeft); }
    void OnRight() { onSideChosen.Call(ButtonTag::kMoveRight); }
    void OnDelivery(int type) { onButton.Call(type); }
    void OnNewBall();
    void OnContinue();

    void Open(Page page);
    void ShowOn(const Component* part, std::initializer_list<Page> pages) const;
    void ShowPrompt(const DeliveryInput& input, bool isSpinner);
    bool GetHasKeys() const;
    void TakeFocus();

    Handle<ThumbStick>              m_Stick;
    Handle<SwipeArea>               m_SwipeArea;
    Handle<Button>                  m_ButtonOk;
    Handle<Button>                  m_NewBall;
    Handle<Image>                   m_Anywhere;  // the whole screen, which takes a tap to continue
    Handle<Button>                  m_TapToContinue;
    Handle<ChangeBowlerSideUI>      m_SidePanel;
    Handle<SelectBowlingDeliveryUI> m_Deliveries;
    Handle<SwingOrSpinBGUI>         m_SwingOrSpin;
    Handle<BowlerSpeedBar>          m_SpeedBar;
    Handle<SwingOrSpinBGUI>         m_OpponentsBall;
    Handle<BowlerSpeedBar>          m_OpponentsSpeed;
    Handle<Image>                   m_Prompt;
    Handle<Text>                    m_PromptText;
    Handle<Text>                    m_PromptValue;

    Page           m_Page       = Page::None;
    bool           m_IsFocusDue = false;  // once nobody writes any more
    Handle<Button> m_FirstDelivery;       // gets the focus of the keys: the delivery of the last ball
    float          m_SteeredFor = 0;      // seconds for which the player has been steering
};
