#pragma once

#include "engine/physics/Shape.h"
#include "engine/physics/TriangleMesh.h"
#include "engine/scenes/Component.h"

#include <string>

class Body;
class Mesh;

// A shape for collisions. It follows its object, even on an animated bone, and has the object's scale. Alone it is scenery;
// with a Body on the same object or above, it is a part of that body, in the relative place that they have when either is
// enabled.
class Collider : public Component
{
    REFLECTED(Collider);

public:
    // Others pass through a trigger, and both get events. A change doesn't report existing contacts again.
    void SetTrigger(bool isTrigger) { m_IsTrigger = isTrigger; }

    // Bounciness 1 keeps a ball's whole speed. For two colliders, the average counts.
    void SetSurface(float friction, float bounciness);

    Vector3 GetCenter() const { return m_Center; }  // local

    // Always current, even immediately after a move.
    Bounds GetBounds() const;

    Body* GetBody() const { return m_Body; }  // null for scenery, and while disabled

protected:
    // Its shape for an object of this scale.
    virtual Shape MakeShape(Vector3 scale) const = 0;
    void          OnShapeChanged() { m_IsOld = true; }

    void OnEnable() override;
    void OnDisable() override;

private:
    friend class Physics;
    friend class Simulation;

    void Read() const;

    bool    m_IsTrigger  = false;
    float   m_Friction   = 0.6f;
    float   m_Bounciness = 0;
    Vector3 m_Center     = Zero;

    Body*         m_Body   = nullptr;
    std::uint32_t m_Number = 0;  // unique and permanent; decides the order of simultaneous contacts

    // The object's transform when it was last read. It is only read again if it has changed.
    mutable Matrix4       m_Matrix{ 0 };
    mutable Vector3       m_Scale{ 1, 1, 1 };
    mutable Shape         m_Shape;
    mutable Pose          m_Pose;
    mutable std::uint32_t m_Reading = 0;  // number of changes
    mutable bool          m_IsOld   = true;
};

class SphereCollider : public Collider
{
    REFLECTED(SphereCollider);

public:
    float GetRadius() const { return m_Radius; }
    void  SetRadius(float radius);

protected:
    Shape MakeShape(Vector3 scale) const override;

private:
    float m_Radius = 0.5f;
};

class BoxCollider : public Collider
{
    REFLECTED(BoxCollider);

public:
    Vector3 GetSize() const { return m_Size; }
    void    SetSize(Vector3 size);

protected:
    Shape MakeShape(Vector3 scale) const override;

private:
    Vector3 m_Size{ 1, 1, 1 };
};

enum class CapsuleAxis { X, Y, Z };

class CapsuleCollider : public Collider
{
    REFLECTED(CapsuleCollider);

public:
    float GetRadius() const { return m_Radius; }
    void  SetRadius(float radius);
    float GetHeight() const { return m_Height; }  // including both round ends
    void  SetHeight(float height);
    void  SetAxis(CapsuleAxis axis);

protected:
    Shape MakeShape(Vector3 scale) const override;

private:
    float       m_Radius = 0.5f;
    float       m_Height = 2;
    CapsuleAxis m_Axis   = CapsuleAxis::Y;
};

// A surface of triangles, without an inside. For scenery and gear: a Body can't use it as its shape.
class MeshCollider : public Collider
{
    REFLECTED(MeshCollider);

public:
    ~MeshCollider() override;

    void SetMesh(std::shared_ptr<const Mesh> mesh);

protected:
    Shape MakeShape(Vector3 scale) const override;
    void  OnCreate() override;

private:
    std::string                 m_MeshPath;  // a resource
    std::shared_ptr<const Mesh> m_Mesh;

    mutable std::unique_ptr<TriangleMesh> m_Triangles;
    mutable Vector3                       m_TrianglesScale = Zero;
};
