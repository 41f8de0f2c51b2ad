#include "engine/app/Engine.h"
#include "engine/drawing/BonePoses.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/MeshFile.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/scenes/GameObject.h"

#include <gtest/gtest.h>

namespace
{
// Squares of one metre, side by side.
MeshData MakeFloor(int width)
{
    MeshData floor;
    for (int i = 0; i < width; ++i)
    {
        const auto  first = static_cast<std::uint32_t>(floor.vertices.size());
        const float left  = static_cast<float>(i);
        for (const Vector3 corner : { Vector3(0, 0, 0), Vector3(0, 0, 1), Vector3(1, 0, 1), Vector3(1, 0, 0) })
            floor.vertices.push_back({ .position = corner + Vector3(left, 0, 0) });
        for (const std::uint32_t corner : { 0u, 1u, 2u, 0u, 2u, 3u })
            floor.indices.push_back(first + corner);
    }
    return floor;
}
}

TEST(MeshFile, DamagedFilesAreRefusedAndNeverCrash)
{
    MeshData mesh = MakeFloor(2);
    mesh.bones.push_back({ .path = "Root" });
    const Bytes good = WriteMesh(mesh);
    ASSERT_TRUE(ReadMesh(good));
    EXPECT_EQ(ReadMesh(good)->bones[0].path, "Root");

    for (std::size_t length = 0; length < good.size(); ++length)
        EXPECT_FALSE(ReadMesh(BytesView(good).first(length))) << length;

    // Whatever the changed byte means, a mesh that is returned must be drawable.
    for (std::size_t at = 0; at < good.size(); ++at)
    {
        Bytes damaged = good;
        damaged[at] ^= std::byte{ 0xFF };
        if (const std::optional<MeshData> read = ReadMesh(damaged))
        {
            for (const std::uint32_t index : read->indices)
                ASSERT_LT(index, read->vertices.size());
            Mesh drawn(*read);
        }
    }
}

TEST(Drawable, AMaterialIsSharedUntilARendererAsksForItsOwn)
{
    Engine engine({});
    auto   material = std::make_shared<Material>("Lit", "Shirt");
    auto&  first    = GameObject::Create("First").Add<MeshRenderer>();
    auto&  second   = GameObject::Create("Second").Add<MeshRenderer>();
    first.SetSharedMaterial(material);
    second.SetSharedMaterial(material);

    material->SetNumber("_Glossiness", 0.5f);
    EXPECT_EQ(second.GetSharedMaterial()->GetNumber("_Glossiness"), 0.5f);

    second.GetMaterial()->SetColor("_Color", { 1, 0, 0, 1 });
    EXPECT_EQ(second.GetMaterial()->GetColor("_BaseColor"), (Color{ 1, 0, 0, 1 })) << "two names of one thing";
    EXPECT_EQ(second.GetMaterial(), second.GetSharedMaterial().get()) << "only one copy is made";
    EXPECT_EQ(first.GetSharedMaterial()->GetColor("_BaseColor"), Color());
}

TEST(Drawable, OnlyWhatIsInSightIsDrawnAndSpareSlotsDrawTheMeshAgain)
{
    Engine   engine({});
    MeshData wide      = MakeFloor(100);
    wide.sectionMetres = 10;
    auto& floor        = GameObject::Create("Floor").Add<MeshRenderer>();
    floor.SetMesh(std::make_shared<Mesh>(wide));
    const auto paint  = std::make_shared<Material>("Lit");
    const auto shadow = std::make_shared<Material>("SeeThrough");
    floor.SetSharedMaterials({ paint, shadow });

    GameObject& eye = GameObject::Create("Camera");
    eye.GetTransform().SetPosition({ 5, 1, -5 });
    const View view = eye.Add<Camera>().MakeView(100, 100);

    DrawList list;
    static_cast<Drawable&>(floor).Collect(view, list);
    list.Sort();
    ASSERT_EQ(list.GetCount(), 2u);
    EXPECT_EQ(list.Get(0).material, paint.get());
    EXPECT_EQ(list.Get(1).material, shadow.get()) << "transparent things come last";
    EXPECT_EQ(list.Get(0).first, 0u);
    EXPECT_LE(list.Get(0).count, 3u * 60) << "three of ten sections at most";
    EXPECT_EQ(list.Get(0).count, list.Get(1).count);
}

TEST(Camera, PlacesOnTheScreenLeadBackToTheWorld)
{
    Engine      engine({ .width = 1920, .height = 1080 });
    GameObject& object = GameObject::Create("Camera");
    object.GetTransform().SetPosition({ 3, 2, -10 });
    object.GetTransform().LookAt({ 0, 1, 20 });
    Camera& camera = object.Add<Camera>();

    const struct Case
    {
        const char* name;
        Rectangle   viewport;
        float       flatHalfHeight;
    } cases[] = {
        { "whole screen", { 0, 0, 1, 1 }, 0 },
        { "right half", { 0.501f, 0, 0.499f, 1 }, 0 },
        { "without perspective", { 0, 0, 1, 1 }, 5 },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        camera.SetViewport(c.viewport);
        camera.SetFlatHalfHeight(c.flatHalfHeight);
        const Vector3 place(1, 3, 5);
        const Vector3 screen = camera.WorldToScreen(place);
        EXPECT_LT(glm::length(camera.ScreenToWorld(screen) - place), 1e-3f);
        const Ray ray = camera.GetRay(Vector2(screen));
        EXPECT_LT(glm::length(glm::cross(place - ray.origin, ray.direction)), 1e-3f);
        EXPECT_GT(camera.WorldToScreen(place + object.GetTransform().GetUp()).y, screen.y) << "pixels count from below";
        EXPECT_GT(camera.WorldToScreen(place + object.GetTransform().GetRight()).x, screen.x);
    }
    EXPECT_LT(camera.WorldToScreen({ 3, 2, -20 }).z, 0) << "behind the camera";
}
