/*
 * Bowls whole deliveries in the BallPreview scene and checks where the ball goes and what it
 * reports. Net owns the engine, types a delivery and a shot into the scene's input fields, starts
 * the ball and runs the engine for a while. Results have to be read before the next ball is bowled
 * in the same Net, since they come from objects in the scene.
 */
#include "match/ball/Ball.h"

#include "engine/app/Engine.h"
#include "engine/drawing/LineRenderer.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/InputField.h"
#include "match/ball/Stumps.h"
#include "tests/BakedResources.h"
#include "tests/engine/time/Frames.h"
#include "tools/deliveries/BallPreview.h"

#include <gtest/gtest.h>

namespace
{
// One ball with the real batsman, bat and wickets.
class Net
{
public:
    // The engine is a member and so is ready before this body runs. The short wait gives the
    // objects of the scene time to start before a test uses them.
    Net()
    {
        Scenes::Get().Load("BallPreview");
        RunSeconds(m_Engine, 0.1);
    }

    // The seconds decide how much of the play has happened on return: 8 let a shot reach the
    // boundary, while 2 are enough for pads or stumps.
    Ball& Bowl(const char* delivery, const char* shot, int framesPerSecond = 60, float seconds = 8)
    {
        GameObject::Find("Delivery")->Get<InputField>()->SetText(delivery);
        GameObject::Find("Shot")->Get<InputField>()->SetText(shot);
        GameObject::FindFirst<BallPreview>()->OnBowl();
        RunSeconds(m_Engine, seconds, framesPerSecond);
        return *GameObject::FindFirst<Ball>();
    }

    void Wait(float seconds) { RunSeconds(m_Engine, seconds); }
    void SendBatsmanAway() { GameObject::Find("Striker")->SetActive(false); }

private:
    Engine m_Engine{ EngineOptions{ .resourceFolders = { GetBakedResources() } } };
};
}

TEST(Ball, IsTheSameAtEveryFrameRate)
{
    std::vector<Vector3> first;
    for (const int framesPerSecond : { 30, 60, 144 })
    {
        // A fresh engine for each rate keeps the state of one run out of the next.
        Net net;
        net.Bowl("out swinger fast 6 -0.45", "cover drive", framesPerSecond);
        const std::vector<Vector3> way = GameObject::Find("Way")->Get<LineRenderer>()->GetPlaces();
        // Guards the comparison below, which would pass for an empty line.
        ASSERT_GT(way.size(), 500u);
        if (first.empty())
            first = way;
        // Runs at different rates may stop a few places apart, so only the part they share is
        // compared, but there the places must be equal to the last bit.
        const std::size_t both = std::min(first.size(), way.size());
        EXPECT_TRUE(std::equal(first.begin(), first.begin() + static_cast<std::ptrdiff_t>(both), way.begin()))
            << framesPerSecond;
    }
}

TEST(Ball, GoesWhereTheShotSays)
{
    struct Case
    {
        const char* delivery;
        const char* shot;
        float       degrees;
        int         runs;
    };
    const Case cases[] = {
        { "out swinger fast 6 -0.45", "cover drive", 240, 4 },
        { "off spin 6 -0.1", "lofted on drive", 152, 6 },
        { "straight fast 1.2 0.1", "pull", 112, 4 },
    };
    Net net;
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.shot);
        const Ball& ball = net.Bowl(c.delivery, c.shot);
        // The angle and runs below hold for a well-timed stroke, so a change in timing shows up
        // here first.
        EXPECT_EQ(ball.GetShotTiming(), ShotTiming::PERFECT);
        EXPECT_NEAR(ball.getShotAngle(), c.degrees, 10);
        EXPECT_EQ(ball.GetPath().GetBoundaryRuns(), c.runs);
        EXPECT_FALSE(ball.GetHitPad());
    }
}

TEST(Ball, MeetsPadsAndStumps)
{
    Net          net;
    // The appeal is copied, so it outlives the next ball.
    const Appeal appeal = net.Bowl("straight fast 7.9 -0.03", "pull", 60, 2).GetOutcome().appeal;
    EXPECT_EQ(appeal.kind, BattingStatus::kLBW);
    EXPECT_TRUE(appeal.isGivenOut);
    // The pads stopped the ball, so leg before must not come with broken stumps.
    EXPECT_FALSE(GameObject::Find("Stumps_Batsman")->Get<Stumps>()->GetIsBroken());

    net.SendBatsmanAway();
    // The same delivery now meets no pads and goes on to the stumps, which shows that the batsman
    // was what kept it from them.
    EXPECT_EQ(net.Bowl("straight fast 7.9 -0.03", "pull", 60, 2).GetOutcome().outEvent, BattingStatus::kBowled);
    EXPECT_TRUE(GameObject::Find("Stumps_Batsman")->Get<Stumps>()->GetIsBroken());
    EXPECT_FALSE(GameObject::Find("Stumps_Bowler")->Get<Stumps>()->GetIsBroken());

    // The next one over the top
    EXPECT_TRUE(net.Bowl("straight fast 1 0", "pull", 60, 2).GetIsGoneThroughStumps());
    // They were broken by the ball before, so this also needs a new delivery to set them up again.
    EXPECT_FALSE(GameObject::Find("Stumps_Batsman")->Get<Stumps>()->GetIsBroken());
}

TEST(Ball, NobodyIsBowledByAThrow)
{
    Net   net;
    Ball& ball = net.Bowl("straight fast 1.2 0.1", "pull", 60, 3);
    // The fielder has to hold the ball before he can throw it.
    ball.OnBallPickUpByFielder(false);
    // The throw runs as a scheduled task on fixed steps, so nothing moves until Wait runs the
    // engine.
    Scheduler::Get().Start(ball.ThrowBallTowardsWicket({ 30, 1.6f, -5 }, ThrowType::kDirectThrowAtKeeperStump),
                           { .segment = Segment::FixedStep });
    net.Wait(4);
    EXPECT_EQ(ball.GetBallState(), CurrentBallState::PostFielderThrow);
    EXPECT_LT(glm::distance(ball.GetPosition(), Vector3(0, 0, StumpsZ)), 1);
    // The ball ends within a metre of the stumps after play by a fielder, and that must not be
    // taken for a ball that bowled the batsman.
    EXPECT_EQ(ball.GetOutcome().outEvent, BattingStatus::kNone);
}
