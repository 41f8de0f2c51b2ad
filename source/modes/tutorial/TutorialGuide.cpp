/*
 * Turns the current step of the lesson into what the player sees: a darkened screen with the
 * needed control raised above it, a hint, and a moving hand or arrow. A change of step, announced
 * by GameplayTutorial, puts the old controls back, lifts the new ones and restarts the step's
 * timer. From then on each frame picks the hint's words and places the hint and the hand from the
 * step, that timer and the last control lifted. Skipping goes straight to GameplayTutorial, or
 * first through a question that pauses play.
 */
#include "modes/tutorial/TutorialGuide.h"

#include "core/defines/Constants.h"
#include "engine/WhileAlive.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Ui.h"
#include "engine/ui/UiRect.h"
#include "match/batting/BatsmanController.h"
#include "match/batting/Crease.h"
#include "match/batting/UIBattingControl.h"
#include "match/bowling/BowlingWidgets.h"
#include "match/bowling/PitchCursor.h"
#include "match/bowling/PitchGrid.h"
#include "match/bowling/UIBowlingControl.h"
#include "match/gameplay/GamePlayController.h"
#include "modes/tutorial/GameplayTutorial.h"
#include "modes/tutorial/TutorialDirector.h"
#include "ui/SceneParts.h"
#include "ui/guide/HighlightBox.h"
#include "ui/popup/PopupBuilder.h"

#include <cmath>

using Orvel::UI::PopupBuilder;
using enum GameplayTutorialState;

REFLECT(TutorialGuide)
{
    FIELD(m_Director);
    FIELD(m_Blocker);
    FIELD(m_Hint);
    FIELD(m_HintText);
    FIELD(m_Hand);
    FIELD(m_Swipe);
    FIELD(m_SwipeFill);
    FIELD(m_TargetMark);
    FIELD(m_Skip);
    METHOD(OnSkip);
}

namespace
{
constexpr float SwipeLength = 420;

// Gives the centre of a control in canvas units, measured from the middle of the screen, as
// SetPosition is used here. On a canvas 1920 units wide, a centre 1500 units from the left becomes
// x = 540.
Vector2 FindPlaceOnScreen(UiRect& rect)
{
    return Vector2(rect.GetCenterInWorld()) / Canvas::GetPixelsPerUnit() - Canvas::GetScreenUnits() / 2.0f;
}

// Also runs as the answer to a popup, some time after the question was asked, so it checks that
// the tutorial still exists.
void SkipLessons()
{
    if (GameplayTutorial* tutorial = GameplayTutorial::Instance())
        tutorial->SkipTutorial();
}
}

void TutorialGuide::OnStart()
{
    GameplayTutorial::Instance()->OnGameplayTutorialStateChanged.Add(this, &TutorialGuide::OnLessonStep);
    // No event has come yet, so this call brings the blocker, the Skip button and the target mark
    // into their idle state.
    OnLessonStep(NONE, NONE);
}

void TutorialGuide::OnDisable()
{
    // The lifted controls belong to the batting or bowling UI, not to this guide, and would
    // otherwise keep their extra canvas.
    ReleaseControls();
}

// The Skip button can only have the focus while the coach's panel is open, so that a player who confirms with a key doesn't
// press it by accident.
void TutorialGuide::ShowSkip()
{
    SetShown(m_Skip, m_Step == INFORMATION || Input::Get().GetLastDevice() == InputDevice::Pointer);
}

// An arrow that was meant for play can reach the button just as the coach's panel opens, so keys and gamepads are asked.
void TutorialGuide::OnSkip()
{
    if (Input::Get().GetLastDevice() != InputDevice::Pointer)
        return AskToSkip();
    SkipLessons();
}

// Names the objects to raise above the blocker. The order matters: the last one that is found gets
// the hint and the hand, so PRESSOKSWINGSPIN lists ButtonOk after SwingOrSpin.
// SELECTBOWLINGDELIVERY returns nothing here, because its button depends on the wanted delivery
// and OnLessonStep looks it up.
std::vector<std::string> TutorialGuide::GetControls(GameplayTutorialState step) const
{
    switch (step)
    {
    case SELECTMOVEMENT:
        return { m_Director.Get()->GetBattingData().buttonMovement == ButtonMovement::MoveLeft ? "ToLeft" : "ToRight" };
    case SELECTSHOTTYPE: return { ToText(m_Director.Get()->GetBattingData().shotType) };
    case SELECTPROSHOTTYPE: return { "Swipes" };
    case SELECTDIRECTION: return { "Stick", "ShotButtons" };
    case SELECTRUN: return { "StartRun" };
    case SELECTDIVE: return { "Dive" };
    case SELECTSIDE: return { "SidePanel" };
    case SELECTPITCHGRID: return { "SwipeArea", "Stick" };
    case SELECTSWINGSPIN: return { "SwipeArea", "SwingOrSpin" };
    case PRESSOKPITCHGRID: return { "ButtonOk" };
    case PRESSOKSWINGSPIN: return { "SwingOrSpin", "ButtonOk" };
    case PRESSOKSPEED: return { "SpeedBar", "ButtonOk" };
    default: return {};
    }
}

// Searches below the bowling or the batting controls, chosen by the step's place in the enum:
// SELECTSIDE to PRESSOKSPEED are bowling, the rest batting. A new bowling step must therefore be
// declared inside that range. A control that isn't found is left out, and the step goes on without
// it.
void TutorialGuide::Lift(const std::string& control)
{
    // The control for this step may appear only in the next frame.
    const bool       isBowling = m_Step >= SELECTSIDE && m_Step <= PRESSOKSPEED;
    const Component* controls  = isBowling ? static_cast<Component*>(GameObject::FindFirst<UIBowlingControl>())
                                           : GameObject::FindFirst<UIBattingControl>();
    GameObject*      object    = controls ? controls->GetGameObject().FindBelow(control) : nullptr;
    if (!object)
        return;
    Extensions::AddCanvasComponent(*object, Defines::ftueReusablePopupDefaultSortingOrder);
    m_Lifted.emplace_back(object);
}

void TutorialGuide::ReleaseControls()
{
    // The list is emptied before the loop, so a second call does nothing. A control may have been
    // destroyed since it was lifted, hence the check.
    for (const Handle<GameObject>& control : std::exchange(m_Lifted, {}))
        if (control)
            Extensions::RemoveCanvasComponent(*control.Get());
}

// During play a gamepad can't reach Skip. It uses the button that pauses other matches.
void TutorialGuide::AskToSkip()
{
    GamePlayController& play     = *GamePlayController::Instance();
    // Remembers whether this question is what stops play. If a step of the lesson had already
    // paused it, "No" must leave it paused.
    const bool          isPlayOn = !play.GetIsGamePaused();
    if (isPlayOn)
        play.SetGamePaused(true, true);
    PopupBuilder::Reset()
        .SetTitle("Skip the lessons")
        .SetDescription("Do you want to go to the menu? You can practise in the nets at any time.")
        .SetButton("Yes", SkipLessons)
        .SetButton("No", WhileAlive(*this,
                                    [isPlayOn] {
                                        if (isPlayOn)
                                            GamePlayController::Instance()->SetGamePaused(false, true);
                                    }))
        .SubscribeToHardwareBackBtn(false)
        .Show();
}

// Degrees on the screen: 0 is up, 90 to the right.
float TutorialGuide::GetSwipeDegrees(GameplayTutorialState step) const
{
    constexpr float Left = -90, Right = 90;
    if (step == SELECTSWINGSPIN)
        return m_Director.Get()->GetBowlingData().swipeLeft ? Left : Right;
    // Seen from behind the bowler, a ball past him comes towards the camera.
    const Camera* camera       = Camera::GetMain();
    const bool    isFromKeeper = camera && camera->GetTransform().GetForward().z < 0;
    const auto    hand         = GamePlayController::Instance()->GetBatsmanController()->GetBatsmanOnStrikeHandType();
    // With a leg sign of 1, a shot at 180, back past the bowler, points down the screen when seen
    // from his end; from the keeper's end it becomes 360, which is up. Likewise 90 turns from
    // right to 270, which is left. The sum needn't be wrapped, as it only feeds a rotation, a sine
    // and a cosine.
    return m_Director.Get()->GetBattingData().projectionAngleY * GetLegSign(hand) + (isFromKeeper ? 180.0f : 0.0f);
}

std::string TutorialGuide::GetHint(GameplayTutorialState step) const
{
    const InputDevice device    = Input::Get().GetLastDevice();
    const bool        isPointed = device == InputDevice::Pointer;
    if (step == SELECTRUN && GamePlayController::Instance()->GetBatsmanController()->IsBatsmanRunning())
        return isPointed ? "Tap here to take another run." : "Press this button to take another run";
    const auto& hints = GameplayTutorial::Instance()->GetLessons().hints;
    const auto  found = std::ranges::find(hints, step, &TutorialGameplayInfoData::tutorialState);
    if (found == hints.end())
        return {};
    // Falls back from the gamepad's words to those for keys, then to the general ones. OnFrame
    // asks again each frame, so the words follow a player who changes device in the middle of a
    // step.
    if (device == InputDevice::Gamepad && !found->infoForPad.empty())
        return found->infoForPad;
    return isPointed || found->infoForKeys.empty() ? found->infoData : found->infoForKeys;
}

void TutorialGuide::OnLessonStep(GameplayTutorialState, GameplayTutorialState step)
{
    constexpr float TargetScale = 1.3f;  // covers the cells that count

    ReleaseControls();
    // Set before the calls below, since FadeBlocker, ShowSkip and Lift all read it.
    m_Step    = step;
    m_Seconds = 0;
    FadeBlocker();
    ShowSkip();
    for (const std::string& control : GetControls(step))
        Lift(control);
    // Lift searches by name, so the button is handed over by the name of its object.
    if (step == SELECTBOWLINGDELIVERY)
        if (const auto* deliveries = GameObject::FindFirst<SelectBowlingDeliveryUI>())
            if (const Button* button = deliveries->GetButton(m_Director.Get()->GetWantedDelivery()))
                Lift(button->GetGameObject().GetName());

    if (PitchCursor* mark = m_TargetMark ? m_TargetMark.Get()->Get<PitchCursor>() : nullptr)
    {
        if (step == SELECTPITCHGRID)
            mark->Show(PitchGrid.GetCenter(m_Director.Get()->GetBowlingData().cellIndex), TargetScale, false);
        else
            mark->Hide();
    }
}

void TutorialGuide::FadeBlocker()
{
    constexpr float Seconds = 0.5f;
    constexpr Color Off{ 0, 0, 0, 0 }, Batting{ 0.03f, 0.07f, 0.1f, 0.45f }, Bowling{ 0, 0, 0, 120 / 255.0f };
    constexpr Color OverPitch{ 0, 0, 0, 0.1f };  // the player aims at the pitch, so it stays visible

    const bool  isOn      = m_Step != NONE && m_Step != COMPLETED;
    const bool  isBatting = GameplayTutorial::Instance()->GetCurrentTutorialData().isBattingTutorial;
    const Color goal      = !isOn ? Off : m_Step == SELECTPITCHGRID ? OverPitch : isBatting ? Batting : Bowling;
    Image&      blocker   = *m_Blocker.Get();
    // Hits are blocked or let through at once, while the colour takes half a second to follow.
    // Play can thus be touched again before the screen is fully bright.
    blocker.SetTakesHits(isOn);
    // Two fades running together would both set the colour.
    Tweens::Get().Stop(m_BlockerFade);
    m_BlockerFade = Tweens::Get().Start({ blocker, &Image::GetColor, &Image::SetColor, goal, Seconds });
}

void TutorialGuide::OnFrame()
{
    // Real time, so that the hint and the hand keep moving when the game's clock is slowed or
    // stopped.
    m_Seconds += Clock::Get().GetUnscaledFrameSeconds();
    ShowSkip();
    const bool isAsking = PopupBuilder::IsPopupShown();
    if (isAsking)
        Ui::Get().focus.SetTakesKeys(true);  // the arrows choose the answer, and no longer steer the ball
    else if (m_WasAsking)
        Ui::Get().focus.Set(nullptr);  // play takes them back
    // Kept for the next frame, so that the focus is cleared just once after the popup closes, not
    // in every frame of play.
    m_WasAsking = isAsking;
    if (!isAsking && Input::Get().GetWentDown(PadButton::Start))
        AskToSkip();

    const std::string hint = isAsking ? "" : GetHint(m_Step);
    m_Hint.Get()->GetGameObject().SetActive(!hint.empty());
    SetWords(m_HintText, hint);

    const bool isSwipe = !isAsking && (m_Step == SELECTPROSHOTTYPE || m_Step == SELECTSWINGSPIN || m_Step == SELECTDIRECTION);
    m_Swipe.Get()->GetGameObject().SetActive(isSwipe);
    m_Hand.Get()->GetGameObject().SetActive(!hint.empty() && m_Step != PRESSOKSPEED);
    if (hint.empty())
        return;
    GameObject* target    = m_Lifted.empty() ? nullptr : m_Lifted.back().Get();
    const bool  looksAway = isSwipe || m_Step == SELECTPITCHGRID || m_Step == PRESSOKSPEED;  // at the pitch, or the speed
    PlaceHint(looksAway || !target ? nullptr : &UiRect::Of(*target));
    if (isSwipe)
        ShowSwipe();
    else if (target)
        PointAt(UiRect::Of(*target));
}

// Fast at first, and nearly still before it starts again
float TutorialGuide::GetSwipePart() const
{
    constexpr float SwipeSeconds = 0.75f;
    return Apply(Ease::OutExpo, std::fmod(m_Seconds, SwipeSeconds) / SwipeSeconds);
}

// The hand drags slowly, and rests at the goal.
float TutorialGuide::GetDragPart() const
{
    constexpr float DragSeconds = 1, RestSeconds = 1, PauseSeconds = 0.25f;

    // One round lasts 2.25 seconds: a second of dragging, a second at the goal and a quarter back
    // at the start. At 2.5 seconds the remainder is 0.25, a quarter of the way into the second
    // drag.
    const float seconds = std::fmod(m_Seconds, DragSeconds + RestSeconds + PauseSeconds);
    return seconds < DragSeconds + RestSeconds ? Apply(Ease::OutQuad, std::min(seconds / DragSeconds, 1.0f)) : 0;
}

void TutorialGuide::ShowSwipe()
{
    constexpr Vector2 Middle{ 0, -40 };
    constexpr float   BeforeHead = 0.75f;  // the hand stops before the arrow's head, so that it stays visible

    const float degrees = GetSwipeDegrees(m_Step);
    const float part    = m_Step == SELECTDIRECTION ? GetDragPart() : GetSwipePart();
    m_Swipe.Get()->SetPosition(Middle);
    // Screen degrees run clockwise from up, rotations anticlockwise from the right. A swipe to the
    // right, 90, needs no rotation; one straight up, 0, needs 90.
    m_Swipe.Get()->GetTransform().SetLocalRotation(FromEulerDegrees({ 0, 0, 90 - degrees }));
    m_SwipeFill.Get()->SetFillAmount(part);

    const float   radians = degrees * RadiansPerDegree;
    const Vector2 way     = Vector2(std::sin(radians), std::cos(radians)) * SwipeLength;
    // Goes from half a length before the middle to a quarter past it: from -210 to 105 units along
    // the arrow.
    m_Hand.Get()->SetPosition(Middle + way * (part * BeforeHead - 0.5f));
}

// Above the control. Without one it leaves the pitch free.
void TutorialGuide::PlaceHint(UiRect* target)
{
    constexpr float   Gap          = 110;  // room for its key and name
    constexpr float   SlideSeconds = 0.25f;
    constexpr Vector2 Margin{ 48, 150 }, SlidesFrom{ 0, -60 };

    // The farthest the hint's centre may lie from the middle with its whole box inside the
    // margins. A hint 600 units wide on a screen of 1920 gets 960 - 48 - 300 = 612.
    const Vector2 half = m_Hint.Get()->GetSize() / 2.0f, farthest = Canvas::GetScreenUnits() / 2.0f - Margin - half;
    const Vector2 place = target ? FindPlaceOnScreen(*target) + Vector2(0, target->GetSize().y / 2 + Gap + half.y)
                                 : Vector2(-farthest.x, farthest.y);
    const float   left  = 1 - std::min(m_Seconds / SlideSeconds, 1.0f);
    // The slide is added after the clamp, so it also shows at the edge of the screen. After 0.1
    // seconds, 0.6 of it is left: 36 units below the final place.
    m_Hint.Get()->SetPosition(glm::clamp(place, -farthest, farthest) + SlidesFrom * left);
}

// Points close to the control, without covering its words
void TutorialGuide::PointAt(UiRect& target)
{
    constexpr float PushLength = 100, Corner = 0.58f;

    const Vector2 place = FindPlaceOnScreen(target), size = target.GetSize();
    // Here the hand pushes the stick upwards from its centre, in the rhythm of a drag, instead of
    // pulsing beside it.
    if (m_Step == SELECTPITCHGRID)
        return m_Hand.Get()->SetPosition(place + Vector2(0, PushLength * GetDragPart()));
    const float pulse    = 1 + 0.12f * std::sin(m_Seconds * 6);
    // A control of 300 by 100 counts as a pair, and the hand sits on its upper edge. One of 100 by
    // 100 in the right half gets an offset of 58 to the right and 58 down, just past its corner.
    const bool  isChoice = size.x > 1.5f * size.y;          // two buttons: points above both
    const float outwards = place.x > 0 ? size.x : -size.x;  // away from the neighbours in the middle
    m_Hand.Get()->SetPosition(
        place + (isChoice ? Vector2(0, (size.y + m_Hand.Get()->GetSize().y) / 2) : Vector2(outwards, -size.y) * Corner));
    m_Hand.Get()->GetTransform().SetLocalScale(Vector3(pulse));
}
