#include "core/defines/PlayDefines.h"
#include "data/tables/BowlingTables.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/app/Engine.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "match/fielding/CatchGrid.h"
#include "tests/BakedResources.h"
#include "tests/engine/time/Frames.h"

#include <gtest/gtest.h>

namespace
{
// Hears what clips tell whoever plays the match.
class Ear : public Component
{
public:
    void OnAnimationFinished() { heard.push_back(-1); }
    void OnAnimationFinishedWithParam(int what) { heard.push_back(what); }

    std::vector<int> heard;

private:
    REFLECTED(Ear);
};

// Everybody who stands in the field, as the match has them.
class FieldClips : public ::testing::Test
{
protected:
    FieldClips()
    {
        if (const auto field = Resources::Get().Load<Template>("Cast/Field"))
            m_Field = &field->Instantiate();
        EXPECT_TRUE(m_Field) << "build everything first: this reads what ships";
    }

    GameObject& Find(const char* name) const { return *m_Field->FindBelow(name); }

    std::string PlayTrigger(const char* who, std::string_view trigger)
    {
        Animator& animator = *Find(who).Get<Animator>();
        animator.SetTrigger(trigger);
        RunSeconds(m_Engine, 0.05);
        return animator.GetStateName();
    }

    // Goes on until the clip has told as much as it has to tell.
    std::vector<int> Listen(const char* who, std::string_view state)
    {
        GameObject& object   = Find(who);
        auto&       ear      = object.GetOrAdd<Ear>();
        Animator&   animator = *object.Get<Animator>();
        ear.heard.clear();
        EXPECT_TRUE(animator.Play(state)) << state;
        while (animator.GetIsIn(state) && animator.GetStatePart() < 1)
            m_Engine.RunFrame(0.02);
        return ear.heard;
    }

    Engine      m_Engine{ { .resourceFolders = { GetBakedResources() } } };
    GameObject* m_Field = nullptr;
};
}

REFLECT(Ear)
{
    METHOD(OnAnimationFinished);
    METHOD(OnAnimationFinishedWithParam);
}

// The match looks for parts by their names; one that is missing ends in a fielder without a ball.
TEST_F(FieldClips, EverybodyHasThePartsThatTheMatchLooksFor)
{
    const std::vector<const char*> handles{ "Model",  "Stickers",           "HairsAndBeardsRoot",  "Night_Shadow",
                                            "Ball",   "BallObjectLeftHand", "BallObjectRightHand", "RightTargetForBallCollect",
                                            "CamRig", "CollectCamPos",      "kv_fielder_Cloth",    "LeftTargetForBallCollect" };
    const std::map<std::string, std::vector<const char*>> more{
        { "Bowler", { "Cap 1", "GoPRo_rig", "ballCamTransform" } },
        { "fielder_T9", { "Cap 1", "CatchGrid" } },
        { "Keeper_T_Variant", { "Gloves", "Keeper_Helmet", "Pads" } },
    };
    for (const auto& [who, parts] : more)
        for (const auto* list : { &handles, &parts })
            for (const char* part : *list)
                EXPECT_TRUE(Find(who.c_str()).FindBelow(part)) << who << " has no " << part;

    EXPECT_EQ(Find("FielderRoot").GetChildCount(), 9u);
    EXPECT_EQ(Find("SpawnPoints").GetChildCount(), 12u);
    for (const char* umpire : { "Umpire_BowlerEnd", "Umpire_SquareLeg" })
        for (const char* part : { "mesh/kv_umpire_body", "mesh/kv_umpire_head", "Colliders", "CamRig", "UmpireCollider_1" })
            EXPECT_TRUE(Find(umpire).FindPath(part)) << umpire << " has no " << part;

    // Balls in hands hang on the bones, and move with them.
    const Transform& ball   = Find("Bowler").FindBelow("BallObjectRightHand")->GetTransform();
    const Vector3    before = ball.GetPosition();
    PlayTrigger("Bowler", "TriggerFast_RO_LO");
    RunSeconds(m_Engine, 1);
    EXPECT_GT(glm::distance(ball.GetPosition(), before), 1);

    // Cells are counted in a box of this size.
    const Vector3 grid = Find("fielder_T1").FindBelow("CatchGrid")->GetTransform().GetLocalScale();
    EXPECT_FLOAT_EQ(grid.x, FielderCatchGrid.cell.x * static_cast<float>(FielderCatchGrid.columns));
    EXPECT_FLOAT_EQ(grid.y, FielderCatchGrid.cell.y * static_cast<float>(FielderCatchGrid.rows));
}

TEST_F(FieldClips, EveryTriggerLeadsToItsState)
{
    struct Case
    {
        const char* who;
        const char* trigger;
        const char* state;
    };
    const Case cases[] = {
        { "fielder_T1", "TriggerIdleReset", "IdleMove" },
        { "fielder_T1", "TriggerRunFromIdle", "Run" },
        { "fielder_T1", "TriggerBackRunFromIdle", "BackRun" },
        { "fielder_T1", "TriggerSideRunFromIdle", "SideRun" },
        { "fielder_T1", "TriggerReadyIdleFromSideRun", "ReadyIdleFromSideRun" },
        { "fielder_T1", "TriggerReadyForDirectionalCatch", "ReadyForDirectionalCatch" },
        { "fielder_T1", "TriggerRunToStop", "RunToStop" },
        { "fielder_T1", "TriggerRunToStop_Var1", "RunToStop_Var1" },
        { "fielder_T1", "TriggerIdleFromRun", "IdleFromRun" },
        { "fielder_T1", "TriggerIdleAfterLongWait", "IdleAfterLongWait" },
        { "fielder_T1", "TriggerReadyForSlip", "ReadyForSlip" },
        { "fielder_T1", "TriggerReadyForField", "ReadyForField" },
        { "fielder_T1", "TriggerShield", "Shield" },
        { "fielder_T1", "TriggerLeaveHint", "LeaveHint" },
        { "fielder_T1", "TriggerBallRubb", "BallRubb" },
        { "fielder_T1", "TriggerIdle_v10", "Idle_v10" },
        { "fielder_T1", "TriggerAppeal_v6", "Appeal_v6" },
        { "fielder_T1", "TriggerWicketCelebration_v8", "WicketCelebration_v8" },
        { "Bowler", "TriggerFast_RR_LR", "FastBowler_RR_LR" },
        { "Bowler", "TriggerSpin_RO_LO", "SpinBowler_RO_LO" },
        { "Bowler", "TriggerSpin_RR_LR", "SpinBowler_RR_LR" },
        { "Bowler", "TriggerIdleForBowler", "Idle" },
        { "Bowler", "Trigger_Stance_FastBowler_R", "Stance_FastBowler_v3_R" },
        { "Bowler", "Trigger_Stance_FastBowler_L", "Stance_FastBowler_v3_L" },
        { "Bowler", "Trigger_Stance_FastBowler_v1", "Stance_FastBowler_v1" },
        { "Bowler", "Trigger_Stance_Spinner_R", "Stance_SpinBowler_R" },
        { "Bowler", "Trigger_Stance_Spinner_L", "Stance_SpinBowler_L" },
        { "Bowler", "Trigger_Stance_Spinner_v1", "Stance_SpinBowler_v1" },
        { "Bowler", "TriggerReadyForStumping", "ReadyForStumping" },
        { "Bowler", "TriggerStumping", "AroundStumps_Stumping" },
        { "Bowler", "TriggerStumpingSettle", "StumpingSettle" },
        { "Bowler", "TriggerAppeal_v3_Bowler", "Appeal_v3_Bowler" },
        { "Bowler", "TriggerAppeal_v2", "AppealStanding" },
        { "Bowler", "TriggerWicketCelebration_v4_Bowler", "WicketCelebration_v4_Bowler" },
        { "Keeper_T_Variant", "TriggerStance", "Stance" },
        { "Keeper_T_Variant", "TriggerReady", "Ready" },
        { "Keeper_T_Variant", "TriggerRun", "Run" },
        { "Keeper_T_Variant", "TriggerReady", "AroundStump_Ready" },  // out of the run: now he waits for throws
        { "Keeper_T_Variant", "TriggerStumping", "AroundStump_Stumping" },
        { "Keeper_T_Variant", "TriggerStumpingDiagonalStretched", "StumpingDiagonalStretched" },
        { "Keeper_T_Variant", "TriggerKeeperLowDiveKendrel_Left", "KeeperLowDiveKendrel_Left" },
        { "Keeper_T_Variant", "TriggerIdleMove_v10", "IdleMove_v10" },
        { "Keeper_T_Variant", "TriggerIdle", "Idle" },
        { "Umpire_BowlerEnd", "TriggerIdle_v2", "Idle_v2" },
        { "Umpire_BowlerEnd", "TriggerWalkAndTurn", "WalkAndTurn" },
        { "Umpire_BowlerEnd", "TriggerUmpireReaction2", "UmpireReaction2" },
    };
    for (const Case& c : cases)
        EXPECT_EQ(PlayTrigger(c.who, c.trigger), c.state) << c.who << " " << c.trigger;
}

// A ball isn't finished before its clip has said so, and a wrong word ends it in the middle of play.
TEST_F(FieldClips, ClipsTellTheMatchWhatItWaitsFor)
{
    constexpr int Finished = -1;
    struct Case
    {
        const char*      who;
        const char*      state;
        std::vector<int> events;
    };
    const Case cases[] = {
        { "Bowler", "FastBowler_RO_LO", { 8, 4, 2, 3 } },
        { "Bowler", "SpinBowler_RO_LO", { 8, 4, 2, 3 } },
        { "Bowler", "StumpingAppeal", { 7 } },
        { "Bowler", "Appeal_v1_Bowler", {} },
        { "Bowler", "Appeal_v2_Bowler", {} },
        { "Bowler", "Appeal_v3_Bowler", {} },
        { "fielder_T1", "Throw", { 0 } },
        { "fielder_T1", "ThrowInnerCircle", { 0 } },
        { "fielder_T1", "ThrowFromBoundary", { 0 } },
        { "fielder_T1", "ThrowFromInnerCircle", { 0 } },
        { "fielder_T1", "SideThrow", { 0 } },
        { "Keeper_T_Variant", "AroundStump_Stumping", { 4 } },
        { "Keeper_T_Variant", "StumpingFront", { 4 } },
        { "Keeper_T_Variant", "StumpingDiagonal", { 4 } },
        { "Keeper_T_Variant", "WicketCelebration_v5", { 3 } },
        { "Umpire_BowlerEnd", "WalkAndTurn", {} },
        { "Umpire_BowlerEnd", "IdleFromLongWait", {} },
        { "Umpire_BowlerEnd", "UmpireReaction1", {} },
    };
    for (const Case& c : cases)
        EXPECT_EQ(Listen(c.who, c.state), c.events) << c.who << " " << c.state;
    for (const char* signal : { "NotOut", "Boundary4", "Boundary6", "FreeHit", "NoBall", "NoBall_v2", "Out", "Bye", "LegBye",
                                "RevokeLastSignal", "RevokeLastSignalOut", "CommencementOfLastOver", "WarningBounceBall",
                                "ThirdUmpire", "WideBall", "DeadBall", "StrategicTimeout" })
        EXPECT_EQ(Listen("Umpire_BowlerEnd", signal), std::vector{ Finished }) << signal;
}

// The match sets the trigger before every ball, and takes it back when there is something to appeal for.
TEST_F(FieldClips, TheKeeperKeepsTheBallWhileHeAppeals)
{
    Animator& keeper = *Find("Keeper_T_Variant").Get<Animator>();
    for (const bool appeals : { false, true })
    {
        keeper.Play("Idle");
        keeper.SetTrigger("TriggerIdleAfterCollection");
        RunSeconds(m_Engine, 0.1);
        EXPECT_EQ(PlayTrigger("Keeper_T_Variant", "TriggerMiddleCollectionCenter"), "MiddleCollectionCenter");
        if (appeals)
            keeper.ResetTrigger("TriggerIdleAfterCollection");
        RunSeconds(m_Engine, 2);
        EXPECT_EQ(keeper.GetStateName(), appeals ? "Idle_On_Collection" : "Idle");
    }
}

// He stands beside the stumps, and the match mirrors him by the side.
TEST_F(FieldClips, TheKeeperStumpsWhereTheStumpsAre)
{
    GameObject& keeper   = Find("Keeper_T_Variant");
    Animator&   animator = *keeper.Get<Animator>();
    for (const float x : { -0.6f, 0.6f })
    {
        keeper.GetTransform().SetPosition({ x, 0, 10.78f });
        animator.SetBool("MirrorAnimation", x > 0);
        animator.Play("StumpingDiagonal");
        RunSeconds(m_Engine, 0.2);
        const char* ball = x > 0 ? "BallObjectRightHand" : "BallObjectLeftHand";
        EXPECT_NEAR(keeper.FindBelow(ball)->GetTransform().GetPosition().x, 0, 0.25f) << x;
    }
}

// The ball starts at the table's release point, so the run-up has to bring the hand there.
TEST_F(FieldClips, EveryBowlerReleasesTheBallWhereHisTableSaysSo)
{
    GameDataReader& reader = GameDataReader::Instance();
    (void)reader.LoadData();  // whoever tests the menus checks them
    GameObject&      bowler   = Find("Bowler");
    Animator&        animator = *bowler.Get<Animator>();
    const Transform& ball     = bowler.FindBelow("BallObjectRightHand")->GetTransform();
    auto&            ear      = bowler.Add<Ear>();
    for (const EnumValue& action : Type::Of<Defines::BowlingAnimType>().GetEnumValues())
    {
        SCOPED_TRACE(action.name);
        const auto controller = Resources::Get().Load<AnimatorController>("AnimationControllers/Bowler/" + action.name);
        ASSERT_TRUE(controller);
        const auto& table = reader.GetBowlerAnimTransformData(static_cast<Defines::BowlingAnimType>(action.value));
        animator.SetClip("FastBowler_RO_LO", controller->GetStates().front().clip);
        animator.Play("FastBowler_RO_LO");
        bowler.GetTransform().SetPose(table.InitialPositionRO, NoRotation);
        for (ear.heard.clear(); ear.heard.empty() || ear.heard.back() != 3;)
            m_Engine.RunFrame(0.008);
        EXPECT_LT(glm::distance(ball.GetPosition(), table.ReleasePointRO), 0.2f);
    }
}
