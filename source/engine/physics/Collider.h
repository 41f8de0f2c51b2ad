#pragma once

#include "engine/physics/Shape.h"
#include "engine/physics/TriangleMesh.h"
#include "engine/scenes/Component.h"

#include <string>

class Body;
class Mesh;

// A form that can be touched. It follows its object, on an animated bone too, and grows with the object's scale.
// Alone it is scenery that others meet; a Body on the same object or above it makes it a part of that body, as they stand
// to each other when either is switched on.
class Collider : public Component
{
    REFLECTED(Collider);

public:
    // Others pass through a trigger, and both sides hear of it. Changing this tells no contact anew.
    void SetTrigger(bool isTrigger) { m_IsTrigger = isTrigger; }

    // 0: slippery and dull, 1: a ball keeps all its speed. Of two that meet the mean counts.
    void SetSurface(float friction, float bounciness);

    Vector3 GetCenter() const { return m_Center; }  // local

    // As it stands now, also right after a move.
    Bounds  GetBounds() const;
    Vector3 GetClosestPointOnBounds(Vector3 place) const;
    Vector3 GetClosestPoint(Vector3 place) const;  // on its surface; the place itself if it is inside

    Body* GetBody() const { return m_Body; }  // none: it is scenery, or switched off

protected:
    // Its form when its object has this size.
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
    std::uint32_t m_Number = 0;  // from its first use, for ever: decides between contacts of the same moment

    // What was last read of the object's place. It is read again only when somebody asks and it has changed.
    mutable Matrix4       m_Matrix{ 0 };
    mutable Vector3       m_Scale{ 1, 1, 1 };
    mutable Shape         m_Shape;
    mutable Pose          m_Pose;
    mutable std::uint32_t m_Reading = 0;  // counts the changes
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
    float GetHeight() const { return m_Height; }  // with both round ends
    void  SetHeight(float height);
    void  SetAxis(CapsuleAxis axis);

protected:
    Shape MakeShape(Vector3 scale) const override;

private:
    float       m_Radius = 0.5f;
    float       m_Height = 2;
    CapsuleAxis m_Axis   = CapsuleAxis::Y;
};

// A surface of triangles. It has no inside. Meant for scenery and gear: a Body can't be carried by one.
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
