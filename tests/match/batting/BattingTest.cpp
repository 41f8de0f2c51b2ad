#include "data/tables/BattingTables.h"
#include "data/tables/BowlingTables.h"
#include "engine/Random.h"
#include "engine/app/Engine.h"
#include "engine/files/Preferences.h"
#include "engine/files/TemporaryFolder.h"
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
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "tests/BakedResources.h"
#include "user/manager/GameManager.h"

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

    void Bowl(const GameDataReader::BowlerDeliveryConfigurationKV& row, float line, float length,
              std::optional<BatsmanHand> hand)
    {
        m_Ball->Reset();
        if (hand)
            m_Batsmen->SetBatsmanStatsForNets(Defines::BatsmanType::kBalanced, *hand);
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
        const float screen = degrees * GetLegSign(hand) * RadiansPerDegree;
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

    TemporaryFolder m_Folder;
    Engine          m_Engine{ EngineOptions{ .resourceFolders = { GetBakedResources() }, .dataFolder = m_Folder.GetPath() } };
    GameDataReader& m_Tables;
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
                            EXPECT_FALSE(m_Ball->isInsideOrOutSideEdge());
                            EXPECT_EQ(m_Ball->GetShotTiming(), ShotTiming::PERFECT);
                            EXPECT_LT(GetTurn(degrees, GetDirection(hand)), 8);
                        }
    EXPECT_GT(played, 300);
}

// Down and to the left: past cover.
TEST_F(Practice, SwipeStickKeysAndGamepadGiveTheSameShot)
{
    using namespace InputEvents;
    const auto add  = [](const InputEvent& event) { Input::Get().Add(event); };
    const auto wait = [this](int frames) {
        for (int i = 0; i < frames; ++i)
            m_Engine.RunFrame(0.008);
    };
    const auto press = [&](const InputEvent& down, const InputEvent& up) {
        add(down);
        wait(2);
        add(up);
        wait(2);
    };
    struct Device
    {
        const char*           name;
        int                   controls;  // the player's choice: 0 is the stick
        std::function<void()> play;
    };
    const Device devices[] = {
        { "swipe", 3,
          [&] {
              press(PointerDown{ .position = { 700, 150 } }, PointerUp{ .position = { 700, 150 } });  // no swipe
              m_Batsmen->OnShotButtonClick(static_cast<int>(ShotType::Stroke));
              add(PointerDown{ .position = { 500, 300 } });
              wait(1);
              add(PointerMoved{ .position = { 440, 240 } });
              wait(2);
              add(PointerUp{ .position = { 400, 200 } });
              wait(2);
          } },
        { "stick", 0,
          [&] {
              Input::Get().SetAxis("H_ShotDir", -0.7f);
              Input::Get().SetAxis("V_ShotDir", -0.7f);
              m_Batsmen->OnShotButtonClick(static_cast<int>(ShotType::Stroke));
              Input::Get().ClearAxes();
          } },
        { "keys", 3,
          [&] {
              add(KeyChanged{ .key = Key::Down, .isDown = true });
              add(KeyChanged{ .key = Key::Left, .isDown = true });
              press(KeyChanged{ .key = Key::S, .isDown = true }, KeyChanged{ .key = Key::S });
              add(KeyChanged{ .key = Key::Down });
              add(KeyChanged{ .key = Key::Left });
          } },
        { "gamepad", 3,
          [&] {
              add(PadAxisMoved{ .axis = PadAxis::LeftX, .value = -0.7f });
              add(PadAxisMoved{ .axis = PadAxis::LeftY, .value = -0.7f });
              press(PadButtonChanged{ .button = PadButton::A, .isDown = true }, PadButtonChanged{ .button = PadButton::A });
          } },
    };
    const auto& row =
        m_Tables.GetBowlerDeliveryConfiguration(Defines::BowlerType::kMedium, Defines::BowlingDeliveryType::kStraight);
    for (const Device& device : devices)
    {
        SCOPED_TRACE(device.name);
        Preferences::Get().SetInt("GameControlls", device.controls);
        Bowl(row, -0.4f, 6.5f, BatsmanHand::kRightHand);
        device.play();
        const auto* shot = m_Tables.GetBatsmanShotData(static_cast<int>(m_Batsmen->GetUserBattingShotIndex()));
        ASSERT_TRUE(shot);
        EXPECT_EQ(shot->shotName, "Cover drive");
    }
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

TEST_F(Practice, TheComputerHitsMostBallsAndLeavesNoStraightOne)
{
    GameManager& game        = *GameManager::Instance();
    game.matchSettings       = MatchSettings{ .overs = 20 };
    game.userTeam            = 0;
    game.opponentTeam        = 1;
    game.isUserBatting       = false;
    GamePlayController& play = GameObject::Create("Play").Add<GamePlayController>();
    play.OnTossCompleted();
    ASSERT_TRUE(play.GetMatchInfo() && play.GetMatchInfo()->GetStriker());

    constexpr int Balls = 120;
    int           hits  = 0;
    Random        random(4);
    const auto&   rows = m_Tables.m_BowlerDeliveryConfiguration_KV;
    for (int ball = 0; ball < Balls; ++ball)
    {
        play.GetBallOutcome() = {};
        Bowl(rows[static_cast<std::size_t>(random.Int(0, static_cast<int>(rows.size())))], random.Float(-0.5f, 0.15f),
             random.Float(0.5f, 7.5f), std::nullopt);
        m_Batsmen->ResolveBatsmanAIShot();
        WaitForBat();
        hits += m_Ball->GetHasHitBat();
        EXPECT_TRUE(m_Tables.GetBatsmanShotData(m_Ball->GetCurrentShotIndex()) || !m_Ball->GetHitStumps());
    }
    EXPECT_GT(hits, Balls * 0.85f);
    EXPECT_LT(hits, Balls);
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
