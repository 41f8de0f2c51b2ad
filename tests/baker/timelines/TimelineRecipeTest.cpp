#include "baker/Baker.h"
#include "engine/animation/Director.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/reflection/Json.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "tests/BakedResources.h"
#include "tests/engine/time/Frames.h"

#include <gtest/gtest.h>

namespace
{
class TimelineRecipe : public testing::Test
{
protected:
    // Answers the first problem, or else the first warning.
    std::string BakeScene(const std::string& lines)
    {
        const std::string start = "roles anna bert\nsignals Ring\nseconds 4\n0 shot anna full\n";
        EXPECT_TRUE(WriteFile(m_Folder / "content/Scene.timeline", start + lines));
        EXPECT_TRUE(WriteFile(m_Folder / "content/Acts/Poses.json", R"({ "Still": {} })"));

        const auto       isTimelines = [](const Recipe* recipe) { return recipe->GetPlan().files == "*.timeline"; };
        const BakeReport report      = Bake({ m_Folder / "source", m_Folder / "content", m_Folder / "resources", {} },
                                            { *std::ranges::find_if(Recipe::GetAll(), isTimelines) });
        if (!report.problems.empty())
            return report.problems.front();
        Timeline timeline;
        EXPECT_TRUE(ReadJson(ReadTextFile(m_Folder / "resources/Scene.json").value_or(""), timeline).empty());
        return timeline.warnings.empty() ? "" : timeline.warnings.front();
    }

    TemporaryFolder m_Folder;
};
}

TEST_F(TimelineRecipe, NamesWhatIsWrongWithAScene)
{
    const std::pair<const char*, const char*> cases[] = {
        { "carl at 0 0", "\"carl\" is no role" },
        { "1 signal Knock", "no signal \"Knock\"" },
        { "anna at 0 0\n  0 play Clips/Nothing", "no clip \"Clips/Nothing\"" },
        { "anna at 0 0\n  0 do Cartwheel", "no act or pose \"Cartwheel\"" },
        { "anna at 0 0 stands Still\nprop cup is Props/Nothing", "no prop \"Props/Nothing\"" },
        { "anna at 0 0 stands Still\ntake\n1 shot anna full", "Nothing films the beginning of a take" },
        { "anna at 0 0 stands Still\nbert at 0 3\n  1 greet anna Still", "their hands miss" },
        { "anna at 0 0 stands Still\nbert at -2 0\n  0 walk to 2 0", "anna and bert overlap" },
        { "anna at 0 0 glad", "anna is glad, but stands still" },
    };
    for (const auto& [lines, expected] : cases)
        EXPECT_NE(BakeScene(lines).find(expected), std::string::npos) << lines << "\n" << BakeScene(lines);
}

TEST_F(TimelineRecipe, AnActorArrivesWhereHeIsSentAlsoInAMirror)
{
    ASSERT_EQ(BakeScene("anna at 1 0\n  0.5 walk to 1 1, 3 2 until 3.5"), "");

    Engine      engine({ .resourceFolders = { m_Folder / "resources" } });
    Director&   director = GameObject::Create("Director").Add<Director>();
    GameObject& anna     = GameObject::Create("Anna");
    for (const float side : { 1.0f, -1.0f })
    {
        director.SetTimeline(Resources::Get().Load<Timeline>("Scene"));
        director.SetMirrored(side < 0);
        director.Lend("anna", anna);
        director.Play();
        RunSeconds(engine, 4.2);
        EXPECT_LT(glm::distance(anna.GetTransform().GetPosition(), Vector3(3 * side, 0, 2)), 0.01f);
        EXPECT_GT(anna.GetTransform().GetForward().x * side, 0.8f);
    }
}

TEST_F(TimelineRecipe, ActorsShiftTheirWeightWhileTheSceneWaits)
{
    ASSERT_EQ(BakeScene("waits Ring\n1 signal Ring\nanna at 0 0 stands Still"), "");
    EXPECT_NE(BakeScene("waits Ring\n1 signal Ring\nanna at 0 0\n  0 walk to 0 3").find("still moves"), std::string::npos);
    ASSERT_EQ(BakeScene("waits Ring\n1 signal Ring\nanna at 0 0 stands Still"), "");

    Engine      engine({ .resourceFolders = { m_Folder / "resources" } });
    Director&   director = GameObject::Create("Director").Add<Director>();
    GameObject& anna     = GameObject::Create("Anna");
    GameObject& hips     = GameObject::Create("Root_J", &GameObject::Create("MainRoot", &anna));
    director.SetTimeline(Resources::Get().Load<Timeline>("Scene"));
    director.Lend("anna", anna);
    director.onSignal.Add(anna, [&](const TimelineSignal&) { director.Pause(); });
    director.Play();
    RunSeconds(engine, 2);
    float least = 1, most = -1;
    for (int second = 0; second < 10; ++second)
    {
        RunSeconds(engine, 1);
        const float aside = hips.GetTransform().GetPosition().x;
        least             = std::min(least, aside);
        most              = std::max(most, aside);
    }
    EXPECT_GT(most - least, 0.03f);
    EXPECT_EQ(director.GetSeconds(), 1);
}

TEST_F(TimelineRecipe, EachTakeFilmsTheWholeScene)
{
    ASSERT_EQ(BakeScene("2 shot anna waist\nanna at 0 0 stands Still\ntake\n3 shot anna face\n0 shot anna wide"), "");

    Engine     engine({ .resourceFolders = { m_Folder / "resources" } });
    const auto scene = Resources::Get().Load<Timeline>("Scene");
    EXPECT_EQ(scene->GetTakeCount(), 2);
    EXPECT_EQ(scene->FindShot(0, 1)->name, "anna full");
    EXPECT_EQ(scene->FindShot(0, 3.5)->name, "anna waist");
    EXPECT_EQ(scene->FindShot(1, 1)->name, "anna wide");
    EXPECT_EQ(scene->FindShot(1, 3.5)->name, "anna face");
}

TEST(Timelines, NoneOfTheGamesHasAWarning)
{
    Engine                         engine({ .resourceFolders = { GetBakedResources() } });
    const std::vector<std::string> files = Resources::Get().GetPathsIn("CutScenes", ".json");
    EXPECT_FALSE(files.empty());
    for (const std::string& file : files)
        EXPECT_EQ(Resources::Get().Load<Timeline>(file.substr(0, file.rfind('.')))->warnings, std::vector<std::string>())
            << file;
}
