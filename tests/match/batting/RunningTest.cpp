#include "match/batting/Running.h"
#include "engine/Random.h"
#include "engine/app/Engine.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Template.h"
#include "match/batting/BetweenWickets.h"
#include "match/batting/Crease.h"
#include "tests/BakedResources.h"

#include <gtest/gtest.h>

namespace
{
// Two batsmen with their clips, in a scene without a match.
class Runners : public testing::Test
{
protected:
    Runners()
    {
        GameObject& cast = Resources::Get().Load<Template>("Cast/Batsman")->Instantiate();
        m_Striker        = BatsmanModel(*cast.FindBelow("kv_Batsman_T0"));
        m_Partner        = BatsmanModel(*cast.FindBelow("kv_Batsman_T1"));
        Stand();
    }

    void Stand()
    {
        m_Striker.TakeGuard(Defines::BatsmanHand::kRightHand);
        m_Striker.SetPose(GetGuard(Defines::BatsmanHand::kRightHand), FromEulerDegrees({ 0, -90, 0 }));
        const RunTargets ends = GetRunTargets(false, true);
        m_Partner.CarryBat(false);
        m_Partner.SetPose(ends.nonStriker, NoRotation);
        m_Run.Reset(m_Striker, m_Partner);
        m_Seconds = 0;
    }

    void Step()
    {
        m_Run.Advance(0.008f);
        m_Engine.RunFrame(0.008);
        m_Seconds += 0.008f;
    }

    Engine         m_Engine{ EngineOptions{ .resourceFolders = { GetBakedResources() } } };
    BatsmanModel   m_Striker, m_Partner;
    BetweenWickets m_Run;
    float          m_Seconds = 0;
};
}

// For all calls, however late they come.
TEST_F(Runners, NoEndEverHasTwoBatsmen)
{
    Random random(11);
    int    mostRuns = 0;
    for (int ball = 0; ball < 24; ++ball)
    {
        SCOPED_TRACE(ball);
        Stand();
        m_Run.Start();
        for (int step = 0; step < 2500 && (m_Run.GetIsRunning() || step < 1500); ++step)
        {
            switch (random.Int(0, 400))
            {
            case 0: m_Run.Cancel(); break;
            case 1: m_Run.Dive(random.Int(0, 2) == 0); break;
            case 2: m_Run.BreakWicket(random.Int(0, 2) == 0); break;
            case 3:
            case 4: m_Run.Start(); break;
            case 5:
            case 6:
            case 7: m_Run.CallAnother(); break;
            default: break;
            }
            Step();
        }
        ASSERT_FALSE(m_Run.GetIsRunning());
        const float striker = m_Striker.GetPosition().z, partner = m_Partner.GetPosition().z;
        EXPECT_LT(striker * partner, 0);
        // A batsman who turns back too late is still outside the crease
        EXPECT_GT(std::min(std::abs(striker), std::abs(partner)), 7.5f);
        EXPECT_TRUE(m_Run.GetCall().isOut || (striker > 0) == (m_Run.GetRuns() % 2 == 0));
        mostRuns = std::max(mostRuns, m_Run.GetRuns());
    }
    EXPECT_GE(mostRuns, 2);
}

// One batsman turns a little earlier than the other.
TEST_F(Runners, NoEndHasTwoBatsmenIfTheWicketIsBrokenAsTheyTurn)
{
    for (int broken = 300; broken < 600; broken += 4)
    {
        SCOPED_TRACE(broken);
        Stand();
        m_Run.Start();
        m_Run.Plan(true, false, false);
        for (int step = 0; step < 1500 && m_Run.GetIsRunning(); ++step)
        {
            if (step == broken)
                m_Run.BreakWicket(true);
            Step();
        }
        EXPECT_LT(m_Striker.GetPosition().z * m_Partner.GetPosition().z, 0);
    }
}

TEST_F(Runners, ARunOutIsRightToAStep)
{
    // In the last step before that, he was completely outside.
    const auto getFarthest = [this] {
        const GroundedParts parts    = m_Striker.GetGroundedParts();
        float               farthest = parts.batTip.y < 0.05f ? -parts.batTip.z : 0;
        for (const Vector3& foot : parts.feet)
            farthest = std::max(farthest, -foot.z);
        return farthest;
    };
    float safeAfter[2]{};
    for (const bool dives : { false, true })
    {
        SCOPED_TRACE(dives ? "dives" : "runs in");
        Stand();
        m_Striker.CarryBat(false);  // he has changed hands since the ball began
        m_Run.Start();
        m_Run.Plan(false, dives, false);
        bool wasOut = true;
        while (m_Run.GetIsRunning())
        {
            BetweenWickets broken = m_Run;
            broken.BreakWicket(false);
            if (m_Run.GetRuns() == 0)
                EXPECT_EQ(broken.GetVictim(), m_Run.GetHaveCrossed() ? RunOutVictim::Striker : RunOutVictim::NonStriker);
            if (m_Striker.GetPosition().z < 0 && m_Seconds > 1.8f)
            {
                EXPECT_EQ(broken.GetVictim(), RunOutVictim::Striker);
                EXPECT_EQ(broken.GetCall().isOut, getFarthest() <= PoppingCrease) << m_Seconds;
                EXPECT_TRUE(wasOut || !broken.GetCall().isOut) << "out again after " << m_Seconds;
                wasOut = broken.GetCall().isOut;
                if (wasOut)
                    safeAfter[dives] = m_Seconds;
            }
            Step();
        }
        EXPECT_FALSE(wasOut);
        EXPECT_EQ(m_Run.GetRuns(), 1);
    }
    EXPECT_LT(safeAfter[true], safeAfter[false] - 0.1f) << "a dive saves him";
}

TEST(RunOut, TheLineBelongsToNobody)
{
    constexpr float Short = PoppingCrease - 0.01f, Past = PoppingCrease + 0.01f;
    const auto      stand = [](float z) { return std::array<Vector3, 4>{ Vector3(0, 0, z), {}, {}, {} }; };
    struct Case
    {
        const char*   name;
        GroundedParts batsman;
        bool          isOut, isReferred;
    };
    const Case cases[] = {
        { "bat over it", { { 0, 0.02f, Past }, stand(7) }, false, false },
        { "bat on it", { { 0, 0.02f, PoppingCrease }, stand(7) }, true, true },
        { "bat short of it", { { 0, 0.02f, Short }, stand(7) }, true, true },
        { "bat in the air over it", { { 0, 0.3f, Past }, stand(7) }, true, false },
        { "a foot behind it", { { 0, 0.3f, 7 }, stand(Past) }, false, false },
        { "far away", { { 0, 0.02f, 7 }, stand(6) }, true, false },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        const RunOutCall call = JudgeGround(c.batsman, true);
        EXPECT_EQ(call.isOut, c.isOut);
        EXPECT_EQ(call.isReferred, c.isReferred);
    }
}

TEST(Running, TheComputerRunsWhatTheBallIsWorth)
{
    struct Case
    {
        const char* when;
        RunChance   chance;
        RunDecision run;
    };
    const Case cases[] = {
        { "straight to a fielder", { .seconds = 2 }, {} },
        { "tempting", { .seconds = 2.7f }, { .isNo = true } },
        { "too tight", { .seconds = 3.1f }, {} },
        { "the same at the end of the innings", { .seconds = 3.1f, .inningsPart = 0.9f }, { .runs = 1, .isDived = true } },
        { "a quick single", { .seconds = 3.2f }, { .runs = 1 } },
        { "the same past the keeper", { .seconds = 3.2f, .isFromKeeper = true }, {} },
        { "into the deep", { .seconds = 5.9f }, { .runs = 1 } },
        { "into a gap", { .seconds = 6 }, { .runs = 2 } },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.when);
        const RunDecision run = DecideRun(c.chance);
        EXPECT_EQ(run.runs, c.run.runs);
        EXPECT_EQ(run.isDived, c.run.isDived);
        EXPECT_EQ(run.isNo, c.run.isNo);
    }
}

// On the last ball of a chase the computer tries two, whatever the risk.
TEST_F(Runners, DiveOnlyAtTheEndOfTheLastRun)
{
    m_Run.Start();
    m_Run.Plan(true, true, true);
    while (m_Run.GetIsRunning())
        Step();
    EXPECT_EQ(m_Run.GetRuns(), 2);
}

// A ball is worth a second run only when there is time for it.
TEST_F(Runners, TwoRunsTakeNoLongerThanTheBallIsReckonedToAllow)
{
    m_Run.SetSpeed(7.2f);
    m_Run.Start();
    m_Run.Plan(true, false, false);
    while (m_Run.GetIsRunning() && m_Run.GetRuns() < 2)
        Step();
    EXPECT_EQ(m_Run.GetRuns(), 2);
    EXPECT_NEAR(GetRunsWorth(m_Seconds), LeastWorthOfSecondRun, 0.15f);
}

TEST_F(Runners, CallsCountOnlyInTheirPartOfTheRun)
{
    m_Run.Start();
    std::string offered;
    while (m_Run.GetIsRunning())
    {
        const char now = m_Run.GetCanCancel() ? 'N' : m_Run.GetCanDive() ? 'D' : m_Run.GetCanCallAnother() ? 'A' : '-';
        if (!offered.ends_with(now))
            offered += now;
        Step();
    }
    EXPECT_EQ(offered, "-NAD-");  // too far apart, no, another, dive, home
}
