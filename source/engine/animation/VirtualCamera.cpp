/*
 * Keeps a list of the enabled virtual cameras in the order of enabling, and turns each one towards
 * its target with an optional lag. Enabling a camera or changing its target clears m_HasTurned, so
 * that the next Turn jumps to the goal instead of swinging there from an outdated rotation.
 */
#include "engine/animation/VirtualCamera.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"

#include <cmath>

REFLECT(VirtualCamera)
{
    OPTIONAL_FIELD(m_LookAt);
    FIELD(m_FieldOfViewDegrees);
    FIELD(m_FocusMetres);
    FIELD(m_LagSeconds);
    FIELD(m_Channel);
    METHOD(SetFieldOfView);
}

namespace
{
std::vector<VirtualCamera*>& GetAllActive()
{
    static std::vector<VirtualCamera*> active;
    return active;
}
}

const std::vector<VirtualCamera*>& VirtualCamera::GetActive()
{
    return GetAllActive();
}

void VirtualCamera::OnEnable()
{
    GetAllActive().push_back(this);
    m_HasTurned = false;
}

void VirtualCamera::OnDisable()
{
    // Erasing keeps the order of the others, so the last one is still the latest enabled.
    std::erase(GetAllActive(), this);
}

void VirtualCamera::SetLookAt(GameObject* target)
{
    m_LookAt    = target;
    m_HasTurned = false;
}

Quaternion VirtualCamera::Turn(float seconds)
{
    const GameObject* target = m_LookAt.Get();
    if (!target)
        return GetTransform().GetRotation();

    const Quaternion goal     = LookRotation(target->GetTransform().GetPosition() - GetTransform().GetPosition());
    const bool       isAtOnce = !std::exchange(m_HasTurned, true) || m_LagSeconds <= 0;
    // The exponent makes the lag independent of the frame rate: two short frames leave the same
    // remainder as one of their total length. After m_LagSeconds, about 63% of the turn to a
    // resting goal is done.
    m_Rotation                = isAtOnce ? goal : glm::slerp(m_Rotation, goal, 1 - std::exp(-seconds / m_LagSeconds));
    return m_Rotation;
}
