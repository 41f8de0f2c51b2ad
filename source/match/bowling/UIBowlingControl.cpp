#include "match/bowling/UIBowlingControl.h"

#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/PointerWatch.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "match/ball/DeliveryKind.h"
#include "match/bowling/BowlingWords.h"
#include "match/bowling/DeliveryInput.h"
#include "match/gameplay/GamePlayController.h"
#include "ui/widgets/SwipeArea.h"
#include "ui/widgets/ThumbStick.h"

REFLECT(UIBowlingControl)
{
    FIELD(m_Stick);
    FIELD(m_SwipeArea);
    FIELD(m_ButtonOk);
    FIELD(m_NewBall);
    FIELD(m_Anywhere);
    FIELD(m_TapToContinue);
    FIELD(m_SidePanel);
    FIELD(m_Deliveries);
    FIELD(m_SwingOrSpin);
    FIELD(m_SpeedBar);
    FIELD(m_OpponentsBall);
    FIELD(m_OpponentsSpeed);
    FIELD(m_Prompt);
    FIELD(m_PromptText);
    FIELD(m_PromptValue);
    METHOD(OnOk);
    METHOD(OnLeft);
    METHOD(OnRight);
    METHOD(OnNewBall);
    METHOD(OnContinue);
}

namespace
{
constexpr const char* AcrossAxis = "H_BowlDir";
constexpr const char* AlongAxis  = "V_BowlDir";

// Pressing a key briefly moves the marker a little; holding it soon moves the marker fast.
constexpr float FirstPart      = 0.12f;
constexpr float PartsPerSecond = 1.4f;

void SetShown(const Component* component, bool isShown)
{
    if (component)
        component->GetGameObject().SetActive(isShown);
}

// From the striker's end the bowler's right is on the left of the screen.
float GetScreenSideOfBowlersRight()
{
    const Camera* camera = Camera::GetMain();
    return camera && (camera->GetTransform().GetRotation() * Forward).z < 0 ? -1.0f : 1.0f;
}
}

void UIBowlingControl::OnStart()
{
    Input& input = Input::Get();
    input.BindAxis(AcrossAxis, { Key::Left, Key::Right, PadAxis::LeftX });
    input.BindAxis(AlongAxis, { Key::Down, Key::Up, PadAxis::LeftY });
    if (SelectBowlingDeliveryUI* deliveries = m_Deliveries.Get())
        deliveries->onChosen.Add(this, &UIBowlingControl::OnDelivery);
    Open(Page::None);
}

void UIBowlingControl::OnNewBall()
{
    if (GamePlayController* play = GamePlayController::Instance())
        play->GetCommands().Push(NewBallCommand());
}

void UIBowlingControl::OnContinue()
{
    if (m_Page == Page::FieldView)
        OnOk();
    else if (GamePlayController* play = GamePlayController::Instance())
        play->GetCommands().Push(ContinueCommand());
}

void UIBowlingControl::ShowOn(const Component* part, std::initializer_list<Page> pages) const
{
    SetShown(part, std::ranges::count(pages, m_Page) > 0);
}

void UIBowlingControl::Open(Page page)
{
    using enum Page;
    if (GetHasKeys())
        Ui::Get().focus.SetTakesKeys(true);
    m_Page = page;
    Input::Get().SetMultiTouch(page != Delivery);  // a second finger must not choose another delivery
    ShowOn(m_Anywhere.Get(), { FieldView, TapToContinue });
    ShowOn(m_Prompt.Get(), { Aim, Delivery, Movement, Speed, RunUp });
    ShowOn(m_Stick.Get(), { Aim });
    ShowOn(m_SwipeArea.Get(), { Aim, Movement });
    ShowOn(m_Deliveries.Get(), { Delivery });
    ShowOn(m_SwingOrSpin.Get(), { Movement, Speed });  // in the run-up it would cover the bowler
    ShowOn(m_SpeedBar.Get(), { Speed, RunUp });
    ShowOn(m_ButtonOk.Get(), { Aim, Movement, Speed });
    SetShown(m_SidePanel.Get(), false);
    SetShown(m_NewBall.Get(), false);
    SetShown(m_OpponentsBall.Get(), false);
    SetShown(m_OpponentsSpeed.Get(), false);
    if (Button* ok = m_ButtonOk.Get())
        ok->SetActsAtOnce(page == Speed);  // the line goes on while a finger rests, and most taps would end in the red
    if (Text* words = m_ButtonOk ? m_ButtonOk.Get()->GetGameObject().GetBelow<Text>(true) : nullptr)
        words->SetText(page == Speed ? "Bowl" : "OK");
    if (!GetHasKeys())
        return;
    // The button that has confirmed the movement now bowls, and a second quick press would bowl at any speed. The batsman's buttons
    // stay what they are: this also runs as the ball leaves the hand, when he taps his shot.
    PointerWatch::Get().Forget();
    TakeFocus();
}

void UIBowlingControl::Hide()
{
    if (m_Page != Page::None)
        Open(Page::None);
}

void UIBowlingControl::ShowTapToContinue()
{
    if (m_Page != Page::TapToContinue)
        Open(Page::TapToContinue);
}

void UIBowlingControl::ShowToBatsman(const DeliveryInput& input, const ForBatsman& how)
{
    if (m_Page != Page::Opponent)
        Open(Page::Opponent);
    SetShown(m_OpponentsBall.Get(), how.showsMovement && input.GetState() >= BowlerDeliveryState::kAdjustSwingOrSpin);
    SetShown(m_OpponentsSpeed.Get(), input.GetState() >= BowlerDeliveryState::kAdjustSpeedoMeter);
    if (SwingOrSpinBGUI* movement = m_OpponentsBall.Get())
        movement->Show(how.title, input.GetMovement() * GetScreenSideOfBowlersRight(), false, how.ball);
    if (BowlerSpeedBar* speed = m_OpponentsSpeed.Get())
        speed->Show(input.GetSpeedLine());
}

UIBowlingControl::Page UIBowlingControl::GetBowlersPage(const DeliveryInput& input)
{
    // Nothing can be pressed while the camera moves.
    if (input.GetView() == BowlingView::ToPitch || input.GetView() == BowlingView::BackToMark)
        return Page::None;
    switch (input.GetState())
    {
    case BowlerDeliveryState::kNone: return Page::FieldView;
    case BowlerDeliveryState::kAdjustPitchPointer: return Page::Aim;
    case BowlerDeliveryState::kSelectDeliveryType: return Page::Delivery;
    case BowlerDeliveryState::kAdjustSwingOrSpin: return Page::Movement;
    case BowlerDeliveryState::kAdjustSpeedoMeter: return Page::Speed;
    default: return Page::RunUp;
    }
}

void UIBowlingControl::ShowToBowler(const DeliveryInput& input, const ForBowler& how)
{
    const bool isLeftArm = GetIsLeftArm(how.armAndSide);
    if (const Page page = GetBowlersPage(input); page != m_Page)
    {
        if (SelectBowlingDeliveryUI* deliveries = m_Deliveries.Get(); deliveries && page == Page::Delivery)
        {
            deliveries->Show(input.GetAbility().deliveries, isLeftArm, how.striker);
            m_FirstDelivery = deliveries->GetButton(input.GetDeliveryType());
        }
        Open(page);
    }
    SetShown(m_SidePanel.Get(), m_Page == Page::Aim && !how.isInNets);
    SetShown(m_NewBall.Get(), m_Page == Page::Aim && how.isNewBallDue);
    if (ChangeBowlerSideUI* side = m_SidePanel.Get())
        side->UpdateBowlingSideChangeHighlight(how.armAndSide);
    if (SwingOrSpinBGUI* movement = m_SwingOrSpin.Get())
        movement->Show(GetDeliveryKind(GetDeliveryForStriker(input.GetDeliveryType(), isLeftArm, how.striker)).name,
                       input.GetMovement(), m_Page == Page::Movement, how.ball);
    if (BowlerSpeedBar* speed = m_SpeedBar.Get())
        speed->Show(input.GetSpeedLine());
    ShowPrompt(input, how.isSpinner);
}

void UIBowlingControl::ShowPrompt(const DeliveryInput& input, bool isSpinner)
{
    const bool          isInChat = GetHasKeys() && Ui::Get().focus.GetIsKept();
    const BowlingPrompt prompt =
        isInChat ? BowlingPrompt{ "Press Back to leave the chat, and bowl" } : GetBowlingPrompt(input, isSpinner);
    const auto write = [](Text* text, std::string_view words) {
        SetShown(text, !words.empty());
        if (text)
            text->SetText(std::string(words));
    };
    write(m_PromptText.Get(), prompt.task);
    write(m_PromptValue.Get(), prompt.value);
}

bool UIBowlingControl::GetHasKeys() const
{
    return m_Page != Page::None && m_Page != Page::RunUp && m_Page != Page::Opponent;
}

// Puts the focus on the button that Enter and A should press. Arrows steer, except when choosing a delivery. A player who is just
// writing in the chat, or is in it with a gamepad, finishes first, or the rest of what he does there would bowl.
void UIBowlingControl::TakeFocus()
{
    const Focus&   focus   = Ui::Get().focus;
    const Control* focused = focus.Get();
    m_IsFocusDue           = (focused && focused->GetReadsKeys()) || focus.GetIsKept();
    if (m_IsFocusDue)
        return;
    const bool isTapped = m_Page == Page::FieldView || m_Page == Page::TapToContinue;
    Control*   meant = isTapped ? m_TapToContinue.Get() : m_Page == Page::Delivery ? m_FirstDelivery.Get() : m_ButtonOk.Get();
    Ui::Get().focus.SetTakesKeys(true, m_Page == Page::Delivery);
    if (meant && meant->GetIsActiveAndEnabled())
        Ui::Get().focus.SetAlone(meant);
}

void UIBowlingControl::OnFrame()
{
    if (GetHasKeys() && (m_IsFocusDue || !Ui::Get().focus.Get()))
        TakeFocus();  // another screen has removed the focus
    if (m_Page != Page::Aim || Ui::Get().focus.GetIsKept())
        return;
    const Input& input         = Input::Get();
    const bool   canChangeSide = m_SidePanel && m_SidePanel.Get()->GetIsActiveAndEnabled();
    if (canChangeSide && (input.GetWentDown(Key::Q) || input.GetWentDown(PadButton::LeftShoulder)))
        OnLeft();
    if (canChangeSide && (input.GetWentDown(Key::E) || input.GetWentDown(PadButton::RightShoulder)))
        OnRight();
    if (input.GetWentDown(Key::N) || input.GetWentDown(PadButton::X))
        OnNewBall();
}

Steering UIBowlingControl::GetSteering(float stepSeconds)
{
    constexpr float LongestAtRest = 0.25f;  // a thumb that rests on the stick is never exactly in its middle

    const Input&      input = Input::Get();
    const Vector2     value(input.GetAxis(AcrossAxis), input.GetAxis(AlongAxis));
    const ThumbStick* stick = m_Stick.Get();
    const SwipeArea*  swipe = m_SwipeArea.Get();
    if (swipe && swipe->GetIsHeld() && (!stick || !stick->GetIsHeld() || glm::length(value) < LongestAtRest))
        return { .drag = swipe->GetWay() };
    if (Ui::Get().focus.GetIsKept())
        return {};

    if (m_Page == Page::Movement)
        return { value };
    m_SteeredFor = value == Vector2(0, 0) ? 0 : m_SteeredFor + stepSeconds;
    return { value * glm::length(value) * std::min(FirstPart + PartsPerSecond * m_SteeredFor, 1.0f) };
}
