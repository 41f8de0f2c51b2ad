#pragma once

#include "engine/Math.h"
#include "engine/Service.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

class Body;
class Collider;
class Simulation;
struct Pose;
struct Shape;

inline constexpr std::uint32_t AllLayers = ~0u;

// Gravity and contacts. Bodies move and meet others once a fixed step, on the main thread, with the
// same result on every run. Layers are given as bits.
class Physics : public Service<Physics>
{
public:
    Physics();
    ~Physics();

    // One for the whole world.
    Vector3 GetGravity() const { return m_Gravity; }

    struct Hit
    {
        Collider* collider = nullptr;
        Vector3   point    = Zero;
        Vector3   normal   = Up;
        float     distance = 0;
    };

    // The first collider on the way, triggers too, as all stand now. One that the way begins in is passed over.
    std::optional<Hit> CastRay(const Ray& ray, float distance = 1000, std::uint32_t layers = AllLayers) const;
    std::optional<Hit> CastSphere(const Ray& ray, float radius, float distance, std::uint32_t layers = AllLayers) const;

    // The first solid thing that would stop a collider on its way, even if it touches it already.
    std::optional<Hit> CastCollider(const Collider& collider, Vector3 way) const;

    // As all stand now, in the order of the colliders' first use.
    std::vector<Collider*> FindTouching(Vector3 center, float radius, std::uint32_t layers = AllLayers) const;
    bool                   GetIsTouching(const Collider& a, const Collider& b) const;

private:
    friend class Body;
    friend class Collider;
    friend class Engine;

    void RunStep(float seconds);

    // The first of those that one callable considers, where the other finds that the touch counts.
    template <class Considers, class Counts>
    std::optional<Hit> FindFirst(const Shape& shape, const Pose& from, Vector3 way, const Considers& considers,
                                 const Counts& counts) const;

    Vector3                     m_Gravity{ 0, -9.81f, 0 };
    std::unique_ptr<Simulation> m_Simulation;
};
