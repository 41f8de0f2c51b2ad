/*
 * Plays the shipped bowling scene frame by frame and checks a ball from the first choice to its
 * release. The fixture loads the scene for each test and shares one controller and one ball with
 * its helpers: Press sends a choice and runs a frame for it, while WaitFor and WaitForBall run
 * frames until a state or the release. A ball goes from the place through the delivery, the
 * movement and the speed to the run-up. Tests of a whole match call BeginMatch first, so that
 * laws, score and bowlers exist before a ball begins.
 */
#include "match/bowling/BowlerController.h"

#include "core/defines/GameEntryPrefs.h"
#include "core/settings/Settings.h"
#include "core/sound/SoundManager.h"
#include "engine/animation/Animator.h"
#include "engine/app/Engine.h"
#include "engine/drawing/Camera.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/input/Input.h"
#include "engine/reflection/Type.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/UiRect.h"
#include "match/ball/Ball.h"
#include "match/bowling/PitchGrid.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/ReplayData.h"
#include "match/gameplay/Stages.h"
#include "presentation/cameras/BowlerCameraController.h"
#include "tests/BakedResources.h"
#include "tests/engine/time/Frames.h"
#include "user/manager/GameManager.h"

#include <gtest/gtest.h>

using enum BowlerDeliveryState;
using enum Defines::BowlingDeliveryType;
using Defines::BowlerArm;
using Defines::BowlerType;
using Defines::BowlingAnimType;

namespace
{
// Confirms the current step. OnButtonClick takes the number of a delivery type in the same
// parameter, so a delivery is chosen by its enum value cast to int.
constexpr int Ok = -1;

// A bowler near the stumps, as in a match.
class Bowlers : public ::testing::Test
{
protected:
    Bowlers()
    {
        Scenes::Get().Load("Bowling_Trial");
        RunSeconds(m_Engine, 0.1);
        m_Bowler = GameObject::FindFirst<BowlerController>();
        m_Ball   = GameObject::FindFirst<Ball>();
        EXPECT_TRUE(m_Bowler && m_Ball) << "build everything first: this reads what ships";
        GameObject::Find("Trial")->Destroy();  // it would begin the next ball by itself
        m_Bowler->onBowlingStarted.Add(this, [this] { m_Told += "runs "; });
        m_Bowler->onBallReleased.Add(this, [this] { m_Told += "bowls "; });
    }

    void WaitFor(BowlerDeliveryState state)
    {
        // A thousand frames of 0.02 come to 20 seconds of game time. The state is looked at
        // between frames only, so one that came and went inside a single frame would be missed.
        // The ASSERT below leaves just this helper: a test that times out here goes on with its
        // next line.
        for (int i = 0; i < 1000 && m_Bowler->GetDeliveryState() != state; ++i)
            m_Engine.RunFrame(0.02);
        ASSERT_EQ(m_Bowler->GetDeliveryState(), state);
    }

    // Commands wait for the next step.
    void Press(int button)
    {
        m_Bowler->OnButtonClick(button);
        m_Engine.RunFrame(0.02);
    }

    void Press(ButtonTag side)
    {
        m_Bowler->OnChangeBowlerSideButtonClick(side);
        m_Engine.RunFrame(0.02);
    }

    static GamePlayController& BeginMatch(bool isUserBatting)
    {
        // The entry has to be set before the match is made from it. With one over per bowler
        // nobody can bowl twice, which the three-over test counts on. No ball begins here; the
        // caller resets the cycle for that.
        GameManager::Instance()->SetMatchEntry(
            { .userTeam      = 0,
              .opponentTeam  = 1,
              .matchSettings = MatchSettings{ .overs = 5, .difficulty = "HARD", .maxOversPerBowler = 1 },
              .isUserBatting = isUserBatting });
        GamePlayController::Instance()->InstantiateMatchInfo();
        return *GamePlayController::Instance();
    }

    void BeginBall()
    {
        GamePlayController::Instance()->ResetGamePlayCycle(false, false, false);
        RunSeconds(m_Engine, 0.06);
    }

    void WaitForBall()
    {
        // Gives up after 20 seconds without failing, so a test that depends on the release has to
        // check it or something that follows from it.
        for (int i = 0; i < 1000 && !m_Ball->GetIsBallReleased(); ++i)
            m_Engine.RunFrame(0.02);
    }

    // Stops the speed line where it starts.
    void BowlStraight()
    {
        // The last two presses are one frame apart: the first fixes the movement and starts the
        // speed line, the second stops it 0.02 seconds later. Whether that is a no-ball depends on
        // where the line starts.
        WaitFor(kAdjustPitchPointer);
        Press(Ok);
        WaitFor(kSelectDeliveryType);
        Press(static_cast<int>(kStraight));
        Press(Ok);
        Press(Ok);
        WaitForBall();
    }

    // Declared before the engine because members are built in this order: the engine is given the
    // folder's path, and it is destroyed before the folder is.
    TemporaryFolder m_Folder;
    Engine          m_Engine{
                 { .width = 1920, .height = 1080, .resourceFolders = { GetBakedResources() }, .dataFolder = m_Folder.GetPath() }
    };
    BowlerController* m_Bowler = nullptr;
    Ball*             m_Ball   = nullptr;
    // Collects the two events in the order they come, so that one comparison catches a missing,
    // repeated or early one.
    std::string       m_Told;
};
}

TEST_F(Bowlers, TheBallLeavesTheHandWithAllThatWasDecided)
{
    struct Case
    {
        BowlerType                   type;
        BowlerArm                    arm;
        BowlingSide                  side;
        BowlingAnimType              action;
        Defines::BowlingDeliveryType delivery;
    };
    const Case cases[] = {
        { BowlerType::kFast, BowlerArm::kRight, BowlingSide::kOverTheWicket, BowlingAnimType::Fast_Tarvok, kOutSwinger },
        { BowlerType::kFast, BowlerArm::kLeft, BowlingSide::kRoundTheWicket, BowlingAnimType::Fast_Ferrow, kInSwinger },
        { BowlerType::kOffSpin, BowlerArm::kLeft, BowlingSide::kOverTheWicket, BowlingAnimType::OffSpin_Penrow, kDoosra },
        { BowlerType::kLegSpin, BowlerArm::kRight, BowlingSide::kRoundTheWicket, BowlingAnimType::LegSpin_Torvin, kGoogly },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(static_cast<int>(c.action));
        m_Told.clear();
        m_Bowler->SetBowlerStatsForNets(c.type, c.arm, c.side, c.action);
        BeginBall();
        m_Bowler->OnAnimationFinishedWithParam(3);  // of the last ball
        EXPECT_FALSE(m_Ball->GetIsBallReleased());

        WaitFor(kAdjustPitchPointer);
        Press(Ok);
        WaitFor(kSelectDeliveryType);
        Press(static_cast<int>(c.delivery));
        Press(Ok);
        // Lets the speed line leave the top, where stopping it would be a no-ball.
        RunSeconds(m_Engine, 0.3);
        Press(Ok);
        Press(Ok);  // once too often
        WaitForBall();

        EXPECT_EQ(m_Told, "runs bowls ");
        EXPECT_EQ(m_Ball->GetDelivery().type, c.delivery);
        EXPECT_FALSE(GamePlayController::Instance()->GetBallOutcome().isNoBall);
        const char* hand = c.arm == BowlerArm::kLeft ? "BallObjectLeftHand" : "BallObjectRightHand";
        EXPECT_LT(glm::distance(m_Bowler->GetGameObject().FindBelow(hand)->GetTransform().GetPosition(),
                                m_Ball->GetDelivery().release),
                  0.6f);

        // The quotient below doesn't depend on his side: from -0.5 to -0.8 it is 1.6, as from 0.5
        // to 0.8, while crossing the middle makes it negative.
        const float line = m_Bowler->GetTransform().GetPosition().x;
        RunSeconds(m_Engine, 1.2);
        EXPECT_GT(m_Bowler->GetTransform().GetPosition().x / line, 1) << "he runs off the pitch, not across it";
    }
}

// For run-ups of any length, on both sides of the wicket.
TEST_F(Bowlers, TheCameraKeepsHimAndTheStrikerInItsPicture)
{
    // From the middle of the picture, in half heights
    const auto getSeen = [](Vector3 place) {
        // Turns the place into the camera's own axes and divides by the depth times the tangent of
        // half the view angle, so that 1 is the upper edge of the picture at any distance.
        const Camera& camera = *Camera::GetMain();
        const Vector3 seen = glm::inverse(camera.GetTransform().GetRotation()) * (place - camera.GetTransform().GetPosition());
        return Vector2(seen.x, seen.y) / (seen.z * std::tan(camera.GetFieldOfView() * RadiansPerDegree / 2));
    };
    const auto isSeen = [&](Vector3 place) {
        // A picture of 1920 by 1080 reaches 1.78 half heights to either side, so the limit of 1
        // asks for its middle square, not just for anywhere in view.
        const Vector2 seen = getSeen(place);
        return std::abs(seen.y) < 1 && std::abs(seen.x) < 1;
    };
    Animator&   view  = *GameObject::Find("BowlingViewWithAnim")->Get<Animator>();
    std::size_t count = 0;
    for (const EnumValue& action : Type::Of<BowlingAnimType>().GetEnumValues())
    {
        SCOPED_TRACE(action.name);
        // The lowest three bits of the counter choose arm, side and who bats, so eight actions in
        // a row meet every combination. Count 5 is binary 101: left arm, round the wicket, user
        // batting.
        const bool isLeft = count % 2, isOver = count / 2 % 2, isBatting = count / 4 % 2;
        ++count;
        GameManager::Instance()->SetIsUserBatting(isBatting);
        m_Bowler->SetBowlerStatsForNets(BowlerType::kFast, isLeft ? BowlerArm::kLeft : BowlerArm::kRight,
                                        isOver ? BowlingSide::kOverTheWicket : BowlingSide::kRoundTheWicket,
                                        static_cast<BowlingAnimType>(action.value));
        BeginBall();
        GamePlayController::Instance()->GetRecorder().Commit(
            BowledBall{ { .pitchPoint = { 0, 5 }, .speedBar = 0.5f }, m_Bowler->GetBowlerArmAndSide() });
        RunSeconds(m_Engine, 0.04);
        // Right arm over and left arm round share a clip, as do right arm round and left arm over,
        // hence the comparison of the two flags. With the user batting neither matters.
        EXPECT_EQ(view.GetStateName(), isBatting ? "BattingCam" : isLeft == isOver ? "Follow_RR_LO" : "Follow_RO_LR");
        while (!m_Ball->GetIsBallReleased())
        {
            m_Engine.RunFrame(0.04);
            ASSERT_TRUE(isSeen(m_Bowler->GetTransform().GetPosition()) && isSeen({ 0, 2, 9 })) << view.GetStatePart();
        }

        // Then the camera moves closer to the striker, who fills a fifth of the picture when the ball reaches him.
        EXPECT_LT(getSeen({ 0, 1.8f, 9 }).y - getSeen({ 0, 0, 9 }).y, 0.35f);
        RunSeconds(m_Engine, 0.35);
        EXPECT_LT(view.GetStatePart(), 1);
        RunSeconds(m_Engine, 0.15);
        EXPECT_GE(view.GetStatePart(), 1);
        EXPECT_GT(getSeen({ 0, 1.8f, 9 }).y - getSeen({ 0, 0, 9 }).y, 0.4f);
        EXPECT_TRUE(isSeen({ 0, 0, 2 })) << "where a good length pitches";
    }
}

TEST_F(Bowlers, TheCameraCallsOnceAndComesBackWhereItHadArrived)
{
    BowlerCameraController& view  = *GameObject::FindFirst<BowlerCameraController>();
    int                     calls = 0;
    m_Bowler->SetEnabled(false);  // so that its camera doesn't follow him
    view.Reset();
    view.PlayBowlingCameraAnimation(true, 1, -1, 0.2f);  // the next clip replaces it
    view.PlayBowlingCameraAnimation(true, 0, 1, 0.5f);
    // Added after both requests, it must belong to the second clip: silent at 0.9 seconds, called
    // once by 2.9, and not again afterwards.
    view.AddCallbackAction([&calls] { ++calls; });
    RunSeconds(m_Engine, 0.9);
    EXPECT_EQ(calls, 0);
    RunSeconds(m_Engine, 2);
    EXPECT_EQ(calls, 1);

    const Vector3 abovePitch = view.GetTransform().GetPosition();
    // Switching the object off and on must neither start the clip again nor call back a second
    // time. The position is compared exactly, after 0.3 seconds in which it could have moved.
    view.GetGameObject().SetActive(false);
    view.GetGameObject().SetActive(true);
    RunSeconds(m_Engine, 0.3);
    EXPECT_EQ(view.GetComponent<Animator>()->GetStateName(), "Idle_RO_LR");
    EXPECT_EQ(view.GetTransform().GetPosition(), abovePitch);
    EXPECT_EQ(calls, 1);
}

TEST_F(Bowlers, ALineStoppedInTheRedIsANoBallAndTheReplayShowsIt)
{
    BowlStraight();  // with a band the line starts at the top
    GamePlayController& play = *GamePlayController::Instance();
    EXPECT_TRUE(play.GetBallOutcome().isNoBall);

    const Vector3 live       = m_Bowler->GetTransform().GetPosition();
    const Vector3 pastStumps = m_Ball->GetDelivery().GetPlaceAt(10);
    // The replayed flight is compared exactly, so it has to use the recorded values and not choose
    // new ones.
    play.PlayRecord(play.GetRecorder().GetRecord(), Resume());
    WaitForBall();
    EXPECT_TRUE(play.GetBallOutcome().isNoBall);
    EXPECT_EQ(m_Ball->GetDelivery().GetPlaceAt(10), pastStumps);
    // Larger z is nearer to the striker, so in the replay he is 0.10 to 0.34 further up the pitch
    // than live: the overstep can be seen.
    EXPECT_NEAR(m_Bowler->GetTransform().GetPosition().z - live.z, 0.22f, 0.12f);
}

TEST_F(Bowlers, TheLineStopsWhenAFingerComesDownAndLiftingItDoesNothing)
{
    WaitFor(kAdjustPitchPointer);
    Press(Ok);
    WaitFor(kSelectDeliveryType);
    Press(static_cast<int>(kStraight));
    Press(Ok);
    RunSeconds(m_Engine, 0.5);
    const Vector2 place = UiRect::Of(*GameObject::Find("ButtonOk")).GetCenterInWorld();
    Input::Get().Add(InputEvents::PointerDown{ 1, place });
    RunSeconds(m_Engine, 0.06);
    EXPECT_EQ(m_Bowler->GetDeliveryState(), kReadyToBowl);

    // By the next ball the same button confirms the marker's place.
    WaitForBall();
    BeginBall();
    WaitFor(kAdjustPitchPointer);
    RunSeconds(m_Engine, 0.5);
    // This finger has been down since the last ball. If its lift counted as a click on the button,
    // the marker would be confirmed and the state would move on within the two seconds.
    Input::Get().Add(InputEvents::PointerUp{ 1, place });
    RunSeconds(m_Engine, 2);
    EXPECT_EQ(m_Bowler->GetDeliveryState(), kAdjustPitchPointer);
}

TEST_F(Bowlers, TheSideChangesOnlyWhileHeAims)
{
    using enum BowlerArmAndSide;
    WaitFor(kAdjustPitchPointer);
    const float over = m_Bowler->GetTransform().GetPosition().x;
    Press(ButtonTag::kMoveLeft);  // the bowler is already on that side
    EXPECT_EQ(m_Bowler->GetBowlerArmAndSide(), RightArmOverTheWicket);
    Press(ButtonTag::kMoveRight);
    EXPECT_EQ(m_Bowler->GetBowlerArmAndSide(), RightArmRoundTheWicket);
    EXPECT_GT(m_Bowler->GetTransform().GetPosition().x, over);
    Press(Ok);
    Press(ButtonTag::kChangeManually);
    EXPECT_EQ(m_Bowler->GetBowlerArmAndSide(), RightArmRoundTheWicket);
}

TEST_F(Bowlers, TheComputerBowlsWithTheSameSteps)
{
    GameManager::Instance()->SetIsUserBatting(true);
    BeginBall();
    // Nothing is pressed from here on. WaitFor takes the states in this order, so a step left out
    // would run into its time limit.
    for (const BowlerDeliveryState state : { kSelectDeliveryType, kAdjustSwingOrSpin, kAdjustSpeedoMeter, kReadyToBowl })
        WaitFor(state);
    WaitForBall();
    EXPECT_EQ(m_Told, "runs bowls ");
    EXPECT_FALSE(GamePlayController::Instance()->GetBallOutcome().isNoBall);
}

TEST_F(Bowlers, TheComputerBowlsThreeOversOfAMatch)
{
    GamePlayController& play = BeginMatch(true);
    play.ResetGamePlayCycle(false, false, false);

    const MatchInfo& match = *play.GetMatchInfo();
    std::set<int>    bowlers;
    while (match.GetInnings().TeamBallsFaced < 3 * BallsPerOver)
    {
        RunSeconds(m_Engine, 0.1);
        const int ball = match.GetInnings().TeamBallsFaced;
        ASSERT_TRUE(match.GetCurrentBowler());
        ASSERT_TRUE(m_Bowler->GetIsWaitingForTap());
        play.GetCommands().Push(ContinueCommand());
        EXPECT_EQ(m_Bowler->GetBowlerID(), match.GetCurrentBowler()->ID);
        bowlers.insert(m_Bowler->GetBowlerID());
        WaitForBall();
        ASSERT_TRUE(m_Ball->GetIsBallReleased());
        for (const SoundEventID steps : { SoundEventID::SFX_FastBowlerRunning, SoundEventID::SFX_MediumtBowlerRunning })
            EXPECT_FALSE(SoundManager::Instance().isSoundPlaying(steps)) << "nobody runs up any more";
        RunSeconds(m_Engine, 0.9);  // past the stumps
        const bool isBowledAgain = play.GetBallOutcome().isWideBall || play.GetBallOutcome().isDeadBall;
        play.ResetGamePlayCycle(true, false, false);
        RunSeconds(m_Engine, 0.1);
        // A wide or dead ball leaves the count as it was, and another ball has to add one. A
        // no-ball wouldn't add one either, and as it isn't in the condition, it fails here.
        ASSERT_EQ(match.GetInnings().TeamBallsFaced, ball + (isBowledAgain ? 0 : 1)) << "never a no-ball";
    }
    EXPECT_EQ(bowlers.size(), 3U);
}

// A cut scene may follow in the same step, and its cast doesn't run.
TEST_F(Bowlers, AutoPlayEndsTheWaitForATapAtOnce)
{
    GamePlayController& play = BeginMatch(true);
    BeginBall();
    ASSERT_TRUE(m_Bowler->GetIsWaitingForTap());
    // Begins as true so that the test also fails if the stage is never reached. No frame runs
    // after Simulate, so the wait has to end inside that call.
    bool wasWaiting = true;
    play.GetStages().Add(Stage::InningsEnd, play, [&](Resume) { wasWaiting = m_Bowler->GetIsWaitingForTap(); });
    play.GetFlow().Simulate(SimulationType::SIMULATE_FULL_INNINGS);
    EXPECT_FALSE(wasWaiting);
}

TEST_F(Bowlers, TheComputerTriesTheOtherSideOnceInAnExpensiveOver)
{
    GamePlayController& play = BeginMatch(true);
    play.ResetGamePlayCycle(false, false, false);
    RunSeconds(m_Engine, 0.1);
    const auto goesForSix = [&] {
        // Writes the result of a six in place of a played ball, then ends that ball as a counted
        // one. The side returned is the one chosen for the ball after it.
        play.GetBallOutcome() = { .isHit = true, .runs = 6, .isBoundary = true };
        play.ResetGamePlayCycle(true, false, false);
        RunSeconds(m_Engine, 0.1);
        return GetIsOverTheWicket(m_Bowler->GetBowlerArmAndSide());
    };
    // After one six he stays over the wicket, after two he goes round, and the third doesn't send
    // him back.
    EXPECT_TRUE(goesForSix());
    EXPECT_FALSE(goesForSix());
    EXPECT_FALSE(goesForSix());
}

TEST_F(Bowlers, AMatchNeverShowsTheBestReleaseWhateverTheSettingsSay)
{
    GamePlayController& play = BeginMatch(false);

    for (const bool isOn : { false, true })
    {
        Settings::SetIsOn(Settings::Switch::GreenBar, isOn);
        BeginBall();
        BowlStraight();
        EXPECT_FALSE(play.GetBallOutcome().isNoBall) << "only with a band does the line start at the top";
    }
}

TEST_F(Bowlers, ALessonRefusesStepsAndBowlsNoNoBall)
{
    const int target = PitchGrid.GetCell({ 0, 7.5f });
    // Refuses only a place that isn't in or near the target cell; the other steps pass.
    m_Bowler->SetLesson(BowlingLesson{ [target](const DeliveryCommand& step) {
        return step.step != kAdjustPitchPointer || IsInTargetCell(PitchGrid.GetCell(step.pitchPoint), target);
    } });
    BeginBall();
    WaitFor(kAdjustPitchPointer);
    Press(Ok);
    EXPECT_EQ(m_Bowler->GetView(), BowlingView::Pitch) << "too short";
    m_Bowler->SetPitchPointer(target);
    Press(Ok);
    WaitFor(kSelectDeliveryType);
    Press(static_cast<int>(kStraight));
    Press(Ok);
    Press(Ok);  // at the very top
    WaitForBall();
    EXPECT_EQ(m_Bowler->GetBowlerGridIndex(), target);
    EXPECT_FALSE(GamePlayController::Instance()->GetBallOutcome().isNoBall);
}

TEST_F(Bowlers, PutBackInTheMiddleOfHisChoicesHeStillBowls)
{
    WaitFor(kAdjustPitchPointer);
    // The new action has to bring its own choices with it: the kGoogly below is a leg spinner's
    // ball.
    m_Bowler->OverrideAction(BowlingAnimType::LegSpin_Torvin, BowlerArm::kLeft, BowlingSide::kRoundTheWicket);
    WaitFor(kAdjustPitchPointer);
    Press(Ok);
    WaitFor(kSelectDeliveryType);
    Press(static_cast<int>(kGoogly));
    Press(Ok);
    Press(Ok);
    WaitForBall();
    EXPECT_EQ(m_Ball->GetDelivery().type, kGoogly);
}

// In an online match his time for a step can run out while he writes in the chat.
TEST_F(Bowlers, TheNextStepWaitsWithItsKeysUntilHisMessageIsWritten)
{
    const auto add = [this](const InputEvent& event) {
        Input::Get().Add(event);
        m_Engine.RunFrame(0.02);
    };
    const auto enter = [&] {
        add(InputEvents::KeyChanged{ Key::Enter, true });
        add(InputEvents::KeyChanged{ Key::Enter, false });
    };
    GameObject& chat = GameObject::Create("Chat");
    UiRect::Of(chat).FillParent();
    chat.Add<Canvas>().SetOrder(100);
    GameObject& box = GameObject::Create("Message", &chat);
    box.Add<Image>();
    UiRect::Of(box).SetSize({ 200, 100 });
    InputField& message = box.Add<InputField>();

    BeginBall();
    WaitFor(kAdjustPitchPointer);
    add(InputEvents::PointerDown{ 0, { 960, 540 } });
    add(InputEvents::PointerUp{ 0, { 960, 540 } });
    add(InputEvents::TextTyped{ "Well " });
    // Goes straight to the controller, past the keyboard, as if his time for the step had run out.
    Press(Ok);
    WaitFor(kSelectDeliveryType);
    RunSeconds(m_Engine, 1);
    add(InputEvents::TextTyped{ "played" });
    // This Enter only finishes the message. What was typed before and after the step changed is
    // one text, so the box kept the keyboard through the change.
    enter();
    EXPECT_EQ(message.GetText(), "Well played");
    EXPECT_EQ(m_Bowler->GetDeliveryState(), kSelectDeliveryType);

    RunSeconds(m_Engine, 1);
    enter();
    EXPECT_EQ(m_Bowler->GetDeliveryState(), kAdjustSwingOrSpin);
}
