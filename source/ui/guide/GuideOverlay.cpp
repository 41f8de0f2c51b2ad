/*
 * Leads the player to one control by raising it above a blocker, with a hint and a pointing hand.
 * Show sets up the whole step, and ReleaseTarget undoes what was added to the control, both before
 * the next step and at the end. StepAside clears the display but leaves GuidedTour running,
 * whereas Hide ends it too. OnFrame watches that the control can still be pressed.
 */
#include "ui/guide/GuideOverlay.h"

#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/ui/Canvas.h"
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
    m_Target           = &target;
    // Popups have higher orders than screens.
    const int order = std::max(Defines::ftueDefaultSortingOrder, object.GetInParents<Canvas>()->GetRoot().GetOrder() + 2);
    // Has to precede PointAt, because it sets the order on m_Pointer, of which the visible hand is
    // a clone.
    SetOrder(order);
    Extensions::AddCanvasComponent(object, order);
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
    SetOrder(Defines::ftueDefaultSortingOrder);
    m_Hint.Get()->Reset();
}

// All other controls are blocked, and so is the back key. Without this, only closing the game would help.
void GuideOverlay::OnFrame()
{
    constexpr float SecondsToReturn = 1, LongestFrame = 0.1f;  // the control may only be away for some frames, however slow

    const Control* target = m_Target.Get();
    const bool     isLost = m_Blocker.Get()->GetIsActive() && !(target && target->GetTakesInput());
    // A frame counts for at most 0.1 seconds, so one long stall can't end the guide; about ten
    // frames in a row are needed. One frame in which the control takes input starts the count
    // anew.
    m_LostSeconds         = isLost ? m_LostSeconds + std::min(Clock::Get().GetUnscaledFrameSeconds(), LongestFrame) : 0;
    if (m_LostSeconds < SecondsToReturn)
        return;
    // Also hides the blocker, so the next frame resets the count and the listeners aren't called
    // again.
    Hide();
    onGivenUp.Call();
}

// The highlighted control's; the blocker is below it, and the hand above.
void GuideOverlay::SetOrder(int order)
{
    GetComponent<Canvas>()->SetOrder(order - 1);
    m_Hint.Get()->GetComponent<Canvas>()->SetOrder(order);
    m_Pointer.Get()->Get<Canvas>()->SetOrder(order + 1);
}

void GuideOverlay::ReleaseTarget()
{
    if (GameObject* pointer = m_ShownPointer.Get())
        pointer->Destroy();
    if (Control* target = m_Target.Get())
        Extensions::RemoveCanvasComponent(target->GetGameObject());
    Extensions::RemoveHighlightBox();
    m_Target = nullptr;
}
