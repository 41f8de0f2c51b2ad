/*
 * Switches the look of the ToggleGraphicColorGroups below an object, either as a ToggleFollower or
 * while a button on the same object is pressed. Each group applies its own colour, scale and
 * object visibility.
 */
#include "ui/lite/GraphicAnimator.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"

REFLECT(KeltraLite::UI::ToggleGraphicColorGroup)
{
    FIELD(m_OnColor);
    FIELD(m_OffColor);
    FIELD(m_OnScale);
    FIELD(m_OffScale);
    OPTIONAL_FIELD(m_ActiveStateSwitchers);
}

REFLECT(KeltraLite::UI::GraphicAnimator)
{
    METHOD(SetOn);
    METHOD(SetOff);
}

namespace KeltraLite::UI
{
void ToggleGraphicColorGroup::SetState(bool isOn)
{
    if (Graphic* graphic = GetComponent<Graphic>())
        graphic->SetColor(isOn ? m_OnColor : m_OffColor);
    GetTransform().SetLocalScale(Vector3(isOn ? m_OnScale : m_OffScale));
    for (const Handle<GameObject>& object : m_ActiveStateSwitchers)
        if (object)
            object.Get()->SetActive(isOn);
}

void GraphicAnimator::OnEnable()
{
    // The off look is set first, so that whatever the base class shows in its OnEnable has the
    // last word.
    Show(false);
    ToggleFollower::OnEnable();
}

void GraphicAnimator::Show(bool isOn)
{
    for (ToggleGraphicColorGroup* group : GetGameObject().GetAllBelow<ToggleGraphicColorGroup>(true))
        group->SetState(isOn);
}

void GraphicAnimator::OnPointerDown(const PointerEvent& /*event*/)
{
    if (const Button* button = GetComponent<Button>(); button && button->GetTakesInput())
        Show(true);
}

void GraphicAnimator::OnPointerUp(const PointerEvent& /*event*/)
{
    // Unlike the press, this doesn't ask whether the button takes input: one that was disabled
    // while held down must still return to its off look.
    if (GetComponent<Button>())
        Show(false);
}
}
