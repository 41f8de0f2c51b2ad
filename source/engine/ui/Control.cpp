#include "engine/ui/Control.h"

#include "engine/Handle.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Image.h"
#include "engine/ui/OpacityGroup.h"
#include "engine/ui/Ui.h"

namespace
{
constexpr float PressedBrightness = 0.86f;
constexpr float UnavailableFade   = 0.4f;
}

void Control::SetIsInteractable(bool isInteractable)
{
    m_IsInteractable = isInteractable;
    GetRect().SetFade(isInteractable || !m_FadesWhenOff ? 1 : UnavailableFade);
}

bool Control::GetTakesInput() const
{
    if (!m_IsInteractable || !GetIsActiveAndEnabled())
        return false;
    for (const GameObject* object = &GetGameObject(); object; object = object->GetParent())
    {
        const OpacityGroup* group = object->Get<OpacityGroup>();
        if (group && group->GetIsEnabled() && !group->GetTakesInput())
            return false;
    }
    return true;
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
    Image* face = GetComponent<Image>();
    if (face)
        face->SetIsPressed(isPressed);
    GetRect().SetSunk(isPressed && face ? face->GetDepth() : 0, isPressed ? PressedBrightness : 1);
}

void Control::OnPointerDown(const PointerEvent& /*event*/)
{
    if (GetTakesInput())
        ShowPressed(true);
}

void Control::OnPointerUp(const PointerEvent& /*event*/)
{
    ShowPressed(false);
}

void Control::OnClick(const PointerEvent& /*event*/)
{
    Press();
}

void Control::OnEnable()
{
    SetIsInteractable(m_IsInteractable);
}

void Control::OnDisable()
{
    ShowPressed(false);
}

REFLECT(Control)
{
    FIELD(m_IsInteractable);
    FIELD(m_FadesWhenOff);
}
