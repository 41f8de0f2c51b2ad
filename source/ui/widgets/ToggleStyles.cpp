/*
 * Keeps the parts of a toggle in step with its state. On enabling, ToggleFollower subscribes to
 * the Toggle on its object and shows the present state at once; after that each change goes to the
 * virtual Show, where the subclasses recolour, fill, scale or activate their parts.
 * ToggleGraphicColorHandler can be driven by a Button as well, which only ever switches it on.
 * ToggleImageFillGreyEffect and ThumbToggleAnimator stand outside this chain: the first reacts to
 * clicks, the second to calls of its public methods.
 */
#include "ui/widgets/ToggleStyles.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Toggle.h"
#include "ui/widgets/GraphicColorController.h"

using Palette = ToggleGraphicColorHandler::Palette;
using Colors  = GraphicColorController;

REFLECT_ENUM(ToggleGraphicColorHandler::Palette, Choice, BlueChoice, HeaderTab, Tab)

REFLECT(ToggleFollower)
{}

REFLECT(ToggleGraphicColorHandler)
{
    FIELD(m_Palette);
    OPTIONAL_FIELD(m_Faces);
    OPTIONAL_FIELD(m_Labels);
    OPTIONAL_FIELD(m_Borders);
    OPTIONAL_FIELD(m_OnlyVisible);
    OPTIONAL_FIELD(m_Colored);
    FIELD(m_OnToggleOn);
    FIELD(m_OnToggleOff);
    OPTIONAL_FIELD(m_Outline);
}

REFLECT(ToggleFillAnimation)
{
    FIELD(m_FillImage);
    FIELD(m_OnToggleEase);
    FIELD(m_OffToggleEase);
    FIELD(m_OnToggleFillValue);
    FIELD(m_OffToggleFillValue);
    FIELD(m_OnToggleTimeToFill);
    FIELD(m_OffToggleTimeToFill);
    FIELD(m_OnToggleAnimDelay);
    FIELD(m_OffToggleAnimDelay);
}

REFLECT(ToggleScaleAnimation)
{
    FIELD(m_TransformToScale);
    FIELD(m_OnToggleEase);
    FIELD(m_OffToggleEase);
    FIELD(m_OnToggleScaleValue);
    FIELD(m_OffToggleScaleValue);
    FIELD(m_OnToggleTimeToScale);
    FIELD(m_OffToggleTimeToScale);
    FIELD(m_OnToggleAnimDelay);
    FIELD(m_OffToggleAnimDelay);
}

REFLECT(ToggleButtonStyle)
{
    FIELD(m_SelectImage);
    FIELD(m_BorderImage);
    FIELD(m_ImageCharacter);
}

REFLECT(ToggleImageFillGreyEffect)
{
    FIELD(m_ImageFillGrey);
    FIELD(m_ButtonReleaseColor);
}

REFLECT(ThumbToggleAnimator)
{
    FIELD(m_OnColor);
    FIELD(m_OffColor);
    METHOD(OnToggleChanged);
    METHOD(Show);
    METHOD(Hide);
}

namespace
{
// One row of the table below. The strings are colour names that Show hands to GetColor, so a row
// holds no finished colours.
struct Paint
{
    Palette          palette;
    std::string_view on;
    std::string_view off;
    bool             isTab  = false;  // tabs have their own opacity
    std::string_view border = "#FFFFFF";
};

// Each Palette value needs a row here, because Show uses the result of its search without
// comparing it with the end of the table.
constexpr Paint Paints[]{
    { Palette::Choice, Colors::ColorAfterClickButton, Colors::ColorNormalButton },
    { Palette::BlueChoice, Colors::ColorAfterClickButton, Colors::ButtonColor2 },
    { Palette::HeaderTab, Colors::ColorTabDarkButton, Colors::ColorTabLightButton, true, Colors::ColorButtonContentDark },
    { Palette::Tab, Colors::SpecialButtonColor, Colors::ColorTabDarkButton, true },
};

// Handles that are empty are skipped, so a list may have gaps.
void PaintAll(const std::vector<Handle<Graphic>>& graphics, const Color& color)
{
    for (const Handle<Graphic>& graphic : graphics)
        if (graphic)
            graphic.Get()->SetColor(color);
}

Color WithOpacity(Color color, float alpha)
{
    color.alpha = alpha;
    return color;
}
}

// Listeners hear only of later changes, so the present state has to be shown here. Show is
// virtual: the subclass's version runs, and an animated one also animates on enabling.
void ToggleFollower::OnEnable()
{
    if (Toggle* toggle = GetComponent<Toggle>())
    {
        toggle->onChanged.Add(this, &ToggleFollower::OnChanged);
        Show(toggle->GetIsOn());
    }
}

void ToggleFollower::OnDisable()
{
    if (Toggle* toggle = GetComponent<Toggle>())
        toggle->onChanged.Remove(this, &ToggleFollower::OnChanged);
}

// A button has no state to ask for, so every enabling starts with the off look, even after an
// earlier press. This step comes after the base class: on an object with both, the off look
// replaces what the toggle has just shown.
void ToggleGraphicColorHandler::OnEnable()
{
    ToggleFollower::OnEnable();
    if (Button* button = GetComponent<Button>())
    {
        button->onClick.Add(this, &ToggleGraphicColorHandler::SetOn);
        Show(false);
    }
}

void ToggleGraphicColorHandler::OnDisable()
{
    ToggleFollower::OnDisable();
    if (Button* button = GetComponent<Button>())
        button->onClick.Remove(this, &ToggleGraphicColorHandler::SetOn);
}

void ToggleGraphicColorHandler::Show(bool isOn)
{
    const Paint& paint = *std::ranges::find(Paints, m_Palette, &Paint::palette);
    const Color  face  = Colors::GetColor(isOn ? paint.on : paint.off);
    // Used as an alpha value: borders and the graphics of m_OnlyVisible stay active when off and
    // merely become transparent.
    const float  seen  = isOn ? 1 : 0;
    // Tabs replace the alpha of their palette colour with the common one; the two Choice palettes
    // keep the alpha that GetColor returns.
    PaintAll(m_Faces, paint.isTab ? WithOpacity(face, Colors::ImageTransparancy) : face);
    PaintAll(m_Labels, { 1, 1, 1, 1 });
    PaintAll(m_Borders, WithOpacity(Colors::GetColor(paint.border), seen));
    // Only the alpha is replaced in the graphic's current colour, so its red, green and blue
    // survive any number of switches.
    for (const Handle<Graphic>& graphic : m_OnlyVisible)
        if (graphic)
            graphic.Get()->SetColor(WithOpacity(graphic.Get()->GetColor(), seen));

    const std::vector<Color>& colors = isOn ? m_OnToggleOn : m_OnToggleOff;
    // The shorter list sets the limit. With three graphics and two colours, the third graphic
    // keeps the colour it has.
    for (std::size_t i = 0; i < std::min(m_Colored.size(), colors.size()); ++i)
        if (Graphic* graphic = m_Colored[i].Get())
            graphic->SetColor(colors[i]);
    if (Graphic* outline = m_Outline.Get())
        outline->SetEnabled(isOn);
}

// The fill runs towards the value for the new state, with a duration, delay and ease of its own
// for each direction.
void ToggleFillAnimation::Show(bool isOn)
{
    // The component itself is the group. A quick second switch thus ends the tween of the first,
    // even one still in its delay; otherwise both would write the fill amount.
    Tweens::Get().StopGroup(this);
    if (Image* image = m_FillImage.Get())
        Tweens::Get().Start({ *image,
                              &Image::GetFillAmount,
                              &Image::SetFillAmount,
                              isOn ? m_OnToggleFillValue : m_OffToggleFillValue,
                              isOn ? m_OnToggleTimeToFill : m_OffToggleTimeToFill,
                              { .delaySeconds = isOn ? m_OnToggleAnimDelay : m_OffToggleAnimDelay,
                                .ease         = isOn ? m_OnToggleEase : m_OffToggleEase,
                                .group        = this } });
}

// Works like the fill animation, but on the scale of another object. One number serves all three
// axes: with the defaults, switching on leads to (1.5, 1.5, 1.5) within 0.25 seconds.
void ToggleScaleAnimation::Show(bool isOn)
{
    Tweens::Get().StopGroup(this);
    if (GameObject* object = m_TransformToScale.Get())
        Tweens::Get().Start({ object->GetTransform(),
                              &Transform::GetLocalScale,
                              &Transform::SetLocalScale,
                              Vector3(isOn ? m_OnToggleScaleValue : m_OffToggleScaleValue),
                              isOn ? m_OnToggleTimeToScale : m_OffToggleTimeToScale,
                              { .delaySeconds = isOn ? m_OnToggleAnimDelay : m_OffToggleAnimDelay,
                                .ease         = isOn ? m_OnToggleEase : m_OffToggleEase,
                                .group        = this } });
}

// The two marks are switched as whole objects, while the picture stays visible in both states and
// changes between white and black.
void ToggleButtonStyle::Show(bool isOn)
{
    for (const Handle<GameObject>& mark : { m_SelectImage, m_BorderImage })
        if (mark)
            mark.Get()->SetActive(isOn);
    if (Graphic* picture = m_ImageCharacter.Get())
        picture->SetColor(isOn ? Color{ 1, 1, 1, 1 } : Color{ 0, 0, 0, 1 });
}

// Doesn't ask for the toggle's state, so a click that switches it off sets the colour, too.
// Further clicks set the same colour again.
void ToggleImageFillGreyEffect::OnClick(const PointerEvent& /*event*/)
{
    if (Graphic* image = m_ImageFillGrey.Get())
        image->SetColor(m_ButtonReleaseColor);
}

// One picture serves both opinions: a scale of -1 in y turns the thumb upside down. The final Show
// makes a thumb visible that Hide has hidden before.
void ThumbToggleAnimator::OnToggleChanged(bool isUp)
{
    GetTransform().SetLocalScale({ 1, isUp ? 1 : -1, 1 });
    if (Graphic* thumb = GetComponent<Graphic>())
        thumb->SetColor(isUp ? m_OnColor : m_OffColor);
    Show();
}

void ThumbToggleAnimator::Show()
{
    if (Graphic* thumb = GetComponent<Graphic>())
        thumb->SetEnabled(true);
}

// Disables just the Graphic and leaves the object active, so that Show can undo it.
void ThumbToggleAnimator::Hide()
{
    if (Graphic* thumb = GetComponent<Graphic>())
        thumb->SetEnabled(false);
}
