#include "presentation/cutscenes/CutScenesController.h"
#include "presentation/stadium/NPCController.h"

#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "engine/animation/Director.h"
#include "engine/app/Application.h"
#include "engine/app/Engine.h"
#include "engine/drawing/Drawable.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Texture.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/GameObject.h"
#include "engine/sound/Sound.h"
#include "match/batting/BatsmanController.h"
#include "match/cast/PlayerLook.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "presentation/cutscenes/CutSceneCatalogue.h"
#include "tests/ExpectedError.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"

#include <gtest/gtest.h>

namespace
{
// A match of the computer against itself, held up before each ball until the test lets it go on.
class MatchWithScenes : public testing::Test
{
protected:
    void Open()
    {
        m_Game.emplace(
            TestGameOptions{ .start = TestGame::Start::Engine, .frameSeconds = 0.05, .content = m_Overrides.GetPath() });
        m_Game->LoadScene("ComputerBroadcast");

        GameObject& test = GameObject::Create("Test");
        CutSceneEvents::Get().onBegan.Add(test, [this](const CutSceneStart& scene) { m_Begun.push_back(scene.id); });
        CutSceneEvents::Get().onEnded.Add(test, [this](CutSceneID) { ++m_Ended; });
        MatchEvents::Get().onBallArmed.Add(test, [this] { ++m_BallsArmed; });
        GamePlayController::Instance()->GetStages().Add(Stage::Arm, test, [this](Resume resume) { m_Held = resume; });
        RunUntil([this] { return GetScenes().Skip(), m_Held.has_value(); });
    }

    void RunUntil(const std::function<bool()>& isDone) { ASSERT_TRUE(m_Game->RunUntil(isDone, 100)); }

    static CutScenesController& GetScenes() { return *CutScenesController::Instance(); }

    // For all people except the stewards, who keep walking: their place, whether the animator runs, and how much is drawn.
    static std::vector<std::tuple<long, long, bool, long>> DescribePeople()
    {
        std::vector<std::tuple<long, long, bool, long>> people;
        for (const Animator* animator : GameObject::FindAll<Animator>())
            if (const GameObject& model = animator->GetGameObject();
                model.FindPath("MainRoot") && !animator->GetComponent<NPCController>())
            {
                const Vector3 place = model.GetTransform().GetPosition();
                people.emplace_back(std::lround(2 * place.x), std::lround(2 * place.z), animator->GetIsEnabled(),
                                    std::ranges::count_if(model.GetAllBelow<Drawable>(), &Drawable::GetIsEnabled));
            }
        return people;
    }

    TemporaryFolder         m_Overrides;
    std::optional<TestGame> m_Game;
    std::optional<Resume>   m_Held;
    std::vector<CutSceneID> m_Begun;
    std::size_t             m_Ended      = 0;
    int                     m_BallsArmed = 0;
};
}

TEST_F(MatchWithScenes, EverySceneSkippedAtAnyMomentEndsOnceAndGivesEverybodyBack)
{
    Open();
    EXPECT_EQ(m_Begun.front(), CutSceneID::KStartOfInning);
    m_Game->RunSeconds(1);  // the bowler takes the ball in his stance
    const auto people = DescribePeople();

    Random random(7);
    for (int number = 0; number < CutSceneCount; ++number)
    {
        SCOPED_TRACE(number);
        const auto id   = static_cast<CutSceneID>(number);
        int        ends = 0;
        GetScenes().ShowCutScene(id, [&ends] { ++ends; });
        if (!FindCutScene(id)->timeline.empty() && id != CutSceneID::KTournamentWinner)
        {
            EXPECT_EQ(GetScenes().CurrentCutSceneID(), id);
        }
        RunUntil([&] {
            if (random.Int(0, 8) == 0)
                GetScenes().Skip();
            return ends > 0;
        });
        m_Game->RunFrames();
        EXPECT_EQ(ends, 1);
        EXPECT_EQ(DescribePeople(), people);
    }
    EXPECT_EQ(m_Ended, m_Begun.size());

    EXPECT_EQ(m_BallsArmed, 0);
    (*std::exchange(m_Held, {}))();
    RunUntil([this] { return m_Held.has_value(); });
    EXPECT_EQ(m_BallsArmed, 1);
}

TEST_F(MatchWithScenes, TheTossWaitsForItsScreenAndAReviewTakesOneBranch)
{
    Open();
    std::string signals;
    CutSceneEvents::Get().onSignal.Add(GetScenes(), [&](CutSceneID, std::string_view name) {
        signals += std::string(name) + ' ';
        if (name == "ShowTossCall" || name == "PauseDRS")
            GetScenes().pauseCutScene();
    });
    const Director& director = *GameObject::FindFirst<Director>();
    int             ends     = 0;

    GetScenes().ShowCutScene(CutSceneID::KBallChange, [&ends] { ++ends; });
    GetScenes().ShowCutScene(CutSceneID::kToss, [&ends] { ++ends; });
    EXPECT_EQ(ends, 1);
    RunUntil([&] { return director.GetIsPaused(); });
    EXPECT_GT(director.GetBound("coin")->GetTransform().GetPosition().y, 2);
    GetScenes().resumeCutScene(false, 1);
    RunUntil([&] { return ends == 2; });
    EXPECT_EQ(std::exchange(signals, ""), "ShowTossCall ShowBatCall InterviewWinner OpponentWonTheToss ");

    for (const bool isTaken : { true, false })
    {
        ends = 0;
        GetScenes().ShowCutScene(CutSceneID::KBattingDrs, [&ends] { ++ends; });
        RunUntil([&] { return director.GetIsPaused(); });
        GetScenes().ResumeReview(isTaken);
        RunUntil([&] { return ends == 1; });
        EXPECT_EQ(GetScenes().GetIsReviewTaken(), isTaken);
        EXPECT_EQ(std::exchange(signals, ""), isTaken ? "PauseDRS DRSTaken DestroyTimeline " : "PauseDRS ");
    }
}

TEST_F(MatchWithScenes, AfterAutoPlayOrAResumeTheBatsmenWhoWalkOffAreThoseInTheMiddle)
{
    for (const bool isResumed : { false, true })
    {
        SCOPED_TRACE(isResumed);
        m_Held.reset();
        Open();
        GamePlayController& play  = *GamePlayController::Instance();
        const MatchInfo&    match = *play.GetMatchInfo();
        if (isResumed)
        {
            CSimulator::Simulate(*play.GetMatchInfo(), SimulationType::SIMULATE_FULL_INNINGS, Random::Play(), {});
            play.GetFlow().Open(true);
        }
        else
            play.GetFlow().Simulate(SimulationType::SIMULATE_FULL_INNINGS);
        RunUntil([] { return GetScenes().CurrentCutSceneID() == CutSceneID::KEndOfInnings; });

        for (const int slot : { 0, 1 })
        {
            const int   id     = match.GetCurrentBatsman(slot)->ID;
            const auto& eleven = match.GetBattingEleven(match.currentInningsIndex);
            const auto  player = std::ranges::find(eleven, id, &PlayerDetails::ID);
            const auto  face   = play.GetBatsmanController()->GetBatsmanObjectForID(id)->FindBelow("kv_batsman_head");
            EXPECT_EQ(face->Get<Drawable>()->GetSharedMaterial()->GetTexture("_BaseMap")->GetName(), GetFaceName(*player));
        }
    }
}

TEST_F(MatchWithScenes, OnlyOfflineAWindowWithoutFocusHoldsASceneUp)
{
    Open();
    for (const bool isOnline : { false, true })
    {
        SCOPED_TRACE(isOnline);
        m_Game->GetManager().SetMatchType(isOnline ? Defines::MatchType::MULTIPLAYER : Defines::MatchType::NORMAL);
        int ends = 0;
        GetScenes().ShowCutScene(CutSceneID::KBallChange, [&ends] { ++ends; });
        Application::Get().SetHasFocus(false);
        m_Game->RunSeconds(20);
        EXPECT_EQ(ends, isOnline ? 1 : 0);
        EXPECT_EQ(Sound::Get().GetMixer().GetVolume("Match Master") < 1, !isOnline);
        Application::Get().SetHasFocus(true);
        RunUntil([&ends] { return ends == 1; });
        EXPECT_FLOAT_EQ(Sound::Get().GetMixer().GetVolume("Match Master"), 1);
    }
}

TEST_F(MatchWithScenes, PlayGoesOnWithoutADamagedSceneOrClip)
{
    const ExpectedError scene("StartOfInning"), clip("BatsmanFifty/striker");
    for (const char* file : { "CutScenes/StartOfInning.json", "CutScenes/BatsmanFifty/striker.clip" })
        ASSERT_TRUE(WriteFile(m_Overrides / file, "damaged"));
    Open();
    EXPECT_EQ(std::ranges::count(m_Begun, CutSceneID::KStartOfInning), 0);

    bool hasEnded = false;
    GetScenes().ShowCutScene(CutSceneID::KBatsmanFifty, [&hasEnded] { hasEnded = true; });
    RunUntil([&] { return hasEnded; });
}
