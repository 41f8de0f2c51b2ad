#include "engine/ui/Control.h"

#include "engine/Handle.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Tweens.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Ui.h"

namespace
{
constexpr float PressedBrightness = 0.86f;
constexpr float PressSeconds      = 0.06f;
constexpr float UnavailableFade   = 0.4f;
}

void Control::SetIsInteractable(bool isInteractable)
{
    m_IsInteractable = isInteractable;
    GetRect().SetFade(isInteractable || !m_FadesWhenOff ? 1 : UnavailableFade);
}

bool Control::GetTakesInput() const
{
    return m_IsInteractable && GetIsActiveAndEnabled() && OpacityGroup::GetLetsInputTo(GetGameObject());
}

bool Control::GetIsInSight() const
{
    const GameObject* hit = Ui::Get().FindHit(GetRect().GetCenterInWorld());
    return GetTakesInput() && hit && hit->GetIsBelow(GetGameObject());
}

void Control::Press()
{
    if (!GetTakesInput())
        return;
    Ui::Get().onPressed.Call(*this);
    PressDelay* delay = GetComponent<PressDelay>();
    if (!delay || !dynamic_cast<const Component&>(*delay).GetIsActiveAndEnabled())
        return OnPressed();
    delay->OnPressed([self = Handle<Control>(this)] {
        if (Control* control = self.Get())
            control->OnPressed();
    });
}

void Control::ShowPressed(bool isPressed)
{
    if (Image* face = GetComponent<Image>())
        face->SetIsPressed(isPressed);
    Tweens::Get().StopGroup(&m_SunkPart);
    Tweens::Get().Start(Tween([this] { return m_SunkPart; }, isPressed ? 1.0f : 0.0f, PressSeconds,
                              [this](float part) { Sink(part); }, { .target = this, .group = &m_SunkPart }));
}

void Control::Sink(float part)
{
    const Image* face = GetComponent<Image>();
    m_SunkPart        = part;
    GetRect().SetSunk(face ? face->GetDepth() * part : 0, Lerp(1, PressedBrightness, part));
}

void Control::OnPointerDown(const PointerEvent& /*event*/)
{
    m_HasActed = m_ActsAtOnce && GetTakesInput();
    if (GetTakesInput())
        ShowPressed(true);
    if (m_HasActed)
        Press();
}

void Control::OnPointerUp(const PointerEvent& /*event*/)
{
    ShowPressed(false);
}

void Control::OnClick(const PointerEvent& /*event*/)
{
    if (!m_HasActed)
        Press();
}

void Control::OnEnable()
{
    SetIsInteractable(m_IsInteractable);
}

void Control::OnDisable()
{
    // When it is shown again, it must not look pressed.
    Tweens::Get().StopGroup(&m_SunkPart);
    if (Image* face = GetComponent<Image>())
        face->SetIsPressed(false);
    Sink(0);
}

REFLECT(Control)
{
    FIELD(m_IsInteractable);
    FIELD(m_FadesWhenOff);
}
