/*
 * Answers questions about what a moving shape would hit, and passes steps on to the Simulation.
 * Both casts use FindFirst, which sweeps a shape past the registered colliders and keeps the
 * nearest accepted impact. They differ in which colliders they consider and which impacts count.
 */
#include "engine/physics/Physics.h"

#include "engine/physics/Collider.h"
#include "engine/physics/Simulation.h"
#include "engine/scenes/GameObject.h"

Physics::Physics()
    : m_Simulation(std::make_unique<Simulation>())
{}

Physics::~Physics() = default;

template <class Considers, class Counts>
std::optional<Physics::Hit> Physics::FindFirst(const Shape& shape, const Pose& from, Vector3 way, const Considers& considers,
                                               const Counts& counts) const
{
    const Motion motion{ from, { from.position + way, from.rotation } };
    const float  distance = glm::length(way);

    std::optional<Hit> first;
    m_Simulation->ForEachCollider([&](Collider& collider) {
        // Filters first, so that rejected colliders cost neither a reading nor a sweep.
        if (!considers(collider))
            return;
        collider.Read();
        // The other collider stands still, so its motion begins and ends at the same pose.
        const std::optional<Impact> impact = Sweep(shape, motion, collider.m_Shape, { collider.m_Pose, collider.m_Pose });
        if (impact && counts(*impact) && (!first || impact->part * distance < first->distance))
            first = { &collider, impact->gap.point, impact->gap.normal, impact->part * distance };
    });
    return first;
}

std::optional<Physics::Hit> Physics::CastRay(const Ray& ray, float distance, std::uint32_t layers) const
{
    // A ray is the sweep of a default shape. Layer 3 is considered if bit 3 of the mask is set,
    // and impacts at the very start don't count.
    return FindFirst(
        {}, { ray.origin, NoRotation }, ray.direction * distance,
        [&](const Collider& collider) {
            return (layers >> (static_cast<unsigned>(collider.GetGameObject().GetLayer()) % 32) & 1u) != 0;
        },
        [](const Impact& impact) { return impact.part > 0; });
}

std::optional<Physics::Hit> Physics::CastCollider(const Collider& collider, Vector3 way) const
{
    // For movement along a wall, the distance only changes by rounding errors.
    const float slowestClosing = 0.0001f * glm::length(way);
    const Body* body           = collider.m_Body;
    collider.Read();
    // Leaves out the collider itself, triggers and parts of the same body. The normal points
    // towards the moving collider, so a negative product means approaching; a way of length 2 must
    // close by more than 0.0002.
    return FindFirst(
        collider.m_Shape, collider.m_Pose, way,
        [&](const Collider& other) { return &other != &collider && !other.m_IsTrigger && !(body && other.m_Body == body); },
        [&](const Impact& impact) { return glm::dot(way, impact.gap.normal) < -slowestClosing; });
}

void Physics::RunStep(float seconds)
{
    m_Simulation->RunStep(m_Gravity, seconds);
}
