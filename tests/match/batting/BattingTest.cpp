#include "data/tables/BattingTables.h"
#include "data/tables/BowlingTables.h"
#include "engine/Random.h"
#include "engine/app/Engine.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/batting/BattingGrid.h"
#include "match/batting/Crease.h"
#include "match/batting/UserShot.h"
#include "tests/BakedResources.h"

#include <gtest/gtest.h>

using Defines::BatsmanHand;
using Defines::ShotType;

namespace
{
// Somebody bats without a match, and every ball is bowled as the test says.
class Practice : public testing::Test
{
protected:
    static constexpr Vector3 Release{ -0.45f, 2.15f, -8.9f };

    Practice()
        : m_Tables(GameDataReader::Instance())
    {
        EXPECT_TRUE(m_Tables.LoadData() && m_Tables.LoadDataBasedOnMatchType());
        Preferences::Get().SetInt("GameControlls", 0);  // the stick
        Scenes::Get().Load("BattingPractice");
        m_Engine.RunFrame(0.008);
        for (const char* name : { "Practice", "Bowler", "Play" })
            GameObject::Find(name)->DestroyNow();
        m_Ball    = GameObject::FindFirst<Ball>(true);
        m_Batsmen = GameObject::FindFirst<BatsmanController>(true);
        m_Grids   = Resources::Get().Load<GameDataReader::ShotGridInfo>("Data/GamePlay/ShotGrids");
    }

    void Bowl(const GameDataReader::BowlerDeliveryConfigurationKV& row, float line, float length, BatsmanHand hand)
    {
        m_Ball->Reset();
        m_Batsmen->SetBatsmanStatsForNets(Defines::BatsmanType::kBalanced, hand);
        m_Batsmen->Reset();
        m_Batsmen->OnBowlingStarted();
        m_Batsmen->playReady();
        m_Ball->SetPitchPointPosition({ line, 0, length });
        m_Ball->SetBallReleaseParameters(row, BowlingStyle::Fast, row.deliveryType, 0.5f, false, 0.3f, Release);
        m_Ball->GetComponent<Body>()->Place(Release);  // where the last one ended
        m_Engine.RunFrame(0.008);
        m_Ball->Activate(true, false);
    }

    // With the stick, so many seconds before the best moment
    void Play(ShotType type, float degrees, float early)
    {
        const BatsmanHand hand  = m_Batsmen->GetBatsmanOnStrikeHandType();
        const Vector3     guard = GetGuard(hand);
        Random            random(1);
        const int         index = ChooseUserShot(m_Tables, *m_Grids, { .type = type, .degrees = degrees },
                                                 ToBattingGrid(m_Ball->GetBallPredictedPosition(), guard, hand), random)
                              .index;
        const auto* shot = m_Tables.GetBatsmanShotData(index);
        ASSERT_TRUE(shot);
        const float moment = shot->perfectFrameTime + early + 0.004f;
        while (m_Ball->CalculateTotalTimeToReachBatsman(shot->deltaPos) > moment)
            m_Engine.RunFrame(m_Ball->CalculateTotalTimeToReachBatsman(shot->deltaPos) > moment + 0.09f ? 0.08 : 0.008);
        const float screen = (degrees + 180) * GetLegSign(hand) * RadiansPerDegree;
        Input::Get().SetAxis("H_ShotDir", std::sin(screen));
        Input::Get().SetAxis("V_ShotDir", std::cos(screen));
        m_Batsmen->OnShotButtonClick(static_cast<int>(type));
        m_Shot = shot;
    }

    void WaitForBat()
    {
        while (!m_Ball->GetHasHitBat() && !m_Ball->GetHitPad() && !m_Ball->GetHitBody() && !m_Ball->GetHitStumps() &&
               m_Ball->GetPosition().z < 11)
            m_Engine.RunFrame(0.024);
    }

    // Where it went, in degrees as the batsman sees them
    float GetDirection(BatsmanHand hand) const
    {
        const Vector3 way = m_Ball->GetVelocityOfBallInFV();
        return std::atan2(way.x * GetLegSign(hand), way.z) * DegreesPerRadian;
    }

    static float GetTurn(float from, float to) { return std::abs(std::remainder(to - from, 360.0f)); }

    Engine                                              m_Engine{ EngineOptions{ .resourceFolders = { GetBakedResources() } } };
    GameDataReader&                                     m_Tables;
    std::shared_ptr<const GameDataReader::ShotGridInfo> m_Grids;
    Ball*                                               m_Ball    = nullptr;
    BatsmanController*                                  m_Batsmen = nullptr;
    const GameDataReader::BatsmanShotData*              m_Shot    = nullptr;
};
}

// Fast and slow, full and short, down either side: wherever the player sends it, for as long as the stroke is made for such a ball.
TEST_F(Practice, APerfectShotMeetsTheBallAndSendsItWhereItShould)
{
    using enum Defines::BowlingDeliveryType;
    int played = 0;
    for (const auto& [bowler, delivery] :
         { std::pair(Defines::BowlerType::kFast, kInSwinger), std::pair(Defines::BowlerType::kLegSpin, kLegSpin) })
        for (const BatsmanHand hand : { BatsmanHand::kRightHand, BatsmanHand::kLeftHand })
            for (const float length : { 7.4f, 5.0f, 1.0f })
                for (const float line : { -0.5f, -0.1f, 0.2f })
                    for (const ShotType type : { ShotType::Push, ShotType::Stroke, ShotType::Loft })
                        for (float degrees = 11; degrees < 360; degrees += 33)
                        {
                            Bowl(m_Tables.GetBowlerDeliveryConfiguration(bowler, delivery), line, length, hand);
                            Play(type, degrees, 0);
                            const Vector2 ball = ToBattingGrid(m_Ball->GetBallPredictedPosition(), GetGuard(hand), hand);
                            const Vector2 miss = glm::abs(ball - GetPlaceOf(*m_Grids, m_Shot->shotID));
                            if (miss.x > 0.36f || miss.y > 0.3f)
                                continue;
                            SCOPED_TRACE(testing::Message() << m_Shot->shotName << " to " << degrees << " at " << ball.x << " "
                                                            << ball.y << ", bowled to " << line << " " << length);
                            WaitForBat();
                            ++played;
                            ASSERT_TRUE(m_Ball->GetHasHitBat());
                            if (m_Ball->isInsideOrOutSideEdge())
                                continue;
                            EXPECT_EQ(m_Ball->GetShotTiming(), ShotTiming::PERFECT);
                            EXPECT_LT(GetTurn(degrees, GetDirection(hand)), 8);
                        }
    EXPECT_GT(played, 300);
}

TEST_F(Practice, WhoIsTooLateMissesTheBall)
{
    const auto& row =
        m_Tables.GetBowlerDeliveryConfiguration(Defines::BowlerType::kFast, Defines::BowlingDeliveryType::kStraight);
    Bowl(row, 0, 6, BatsmanHand::kRightHand);
    Play(ShotType::Stroke, 180, -0.22f);
    WaitForBat();
    EXPECT_FALSE(m_Ball->GetHasHitBat());
    EXPECT_TRUE(m_Ball->GetHitStumps() || m_Ball->GetHitPad());
}

TEST(UserShot, EarlyGoesInFrontAndLateGoesBehind)
{
    struct Case
    {
        const char* shot;
        float       degrees;  // 180 past the bowler, 270 to point, 90 square on the leg side
        float       early, late;
    };
    const Case cases[] = {
        { "straight drive", 180, 148, 212 },  // to mid-on, and squarer on the off side
        { "cover drive", 240, 208, 272 },     // to mid-off, and to point
        { "cut", 285, 253, 317 },             // to cover, and to third man
        { "pull", 90, 122, 58 },              // to mid-wicket, and to fine leg
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.shot);
        EXPECT_NEAR(GetMistimedDegrees(c.degrees, 1), c.early, 1);
        EXPECT_NEAR(GetMistimedDegrees(c.degrees, -1), c.late, 1);
        EXPECT_FLOAT_EQ(GetMistimedDegrees(c.degrees, 0), c.degrees);
    }
}

TEST(UserShot, ASwipeGoesWhereItPointsOnTheScreen)
{
    // Up the screen is past the keeper from the bowler's end, and past the bowler from behind the batsman.
    EXPECT_FLOAT_EQ(ToShotDegrees(0, BatsmanHand::kRightHand, false), 0);
    EXPECT_FLOAT_EQ(ToShotDegrees(0, BatsmanHand::kRightHand, true), 180);
    // To the right: a right-hander's leg side, and his off side; a left-hander has it the other way round.
    EXPECT_FLOAT_EQ(ToShotDegrees(90, BatsmanHand::kRightHand, false), 90);
    EXPECT_FLOAT_EQ(ToShotDegrees(90, BatsmanHand::kRightHand, true), 270);
    EXPECT_FLOAT_EQ(ToShotDegrees(90, BatsmanHand::kLeftHand, true), 90);
}
