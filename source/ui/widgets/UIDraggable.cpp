/*
 * Adds a share of each sideways drag to an angle and turns the model by it.
 */
#include "ui/widgets/UIDraggable.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"

REFLECT(UIDraggable)
{
    FIELD(m_LerpSpeed);
    OPTIONAL_FIELD(m_Turned);
}

void UIDraggable::OnDrag(const PointerEvent& event)
{
    // At 60 frames a second the share is 30 / 60 = 0.5, so a movement of 10 adds 5 degrees. The
    // clamp stops long frames from adding more than the whole movement.
    m_Value += event.movement.x * std::clamp(Clock::Get().GetUnscaledFrameSeconds() * m_LerpSpeed, 0.0f, 1.0f);
    if (GameObject* turned = m_Turned.Get())
        turned->GetTransform().SetLocalRotation(FromEulerDegrees({ 0, 0, -m_Value }));
}
