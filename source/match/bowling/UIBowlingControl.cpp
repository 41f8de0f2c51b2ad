#include "match/bowling/UIBowlingControl.h"

#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "match/bowling/BowlingWidgets.h"
#include "match/bowling/DeliveryInput.h"
#include "ui/widgets/SwipeArea.h"
#include "ui/widgets/ThumbStick.h"

using enum BowlerDeliveryState;

REFLECT(UIBowlingControl)
{
    FIELD(m_Stick);
    FIELD(m_SwipeArea);
    FIELD(m_ButtonOk);
    FIELD(m_NewBall);
    FIELD(m_SidePanel);
    FIELD(m_Deliveries);
    FIELD(m_SwingOrSpin);
    FIELD(m_ComputersBall);
    FIELD(m_SpeedBar);
    METHOD(OnOk);
    METHOD(OnLeft);
    METHOD(OnRight);
    METHOD(OnNewBall);
}

namespace
{
constexpr const char* AcrossAxis = "H_BowlDir";
constexpr const char* AlongAxis  = "V_BowlDir";

// A tap on a key moves a little; who holds it soon goes fast.
constexpr float FirstPart      = 0.12f;
constexpr float PartsPerSecond = 1.4f;

// A finger that went further moves faster.
constexpr float LongSwipe = 200;  // canvas units
constexpr float Slow = 0.4f, Fast = 0.8f;

void SetShown(const Component* component, bool isShown)
{
    if (component)
        component->GetGameObject().SetActive(isShown);
}

Vector2 GetSwipeSteering(Vector2 way)
{
    const float speed = glm::length(way) > LongSwipe ? Fast : Slow;
    return glm::sign(way) * speed;
}
}

void UIBowlingControl::OnStart()
{
    Input& input = Input::Get();
    input.BindAxis(AcrossAxis, { Key::Left, Key::Right, PadAxis::LeftX });
    input.BindAxis(AlongAxis, { Key::Down, Key::Up, PadAxis::LeftY });
    if (SelectBowlingDeliveryUI* deliveries = m_Deliveries.Get())
        deliveries->onChosen.Add(this, &UIBowlingControl::OnDelivery);
    Hide();
}

void UIBowlingControl::Hide()
{
    if (std::exchange(m_State, kNone) != kNone)
        Ui::Get().focus.SetTakesKeys(true);
    for (const Component* part : std::initializer_list<const Component*>{
             m_Stick.Get(), m_SwipeArea.Get(), m_ButtonOk.Get(), m_NewBall.Get(), m_SidePanel.Get(), m_Deliveries.Get(),
             m_SwingOrSpin.Get(), m_ComputersBall.Get(), m_SpeedBar.Get() })
        SetShown(part, false);
}

void UIBowlingControl::ShowToBatsman(const DeliveryInput& input)
{
    Hide();
    SwingOrSpinBGUI* movement = m_ComputersBall.Get();
    if (!movement || input.GetState() < kAdjustSwingOrSpin)
        return;
    SetShown(movement, true);
    movement->Show(input.GetDeliveryType(), input.GetMovement(), false);
}

void UIBowlingControl::Show(const DeliveryInput& input, BowlerArmAndSide armAndSide, bool isNewBallDue)
{
    // After he has aimed the camera goes back: until it is there, nothing can be pressed.
    const BowlerDeliveryState state = input.GetHasAimed() && input.GetState() == kAdjustPitchPointer ? kNone : input.GetState();
    const bool                isAiming    = state == kAdjustPitchPointer;
    const bool                isAdjusting = state == kAdjustSwingOrSpin;
    const bool                isTiming    = state == kAdjustSpeedoMeter;

    SetShown(m_Stick.Get(), isAiming);
    SetShown(m_SidePanel.Get(), isAiming);
    SetShown(m_NewBall.Get(), isAiming && isNewBallDue);
    SetShown(m_SwipeArea.Get(), isAiming || isAdjusting);
    SetShown(m_Deliveries.Get(), state == kSelectDeliveryType);
    SetShown(m_SwingOrSpin.Get(), isAdjusting || isTiming);
    SetShown(m_SpeedBar.Get(), isTiming || state == kReadyToBowl);
    SetShown(m_ButtonOk.Get(), isAiming || isAdjusting || isTiming);

    if (ChangeBowlerSideUI* side = m_SidePanel.Get())
        side->UpdateBowlingSideChangeHighlight(GetIsOverTheWicket(armAndSide) != GetIsLeftArm(armAndSide));
    if (SwingOrSpinBGUI* movement = m_SwingOrSpin.Get())
        movement->Show(input.GetDeliveryType(), input.GetMovement(), isAdjusting);
    if (BowlerSpeedBar* speed = m_SpeedBar.Get())
        speed->Show(input.GetSpeedLine());
    if (std::exchange(m_State, state) == state)
        return;

    if (Text* words = m_ButtonOk ? m_ButtonOk.Get()->GetGameObject().GetBelow<Text>(true) : nullptr)
        words->SetText(isTiming ? "Bowl" : "OK");
    if (SelectBowlingDeliveryUI* deliveries = m_Deliveries.Get(); deliveries && state == kSelectDeliveryType)
        deliveries->Show(input.GetAbility().deliveries, GetIsLeftArm(armAndSide));
    TakeFocus();
}

// Keys and gamepads need no look for what is meant. Arrows steer, but among the deliveries.
void UIBowlingControl::TakeFocus()
{
    Ui::Get().focus.SetTakesKeys(true, m_State == kSelectDeliveryType);
    const SelectBowlingDeliveryUI* deliveries = m_Deliveries.Get();
    Control* const meant = m_State == kSelectDeliveryType && deliveries ? deliveries->GetButton(0) : m_ButtonOk.Get();
    if (meant && meant->GetIsActiveAndEnabled())
        Ui::Get().focus.Set(meant);
}

void UIBowlingControl::OnFrame()
{
    if (m_State != kNone && !Ui::Get().focus.Get())
        TakeFocus();  // a swipe took it away
    if (m_State != kAdjustPitchPointer)
        return;
    const Input& input = Input::Get();
    if (input.GetWentDown(Key::Q) || input.GetWentDown(PadButton::LeftShoulder))
        OnLeft();
    if (input.GetWentDown(Key::E) || input.GetWentDown(PadButton::RightShoulder))
        OnRight();
}

Vector2 UIBowlingControl::GetSteering(float stepSeconds)
{
    const ThumbStick* stick = m_Stick.Get();
    const SwipeArea*  swipe = m_SwipeArea.Get();
    if (swipe && swipe->GetIsHeld() && (!stick || !stick->GetIsHeld()))
        return GetSwipeSteering(swipe->GetWay());

    const Input&  input = Input::Get();
    const Vector2 value(input.GetAxis(AcrossAxis), input.GetAxis(AlongAxis));
    m_SteeredFor = value == Vector2(0, 0) ? 0 : m_SteeredFor + stepSeconds;
    return value * glm::length(value) * std::min(FirstPart + PartsPerSecond * m_SteeredFor, 1.0f);
}
