#include "tools/match/MatchScreensPage.h"

#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/BallSimulation.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "presentation/scoreboard/UIScoreBar.h"
#include "presentation/screens/GamePlayUIController.h"
#include "user/manager/GameManager.h"

REFLECT(MatchScreensPage)
{
    FIELD(m_Overs);
    FIELD(m_IsTest);
    FIELD(m_IsUserBatting);
    METHOD(PlayBall);
    METHOD(PlayOver);
    METHOD(PlayFiveOvers);
    METHOD(BeginTest);
    METHOD(PlayInnings);
    METHOD(ShowNews);
    METHOD(ShowSpeed);
}

namespace
{
constexpr int UserTeam     = 2;
constexpr int OpponentTeam = 7;
}

void MatchScreensPage::OnStart()
{
    Begin(m_Overs, m_IsTest, m_IsUserBatting);
}

void MatchScreensPage::Begin(int overs, bool isTest, bool isUserBatting)
{
    GameManager&    game = *GameManager::Instance();
    GameDataReader& data = GameDataReader::Instance();
    game.SetMatchType(isTest ? Defines::MatchType::TEST_MATCH : Defines::MatchType::NORMAL);
    game.matchSettings = MatchSettings{
        .overs = overs, .difficulty = "MEDIUM", .SelectedBat = KitBagItems::Bat_1, .SelectedGlove = KitBagItems::Gloves_1
    };
    game.userTeam      = UserTeam;
    game.opponentTeam  = OpponentTeam;
    game.isUserBatting = isUserBatting;
    game.isMatchActive = false;
    if (!data.LoadData() || !data.LoadDataBasedOnMatchType())
        return;
    GamePlayController& play = *GamePlayController::Instance();
    play.InstantiateMatchInfo();
    play.ResetGamePlayCycle(false, true, false);
}

void MatchScreensPage::PlayBall()
{
    GamePlayController& play  = *GamePlayController::Instance();
    const MatchInfo*    match = play.GetMatchInfo();
    if (!match || GetStoppage(*match) != Stoppage::None)
        return;
    play.GetBallOutcome() = SimulateBall(*match, Random::Play());
    play.ResetGamePlayCycle(true, true, false);
}

void MatchScreensPage::PlayOver()
{
    const MatchInfo* match = GamePlayController::Instance()->GetMatchInfo();
    while (match && GetStoppage(*match) == Stoppage::None)
        PlayBall();
}

void MatchScreensPage::PlayFiveOvers()
{
    GamePlayController::Instance()->GetFlow().Simulate(SimulationType::SIMULATE_FIVE_OVERS);
}

void MatchScreensPage::PlayInnings()
{
    GamePlayController& play  = *GamePlayController::Instance();
    MatchInfo*          match = play.GetMatchInfo();
    if (!match || GetStoppage(*match) != Stoppage::None)
        return;
    play.GetFlow().Simulate(match->laws.isTest ? SimulationType::SIMULATE_FULL_INNINGS_TEST
                                               : SimulationType::SIMULATE_FULL_INNINGS);
}

void MatchScreensPage::ShowNews()
{
    GamePlayUIController::Instance()->ShowInGameInfo.Call("New shot discovered");
}

void MatchScreensPage::ShowSpeed()
{
    if (UIScoreBar* bar = GameObject::FindFirst<UIScoreBar>())
        bar->setSpeedText(138.26f);
}
