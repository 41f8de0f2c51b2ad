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
    FIELD(m_Faces);
}

REFLECT(ToggleFillAnimation)
{
    FIELD(m_FillImage);
    FIELD(m_OnToggleFillValue);
    FIELD(m_OffToggleFillValue);
    FIELD(m_OnToggleTimeToFill);
    FIELD(m_OffToggleTimeToFill);
}

REFLECT(ToggleScaleAnimation)
{
    FIELD(m_TransformToScale);
    FIELD(m_OnToggleEase);
    FIELD(m_OnToggleScaleValue);
    FIELD(m_OffToggleScaleValue);
    FIELD(m_OnToggleTimeToScale);
    FIELD(m_OffToggleTimeToScale);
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
struct Paint
{
    Palette          palette;
    std::string_view on;
    std::string_view off;
};

constexpr Paint Paints[]{
    { Palette::Choice, Colors::ColorAfterClickButton, Colors::ColorNormalButton },
    { Palette::BlueChoice, Colors::ColorAfterClickButton, Colors::ButtonColor2 },
    { Palette::HeaderTab, Colors::ColorTabDarkButton, Colors::ColorTabLightButton },
    { Palette::Tab, Colors::SpecialButtonColor, Colors::ColorTabDarkButton },
};
}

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

void ToggleGraphicColorHandler::OnEnable()
{
    ToggleFollower::OnEnable();
    if (Button* button = GetComponent<Button>())
    {
        button->onClick.Add(this, &ToggleGraphicColorHandler::OnClicked);
        Show(false);
    }
}

void ToggleGraphicColorHandler::OnDisable()
{
    ToggleFollower::OnDisable();
    if (Button* button = GetComponent<Button>())
        button->onClick.Remove(this, &ToggleGraphicColorHandler::OnClicked);
}

void ToggleGraphicColorHandler::Show(bool isOn)
{
    const Paint& paint = *std::ranges::find(Paints, m_Palette, &Paint::palette);
    for (const Handle<Graphic>& face : m_Faces)
        if (face)
            face.Get()->SetColor(Colors::GetColor(isOn ? paint.on : paint.off));
}

void ToggleFillAnimation::Show(bool isOn)
{
    Tweens::Get().StopGroup(this);
    if (Image* image = m_FillImage.Get())
        Tweens::Get().Start({ *image,
                              &Image::GetFillAmount,
                              &Image::SetFillAmount,
                              isOn ? m_OnToggleFillValue : m_OffToggleFillValue,
                              isOn ? m_OnToggleTimeToFill : m_OffToggleTimeToFill,
                              { .ease = isOn ? Ease::OutExpo : Ease::InExpo, .group = this } });
}

void ToggleScaleAnimation::Show(bool isOn)
{
    Tweens::Get().StopGroup(this);
    if (GameObject* object = m_TransformToScale.Get())
        Tweens::Get().Start({ object->GetTransform(),
                              &Transform::GetLocalScale,
                              &Transform::SetLocalScale,
                              Vector3(isOn ? m_OnToggleScaleValue : m_OffToggleScaleValue),
                              isOn ? m_OnToggleTimeToScale : m_OffToggleTimeToScale,
                              { .ease = isOn ? m_OnToggleEase : Ease::OutQuad, .group = this } });
}

void ToggleButtonStyle::Show(bool isOn)
{
    for (const Handle<GameObject>& mark : { m_SelectImage, m_BorderImage })
        if (mark)
            mark.Get()->SetActive(isOn);
    if (Graphic* picture = m_ImageCharacter.Get())
        picture->SetColor(isOn ? Color{ 1, 1, 1, 1 } : Color{ 0, 0, 0, 1 });
}

void ToggleImageFillGreyEffect::OnClick(const PointerEvent& /*event*/)
{
    if (Graphic* image = m_ImageFillGrey.Get())
        image->SetColor(m_ButtonReleaseColor);
}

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

void ThumbToggleAnimator::Hide()
{
    if (Graphic* thumb = GetComponent<Graphic>())
        thumb->SetEnabled(false);
}
