/*
 * Reshapes finished sculptures by moving their vertices. A body build first pushes out bust and
 * shoulders, then thickens or thins the body around the axes of its bones, blended by the skinning
 * weights; a head build adds soft pushes in face proportions. Triangles and weights stay as they
 * are. ApplyBuild looks up girths by the skeleton's bone indices, so it has to run before
 * MakeMeshes renumbers them.
 */
#include "baker/cast/Build.h"

#include "baker/cast/BodyShape.h"

#include <cmath>

namespace
{
// Scales a place away from a bone's axis and keeps its position along the axis. With a factor of
// 1.2, a place 0.05 beside the axis ends up 0.06 from it. Bones without a row in GetGirths keep
// the factor 1, which changes nothing.
struct Girth
{
    Vector3 onAxis = Zero;
    Vector3 along  = Up;
    float   factor = 1;

    Vector3 Apply(Vector3 place) const
    {
        const Vector3 offset  = place - onAxis;
        const Vector3 outward = offset - along * glm::dot(offset, along);
        return place + outward * (factor - 1);
    }
};

std::array<Girth, BoneCount> GetGirths(const BodyBuild& build)
{
    struct Row
    {
        Bone  bone;
        Bone  next;  // the axis runs from joint to joint
        float factor;
    };
    const std::array trunk{
        Row{ Bone::Root, Bone::Spine, build.hips },
        Row{ Bone::Spine, Bone::Chest, build.belly },
        Row{ Bone::Chest, Bone::Neck, build.chest },
        Row{ Bone::Neck, Bone::Head, build.neck },
    };
    const std::array limbs{
        Row{ Bone::RightShoulder, Bone::RightForeArm, build.arms },
        Row{ Bone::RightUpperArm, Bone::RightForeArm, build.arms },
        Row{ Bone::RightForeArm, Bone::RightHand, build.foreArms },
        Row{ Bone::RightForeTwist, Bone::RightHand, build.foreArms },
        Row{ Bone::RightThigh, Bone::RightShin, build.thighs },
        Row{ Bone::RightShin, Bone::RightFoot, build.shins },
    };

    std::array<Girth, BoneCount> girths{};
    const auto                   add = [&](Bone bone, Bone next, float factor) {
        const Vector3 from = Skeleton::Get(bone).place;
        girths[static_cast<std::size_t>(bone)] = { from, glm::normalize(Skeleton::Get(next).place - from), factor };
    };
    for (const Row& row : trunk)
        add(row.bone, row.next, row.factor);
    for (const Row& row : limbs)
        for (const Side side : { Side::Right, Side::Left })
            add(Skeleton::OnSide(row.bone, side), Skeleton::OnSide(row.next, side), row.factor);
    return girths;
}

void PushClay(Sculpture& sculpture, const std::function<Vector3(Vector3 place)>& push)
{
    constexpr float Probe = 0.001f;
    for (MeshVertex& vertex : sculpture.mesh.vertices)
    {
        // To turn the surface correctly, two more points beside the vertex are pushed.
        const Vector3 normal = vertex.normal;
        // The helper axis changes for steep normals, because the cross product of nearly parallel
        // vectors has no reliable direction.
        const Vector3 side   = glm::normalize(glm::cross(normal, std::abs(normal.y) > 0.9f ? Forward : Up));
        const Vector3 up     = glm::cross(side, normal);
        const Vector3 place  = push(vertex.position);
        const Vector3 turned =
            glm::cross(push(vertex.position + up * Probe) - place, push(vertex.position + side * Probe) - place);
        // Without a push, this cross product points along the old normal. A result that faces the
        // other way is flipped.
        vertex.normal   = glm::normalize(glm::dot(turned, normal) < 0 ? -turned : turned);
        vertex.position = place;
    }
}

Vector3 ShapeChest(Vector3 place, const BodyBuild& build)
{
    // Gives 1 at the center and about 0.37 one radius away. Measuring in the right half lets one
    // center serve both sides.
    const auto near = [half = OnRightSide(place)](Vector3 center, Vector3 radii) {
        const Vector3 offset = (half - center) / radii;
        return std::exp(-glm::dot(offset, offset));
    };
    const float bust     = build.bust * near({ 0.07f, 1.33f, 0.12f }, { 0.085f, 0.07f, 0.08f });
    const float shoulder = build.shoulders * near({ 0.21f, 1.48f, -0.01f }, { 0.11f, 0.11f, 0.2f });
    return place + Vector3(std::copysign(shoulder, place.x), shoulder * 0.6f, bust);
}
}

void ApplyBuild(Sculpture& sculpture, const BodyBuild& build)
{
    if (build.bust != 0 || build.shoulders != 0)
        PushClay(sculpture, [&](Vector3 place) { return ShapeChest(place, build); });

    const std::array<Girth, BoneCount> girths = GetGirths(build);
    for (MeshVertex& vertex : sculpture.mesh.vertices)
    {
        Vector3 place = Zero;
        // Each bone scales the same unblended position, and the weights mix the results, so the
        // thickness changes gradually across a joint.
        for (std::size_t i = 0; i < vertex.bones.size(); ++i)
            place += girths[vertex.bones[i]].Apply(vertex.position) * (static_cast<float>(vertex.weights[i]) / 255);
        vertex.position = place;
    }
}

void ApplyHead(Sculpture& sculpture, const HeadBuild& build)
{
    const auto push = [&](Vector3 place) {
        const Vector3 inFace = BodyShape::ToFace(place);
        const Vector3 half   = OnRightSide(inFace);
        Vector3       moved  = inFace;
        for (const FacePush& thumb : build.pushes)
        {
            // Distances are measured from the place before any push, so the pushes add up and
            // their order doesn't matter. Two radii away, less than 2 % of a push is left. The
            // radius must not be 0.
            const Vector3 offset = (half - thumb.at) / thumb.radius;
            const Vector3 by     = thumb.by * std::exp(-glm::dot(offset, offset));
            moved += inFace.x < 0 ? MirrorX(by) : by;
        }
        return BodyShape::FromFace(moved);
    };
    PushClay(sculpture, push);
}
