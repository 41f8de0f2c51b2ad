#include "baker/cast/Beard.h"
#include "baker/cast/Gear.h"
#include "baker/cast/Hair.h"

#include <gtest/gtest.h>

#include <limits>
#include <numeric>

#define GLM_ENABLE_EXPERIMENTAL
#include <glm/gtx/intersect.hpp>

namespace
{
struct Model
{
    const char* name;
    Sculpture   sculpture;
};

std::vector<Model> SculptAll(Detail detail)
{
    using enum Gear::Role;
    std::vector<Model> models;
    models.push_back({ "clothes", Body::SculptClothes(detail) });
    models.push_back({ "head", Body::SculptHead(detail) });
    models.push_back({ "arms", Body::SculptArms(detail, Body::Hands::Bare) });
    models.push_back({ "helmet", Gear::SculptHelmet(detail) });
    models.push_back({ "cap", Gear::SculptCap(detail) });
    models.push_back({ "hat", Gear::SculptHat(detail) });
    models.push_back({ "pads", Gear::SculptPads(detail, Batsman) });
    models.push_back({ "keeper's gloves", Gear::SculptGloves(detail, Keeper) });
    models.push_back({ "bat", Gear::SculptBat(detail) });
    models.push_back({ "ball", Gear::SculptBall(detail) });
    models.push_back({ "hair", Hair::Sculpt({}, detail) });
    models.push_back({ "bun", Hair::Sculpt({ .bun = 25 }, detail) });
    models.push_back({ "beard", Beard::Sculpt({ .cheeks = 10, .chin = 22, .moustache = 6 }, 0, detail) });
    models.push_back({ "left elbow pad", Gear::SculptElbowPad(detail, Side::Left) });
    return models;
}
}

// Faces that point inwards aren't drawn, and a vertex with too little weight is pulled towards the ground.
TEST(CastModels, FaceOutwardsAndHangOnTheirBones)
{
    for (const Detail detail : { Detail::Near, Detail::Far })
        for (const auto& [name, sculpture] : SculptAll(detail))
        {
            SCOPED_TRACE(name);
            const MeshData& mesh    = sculpture.mesh;
            std::size_t     inwards = 0;
            for (std::size_t i = 0; i < mesh.indices.size(); i += 3)
            {
                const MeshVertex &a = mesh.vertices[mesh.indices[i]], &b = mesh.vertices[mesh.indices[i + 1]],
                                 &c = mesh.vertices[mesh.indices[i + 2]];
                inwards +=
                    glm::dot(glm::cross(b.position - a.position, c.position - a.position), a.normal + b.normal + c.normal) < 0;
            }
            EXPECT_GT(mesh.indices.size(), 0u);
            EXPECT_EQ(inwards, 0u);
            for (const MeshVertex& vertex : mesh.vertices)
                ASSERT_EQ(std::accumulate(vertex.weights.begin(), vertex.weights.end(), 0), 255);
        }
}

// Cloth isn't drawn from behind, so what one sees first through the collar must be a lining or the neck.
TEST(CastModels, NobodyLooksThroughACollar)
{
    constexpr int     Views = 24;
    constexpr float   Away = 1.5f, Above = 0.35f, Within = 0.075f;  // metres from the middle of the collar
    constexpr Vector3 Collar{ 0, 1.56f, 0 };

    for (const Detail detail : { Detail::Near, Detail::Far })
    {
        const Sculpture parts[] = { Body::SculptClothes(detail), Body::SculptHead(detail) };
        int             holes   = 0;
        for (int view = 0; view < Views * Views; ++view)
        {
            const Vector3 from   = FromEulerDegrees({ 0, 360.0f / Views * static_cast<float>(view / Views), 0 }) * Forward;
            const Vector3 beside = FromEulerDegrees({ 0, 360.0f / Views * static_cast<float>(view % Views), 0 }) * Forward;
            const Vector3 eye = Collar + from * Away + Up * Above, way = glm::normalize(Collar + beside * Within - eye);
            float         nearest = std::numeric_limits<float>::max();
            bool          isHole  = false;
            for (const Sculpture& part : parts)
                for (std::size_t i = 0; i < part.mesh.indices.size(); i += 3)
                {
                    const auto getCorner = [&](std::size_t corner) {
                        return part.mesh.vertices[part.mesh.indices[i + corner]].position;
                    };
                    const Vector3 a = getCorner(0), b = getCorner(1), c = getCorner(2);
                    Vector2       place;
                    float         distance = 0;
                    if (glm::intersectRayTriangle(eye, way, a, b, c, place, distance) && distance > 0 && distance < nearest)
                    {
                        nearest = distance;
                        isHole  = glm::dot(glm::cross(b - a, c - a), way) > 0;
                    }
                }
            holes += isHole;
        }
        EXPECT_EQ(holes, 0) << (detail == Detail::Near ? "near" : "far");
    }
}

// An umpire gives a batsman out with one finger.
TEST(CastModels, EveryFingerBendsByItself)
{
    const Sculpture hands[] = { Body::SculptArms(Detail::Near, Body::Hands::Bare),
                                Gear::SculptGloves(Detail::Near, Gear::Role::Keeper) };
    for (const Sculpture& hand : hands)
        for (const Side side : { Side::Right, Side::Left })
            for (const Bone tip :
                 { Bone::RightThumb2, Bone::RightIndex2, Bone::RightMiddle2, Bone::RightRing2, Bone::RightLittle2 })
            {
                const Bone bone = Skeleton::OnSide(tip, side);
                EXPECT_TRUE(std::ranges::any_of(hand.mesh.vertices, [&](const MeshVertex& vertex) {
                    return vertex.bones[0] == static_cast<std::uint8_t>(bone) && vertex.weights[0] == 255;
                })) << Skeleton::Get(bone).path;
            }
}

// Two surfaces that share texels would paint over each other.
TEST(CastModels, SurfacesHavePatchesOfTheirOwn)
{
    const auto overlap = [](const Rectangle& a, const Rectangle& b) {
        return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
    };
    for (int first = 0; first < static_cast<int>(Surface::Count); ++first)
    {
        const SurfaceInfo& a    = GetInfo(static_cast<Surface>(first));
        const AtlasSize    size = GetSize(a.atlas);
        EXPECT_EQ(static_cast<int>(a.surface), first);
        EXPECT_LE(a.patch.x + a.patch.width, static_cast<float>(size.width)) << first;
        EXPECT_LE(a.patch.y + a.patch.height, static_cast<float>(size.height)) << first;
        for (int second = 0; second < first; ++second)
        {
            const SurfaceInfo& b = GetInfo(static_cast<Surface>(second));
            EXPECT_FALSE(a.atlas == b.atlas && overlap(a.patch, b.patch)) << first << " and " << second;
        }
    }
}
