#pragma once

#include "engine/Math.h"

#include <optional>

class TriangleMesh;

// Where a thing of fixed size stands.
struct Pose
{
    Vector3    position = Zero;
    Quaternion rotation = NoRotation;

    bool operator==(const Pose&) const = default;

    Vector3 ToWorld(Vector3 localPlace) const { return position + rotation * localPlace; }
    Vector3 ToLocal(Vector3 worldPlace) const { return glm::conjugate(rotation) * (worldPlace - position); }
    Pose    ToWorld(const Pose& local) const { return { ToWorld(local.position), rotation * local.rotation }; }
    Pose    ToLocal(const Pose& world) const { return { ToLocal(world.position), glm::conjugate(rotation) * world.rotation }; }
};

// An even movement from one pose to another. Parts of it run from 0 to 1.
struct Motion
{
    Pose from;
    Pose to;

    Pose At(float part) const;
};

// A box that is grown by a radius on all sides: so a sphere is a grown point, and a capsule a grown line.
struct Shape
{
    Vector3             halfSize = Zero;
    float               radius   = 0;
    const TriangleMesh* mesh     = nullptr;  // if set, its surface stands in place of the box

    float GetReach() const;  // from its centre to its farthest point
};

// How far the first of two shapes is from the second.
struct Gap
{
    float   distance = 0;     // below 0: they overlap by so much
    Vector3 normal   = Up;    // from the second to the first
    Vector3 point    = Zero;  // on the surface of the second
};

// The first moment of a movement at which two shapes touch.
struct Impact
{
    float part = 0;
    Gap   gap;  // then: nothing, or what they overlap by if they did from the start
};

// Shapes that are this close touch.
inline constexpr float TouchDistance = 0.0001f;

Bounds GetBounds(const Shape& shape, const Pose& pose);

// None if they are farther apart than the limit. The first must not be a mesh.
std::optional<Gap> MeasureGap(const Shape& first, const Pose& firstPose, const Shape& second, const Pose& secondPose,
                              float limit);

// Both may move and turn, and nothing slips through however fast it is. The first must not be a mesh.
std::optional<Impact> Sweep(const Shape& first, const Motion& firstMotion, const Shape& second, const Motion& secondMotion);
