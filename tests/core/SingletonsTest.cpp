#include "core/singletons/Manager.h"
#include "core/singletons/MonoSingleton.h"
#include "engine/app/Engine.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Scenes.h"

#include <gtest/gtest.h>

namespace
{
int s_Starts = 0;

class Bookkeeper : public Manager<Bookkeeper>
{
    REFLECTED(Bookkeeper);
};

class Groundsman : public MonoSingleton<Groundsman>
{
    REFLECTED(Groundsman);

protected:
    void OnStart() override { ++s_Starts; }
};
}

REFLECT(Bookkeeper)
{}
REFLECT(Groundsman)
{}

TEST(Singletons, AManagerLivesAcrossScenesUntilItIsDestroyed)
{
    Engine engine({});
    Scenes::Get().Register("Next", [] {});
    Bookkeeper& first = Bookkeeper::Instance();
    EXPECT_EQ(first.GetGameObject().GetName(), "(singleton) Bookkeeper");
    Scenes::Get().Load("Next");
    engine.RunFrame(0.016);
    EXPECT_EQ(&Bookkeeper::Instance(), &first);

    // The old instance stays in memory until the end of the frame, but Instance() must not return it.
    first.DestroyInstance();
    EXPECT_FALSE(Bookkeeper::IsIntanceCreated());
    Bookkeeper& second = Bookkeeper::Instance();
    EXPECT_NE(&second, &first);
    engine.RunFrame(0.016);
    EXPECT_EQ(&Bookkeeper::Instance(), &second);
}

TEST(Singletons, ASceneCopyOfAServiceNeverStarts)
{
    Engine engine({});
    s_Starts = 0;
    Scenes::Get().Register("WithService", [] { GameObject::Create("Copy").Add<Groundsman>(); });
    for (int visit = 0; visit < 3; ++visit)
    {
        Scenes::Get().Load("WithService");
        engine.RunFrame(0.016);
    }
    EXPECT_EQ(s_Starts, 1);
    EXPECT_EQ(GameObject::FindAll<Groundsman>(true).size(), 1u);
}
