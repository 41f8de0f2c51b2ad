#include "data/tables/BowlingTables.h"
#include "engine/app/Engine.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "match/ball/Ball.h"
#include "match/ball/BatContact.h"
#include "match/batting/BatsmanController.h"
#include "match/fielding/FielderController.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/KeeperController.h"
#include "match/gameplay/GamePlayController.h"
#include "tests/BakedResources.h"

#include <gtest/gtest.h>

namespace
{
// The side as it stands in the match, with real bodies and clips, and hits into it.
class Fielding : public ::testing::Test
{
protected:
    Fielding()
    {
        (void)GameDataReader::Instance().LoadData();
        (void)GameDataReader::Instance().LoadDataBasedOnMatchType();
        Scenes::Get().Load("FieldingTrial");
        Run(0.1f);
        m_Play = GamePlayController::Instance();
    }

    void Run(float seconds)
    {
        for (float passed = 0; passed < seconds; passed += Frame)
            m_Engine.RunFrame(Frame);
    }

    struct Ended
    {
        std::optional<float> missedBy;  // metres, from the hand that took it to where the ball was to be
        BallOutcome          outcome;
    };

    // Until the next ball can be bowled.
    Ended Hit(const Stroke& hit, bool theyRun = false)
    {
        constexpr float LongestBall = 25, GetReady = 1, Hesitation = 0.9f;

        Ball&            ball     = *m_Play->GetBallController();
        FieldingManager& fielders = *m_Play->GetFieldingManager();
        m_Play->ResetGamePlayCycle(false, false, false);
        fielders.OnBowlingStarted();
        Run(GetReady);
        ball.Hit({ 0.1f, 0.6f, 8.2f }, hit.GetVelocity(Defines::BatsmanHand::kRightHand));
        const BallPath path = ball.GetPath();
        if (theyRun)
        {
            Run(Hesitation);
            m_Play->GetBatsmanController()->OnRunButtonClick(BattingButton::kButtonStartRunning);
        }
        Ended ended;
        for (float passed = 0; !ball.GetPath().GetIsEmpty(); passed += Frame)
        {
            ended.outcome = m_Play->GetBallOutcome();
            m_Engine.RunFrame(Frame);
            const FielderControllerBase* taker = fielders.GetTaker();
            if (!ended.missedBy && taker && taker->GetBallCaught())
            {
                const Vector3 place(path.GetPoints()[taker->GetGathering().index].pos);
                ended.missedBy = glm::distance(taker->GetBallInHandPosition(), place);
            }
            if (passed > LongestBall)
            {
                ADD_FAILURE() << "nobody ends it";
                break;
            }
        }
        return ended;
    }

    static constexpr float Frame = 0.008f;

    Engine              m_Engine{ { .resourceFolders = { GetBakedResources() } } };
    GamePlayController* m_Play = nullptr;
};
}

TEST_F(Fielding, HandsMeetTheBallAndEveryBallEnds)
{
    struct Case
    {
        const char* name;
        Stroke      hit;
        bool        isTaken;
    };
    const Case cases[] = {
        { "driven to cover", { 25, 2, 238 }, true },
        { "edged to slip", { 27, 3, 343 }, true },
        { "skied", { 22, 74, 200 }, true },
        { "cut hard", { 29, 3, 278 }, true },
        { "dropped at his feet", { 5, -10, 215 }, true },
        { "into the crowd", { 36, 38, 165 }, false },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        const Ended ended = Hit(c.hit);
        EXPECT_EQ(ended.missedBy.has_value(), c.isTaken);
        EXPECT_LT(ended.missedBy.value_or(0), 0.4f);
    }
}

TEST_F(Fielding, AThrowThatIsThereFirstRunsSomebodyOut)
{
    struct Case
    {
        const char* name;
        Stroke      hit;
        bool        isOut;
        int         runs;
    };
    const Case cases[] = {
        { "straight to cover", { 22, 2, 240 }, true, 0 },
        { "to the man at fine leg", { 22, 4, 27 }, false, 1 },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        const BallOutcome outcome = Hit(c.hit, true).outcome;
        EXPECT_EQ(outcome.outEvent == BattingStatus::kRunOut || outcome.outEvent == BattingStatus::kRunOutByKeeper, c.isOut);
        EXPECT_EQ(outcome.runs, c.runs);
    }
}

TEST_F(Fielding, WhoeverLeavesHisGroundAndMissesIsStumped)
{
    for (const bool isOut : { true, false })
    {
        Ball&       ball    = *m_Play->GetBallController();
        GameObject& striker = *m_Play->GetBatsmanController()->GetOnStrikeBatsmanGameobject();
        m_Play->ResetGamePlayCycle(false, false, false);
        Run(0.1f);
        m_Play->GetKeeperController()->GetBody().SetPosition({ -0.3f, 0, 11.3f });
        striker.GetTransform().SetPosition({ 1, 0, isOut ? 6.5f : 9.5f });

        const auto& rows = GameDataReader::Instance().m_BowlerDeliveryConfiguration_KV;
        ball.SetPitchPointPosition({ -0.3f, 0, 5.5f });
        ball.SetBallReleaseParameters(rows.front(), BowlingStyle::Spin, rows.front().deliveryType, 0, false, 0,
                                      { -0.3f, 2.1f, -8.7f });
        ball.Activate(true, false);
        BallOutcome outcome;
        for (float passed = 0; ball.GetIsBallReleased() && passed < 10; passed += Frame)
        {
            outcome = m_Play->GetBallOutcome();
            m_Engine.RunFrame(Frame);
        }
        EXPECT_EQ(outcome.outEvent, isOut ? BattingStatus::kStumped : BattingStatus::kNone);
        EXPECT_FALSE(ball.GetIsBallReleased()) << "nobody ends it";
    }
}
