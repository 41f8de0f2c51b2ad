#include "engine/physics/Shape.h"

#include "engine/physics/BulletVectors.h"
#include "engine/physics/TriangleMesh.h"

#include <BulletCollision/CollisionShapes/btBoxShape.h>
#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpaPenetrationDepthSolver.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkPairDetector.h>
#include <BulletCollision/NarrowPhaseCollision/btPointCollector.h>
#include <BulletCollision/NarrowPhaseCollision/btVoronoiSimplexSolver.h>

namespace
{
// Enough for a rotating shape that nearly touches another; a straight way needs two or three
constexpr int MostSweepSteps = 256;

// A convex part of the second shape: its box, or one triangle of its mesh.
struct Piece
{
    Vector3         halfSize = Zero;
    const Triangle* triangle = nullptr;
    float           radius   = 0;
    float           reach    = 0;
};

// The distance from a place to a box around the origin.
Gap MeasureToBox(Vector3 place, Vector3 halfSize)
{
    const Vector3 nearest = glm::clamp(place, -halfSize, halfSize);
    const Vector3 away    = place - nearest;
    if (away != Zero)
    {
        const float distance = glm::length(away);
        return { distance, away / distance, nearest };
    }

    // Inside: the way out is through the nearest side.
    const Vector3 depths = halfSize - glm::abs(place);
    int           side   = depths.y <= depths.x ? 1 : 0;
    if (depths.z < depths[side])
        side = 2;
    Gap gap{ -depths[side], Zero, place };
    gap.normal[side] = place[side] < 0 ? -1.0f : 1.0f;
    gap.point[side]  = gap.normal[side] * halfSize[side];
    return gap;
}

Gap MeasureToTriangle(Vector3 place, const Triangle& triangle)
{
    btVoronoiSimplexSolver    solver;
    btSubSimplexClosestResult nearest;
    solver.closestPtPointTriangle(ToBullet(place), ToBullet(triangle[0]), ToBullet(triangle[1]), ToBullet(triangle[2]),
                                  nearest);

    const Vector3 point    = FromBullet(nearest.m_closestPointOnSimplex);
    const Vector3 away     = place - point;
    const float   distance = glm::length(away);
    const auto    corners  = nearest.m_usedVertices;
    if (distance > 0 && !(corners.usedVertexA && corners.usedVertexB && corners.usedVertexC))
        return { distance, away / distance, point };

    // Very close to the surface, the difference of the two places is too inexact for a direction.
    const Vector3 face = glm::normalize(glm::cross(triangle[1] - triangle[0], triangle[2] - triangle[0]));
    return { distance, glm::dot(away, face) < 0 ? -face : face, point };
}

// For two shapes that both have corners.
Gap MeasureToPiece(Vector3 halfSize, const Pose& pose, const Piece& piece)
{
    btBoxShape first(ToBullet(halfSize));
    first.setMargin(0);
    btBoxShape box(ToBullet(piece.halfSize));
    box.setMargin(0);
    btTriangleShape triangle;
    if (piece.triangle)
        triangle =
            btTriangleShape(ToBullet((*piece.triangle)[0]), ToBullet((*piece.triangle)[1]), ToBullet((*piece.triangle)[2]));
    triangle.setMargin(0);

    btVoronoiSimplexSolver               simplex;
    btGjkEpaPenetrationDepthSolver       depth;
    const btConvexShape*                 second = piece.triangle ? static_cast<const btConvexShape*>(&triangle) : &box;
    btGjkPairDetector                    detector(&first, second, &simplex, &depth);
    btGjkPairDetector::ClosestPointInput input;
    btPointCollector                     found;
    const Quaternion                     rotation = pose.rotation;
    input.m_transformA = btTransform({ rotation.x, rotation.y, rotation.z, rotation.w }, ToBullet(pose.position));
    input.m_transformB.setIdentity();
    detector.getClosestPoints(input, found, nullptr);
    if (!found.m_hasResult)
        return MeasureToBox(pose.position, piece.halfSize);
    return { found.m_distance, FromBullet(found.m_normalOnBInWorld), FromBullet(found.m_pointInWorld) };
}

Gap MeasurePiece(const Shape& first, const Pose& firstPose, const Piece& piece, const Pose& secondPose)
{
    Gap gap;
    if (first.halfSize != Zero)
        gap = MeasureToPiece(first.halfSize, secondPose.ToLocal(firstPose), piece);
    else if (piece.triangle)
        gap = MeasureToTriangle(secondPose.ToLocal(firstPose.position), *piece.triangle);
    else
        gap = MeasureToBox(secondPose.ToLocal(firstPose.position), piece.halfSize);

    gap.point  = secondPose.ToWorld(gap.point + gap.normal * piece.radius);
    gap.normal = secondPose.rotation * gap.normal;
    gap.distance -= first.radius + piece.radius;
    return gap;
}

// Quaternions with opposite signs are the same rotation. This returns the one that is closer to `other`.
Quaternion ToSameSide(Quaternion rotation, Quaternion other)
{
    return glm::dot(rotation, other) < 0 ? -rotation : rotation;
}

// The highest angular speed during a motion, in radians per motion.
float GetTurning(const Motion& motion)
{
    if (motion.from.rotation == motion.to.rotation)
        return 0;
    const Quaternion to      = ToSameSide(motion.to.rotation, motion.from.rotation);
    const Quaternion way     = to - motion.from.rotation;
    const Quaternion halfway = (to + motion.from.rotation) * 0.5f;
    return 2 * glm::length(way) / glm::length(halfway);
}

// Two convex shapes can't touch before their approach has used up the distance between them, so moving on by that time never
// misses a contact. On a straight way against a flat side, the first step finds it.
std::optional<Impact> SweepPiece(const Shape& first, const Motion& firstMotion, const Piece& piece, const Motion& secondMotion)
{
    const Vector3 way =
        (firstMotion.to.position - firstMotion.from.position) - (secondMotion.to.position - secondMotion.from.position);
    const float turning =
        GetTurning(secondMotion) * piece.reach + (first.halfSize == Zero ? 0 : GetTurning(firstMotion) * first.GetReach());

    float part = 0;
    Gap   gap;
    for (int i = 0; i < MostSweepSteps; ++i)
    {
        gap = MeasurePiece(first, firstMotion.At(part), piece, secondMotion.At(part));
        if (gap.distance <= TouchDistance)
            break;
        const float approach = turning - glm::dot(way, gap.normal);
        if (approach * (1 - part) < gap.distance)
            return std::nullopt;
        part += gap.distance / approach;
    }
    return Impact{ std::min(part, 1.0f), gap };
}

Piece ToPiece(const Triangle& triangle, float radius)
{
    float reach = 0;
    for (const Vector3 corner : triangle)
        reach = std::max(reach, glm::length(corner));
    return { Zero, &triangle, radius, reach + radius };
}

Bounds BoundsAround(Vector3 a, Vector3 b, float margin)
{
    return { (a + b) * 0.5f, glm::abs(a - b) * 0.5f + margin };
}

// The space, relative to the second shape, that the first one may pass during both motions.
Bounds GetSweptBounds(const Shape& first, const Motion& firstMotion, const Shape& second, const Motion& secondMotion)
{
    const Vector3 from = secondMotion.from.ToLocal(firstMotion.from.position);
    const Vector3 to   = secondMotion.to.ToLocal(firstMotion.to.position);

    // Relative to a turning shape, a straight way is curved. The deviation is at most an eighth of the highest acceleration;
    // twice as much also covers the changing angular speed.
    const float turning  = GetTurning(secondMotion);
    const float distance = std::max(glm::length(from), glm::length(to));
    const float way      = glm::distance(firstMotion.from.position - secondMotion.from.position,
                                         firstMotion.to.position - secondMotion.to.position);
    const float bend     = (2 * turning * way + turning * turning * distance) / 4;
    return BoundsAround(from, to, first.GetReach() + second.radius + bend + TouchDistance);
}
}

Pose Motion::At(float part) const
{
    if (part <= 0 || from == to)
        return from;
    if (part >= 1)
        return to;
    Pose pose{ glm::mix(from.position, to.position, part), from.rotation };
    if (from.rotation != to.rotation)
        pose.rotation = glm::normalize(from.rotation * (1 - part) + ToSameSide(to.rotation, from.rotation) * part);
    return pose;
}

float Shape::GetReach() const
{
    if (!mesh)
        return glm::length(halfSize) + radius;
    const Bounds& bounds = mesh->GetBounds();
    return glm::length(glm::abs(bounds.center) + bounds.extents) + radius;
}

Bounds GetBounds(const Shape& shape, const Pose& pose)
{
    const Bounds    local = shape.mesh ? shape.mesh->GetBounds() : Bounds{ Zero, shape.halfSize };
    const glm::mat3 axes  = glm::mat3_cast(pose.rotation);
    const Vector3   extents =
        glm::abs(axes[0]) * local.extents.x + glm::abs(axes[1]) * local.extents.y + glm::abs(axes[2]) * local.extents.z;
    return { pose.ToWorld(local.center), extents + shape.radius };
}

std::optional<Gap> MeasureGap(const Shape& first, const Pose& firstPose, const Shape& second, const Pose& secondPose,
                              float limit)
{
    std::optional<Gap> nearest;
    const auto         keepNearest = [&](const Piece& piece) {
        const Gap gap = MeasurePiece(first, firstPose, piece, secondPose);
        if (gap.distance <= limit && (!nearest || gap.distance < nearest->distance))
            nearest = gap;
    };
    if (!second.mesh)
    {
        keepNearest({ second.halfSize, nullptr, second.radius, 0 });
        return nearest;
    }

    const Vector3 place = secondPose.ToLocal(firstPose.position);
    for (const Triangle& triangle : second.mesh->FindNear(BoundsAround(place, place, first.GetReach() + second.radius + limit)))
        keepNearest(ToPiece(triangle, second.radius));
    return nearest;
}

std::optional<Impact> Sweep(const Shape& first, const Motion& firstMotion, const Shape& second, const Motion& secondMotion)
{
    if (!second.mesh)
    {
        // A ball that turns around its centre doesn't come nearer.
        const float reach = second.halfSize == Zero ? 0 : second.GetReach();
        return SweepPiece(first, firstMotion, { second.halfSize, nullptr, second.radius, reach }, secondMotion);
    }

    std::optional<Impact> earliest;
    for (const Triangle& triangle : second.mesh->FindNear(GetSweptBounds(first, firstMotion, second, secondMotion)))
    {
        const std::optional<Impact> impact = SweepPiece(first, firstMotion, ToPiece(triangle, second.radius), secondMotion);
        if (impact && (!earliest || impact->part < earliest->part))
            earliest = impact;
    }
    return earliest;
}
