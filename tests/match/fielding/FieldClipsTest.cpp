#include "core/defines/PlayDefines.h"
#include "data/tables/BowlingTables.h"
#include "data/tables/GameDataReader.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Clip.h"
#include "engine/app/Engine.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "match/ball/Stumps.h"
#include "match/fielding/CatchGrid.h"
#include "match/fielding/Stumping.h"
#include "tests/BakedResources.h"
#include "tests/engine/time/Frames.h"

#include <gtest/gtest.h>

namespace
{
// Hears what clips tell the actors' controllers.
class ClipEar : public Component
{
public:
    void OnAnimationFinishedWithParam(int what) { heard.push_back(what); }

    std::vector<int> heard;

private:
    REFLECTED(ClipEar);
};

// All people on the field, as in a match.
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

    Engine      m_Engine{ { .resourceFolders = { GetBakedResources() } } };
    GameObject* m_Field = nullptr;
};
}

REFLECT(ClipEar)
{
    METHOD(OnAnimationFinishedWithParam);
}

TEST_F(FieldClips, BallsInHandsAndCatchGridsAreWhereTheMatchCountsOnThem)
{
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

// He stands beside the stumps, and the match mirrors his clip for the other side.
TEST_F(FieldClips, TheKeeperStumpsWhereTheStumpsAre)
{
    GameObject& keeper   = Find("Keeper_T_Variant");
    Animator&   animator = *keeper.Get<Animator>();
    for (const float x : { -1.5f, -0.6f, -0.1f, 0.6f })
    {
        const StumpingReach reach = FindStumping(x).value();
        keeper.GetTransform().SetPosition({ x, 0, StumpsZ + reach.behind });
        animator.SetBool("MirrorAnimation", x > 0);
        animator.Play(ToText(reach.animation).substr(1));
        RunSeconds(m_Engine, reach.breaksAfter);
        const char*   hand = x > 0 ? "BallObjectRightHand" : "BallObjectLeftHand";
        const Vector3 ball = keeper.FindBelow(hand)->GetTransform().GetPosition();
        EXPECT_NEAR(ball.x, 0, 0.25f) << x;
        EXPECT_NEAR(ball.z, StumpsZ, 0.12f) << x;
    }
}

// The ball starts at the table's release point, so the run-up has to bring the hand there.
TEST_F(FieldClips, EveryBowlerReleasesTheBallWhereHisTableSaysSo)
{
    GameDataReader& reader = GameDataReader::Instance();
    (void)reader.LoadData();  // the menus' tests check them
    GameObject&      bowler   = Find("Bowler");
    Animator&        animator = *bowler.Get<Animator>();
    const Transform& ball     = bowler.FindBelow("BallObjectRightHand")->GetTransform();
    auto&            ear      = bowler.Add<ClipEar>();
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
