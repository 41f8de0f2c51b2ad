#pragma once

#include "engine/Math.h"

#include <optional>

class TriangleMesh;

// Place and rotation of an object with a fixed size.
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

// An even movement from one pose to another, with a time from 0 to 1.
struct Motion
{
    Pose from;
    Pose to;

    Pose At(float part) const;
};

// A box that is enlarged by a radius on all sides: a sphere is an enlarged point, a capsule an enlarged line.
struct Shape
{
    Vector3             halfSize = Zero;
    float               radius   = 0;
    const TriangleMesh* mesh     = nullptr;  // if set, this surface is the shape instead of the box

    float GetReach() const;  // from its centre to its farthest point
};

// The distance from one shape to another.
struct Gap
{
    float   distance = 0;     // negative: the depth of their overlap
    Vector3 normal   = Up;    // from the second to the first
    Vector3 point    = Zero;  // on the surface of the second
};

// The first time at which two moving shapes touch.
struct Impact
{
    float part = 0;
    Gap   gap;  // at that time: 0, or the overlap if they already touched at the start
};

// Shapes with a smaller distance touch.
inline constexpr float TouchDistance = 0.0001f;

Bounds GetBounds(const Shape& shape, const Pose& pose);

// None if the distance is greater than the limit. The first shape must not be a mesh.
std::optional<Gap> MeasureGap(const Shape& first, const Pose& firstPose, const Shape& second, const Pose& secondPose,
                              float limit);

// Both may move and turn, at any speed, without missing a contact. The first must not be a mesh.
std::optional<Impact> Sweep(const Shape& first, const Motion& firstMotion, const Shape& second, const Motion& secondMotion);
