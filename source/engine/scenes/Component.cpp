/*
 * Combines a component's own switch with the state of its object, and tells Hooks when the switch
 * is set.
 */
#include "engine/scenes/Component.h"

#include "engine/scenes/GameObject.h"
#include "engine/scenes/Hooks.h"

Transform& Component::GetTransform() const
{
    return m_GameObject->GetTransform();
}

void Component::SetEnabled(bool isEnabled)
{
    // Set first, so that hooks already see the new state.
    m_IsEnabled = isEnabled;
    if (isEnabled)
        Hooks::Get().WakeComponent(*this);
    else
        Hooks::Get().SleepComponent(*this);
}

bool Component::GetIsActiveAndEnabled() const
{
    return m_IsEnabled && m_GameObject->GetIsActiveInScene();
}
