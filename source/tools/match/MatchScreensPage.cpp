#include "tools/match/MatchScreensPage.h"

#include "core/defines/GameEntryPrefs.h"
#include "data/tables/GameDataReader.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "match/gameplay/BallReport.h"
#include "match/gameplay/BallSimulation.h"
#include "match/gameplay/CSimulator.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/MatchSave.h"
#include "match/gameplay/MatchSetup.h"
#include "presentation/cutscenes/CutSceneEvents.h"
#include "presentation/scoreboard/UIScoreBar.h"
#include "presentation/screens/GamePlayUIController.h"
#include "presentation/screens/PlayPanels.h"
#include "presentation/screens/UiCountDown.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserWallet.h"

REFLECT(MatchScreensPage)
{
    FIELD(m_Overs);
    FIELD(m_IsTest);
    FIELD(m_IsUserBatting);
    METHOD(PlayBall);
    METHOD(HitFour);
    METHOD(PlayToTheEnd);
    METHOD(PlayOver);
    METHOD(PlayFiveOvers);
    METHOD(BeginTest);
    METHOD(PlayInnings);
    METHOD(ShowNews);
    METHOD(ShowSpeed);
    METHOD(BeginTwenty20);
    METHOD(DismissStriker);
    METHOD(ShowNextCaption);
    METHOD(ShowPanels);
    METHOD(ShowCountDown);
    METHOD(ShowTimeOut);
    METHOD(AddGems);
    METHOD(ExpectRain);
    METHOD(GoToField);
}

namespace
{
constexpr int OwnTeam      = 2;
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
    game.SetMatchEntry({ .userTeam      = OwnTeam,
                         .opponentTeam  = OpponentTeam,
                         .matchSettings = MatchSettings{ .overs            = overs,
                                                         .difficulty       = "MEDIUM",
                                                         .weatherCondition = m_WeatherCondition,
                                                         .SelectedBat      = KitBagItems::Bat_1,
                                                         .SelectedGlove    = KitBagItems::Gloves_1 },
                         .isUserBatting = isUserBatting });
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

void MatchScreensPage::HitFour()
{
    GamePlayController& play = *GamePlayController::Instance();
    play.GetBallOutcome()    = { .isHit = true, .runs = 4, .isBoundary = true };
    play.ResetGamePlayCycle(true, true, false);
}

void MatchScreensPage::PlayToTheEnd()
{
    GamePlayController& play  = *GamePlayController::Instance();
    MatchInfo&          match = *play.GetMatchInfo();
    for (Stoppage stoppage; (stoppage = GetStoppage(match)) != Stoppage::Match;)
    {
        if (stoppage == Stoppage::Innings)
            ChangeInnings(match, false, Random::Play());
        else if (stoppage == Stoppage::Session)
            match.changeSession();
        else
            CSimulator::Simulate(
                match, match.laws.isTest ? SimulationType::SIMULATE_FULL_INNINGS_TEST : SimulationType::SIMULATE_FULL_INNINGS,
                Random::Play(), {}, ForcedResult::Win);
    }
    play.ResetGamePlayCycle(false, false, false);
}

void MatchScreensPage::PlayOver()
{
    const MatchInfo* match = GamePlayController::Instance()->GetMatchInfo();
    while (match && GetStoppage(*match) == Stoppage::None && !GamePlayController::Instance()->GetFlow().GetIsReviveOpen())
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

void MatchScreensPage::DismissStriker()
{
    GamePlayController& play = *GamePlayController::Instance();
    play.GetBallOutcome()    = { .outEvent = BattingStatus::kBowled };
    play.ResetGamePlayCycle(true, true, false);
}

void MatchScreensPage::ShowNextCaption()
{
    const BatsmanStats* striker = GamePlayController::Instance()->GetMatchInfo()->GetStriker();
    m_Caption                   = (m_Caption + 1) % (static_cast<int>(CutScenePanel::MatchInfo) + 1);
    CutSceneEvents::Get().onBegan.Call(
        { .panel = static_cast<CutScenePanel>(m_Caption), .playerId = striker ? striker->ID : -1, .team = OwnTeam });
}

void MatchScreensPage::ShowPanels()
{
    MatchEvents::Get().onRunningView.Call(true);
    MatchEvents::Get().onSignal.Call(UmpireSignal::kWideBall);
    if (SixDistanceCounter* counter = GameObject::FindFirst<SixDistanceCounter>())
        counter->UpdateSixDistanceIncrementally(87);
}

void MatchScreensPage::ShowCountDown()
{
    if (UiCountDown* countDown = GamePlayUIController::Instance()->GetGameObject().GetBelow<UiCountDown>(true))
        countDown->startCountDown({});
}

void MatchScreensPage::ShowTimeOut()
{
    constexpr int BallsBeforeTimeOut = 6 * BallsPerOver;
    MatchInfo&    match              = *GamePlayController::Instance()->GetMatchInfo();
    match.laws.hasStrategicTimeOut   = true;
    while (match.GetInnings().TeamBallsFaced < BallsBeforeTimeOut && GetStoppage(match) < Stoppage::Rain)
    {
        CSimulator::SendInWhoIsMissing(match, Random::Play());
        const BallOutcome ball{ .isHit = true, .runs = Random::Play().Int(0, 4) };
        MatchEvents::Get().onBallScored.Call(ScoreAndReport(match, ball));
    }
    GamePlayController::Instance()->ResetGamePlayCycle(false, false, false);
}

void MatchScreensPage::AddGems()
{
    constexpr int Handful = 100;
    GameManager::Instance()->GetUserWallet().Add(Wallet::Gems, Handful);
}

// Continues the match on the field, like a saved one, with players and cut scenes.
void MatchScreensPage::GoToField()
{
    GameManager& game = *GameManager::Instance();
    game.SetIsMatchActive(SaveMatch(*GamePlayController::Instance()->GetMatchInfo()));
    game.LoadLevelAsync(Defines::SceneID::GAMEPLAY);
}
