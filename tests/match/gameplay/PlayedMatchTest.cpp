/*
 * Plays whole matches in the real engine, frame by frame, until an event or a scene shows that
 * they are over or a frame limit runs out. In the first test the computer plays both sides, while
 * checks after each frame and a routine in the scheduler watch arms, movement and the umpire's
 * signal; the scorebooks are then held against the rules of limited overs. In the second, Player
 * stands in for a person and acts only through keys and on-screen controls, from the first ball to
 * the main menu.
 */
#include "core/defines/GameEntryPrefs.h"
#include "core/events/EventManager.h"
#include "engine/Log.h"
#include "engine/animation/Animator.h"
#include "engine/animation/VirtualCamera.h"
#include "engine/app/Engine.h"
#include "engine/drawing/SkinnedMeshRenderer.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/GameObject.h"
#include "engine/scenes/Scenes.h"
#include "engine/script/Script.h"
#include "engine/time/Clock.h"
#include "engine/time/Scheduler.h"
#include "engine/ui/Control.h"
#include "engine/ui/Ui.h"
#include "match/ball/Ball.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/umpiring/UmpireController.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/InGameState.h"
#include "tests/BakedResources.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <gtest/gtest.h>

namespace
{
// A player who presses every button that continues, bowls as the controls suggest, and hits at every ball.
class Player
{
public:
    // Chooses one action from the state of the moment. Screens come first, because the keys below
    // are meant for play in InGameState.
    void TakeTurn()
    {
        const GamePlayController* play = GamePlayController::Instance();
        if (!GamePlayUIController::Instance()->CheckIsCurrentState<InGameState>())
            LeaveScreen();
        else if (play->GetIsUserBowling())
            PressKey("Enter");
        else if (GetIsComing(*play->GetBallController()) ||
                 play->GetBatsmanController()->GetPhase() == BatsmanController::Phase::Running)
            PressKey("S");
        else
            PressKey("Space");
    }

private:
    static bool GetIsComing(const Ball& ball)
    {
        // The comparison relies on the order of CurrentBallState: states up to PostBounce count as
        // still on the way to the batsman.
        return ball.GetIsBallReleased() && ball.GetBallState() <= CurrentBallState::PostBounce && ball.GetPosition().z > 0;
    }

    static void PressKey(const std::string& key) { EXPECT_EQ(RunScript("key " + key, "."), std::nullopt); }

    // The words may belong to a label inside a button, so the control is sought upward from the
    // object found. False tells LeaveScreen to try its next label.
    static bool Press(const char* words)
    {
        const std::optional<Ui::Found> found   = Ui::Get().Find(words);
        Control*                       control = found ? found->object->GetInParents<Control>() : nullptr;
        if (control)
            control->Press();
        return control;
    }

    void LeaveScreen()
    {
        for (const char* way : { "YES", "OK", "GET REWARDS", "Next" })
            if (Press(way))
                return;
        // If no player is selected yet, this chooses the next one of the eleven.
        m_Row = m_Row % 11 + 1;
        // The row moves on even if nothing was pressed, so a row that cannot be chosen does not
        // block later calls.
        Press(("P" + std::to_string(m_Row)).c_str());
    }

    // Starts at 0 so that the first try gives P1; after P11, 11 % 11 + 1 leads back to P1.
    int m_Row = 0;
};

struct End
{
    bool hasCome = false;
    void OnEnd() { hasCome = true; }
};

// An innings of limited overs ends with its balls, its wickets, or the runs that win.
void ExpectLawful(const MatchInfo& match, int innings, int target)
{
    const InningsData& book  = match.inningsData[static_cast<std::size_t>(innings)];
    // Innings 0 and 1 are the match proper; from index 2 on they are super overs, with one over
    // and fewer wickets.
    const int          balls = (innings < 2 ? match.laws.overs : 1) * BallsPerOver;
    const int          most  = innings < 2 ? 10 : SuperOverWickets;
    EXPECT_LE(book.TeamBallsFaced, balls);
    EXPECT_LE(book.TeamWickets, most);
    // The target is the total of the other side, so a chase of 40 is won at 41, not at 40. A
    // negative target means that there is nothing to chase.
    EXPECT_TRUE(book.TeamBallsFaced == balls || book.TeamWickets == most || (target >= 0 && book.TotalRuns > target));

    int runs  = book.Extras;
    int faced = 0;
    for (const BatsmanStats& batsman : match.GetBatsmen(innings))
    {
        runs += batsman.runScored;
        faced += batsman.ballFaced;
    }
    EXPECT_EQ(runs, book.TotalRuns);
    // Not an equality: in cricket a no-ball is faced by the batsman but is not one of the balls of
    // the over.
    EXPECT_GE(faced, book.TeamBallsFaced);
}

// The bowler and the fielder that he becomes share an animator.
void ExpectBowlerUsesHisOwnArm()
{
    const GamePlayController* play   = GamePlayController::Instance();
    const BowlerController*   bowler = play ? play->GetBowlerController() : nullptr;
    // The arm is checked only from the start of the bowling action to the release; afterwards the
    // animator may be serving the fielder.
    if (!bowler || !bowler->GetIsBowlingStarted() || play->GetBallController()->GetIsBallReleased())
        return;
    EXPECT_EQ(bowler->GetBowlerAnimator()->GetBool("MirrorAnimation"), GetIsLeftArm(bowler->GetBowlerArmAndSide()));
}

std::vector<const GameObject*> FindPeople()
{
    std::vector<const GameObject*> people;
    for (const Animator* animator : GameObject::FindAll<Animator>())
        if (animator->GetGameObject().FindPath("MainRoot"))
            people.push_back(&animator->GetGameObject());
    return people;
}

// Players are moved by clips and by the match: while the ball is live, each must continue where the other has stopped.
Routine ExpectNobodyJumps()
{
    constexpr float Fastest = 16;  // metres a second

    // Empty while nobody is being watched. Clearing it when the ball is dead or the umpire signals
    // lets people be put in new places without counting as a jump.
    std::map<const GameObject*, Vector3> places;
    for (;; co_await NextPass())
    {
        const GamePlayController* play = GamePlayController::Instance();
        if (!play || !play->GetBallController()->GetIsBallReleased() || play->GetUmpireController()->GetIsSignalling())
            places.clear();
        else if (places.empty())
            for (const GameObject* person : FindPeople())
                places[person] = person->GetTransform().GetPosition();
        for (auto& [person, place] : places)
        {
            // Stores the new place and yields the old one. In the pass that filled the map both
            // are equal, so the first distance is 0. With a step of 0.02 seconds, for example, the
            // limit would be 0.32 metres.
            const Vector3 before = std::exchange(place, person->GetTransform().GetPosition());
            EXPECT_LT(glm::distance(before, place), Fastest * Clock::Get().GetStepSeconds())
                << person->GetName() << " in " << person->Get<Animator>()->GetStateName();
        }
    }
}

void ExpectSignalIsSeen()
{
    constexpr float HalfBody = 0.45f;

    const GamePlayController* play    = GamePlayController::Instance();
    const UmpireController*   umpires = play ? play->GetUmpireController() : nullptr;
    if (!umpires || VirtualCamera::GetActive().empty())
        return;
    const VirtualCamera& view = *VirtualCamera::GetActive().back();
    // Only a camera that belongs to the umpires is meant to show the signal; other views are not
    // checked.
    if (!view.GetGameObject().GetInParents<UmpireController>())
        return;
    const GameObject* umpire = umpires->GetUmpireObject(UmpireType::kBowlingEnd);
    // The camera is brought down to height 0, so that people are measured against its line to the
    // umpire along the ground.
    const Vector3     from   = view.GetTransform().GetPosition() * Vector3(1, 0, 1),
                  way        = umpire->GetTransform().GetPosition() - from;
    for (const GameObject* person : FindPeople())
    {
        const Vector3 place   = person->GetTransform().GetPosition() - from;
        // The nearest point of the line as a fraction, 0 at the camera and 1 at the umpire;
        // clamping keeps people behind either end from being measured against a longer line. With
        // the umpire 10 metres ahead, a person 4 ahead and 0.3 aside gives 40 / 100 = 0.4 and a
        // distance of 0.3, which is in the way.
        const float   along   = Clamp01(glm::dot(place, way) / glm::dot(way, way));
        const bool    isDrawn = person->GetBelow<SkinnedMeshRenderer>()->GetIsEnabled();
        EXPECT_TRUE(person == umpire || !isDrawn || glm::distance(place, way * along) > HalfBody)
            << person->GetName() << " is in the way";
    }
}
}

// The computer must bowl, bat, run and field by itself until each ball ends.
TEST(PlayedMatch, ComputerAgainstComputerEndsWithALawfulResult)
{
    for (const std::uint64_t seed : { 1, 2 })
    {
        SCOPED_TRACE(seed);
        // Declared before the engine and so destroyed after it: the data folder exists as long as
        // the engine does. Each seed starts with a new one.
        const TemporaryFolder folder;
        Engine                engine(
            { .resourceFolders = { GetBakedResources() }, .dataFolder = folder.GetPath(), .seed = seed, .frameSeconds = 0.1 });
        // This static flag outlives an engine, so it is reset for the manager to be set up again
        // with the new one.
        GameManager::_IsInitialized = false;
        Log::SetListener([](Log::Level level, std::string_view message) {
            if (level == Log::Level::Error)
                ADD_FAILURE() << message;
        });
        End end;
        EventManager::StartListening(GameEvents::ON_MATCH_ENDED, &end, &End::OnEnd);

        Scenes::Get().Load("ComputerMatch");
        Scheduler::Get().Start(ExpectNobodyJumps(), { .segment = Segment::FixedStep });
        constexpr int LongestMatch = 12000;  // frames: twenty minutes
        for (int frame = 0; frame < LongestMatch && !end.hasCome; ++frame)
        {
            engine.RunFrame();
            ExpectBowlerUsesHisOwnArm();
            ExpectSignalIsSeen();
        }
        // Both listeners are removed before the assertion, which leaves the test on failure; the
        // event would otherwise keep a pointer to a local object.
        EventManager::StopListening(GameEvents::ON_MATCH_ENDED, &end, &End::OnEnd);
        Log::SetListener({});
        ASSERT_TRUE(end.hasCome);

        const MatchInfo&  match  = *GamePlayController::Instance()->GetMatchInfo();
        const FinalResult result = GetFinalResult(match);
        EXPECT_NE(result.verdict, Verdict::Undecided);
        // Odd innings chase the one before them: innings 1 gets the total of innings 0, and
        // innings 3 that of innings 2.
        for (int innings = 0; innings <= match.currentInningsIndex; ++innings)
            ExpectLawful(match, innings,
                         innings % 2 == 0 ? -1 : match.inningsData[static_cast<std::size_t>(innings - 1)].TotalRuns);
        const int first = match.inningsData[0].TotalRuns, second = match.inningsData[1].TotalRuns;
        // Equal totals leave the decision to later innings, so the winner is compared only when
        // the first two differ.
        EXPECT_TRUE(first == second || result.winner == match.inningsData[first > second ? 0 : 1].teamId_Batting);
    }
}

TEST(PlayedMatch, APersonGetsFromTheFirstBallToTheResultAndHome)
{
    const TemporaryFolder folder;
    Engine engine({ .resourceFolders = { GetBakedResources() }, .dataFolder = folder.GetPath(), .frameSeconds = 0.05 });
    GameManager::_IsInitialized = false;
    Scenes::Get().Load("Mode_Gameplay");
    engine.RunFrame();

    Player        player;
    constexpr int LongestMatch = 30000;
    for (int turn = 0; turn < LongestMatch && !Scenes::Get().Find("Main_Menu"); ++turn)
    {
        engine.RunFrame();
        // One turn in four frames, or every 0.2 seconds of play, gives the game time to respond to
        // the last press.
        if (turn % 4 == 0 && GamePlayUIController::Instance())
            player.TakeTurn();
    }
    ASSERT_TRUE(Scenes::Get().Find("Main_Menu"));
    GameManager& game = *GameManager::Instance();
    EXPECT_FALSE(game.GetMatchEntry().isMatchActive);
    EXPECT_GT(game.GetUserWallet().Get(Wallet::Coins), 0);
    // The data folder was new, so the single match counted is the one just played.
    EXPECT_EQ(game.GetUserProfile().userStatsManager.GetTotalMatchesPlayed(true), 1);
}
