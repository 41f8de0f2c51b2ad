#include "engine/scenes/Transform.h"

#include "engine/scenes/GameObject.h"

namespace
{
// Avoids divisions by 0 for objects with a scale of 0.
constexpr float SmallestScale = 1e-12f;

Vector3 DivideByScale(Vector3 value, Vector3 scale)
{
    for (int axis = 0; axis < 3; ++axis)
        value[axis] = std::abs(scale[axis]) > SmallestScale ? value[axis] / scale[axis] : 0.0f;
    return value;
}
}

const Transform* Transform::GetParent() const
{
    const GameObject* parent = m_Owner.GetParent();
    return parent ? &parent->GetTransform() : nullptr;
}

void Transform::OnPoseChanged()
{
    // If a transform is already outdated, its children are marked too.
    if (m_IsWorldPoseOld)
        return;

    m_IsWorldPoseOld = true;
    for (std::size_t i = 0; i < m_Owner.GetChildCount(); ++i)
        m_Owner.GetChild(i)->GetTransform().OnPoseChanged();
}

void Transform::SetLocalPosition(Vector3 position)
{
    m_LocalPosition = position;
    OnPoseChanged();
}

void Transform::SetLocalRotation(Quaternion rotation)
{
    m_LocalRotation = rotation;
    OnPoseChanged();
}

void Transform::SetLocalScale(Vector3 scale)
{
    m_LocalScale = scale;
    OnPoseChanged();
}

void Transform::SetLocalPose(Vector3 position, Quaternion rotation)
{
    m_LocalPosition = position;
    m_LocalRotation = rotation;
    OnPoseChanged();
}

const Matrix4& Transform::GetMatrix() const
{
    if (!m_IsWorldPoseOld)
        return m_Matrix;

    const glm::mat3 axes = glm::mat3_cast(m_LocalRotation);
    m_Matrix             = Matrix4(Vector4(axes[0] * m_LocalScale.x, 0), Vector4(axes[1] * m_LocalScale.y, 0),
                                   Vector4(axes[2] * m_LocalScale.z, 0), Vector4(m_LocalPosition, 1));
    m_Rotation           = m_LocalRotation;
    if (const Transform* parent = GetParent())
    {
        m_Matrix   = parent->GetMatrix() * m_Matrix;
        m_Rotation = parent->m_Rotation * m_Rotation;
    }
    m_IsWorldPoseOld = false;
    return m_Matrix;
}

Vector3 Transform::GetPosition() const
{
    return Vector3(GetMatrix()[3]);
}

Quaternion Transform::GetRotation() const
{
    GetMatrix();
    return m_Rotation;
}

Vector3 Transform::GetScale() const
{
    const Matrix4& matrix = GetMatrix();
    return { glm::length(Vector3(matrix[0])), glm::length(Vector3(matrix[1])), glm::length(Vector3(matrix[2])) };
}

void Transform::SetPosition(Vector3 position)
{
    const Transform* parent = GetParent();
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}

void Transform::SetRotation(Quaternion rotation)
{
    const Transform* parent = GetParent();
    SetLocalRotation(parent ? glm::inverse(parent->GetRotation()) * rotation : rotation);
}

void Transform::SetPose(Vector3 position, Quaternion rotation)
{
    SetPosition(position);
    SetRotation(rotation);
}

void Transform::LookAt(Vector3 target, Vector3 up)
{
    const Vector3 direction = target - GetPosition();
    if (!GetIsSamePlace(direction, Zero))
        SetRotation(LookRotation(direction, up));
}

Vector3 Transform::ToWorld(Vector3 localPlace) const
{
    return Vector3(GetMatrix() * Vector4(localPlace, 1));
}

Vector3 Transform::ToLocal(Vector3 worldPlace) const
{
    const Transform* parent   = GetParent();
    const Vector3    inParent = parent ? parent->ToLocal(worldPlace) : worldPlace;
    return DivideByScale(glm::inverse(m_LocalRotation) * (inParent - m_LocalPosition), m_LocalScale);
}
