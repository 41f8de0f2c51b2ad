#include "baker/clips/BatChecks.h"
#include "baker/clips/ClipPlan.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/app/Engine.h"
#include "engine/reflection/Json.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "match/batting/BatsmanAnimData.h"
#include "match/batting/StrokeReach.h"
#include "tests/BakedResources.h"
#include "tests/engine/time/Frames.h"

#include <gtest/gtest.h>

namespace
{
// The bat as the game moves it, between two keys of its clip.
SolvedPose GetBatAt(const Clip& clip, float seconds)
{
    const ClipTrack&  track = clip.tracks.back();
    const float       keys  = seconds / clip.secondsPerKey;
    const std::size_t key   = static_cast<std::size_t>(keys);
    const float       part  = keys - static_cast<float>(key);
    SolvedPose        pose;
    pose.batPlace = glm::mix(track.positions[key], track.positions[key + 1], part);
    pose.batTurn  = glm::slerp(track.rotations[key], track.rotations[key + 1], part);
    return pose;
}
}

// The clip must move the bat into the ball's way, also for players who are a little early or late.
TEST(BatsmanClips, EveryShotMeetsItsBall)
{
    Engine engine({ .resourceFolders = { GetBakedResources() } });
    int    count = 0;
    for (int number = 0; number < 7; ++number)
    {
        const auto list = Resources::Get().Load<BatsmanAnimData>("BatsmanAnimData/BatsmanAnimDataNew" + std::to_string(number));
        for (const std::string& path : list->Clips)
        {
            SCOPED_TRACE(path);
            const std::shared_ptr<Clip> clip = Resources::Get().Load<Clip>(path);
            ClipFacts                   facts;
            const std::optional<Bytes>  text = Resources::Get().ReadBytes(path + ".facts.json");
            ASSERT_TRUE(text && ReadJson(AsText(*text), facts).empty());

            EXPECT_LT(glm::distance(StrokeReach::FindContact(*clip, facts.contactSeconds, false), facts.contactPlace), 0.02f);
            for (const float late : { -0.04f, -0.02f, 0.02f, 0.04f })
                EXPECT_TRUE(GetIsBatInTheWay(GetBatAt(*clip, facts.contactSeconds + late), facts.contactPlace, Right)) << late;
            ++count;
        }
    }
    EXPECT_EQ(count, 112);
}

// For two runs he must get 2.1 m to the crease and turn; then the match moves him.
TEST(BatsmanClips, WhoRunsTwoTurnsAtTheCrease)
{
    Engine      engine({ .resourceFolders = { GetBakedResources() } });
    GameObject& batsman  = GameObject::Create("kv_Batsman_T0");
    Animator&   animator = batsman.Add<Animator>();
    animator.SetController(Resources::Get().Load<AnimatorController>("Cast/Animators/Batsman"));
    animator.SetInt("DoubleRunType", 2);
    animator.SetTrigger("Trigger_Run_Double");

    float farthest = 0;
    while (!animator.GetIsIn("Double_Run") || animator.GetStatePart() < 0.74f)
    {
        engine.RunFrame(0.008);
        farthest = std::max(farthest, batsman.GetTransform().GetPosition().z);
    }
    EXPECT_NEAR(farthest, 2.05f, 0.1f);
    EXPECT_LT(batsman.GetTransform().GetForward().z, -0.99f);

    RunSeconds(engine, 0.5);
    EXPECT_EQ(animator.GetStateName(), "RBW_Run_R");
}
