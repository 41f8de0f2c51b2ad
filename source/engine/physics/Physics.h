#pragma once

#include "engine/Math.h"
#include "engine/Service.h"

#include <cstdint>
#include <memory>
#include <optional>

class Body;
class Collider;
class Simulation;
struct Pose;
struct Shape;

inline constexpr std::uint32_t AllLayers = ~0u;

// Gravity and contacts. Bodies move once per fixed step, on the main thread, always with the same result. Layers are given as
// bits.
class Physics : public Service<Physics>
{
public:
    Physics();
    ~Physics();

    // For all bodies.
    Vector3 GetGravity() const { return m_Gravity; }

    struct Hit
    {
        Collider* collider = nullptr;
        Vector3   point    = Zero;
        Vector3   normal   = Up;
        float     distance = 0;
    };

    // The first collider on the way, including triggers. Colliders in which the ray starts are ignored.
    std::optional<Hit> CastRay(const Ray& ray, float distance = 1000, std::uint32_t layers = AllLayers) const;

    // The first solid object that would stop this collider on its way, even if they already touch.
    std::optional<Hit> CastCollider(const Collider& collider, Vector3 way) const;

private:
    friend class Body;
    friend class Collider;
    friend class Engine;

    void RunStep(float seconds);

    // The first hit among colliders for which `considers` is true and whose contact `counts`.
    template <class Considers, class Counts>
    std::optional<Hit> FindFirst(const Shape& shape, const Pose& from, Vector3 way, const Considers& considers,
                                 const Counts& counts) const;

    Vector3                     m_Gravity{ 0, -9.81f, 0 };
    std::unique_ptr<Simulation> m_Simulation;
};
