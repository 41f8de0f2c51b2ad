#include "match/gameplay/GamePlayController.Parts.h"

#include "core/defines/GameEntryPrefs.h"
#include "engine/Log.h"
#include "engine/animation/Animators.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"
#include "match/ball/Ball.h"
#include "match/ball/Stumps.h"
#include "match/batting/BatsmanController.h"
#include "match/bowling/BowlerController.h"
#include "match/bowling/PitchCursor.h"
#include "match/fielding/FieldingManager.h"
#include "match/fielding/KeeperController.h"
#include "match/fielding/PresetFieldingArrangement.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchSave.h"
#include "match/gameplay/RainRules.h"
#include "match/statistics/PlayerStatsManager.h"
#include "match/statistics/UserCareer.h"
#include "match/umpiring/UmpireController.h"
#include "ui/notices/CommonUIHandler.h"
#include "user/manager/GameManager.h"
#include "user/profile/InternetStatus.h"
#include "user/profile/UserProfile.h"

namespace
{
constexpr int PercentPerWeather = 25;  // of rain, for each step of the match settings
constexpr int OversOfTwenty20   = 20;

using Career = PlayerStatsManager::MatchType;

// In every mode, because a known player without a career would be introduced like a debutant.
Career GetCareer(const GameManager& game, int team)
{
    if (game.GetMatchType() == Defines::MatchType::TEST_MATCH)
        return Career::Test;
    if (game.isDomesticTournament())
        return Career::T20;
    if (game.GetMatchSettings()->overs > OversOfTwenty20)
        return Career::ODI;
    if (game.isTournament())
        return Career::T20I;
    const TeamInfo* info = game.GetTeamInfo(team);
    if (info && info->m_TeamType == Defines::TeamType::PremierLeague)
        return Career::T20;
    return info && info->m_TeamType == Defines::TeamType::International ? Career::T20I : Career::ODI;
}

void ScheduleRain(MatchInfo& match, const GameManager& game)
{
    const MatchSettings* settings = game.GetMatchSettings();
    SetRainSchedule(match, settings ? settings->weatherCondition * PercentPerWeather : 0, Random::Play());
}
}

REFLECT(GamePlayController)
{
    HookOrder(-1);  // starts before the actors, which ask it for the match, and applies commands before they step
    FIELD(m_BallController);
    FIELD(m_BatsmanController);
    FIELD(m_BowlerController);
    FIELD(m_KeeperController);
    FIELD(m_FieldingManager);
    FIELD(m_UmpireController);
    FIELD(m_StumpAtBatsman);
    FIELD(m_StumpAtBowler);
    FIELD(m_PitchCursor);
    FIELD(objFieldingArrangement);
    FIELD(isPlayedByComputer);
}

GamePlayController::GamePlayController()
    : m_Parts(std::make_unique<Parts>(*this))
{}
GamePlayController::~GamePlayController() = default;

void GamePlayController::OnCreate()
{
    s_Instance = this;
}

void GamePlayController::OnStart()
{
    if (const GameManager* game = GameManager::Instance())
        m_Parts->mode = MakeMatchMode(game->GetGameMode(), !game->IsSinglePlayer());
    GetFlow().TakeCommands();
    InstantiateMatchInfo();
    if (BowlerController* bowler = GetBowlerController())
    {
        bowler->onBowlingStarted.Add(this, &GamePlayController::OnBowlingStarted);
        bowler->onBallReleased.Add(this, &GamePlayController::OnBallReleased);
    }
    GetMode().Join(*this);
    m_Parts->cast.Prepare(*this);
}

void GamePlayController::OnStep()
{
    GetCommands().Apply(GetDrivers());
    GetRecorder().Step();
    GetFlow().Advance();
}

void GamePlayController::OnLateFrame()
{
    // While a screen stops the clock, and when a cut scene ends in a frame, the next part must start before that frame is
    // drawn. A live ball changes only in fixed steps.
    if (!m_IsBallDead && Clock::Get().GetScale() > 0)
        return;
    GetCommands().Apply(GetDrivers());
    GetFlow().Advance();
    Animators::Get().ShowActors();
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

MatchFlow& GamePlayController::GetFlow() const
{
    return m_Parts->flow;
}

Drivers GamePlayController::GetDrivers() const
{
    const GameManager* game    = GameManager::Instance();
    Drivers            drivers = ChooseDrivers({ .isUsersInnings = GetIsUsersInnings(),
                                                 .isUnattended   = isPlayedByComputer,
                                                 .isOnline       = game && !game->IsSinglePlayer(),
                                                 .isReplay       = GetIsReplay() });
    if (!GetIsReplay())
        GetMode().AdjustDrivers(drivers);
    return drivers;
}

bool GamePlayController::GetIsUsersInnings() const
{
    const GameManager* game = GameManager::Instance();
    return m_MatchInfo ? m_MatchInfo->GetIsUserBatting() : game && game->GetMatchEntry().isUserBatting;
}

void GamePlayController::SetGamePaused(bool bPause, bool setTimeScale)
{
    mb_IsGamePaused = bPause;
    if (CommonUIHandler::IsIntanceCreated())
        CommonUIHandler::Instance().isGamePaused = bPause;

    if (!setTimeScale)
        return;
    GameSpeed& speed = GameSpeed::Get();
    if (speed.GetTimeScale() > 0)
        m_ScaleBeforePause = speed.GetTimeScale();
    speed.SetTimeScale(bPause ? 0 : m_ScaleBeforePause);
}

void GamePlayController::SetTimeScale(float scale)
{
    m_ScaleBeforePause = scale;
    if (!mb_IsGamePaused)
        GameSpeed::Get().SetTimeScale(scale);
}

void GamePlayController::InstantiateMatchInfo()
{
    GetFlow().ForgetMatch();
    m_MatchInfo.reset();
    m_Parts->cast = {};
    m_IsResumed   = false;

    const GameManager* game = GameManager::Instance();
    if (!game || !game->GetMatchSettings() || !GetMode().GetFeatures().hasBook)
        return;

    CountInternetConnection();
    PlayerStatsManager::Instance().CreateInstance(GetCareer(*game, game->GetMatchEntry().userTeam),
                                                  GetCareer(*game, game->GetMatchEntry().opponentTeam));
    std::optional<MatchInfo> saved = game->GetMatchEntry().isMatchActive && GetFlow().GetIsSaved() ? LoadMatch() : std::nullopt;
    m_IsResumed                    = saved.has_value();
    if (!saved)
        return MakeMatchInfo();
    m_MatchInfo = std::make_unique<MatchInfo>(std::move(*saved));
    if (game->GetGameMode() != Defines::GameMode::LEGEND_MODE)  // the legend's teams are in another table
        RefreshPlayers(*m_MatchInfo, *game);
}

void GamePlayController::MakeMatchInfo()
{
    const GameManager& game  = *GameManager::Instance();
    MatchSetup         setup = GetMode().GetSetup(game);
    if (setup.userPlayerDetails.size() != std::tuple_size_v<BattingOrder> ||
        setup.opponentPlayerDetails.size() != std::tuple_size_v<BattingOrder>)
        return Log::Error("Teams " + std::to_string(game.GetMatchEntry().userTeam) + " and " +
                          std::to_string(game.GetMatchEntry().opponentTeam) + " have no elevens: there is no match.");

    if (!m_MatchInfo)
        m_MatchInfo = std::make_unique<MatchInfo>();
    *m_MatchInfo = MakeMatch(std::move(setup), Random::Play());
    ScheduleRain(*m_MatchInfo, game);
    GetMode().PrepareMatch(*m_MatchInfo);
}

void GamePlayController::OnTossCompleted()
{
    GameManager* game = GameManager::Instance();
    if (!m_MatchInfo || !game)
        return;
    MakeMatchInfo();
    m_Parts->cast = {};
    if (!GetFlow().GetIsSaved())
        return;

    // Saved from here on, so the player can leave the match and resume it.
    m_MatchInfo->startTicks = Clock::Get().GetUtcTicks();
    game->GetUserProfile().userStatsManager.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
    GetFlow().Save();
    game->SetIsMatchActive(true);
    game->SaveGameEntryPrefs();
}

void GamePlayController::OnStadiumLoaded()
{
    if (!m_MatchInfo && GetMode().GetFeatures().hasBook)
        return GameManager::Instance()->LoadLevelAsync(GetMode().GetSceneAfterMatch());
    // The match may go on in the rain, and on a worn pitch.
    if (m_IsResumed)
        MatchEvents::Get().onBookChanged.Call(*m_MatchInfo);
    GetFlow().Open(m_IsResumed);
}

void GamePlayController::RestartMatch()
{
    StopRecord();
    if (!m_MatchInfo || !GetFlow().GetIsInPlay() || m_MatchInfo->laws.isOnline)
        return;
    const MatchInfo before = *m_MatchInfo;
    RestartInnings(*m_MatchInfo, Random::Play());
    if (m_MatchInfo->currentInningsIndex == 0)
        ScheduleRain(*m_MatchInfo, *GameManager::Instance());
    if (!m_MatchInfo->laws.isTest)
        m_MatchInfo->revives = 0;
    if (PresetFieldingArrangement* field = GetPresetFieldingArrangement(); field && !m_MatchInfo->GetIsUserBatting())
        field->SetFieldingArrangementOnGroundAndUi(0, PresetFieldingMode::kFieldingAttacking);
    GetMode().PrepareRestart(*m_MatchInfo);
    if (!isPlayedByComputer)
        TakeBackFromCareer(GameManager::Instance()->GetUserProfile().userStatsManager, before, *m_MatchInfo);
    hasFieldChanged = false;
    MatchEvents::Get().onInningsRestart.Call(*m_MatchInfo);
    GetFlow().Save();
    SetGamePaused(false, true);
    ResetGamePlayCycle(false, false, false);
}
