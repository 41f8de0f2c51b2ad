/*
 * Two components that set their object's rotation: one adds a small turn in each frame, the other
 * chooses a world rotation at creation and sets it again in each late frame.
 */
#include "core/util/Turning.h"

#include "engine/reflection/Reflect.h"
#include "engine/scenes/Transform.h"
#include "engine/time/Clock.h"

REFLECT_ENUM(LockRotation::To, Start, None, FlatUp, Left, Right)

REFLECT(AxisRotator)
{
    FIELD(m_Axis);
}

REFLECT(LockRotation)
{
    FIELD(m_To);
}

void AxisRotator::OnFrame()
{
    // At 100 degrees per second, a frame of 0.02 seconds turns by 2 degrees.
    const Vector3 turned = m_Axis * (RadiansPerDegree * Clock::Get().GetFrameSeconds());
    // The new turn stands on the right, so it applies to the object's own axes. Normalizing keeps
    // rounding errors from adding up over many frames.
    GetTransform().SetLocalRotation(glm::normalize(GetTransform().GetLocalRotation() * Quaternion(turned)));
}

void LockRotation::OnCreate()
{
    switch (m_To)
    {
    case To::Start: m_Rotation = GetTransform().GetRotation(); break;
    case To::None: m_Rotation = NoRotation; break;
    case To::FlatUp: m_Rotation = Quaternion(Vector3(-Pi / 2, 0, 0)); break;
    case To::Left: m_Rotation = Quaternion(Vector3(0, -Pi / 2, 0)); break;
    case To::Right: m_Rotation = Quaternion(Vector3(0, Pi / 2, 0)); break;
    }
}

void LockRotation::OnLateFrame()
{
    GetTransform().SetRotation(m_Rotation);
}
