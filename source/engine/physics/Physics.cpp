#include "engine/physics/Physics.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Simulation.h"
#include "engine/scenes/GameObject.h"

namespace
{
bool GetIsInLayers(const Collider& collider, std::uint32_t layers)
{
    return (layers >> (static_cast<unsigned>(collider.GetGameObject().GetLayer()) % 32) & 1u) != 0;
}
}

Physics::Physics()
    : m_Simulation(std::make_unique<Simulation>())
{}

Physics::~Physics() = default;

std::optional<Physics::Hit> Physics::CastRay(const Ray& ray, float distance, std::uint32_t layers) const
{
    return CastSphere(ray, 0, distance, layers);
}

std::optional<Physics::Hit> Physics::CastSphere(const Ray& ray, float radius, float distance, std::uint32_t layers) const
{
    const Shape  sphere{ Zero, radius };
    const Motion way{ { ray.origin, NoRotation }, { ray.origin + ray.direction * distance, NoRotation } };

    std::optional<Hit> nearest;
    m_Simulation->ForEachCollider([&](Collider& collider) {
        if (!GetIsInLayers(collider, layers))
            return;
        collider.Read();
        const std::optional<Impact> impact = Sweep(sphere, way, collider.m_Shape, { collider.m_Pose, collider.m_Pose });
        if (impact && impact->part > 0 && (!nearest || impact->part * distance < nearest->distance))
            nearest = { &collider, impact->gap.point, impact->gap.normal, impact->part * distance };
    });
    return nearest;
}

std::vector<Collider*> Physics::FindTouching(Vector3 center, float radius, std::uint32_t layers) const
{
    std::vector<Collider*> found;
    m_Simulation->ForEachCollider([&](Collider& collider) {
        if (!GetIsInLayers(collider, layers))
            return;
        collider.Read();
        if (MeasureGap({ Zero, radius }, { center, NoRotation }, collider.m_Shape, collider.m_Pose, TouchDistance))
            found.push_back(&collider);
    });
    return found;
}

bool Physics::GetIsTouching(const Collider& a, const Collider& b) const
{
    a.Read();
    b.Read();
    const Collider& first  = a.m_Shape.mesh ? b : a;
    const Collider& second = a.m_Shape.mesh ? a : b;
    return !first.m_Shape.mesh && MeasureGap(first.m_Shape, first.m_Pose, second.m_Shape, second.m_Pose, TouchDistance);
}

void Physics::RunStep(float seconds)
{
    m_Simulation->RunStep(m_Gravity, seconds);
}
