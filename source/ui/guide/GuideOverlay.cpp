#include "ui/guide/GuideOverlay.h"

#include "engine/reflection/Reflect.h"
#include "engine/ui/Control.h"
#include "engine/ui/Ui.h"
#include "ui/SceneParts.h"
#include "ui/guide/GuidedTour.h"
#include "ui/guide/HighlightBox.h"

REFLECT(GuideOverlay)
{
    FIELD(m_Blocker);
    FIELD(m_Pointer);
    FIELD(m_Hint);
}

void GuideOverlay::Show(std::string_view hint, FTUEInstructionAnchor anchor, Control& target)
{
    ReleaseTarget();
    SetShown(m_Blocker, true);
    ShowHint(hint, anchor);

    GameObject& object = target.GetGameObject();
    m_Target           = &object;
    Extensions::AddCanvasComponent(object);
    Extensions::AddHighlightBox(object);
    Ui::Get().focus.Set(&target);
    PointAt(object);
}

void GuideOverlay::PointAt(GameObject& object)
{
    if (GameObject* last = m_ShownPointer.Get())
        last->Destroy();
    GameObject& pointer = m_Pointer.Get()->Clone(&object);
    m_ShownPointer      = &pointer;
    pointer.SetActive(true);
}

void GuideOverlay::ShowHint(std::string_view hint, FTUEInstructionAnchor anchor)
{
    GuidedTour::Begin(*this);
    m_Hint.Get()->Reset();
    m_Hint.Get()->UpdateText(hint);
    m_Hint.Get()->UpdatePosition(anchor);
}

void GuideOverlay::Hide()
{
    GuidedTour::End();
    StepAside();
}

void GuideOverlay::StepAside()
{
    ReleaseTarget();
    SetShown(m_Blocker, false);
    m_Hint.Get()->Reset();
}

void GuideOverlay::ReleaseTarget()
{
    if (GameObject* pointer = m_ShownPointer.Get())
        pointer->Destroy();
    if (GameObject* target = m_Target.Get())
        Extensions::RemoveCanvasComponent(*target);
    Extensions::RemoveHighlightBox();
    m_Target = nullptr;
}
