#include "match/gameplay/GamePlayController.h"

#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/KeeperController.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/MatchCast.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchSave.h"
#include "match/gameplay/MatchSetup.h"
#include "match/gameplay/MatchVisibility.h"
#include "match/gameplay/Presenters.h"
#include "match/gameplay/RainRules.h"
#include "match/gameplay/ReplayData.h"
#include "match/statistics/PlayerStatsManager.h"
#include "match/umpiring/UmpireController.h"
#include "presentation/cameras/ReplayCameraController.h"
#include "presentation/scoreboard/UIScoreBar.h"
#include "presentation/screens/UIInGameScreens.h"
#include "user/manager/GameManager.h"

namespace
{
constexpr int PercentPerWeather = 25;  // of rain, for each step of the match settings
constexpr int OversOfTwenty20   = 20;

using Career = PlayerStatsManager::MatchType;

Career GetCareer(const GameManager& game, int team)
{
    if (game.GetMatchType() == Defines::MatchType::TEST_MATCH)
        return Career::Test;
    if (game.matchSettings->overs > OversOfTwenty20)
        return Career::ODI;
    const TeamInfo* info = game.GetTeamInfo(team);
    if (info && info->m_TeamType == Defines::TeamType::PremierLeague)
        return Career::T20;
    return info && info->m_TeamType == Defines::TeamType::International ? Career::T20I : Career::ODI;
}
}

// Whoever can be set in the scene has his field here.
REFLECT(GamePlayController)
{
    HookOrder(-1);  // the others find a match when they start
    FIELD(m_BallController);
    FIELD(m_BatsmanController);
    FIELD(m_BowlerController);
    FIELD(m_KeeperController);
    FIELD(m_FieldingManager);
    FIELD(m_UmpireController);
    FIELD(m_StumpAtBatsman);
    FIELD(m_StumpAtBowler);
    FIELD(objFieldingArrangement);
    FIELD(m_ReplayCameraController);
    FIELD(m_UIInGameHUD);
    FIELD(m_UIScoreBar);
    FIELD(isPlayedByComputer);
    METHOD(OnBallHangs);
}

REFLECT_ENUM(UmpireSignal, kNotOut, kBoundary4, kBoundary6, kFreehit, kNoBall, kNoBall_v2, kOut, kBye,
             kRevokeLastSignalToNotOut, kRevokeLastSignalToOut, kCommencementOfLastOver, kWarningBounceBall, kWideBall, kLegbye,
             kDeadBall, kDeadBall_ML, kThirdUmpire, KStrategicTimeOut)

struct GamePlayController::Parts
{
    MatchVisibility            visibility;
    CommandQueue               commands;
    BallRecorder               recorder;
    Stages                     stages;
    Presenters                 presenters;
    std::unique_ptr<MatchMode> mode = std::make_unique<MatchMode>();
};

GamePlayController::GamePlayController()
    : m_Parts(new Parts{ MatchVisibility(*this) })
    , m_Cast(std::make_unique<MatchCast>())
{}
GamePlayController::~GamePlayController() = default;

void GamePlayController::OnCreate()
{
    s_Instance = this;
}

void GamePlayController::OnStart()
{
    InstantiateMatchInfo();
    if (BowlerController* bowler = GetBowlerController())
    {
        bowler->onBowlingStarted.Add(this, &GamePlayController::OnBowlingStarted);
        bowler->onBallReleased.Add(this, &GamePlayController::OnBallReleased);
    }
}

CommandQueue& GamePlayController::GetCommands() const
{
    return m_Parts->commands;
}

BallRecorder& GamePlayController::GetRecorder() const
{
    return m_Parts->recorder;
}

Stages& GamePlayController::GetStages() const
{
    return m_Parts->stages;
}

Presenters& GamePlayController::GetPresenters() const
{
    return m_Parts->presenters;
}

MatchVisibility& GamePlayController::GetVisibility() const
{
    return m_Parts->visibility;
}

MatchMode& GamePlayController::GetMode() const
{
    return *m_Parts->mode;
}

bool GamePlayController::GetIsReplay() const
{
    return GetRecorder().GetIsPlayback();
}

Drivers GamePlayController::GetDrivers() const
{
    return ChooseDrivers(
        { .isUsersInnings = GetIsUsersInnings(), .isUnattended = isPlayedByComputer, .isReplay = GetIsReplay() });
}

void GamePlayController::OnStep()
{
    GetCommands().Apply(GetDrivers());
    GetRecorder().Step();
}

bool GamePlayController::GetIsUsersInnings() const
{
    const GameManager* game = GameManager::Instance();
    return m_MatchInfo ? m_MatchInfo->GetIsUserBatting() : game && game->isUserBatting;
}

void GamePlayController::SetGamePaused(bool bPause, bool setTimeScale)
{
    mb_IsGamePaused   = bPause;
    GameManager* game = GameManager::Instance();
    if (setTimeScale && game)
        game->SetTimeScale(bPause ? 0.0f : 1.0f);
}

void GamePlayController::InstantiateMatchInfo()
{
    m_MatchInfo.reset();
    const GameManager* game = GameManager::Instance();
    if (!game || !game->matchSettings || game->GetGameMode() == Defines::GameMode::NETS)
        return;

    PlayerStatsManager::Instance().CreateInstance(GetCareer(*game, game->userTeam), GetCareer(*game, game->opponentTeam));
    if (game->isMatchActive)
        if (std::optional<MatchInfo> saved = LoadMatch())
        {
            m_MatchInfo = std::make_unique<MatchInfo>(std::move(*saved));
            return;
        }

    MatchSetup setup = GetMatchSetup(*game);
    if (setup.userPlayerDetails.size() != std::tuple_size_v<BattingOrder> ||
        setup.opponentPlayerDetails.size() != std::tuple_size_v<BattingOrder>)
    {
        Log::Error("Teams " + std::to_string(game->userTeam) + " and " + std::to_string(game->opponentTeam) +
                   " have no elevens: there is no match.");
        return;
    }
    m_MatchInfo = std::make_unique<MatchInfo>(MakeMatch(std::move(setup), Random::Play()));
    SetRainSchedule(*m_MatchInfo, game->matchSettings->weatherCondition * PercentPerWeather, Random::Play());
}

void GamePlayController::OnTossCompleted()
{
    InstantiateMatchInfo();
    GameManager* game = GameManager::Instance();
    if (!m_MatchInfo || !game)
        return;
    // From here on the match can be left and gone on with.
    SaveMatch(*m_MatchInfo);
    game->isMatchActive = true;
    game->SaveGameEntryPrefs();
}

void GamePlayController::RestartMatch()
{
    if (!m_MatchInfo)
        return;
    RestartInnings(*m_MatchInfo, Random::Play());
    SaveMatch(*m_MatchInfo);
    ResetGamePlayCycle(false, true, false);
}
