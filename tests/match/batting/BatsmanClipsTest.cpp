#include "baker/clips/BatChecks.h"
#include "baker/clips/ClipPlan.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/app/Engine.h"
#include "engine/reflection/Json.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "match/batting/BatsmanAnimData.h"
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

// Ball and bat meet only if the bat of the clip is in the ball's way, also for who plays a little early or late.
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

            const SolvedPose bat = GetBatAt(*clip, facts.contactSeconds);
            EXPECT_LT(glm::distance(bat.batPlace + bat.batTurn * Vector3(0, -SweetSpot, 0), facts.contactPlace), 0.02f);
            for (const float late : { -0.04f, -0.02f, 0.02f, 0.04f })
                EXPECT_TRUE(GetIsBatInTheWay(GetBatAt(*clip, facts.contactSeconds + late), facts.contactPlace, Right)) << late;
            ++count;
        }
    }
    EXPECT_EQ(count, 99);
}

// The match tells what batsmen do by triggers, and waits for states by their names.
TEST(BatsmanClips, EveryTriggerLeadsToItsState)
{
    struct Case
    {
        const char* trigger;
        const char* state;
    };
    const Case cases[] = {
        { "Trigger_Defence_Leave", "Defence_Leave" },
        { "Trigger_Radical_Leave", "Radical_Leave" },
        { "Trigger_Brute_Leave", "Brute_Leave" },
        { "TriggerStance", "Stance" },
        { "TriggerReady", "Ready" },
        { "TriggerMoveFront", "MoveStationaryFront" },
        { "TriggerMoveBack", "MoveStationaryBack" },
        { "TriggerRunnerIdle", "Runner_Idle" },
        { "TriggerRBW_Cancel", "RBW_Cancel" },
        { "TriggerRBW_Run", "RBW_Run" },
        { "TriggerRBW_RunNonStriker", "RBW_RunNonStriker" },
        { "TriggerRBW_StopNormal", "RBW_StraightRunStop_L" },
        { "TriggerRBW_RunStopStand", "RBW_RunStopStand" },
        { "TriggerRunnerReady", "Runner_Ready" },
        { "TriggerRBW_StopAndTurn", "RBW_StopAndTurn" },
        { "TriggerSettleToCreaseFast", "SettleToCreaseFast" },
        { "TriggerSettleToCreaseSlow", "SettleToCreaseSlow" },
        { "TriggerDefaultIdle", "DefaultIdle" },
        { "TriggerIdle_v1", "Idle_Batspin_v1" },
        { "TriggerIdle_v2", "Idle_v2" },
        { "TriggerIdle_v3", "BeforeStance_v2" },
        { "TriggerIdle_v4", "BeforeStance_v3" },
        { "TriggerIdle_v5", "BeforeStance_v4" },
        { "TriggerIdle_v1_R", "Idle_Batspin_v1_R" },
        { "TriggerIdle_v2_R", "Idle_v2_R" },
        { "TriggerIdle_v3_R", "BeforeStance_v2_R" },
        { "TriggerIdle_v4_R", "BeforeStance_v3_R" },
        { "TriggerIdle_v5_R", "BeforeStance_v4_R" },
        { "TriggerStanceBalanced", "StanceBalanced" },
        { "TriggerStanceBrute", "StanceBrute" },
        { "TriggerStanceDefensive", "StanceDefensive" },
        { "TriggerStanceRadical", "StanceRadical" },
        { "TriggerBatsmanWalkAfterOut", "BatsmanWalkAfterOut" },
        { "Trigger_HitByBall", "HitByBall" },
        { "Trigger_LookBackOnBallMiss", "LookBackOnBallMiss" },
        { "TriggerRBW_RunDiveStand", "RBW_RunDiveStand" },
        { "TriggerDuck", "Duck" },
        { "TriggerRBW_Run_R", "RBW_Run_R" },
        { "Trigger_Run_Double", "Double_Run" },
        { "Trigger_RBW_Dive", "RBW_Dive" },
        { "Trigger_RBW_DoubleRunCancel", "RBW_DoubleRunCancel" },
    };

    Engine    engine({ .resourceFolders = { GetBakedResources() } });
    Animator& animator = GameObject::Create("kv_Batsman_T0").Add<Animator>();
    animator.SetController(Resources::Get().Load<AnimatorController>("Cast/Animators/Batsman"));
    for (const Case& c : cases)
    {
        animator.SetTrigger(c.trigger);
        RunSeconds(engine, 0.05);
        EXPECT_EQ(animator.GetStateName(), c.state);
    }

    animator.Play("StanceDefensive");
    animator.SetBool("ReadyToPlayShot", true);
    RunSeconds(engine, 0.05);
    EXPECT_EQ(animator.GetStateName(), "Ready");
    EXPECT_TRUE(animator.Play("PlayShot"));
}

// Two runs: 2.1 m to the crease, round, and the match goes on with him.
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
