#pragma once

#include "engine/Math.h"

class GameObject;

// The place, rotation and scale of an object, relative to its parent and in the world.
class Transform
{
public:
    explicit Transform(GameObject& owner)
        : m_Owner(owner)
    {}
    Transform(const Transform&)            = delete;
    Transform& operator=(const Transform&) = delete;

    Vector3    GetLocalPosition() const { return m_LocalPosition; }
    Quaternion GetLocalRotation() const { return m_LocalRotation; }
    Vector3    GetLocalScale() const { return m_LocalScale; }
    void       SetLocalPosition(Vector3 position);
    void       SetLocalRotation(Quaternion rotation);
    void       SetLocalScale(Vector3 scale);
    void       SetLocalPose(Vector3 position, Quaternion rotation);

    Vector3    GetPosition() const;
    Quaternion GetRotation() const;
    Vector3    GetScale() const;  // not exact for a rotated object in a parent with uneven scale
    void       SetPosition(Vector3 position);
    void       SetRotation(Quaternion rotation);
    void       SetPose(Vector3 position, Quaternion rotation);

    Vector3 GetForward() const { return GetRotation() * Forward; }
    Vector3 GetRight() const { return GetRotation() * Right; }
    Vector3 GetUp() const { return GetRotation() * Up; }
    void    LookAt(Vector3 target, Vector3 up = Up);

    const Matrix4& GetMatrix() const;  // from local to world space
    Vector3        ToWorld(Vector3 localPlace) const;
    Vector3        ToLocal(Vector3 worldPlace) const;
    Vector3        ToWorldDirection(Vector3 localDirection) const { return GetRotation() * localDirection; }

    GameObject& GetOwner() const { return m_Owner; }

private:
    friend class GameObject;

    void             OnPoseChanged();
    const Transform* GetParent() const;

    GameObject& m_Owner;
    Vector3     m_LocalPosition = Zero;
    Quaternion  m_LocalRotation = NoRotation;
    Vector3     m_LocalScale{ 1, 1, 1 };

    // Computed when needed. While it is outdated, those of its descendants are too.
    mutable Matrix4    m_Matrix{ 1 };
    mutable Quaternion m_Rotation       = NoRotation;
    mutable bool       m_IsWorldPoseOld = true;
};
