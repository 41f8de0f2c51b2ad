#include "engine/app/Engine.h"
#include "engine/scenes/GameObject.h"
#include "tests/BakedResources.h"
#include "ui/loading/LoadingScreens.h"

#include <gtest/gtest.h>

using namespace Orvel::UI;

TEST(SceneLoader, ChangesTheSceneUnseen)
{
    Engine engine({ .resourceFolders = { GetBakedResources() } });
    for (const char* scene : { "Old", "New", "Guest", "Third" })
        Scenes::Get().Register(scene, [] {});
    Scenes::Get().Load("Old");
    engine.RunFrame(0.02);

    SceneLoader::Instance().MultiSceneLoad(LoadingScreenType::Clouds, { "New", "Guest", "Third" });
    const auto isCovering = [] { return GameObject::FindFirst<CloudLoadingBehaviour>() != nullptr; };
    for (int frame = 0; frame < 20; ++frame)  // the clouds close for half a second
        engine.RunFrame(0.02);
    EXPECT_TRUE(isCovering());
    EXPECT_TRUE(Scenes::Get().Find("Old"));

    for (int frame = 0; frame < 100 && isCovering(); ++frame)
        engine.RunFrame(0.02);
    EXPECT_FALSE(isCovering());
    EXPECT_FALSE(Scenes::Get().Find("Old"));
    EXPECT_TRUE(Scenes::Get().Find("Guest"));
    EXPECT_EQ(Scenes::Get().GetActive()->GetName(), "New");

    SceneLoader::Instance().DestroyInstance();  // as signing out does
    engine.RunFrame(0.02);
    EXPECT_TRUE(GameObject::FindAll<CloudLoadingBehaviour>(true).empty());
}
