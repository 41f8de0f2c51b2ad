#include "match/gameplay/GamePlayController.h"

#include "core/events/EventManager.h"
#include "data/tables/GameDataReader.h"
#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/reflection/Json.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/FinalResult.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "tests/BakedResources.h"
#include "user/manager/GameManager.h"

#include <gtest/gtest.h>

namespace
{
// A run of the game with a match scene in which nobody stands.
struct MatchRun
{
    explicit MatchRun(const std::filesystem::path& folder)
        : engine({ .resourceFolders = { GetBakedResources() }, .dataFolder = folder, .frameSeconds = 0.016 })
    {
        GameManager::_IsInitialized = false;
        GameObject::Create("Manager").Add<GameManager>();
        engine.RunFrame();
        (void)GameDataReader::Instance().LoadData();
        (void)GameDataReader::Instance().LoadDataBasedOnMatchType();
    }

    GamePlayController& OpenMatchScene()
    {
        GamePlayController& play = GameObject::Create("GamePlayController").Add<GamePlayController>();
        engine.RunFrame();
        return play;
    }

    void Bowl(const BallOutcome& ball) const
    {
        GamePlayController::Instance()->GetBallOutcome() = ball;
        GamePlayController::Instance()->ResetGamePlayCycle(true, true, false);
    }

    Engine engine;
};
}

TEST(GamePlayController, AMatchThatWasLeftGoesOnToItsEnd)
{
    const TemporaryFolder folder;
    std::string           left;
    {
        MatchRun     run(folder.GetPath());
        GameManager& game  = *GameManager::Instance();
        game.matchSettings = MatchSettings{ .overs = 2 };
        game.userTeam      = 0;
        game.opponentTeam  = 1;
        game.isUserBatting = true;
        run.OpenMatchScene().OnTossCompleted();
        run.Bowl({});  // nobody is in yet: no ball without batsmen
        for (int ball = 0; ball < 8; ++ball)
            run.Bowl({ .isHit = true, .runs = 1 });
        left = WriteJson<InGameDataPrefs>(*GamePlayController::Instance()->GetMatchInfo());
    }

    MatchRun            run(folder.GetPath());
    GamePlayController& play  = run.OpenMatchScene();
    MatchInfo&          match = *play.GetMatchInfo();
    EXPECT_EQ(WriteJson<InGameDataPrefs>(match), left);
    EXPECT_EQ(match.GetInnings().TotalRuns, 8);

    int ends = 0;
    struct Listener
    {
        int& ends;
        void OnEnd() { ++ends; }
    } listener{ ends };
    EventManager::StartListening(GameEvents::ON_MATCH_ENDED, &listener, &Listener::OnEnd);
    for (int ball = 0; ball < 4; ++ball)
        run.Bowl({ .isHit = true, .runs = 1 });
    EXPECT_EQ(match.currentInningsIndex, 1);
    EXPECT_FALSE(play.GetIsUserBatting());
    EXPECT_FALSE(GameManager::Instance()->isUserBatting);
    run.Bowl({ .isHit = true, .runs = 6 });
    run.Bowl({ .isHit = true, .runs = 6 });
    EXPECT_EQ(ends, 0);
    run.Bowl({ .isHit = true, .runs = 1 });
    EXPECT_EQ(ends, 1);
    EventManager::StopListening(GameEvents::ON_MATCH_ENDED, &listener, &Listener::OnEnd);
    EXPECT_EQ(ToText(GetFinalResult(match), "ENGLAND"), "ENGLAND WON BY 10 WICKETS");
}
