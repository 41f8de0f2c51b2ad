/*
 * Changes colours, scale and visible parts of buttons while they are pressed, and restores them
 * afterwards. ButtonStyle receives pointer events and clicks, filters presses, and passes them to
 * the virtual methods of its subclasses, which combine the helpers Paint, Show and GrowPicture.
 * Many of them return to the normal look through DoRestButton, called on release or by a RestAfter
 * timer, so it must bear being called twice. ContentButton and ButtonTweenAnimation stand apart
 * and scale their own object.
 */
#include "ui/widgets/ButtonStyles.h"

#include "engine/ColorText.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Scheduler.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Toggle.h"
#include "ui/widgets/GraphicColorController.h"

REFLECT(ButtonStyle)
{
    FIELD(m_ImageCharacter);
    FIELD(m_ImageFillGrey);
    FIELD(m_TextName);
    FIELD(m_ImageSelectTab);
    FIELD(m_SelectImage);
    FIELD(m_LockImage);
    OPTIONAL_FIELD(m_PressShade);
    FIELD(m_WaitTime);
    FIELD(m_ButtonReset);
}

REFLECT(ButtonCharacterStyle)
{
    Base<ButtonStyle>();
}

REFLECT(ToggleCharacterStyle)
{
    Base<ButtonStyle>();
    FIELD(m_BResetTogle);
}

REFLECT(ButtonIconStyle)
{
    Base<ButtonStyle>();
    FIELD(m_InTextOnColor);
    FIELD(m_InTextOffColor);
    FIELD(m_ImageCharacterCopy);
    FIELD(m_ButtonDisable);
    FIELD(m_SetButtonNormalState);
}

REFLECT(ButtonTextStyle)
{
    Base<ButtonStyle>();
}

REFLECT(ButtonScaleAnimation)
{
    Base<ButtonStyle>();
    FIELD(m_ColorChange);
}

REFLECT(ContentButton)
{}

REFLECT(ButtonGameControles)
{
    Base<ButtonStyle>();
    FIELD(m_Text);
    FIELD(m_Icon);
    FIELD(m_BBatsmanControlsActive);
}

REFLECT(ButtonTweenAnimation)
{
    FIELD(m_OnToggleEase);
    FIELD(m_OnToggleScaleValue);
    FIELD(m_OnToggleTimeToScale);
    FIELD(m_OffToggleEase);
    FIELD(m_OffToggleScaleValue);
    FIELD(m_OffToggleTimeToScale);
    METHOD(OnValueChange);
}

namespace
{
constexpr std::string_view White            = "#FFFFFF";
constexpr std::string_view ChosenFill       = "#790809";
constexpr std::string_view PressedFill      = "#504442";
constexpr std::string_view BatsmanPressed   = "#74EFE2FF";
constexpr std::string_view TourName         = "TOUR";  // this one has its own colours
constexpr float            PressedScale     = 1.1f;
constexpr float            PressedCardScale = 1.07f;
constexpr float            GrowSeconds      = 0.2f;
constexpr float            PaintBackSeconds = 0.45f;
}

void ButtonStyle::OnCreate()
{
    // Remembers the designed scale as the base for GrowPicture. Only x is read, so the picture
    // should be scaled evenly.
    if (const Graphic* picture = m_ImageCharacter.Get())
        m_InitSize = picture->GetTransform().GetLocalScale().x;
    if (Button* button = GetComponent<Button>())
        button->onClick.Add(this, &ButtonStyle::OnClicked);
}

void ButtonStyle::OnPointerDown(const PointerEvent& /*event*/)
{
    // Only the press is filtered. A release always passes, so a button that is locked or disabled
    // in the middle of a press still loses its pressed look.
    const Control* control = GetComponent<Control>();
    if (control && control->GetTakesInput() && !GetIsLocked())
        OnButtonPressColorChange();
}

void ButtonStyle::OnPointerUp(const PointerEvent& /*event*/)
{
    OnButtonReleaseColorChange();
}

// A button without a lock image counts as unlocked.
bool ButtonStyle::GetIsLocked() const
{
    return m_LockImage && m_LockImage.Get()->GetIsActive();
}

void ButtonStyle::SetInteractable(bool isInteractable)
{
    if (Button* button = GetComponent<Button>())
        button->SetIsInteractable(isInteractable);
}

void ButtonStyle::RestAfter(float seconds)
{
    // The handle instead of a plain pointer lets the timer do nothing if the button has been
    // destroyed in the meantime.
    Scheduler::Get().AfterReal(seconds, [self = Handle<ButtonStyle>(this)] {
        if (ButtonStyle* style = self.Get())
            style->DoRestButton();
    });
}

// The factor applies to the designed scale, not the current one, so repeated presses don't add up:
// a picture designed at 0.8 grows to 0.88 with factor 1.1, however often it is pressed, and factor
// 1 brings it back to 0.8.
void ButtonStyle::GrowPicture(float factor, float seconds)
{
    Graphic* picture = m_ImageCharacter.Get();
    if (!picture)
        return;
    // Ends a running growth of this button first, or two tweens would set the same scale.
    Tweens::Get().StopGroup(this);
    Tweens::Get().Start({ picture->GetTransform(),
                          &Transform::GetLocalScale,
                          &Transform::SetLocalScale,
                          Vector3(m_InitSize * factor),
                          seconds,
                          { .group = this } });
}

void ButtonStyle::Paint(const Handle<Graphic>& graphic, std::string_view color)
{
    // A text that isn't a colour leaves the graphic as it is.
    if (Graphic* target = graphic.Get())
        target->SetColor(ColorFromText(color).value_or(target->GetColor()));
}

void ButtonStyle::Show(const Handle<GameObject>& object, bool isShown)
{
    if (GameObject* target = object.Get())
        target->SetActive(isShown);
}

void ButtonCharacterStyle::OnButtonPressColorChange()
{
    Paint(m_TextName, White);
    GrowPicture(PressedScale, GrowSeconds);
    Show(m_PressShade, true);
}

void ButtonCharacterStyle::OnButtonReleaseColorChange()
{
    Show(m_PressShade, false);
    DoRestButton();
}

void ButtonCharacterStyle::OnClicked()
{
    if (GetIsLocked())
        return;
    // Blocks further clicks until DoRestButton, which the release or the timer below calls.
    SetInteractable(false);
    if (GetGameObject().GetName() != TourName)
        Paint(GetComponent<Graphic>(), GraphicColorController::InAppItemColor);
    Paint(m_ImageFillGrey, ChosenFill);
    if (m_ButtonReset)
        RestAfter(m_WaitTime);
}

void ButtonCharacterStyle::DoRestButton()
{
    SetInteractable(true);
    if (GetGameObject().GetName() != TourName)
        Paint(m_TextName, White);
    GrowPicture(1, 0);
    // The face gets its colour back later than the rest. With the default wait of 2 seconds, the
    // timer of a click rests the button after 2 seconds and repaints its face after 2.45.
    Scheduler::Get().AfterReal(PaintBackSeconds, [self = Handle<ButtonCharacterStyle>(this)] {
        if (ButtonCharacterStyle* style = self.Get())
            style->PaintBack();
    });
}

void ButtonCharacterStyle::PaintBack()
{
    if (Graphic* face = GetComponent<Graphic>())
        face->SetColor(GraphicColorController::GetColor(GraphicColorController::ColorNormalButton));
}

// Has no click handling of its own: the release shrinks the picture at once and, if m_BResetTogle
// is set, starts the timer that switches the toggle off.
void ToggleCharacterStyle::OnButtonPressColorChange()
{
    GrowPicture(PressedScale, GrowSeconds);
    Show(m_PressShade, true);
}

void ToggleCharacterStyle::OnButtonReleaseColorChange()
{
    Show(m_PressShade, false);
    GrowPicture(1, 0);
    if (m_BResetTogle)
        RestAfter(m_WaitTime);
}

void ToggleCharacterStyle::DoRestButton()
{
    if (Toggle* toggle = GetComponent<Toggle>())
        toggle->SetIsOn(false);
}

void ButtonIconStyle::OnButtonPressColorChange()
{
    Paint(m_TextName, m_InTextOnColor);
    Paint(m_ImageCharacter, White);
    Paint(m_ImageFillGrey, PressedFill);
    Show(m_SelectImage, true);
    Show(m_ImageSelectTab, true);
    ShowCopy(true);
}

void ButtonIconStyle::OnButtonReleaseColorChange()
{
    ShowCopy(false);
    DoRestButton();
}

// Swaps the picture and its copy, so just one of them is visible. Without a copy nothing happens,
// or the picture would vanish during a press with nothing in its place.
void ButtonIconStyle::ShowCopy(bool isShown)
{
    Graphic* picture = m_ImageCharacter.Get();
    if (!m_ImageCharacterCopy || !picture)
        return;
    Show(m_ImageCharacterCopy, isShown);
    picture->GetGameObject().SetActive(!isShown);
}

void ButtonIconStyle::OnClicked()
{
    if (GetIsLocked())
        return;
    if (m_ButtonDisable)
        SetInteractable(false);
    // DoRestButton also makes the button interactable, so this flag cancels the disabling above
    // within the same click.
    if (m_SetButtonNormalState)
        DoRestButton();
    if (m_ButtonReset)
        RestAfter(m_WaitTime);
}

void ButtonIconStyle::DoRestButton()
{
    SetInteractable(true);
    Show(m_ImageSelectTab, false);
    Show(m_SelectImage, false);
    Paint(m_TextName, m_InTextOffColor);
    Paint(m_ImageCharacter, White);
    Paint(m_ImageFillGrey, ChosenFill);
}

void ButtonTextStyle::OnButtonPressColorChange()
{
    Paint(m_TextName, White);
    Show(m_ImageSelectTab, true);
}

void ButtonTextStyle::OnClicked()
{
    SetInteractable(false);
    // The timer rests the button even if no release follows the click.
    RestAfter(m_WaitTime);
}

void ButtonTextStyle::DoRestButton()
{
    SetInteractable(true);
    Show(m_ImageSelectTab, false);
    Paint(m_TextName, White);
}

void ButtonScaleAnimation::OnButtonPressColorChange()
{
    GrowPicture(PressedScale, GrowSeconds);
    PaintFace(GraphicColorController::SpecialButtonColor);
}

void ButtonScaleAnimation::OnButtonReleaseColorChange()
{
    GrowPicture(1, 0);
    PaintFace(GraphicColorController::ColorNormalButton);
}

// Takes a colour name for GraphicColorController, unlike Paint, which takes the colour itself as
// text. Without m_ColorChange only the picture's scale reacts to a press.
void ButtonScaleAnimation::PaintFace(std::string_view color)
{
    Graphic* face = GetComponent<Graphic>();
    if (face && m_ColorChange)
        face->SetColor(GraphicColorController::GetColor(color));
}

void ContentButton::OnPointerDown(const PointerEvent& /*event*/)
{
    if (const Control* control = GetComponent<Control>(); control && control->GetTakesInput())
        GetTransform().SetLocalScale(Vector3(PressedCardScale));
}

void ContentButton::OnPointerUp(const PointerEvent& /*event*/)
{
    // Returns to 1 and not to an earlier scale, so the card has to be designed at scale 1.
    GetTransform().SetLocalScale(Vector3(1));
}

void ButtonGameControles::OnButtonPressColorChange()
{
    // The batsman colour applies to the text alone; the icon is painted white in both states.
    Paint(m_Text, m_BBatsmanControlsActive ? BatsmanPressed : White);
    Paint(m_Icon, White);
}

void ButtonGameControles::OnButtonReleaseColorChange()
{
    Paint(m_Text, White);
    Paint(m_Icon, White);
}

void ButtonTweenAnimation::OnValueChange(bool isOn)
{
    // A quick change of state would otherwise leave the growing and the shrinking tween running
    // against each other.
    Tweens::Get().StopGroup(this);
    Tweens::Get().Start({ GetTransform(),
                          &Transform::GetLocalScale,
                          &Transform::SetLocalScale,
                          Vector3(isOn ? m_OnToggleScaleValue : m_OffToggleScaleValue),
                          isOn ? m_OnToggleTimeToScale : m_OffToggleTimeToScale,
                          { .ease = isOn ? m_OnToggleEase : m_OffToggleEase, .group = this } });
}
