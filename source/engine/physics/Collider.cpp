/*
 * Gives collision shapes the place and scale of their objects. Enabled colliders are registered
 * with the Simulation, and Read brings the cached pose and shape up to date when someone needs
 * them. It calls the MakeShape of the concrete class, which receives the scale without signs.
 * Setters that change a shape's dimensions call OnShapeChanged, because a new size doesn't show in
 * the object's matrix.
 */
#include "engine/physics/Collider.h"

#include "engine/drawing/Mesh.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Simulation.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/Transform.h"

REFLECT_ENUM(CapsuleAxis, X, Y, Z)

REFLECT(Collider)
{
    FIELD(m_IsTrigger);
    FIELD(m_Friction);
    FIELD(m_Bounciness);
    FIELD(m_Center);
}

REFLECT(SphereCollider)
{
    Base<Collider>();
    FIELD(m_Radius);
}

REFLECT(BoxCollider)
{
    Base<Collider>();
    FIELD(m_Size);
}

REFLECT(CapsuleCollider)
{
    Base<Collider>();
    FIELD(m_Radius);
    FIELD(m_Height);
    FIELD(m_Axis);
}

REFLECT(MeshCollider)
{
    Base<Collider>();
    // Reflected as m_Mesh, but the value is the path from which OnCreate loads the mesh.
    Field("m_Mesh", &MeshCollider::m_MeshPath);
}

void Collider::OnEnable()
{
    Physics::Get().m_Simulation->Add(*this);
}

void Collider::OnDisable()
{
    Physics::Get().m_Simulation->Remove(*this);
}

void Collider::SetSurface(float friction, float bounciness)
{
    m_Friction   = friction;
    m_Bounciness = bounciness;
}

void Collider::Read() const
{
    const Transform& transform = GetTransform();
    const Matrix4&   matrix    = transform.GetMatrix();
    // An exact comparison is enough here: a tiny difference just costs another reading.
    if (!m_IsOld && std::memcmp(&matrix, &m_Matrix, sizeof(Matrix4)) == 0)
        return;

    m_IsOld  = false;
    m_Matrix = matrix;
    m_Scale  = transform.GetScale();
    m_Pose   = { transform.ToWorld(m_Center), transform.GetRotation() };
    // A mirrored object has a negative scale, which would otherwise give negative sizes.
    m_Shape  = MakeShape(glm::abs(m_Scale));
    ++m_Reading;
}

Bounds Collider::GetBounds() const
{
    Read();
    return ::GetBounds(m_Shape, m_Pose);
}

void SphereCollider::SetRadius(float radius)
{
    m_Radius = radius;
    OnShapeChanged();
}

Shape SphereCollider::MakeShape(Vector3 scale) const
{
    // A sphere can't become an ellipsoid, so the largest scale counts: radius 0.5 at scale (1, 3,
    // 2) gives 1.5.
    return { Zero, m_Radius * std::max({ scale.x, scale.y, scale.z }) };
}

void BoxCollider::SetSize(Vector3 size)
{
    m_Size = size;
    OnShapeChanged();
}

Shape BoxCollider::MakeShape(Vector3 scale) const
{
    return { m_Size * scale * 0.5f };
}

void CapsuleCollider::SetRadius(float radius)
{
    m_Radius = radius;
    OnShapeChanged();
}

void CapsuleCollider::SetHeight(float height)
{
    m_Height = height;
    OnShapeChanged();
}

void CapsuleCollider::SetAxis(CapsuleAxis axis)
{
    m_Axis = axis;
    OnShapeChanged();
}

Shape CapsuleCollider::MakeShape(Vector3 scale) const
{
    const int axis = static_cast<int>(m_Axis);
    Shape     shape;
    // The remainders select the two axes across the capsule: for Y (1) these are Z (2) and X (0).
    shape.radius         = m_Radius * std::max(scale[(axis + 1) % 3], scale[(axis + 2) % 3]);
    // Half the length between the centres of the round ends: height 2 and radius 0.5 give 0.5. A
    // capsule lower than its diameter becomes a sphere.
    shape.halfSize[axis] = std::max(0.0f, m_Height * scale[axis] * 0.5f - shape.radius);
    return shape;
}

MeshCollider::~MeshCollider() = default;

void MeshCollider::OnCreate()
{
    // A mesh that code has already set takes precedence over the path.
    if (!m_Mesh && !m_MeshPath.empty())
        SetMesh(Resources::Get().Load<Mesh>(m_MeshPath));
}

void MeshCollider::SetMesh(std::shared_ptr<const Mesh> mesh)
{
    m_Mesh = std::move(mesh);
    // Without this, MakeShape would keep the old mesh's triangles as long as the scale stays the
    // same.
    m_Triangles.reset();
    OnShapeChanged();
}

Shape MeshCollider::MakeShape(Vector3 scale) const
{
    // Scales that are computed from a moving skeleton vary slightly.
    constexpr float SameScale = 0.001f;
    // The scale is built into the vertices, since a pose has just a position and rotation.
    // Rebuilding is slow, so small deviations are accepted: about 0.0017 at scale (1, 1, 1).
    if (!m_Triangles || glm::distance(scale, m_TrianglesScale) > SameScale * glm::length(scale))
    {
        std::vector<Vector3> places;
        if (m_Mesh)
            for (const MeshVertex& vertex : m_Mesh->GetData().vertices)
                places.push_back(vertex.position * scale);
        m_Triangles      = std::make_unique<TriangleMesh>(std::move(places), m_Mesh ? std::span(m_Mesh->GetData().indices)
                                                                                    : std::span<const std::uint32_t>{});
        m_TrianglesScale = scale;
    }
    // The shape borrows the triangles, which this collider continues to own.
    return { Zero, 0, m_Triangles.get() };
}
