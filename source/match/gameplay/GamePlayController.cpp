/*
 * Sets up a match, owns the parts that run it and keeps them moving. OnStart makes the mode and
 * then the match, new or loaded, OnTossCompleted makes a new one again, and OnStadiumLoaded opens
 * the flow. From then on OnStep applies the commands, steps the recorder and advances the flow,
 * while OnLateFrame helps out when no live ball is moving. The other classes reach these parts
 * through the getters, and ask GetDrivers who decides for a role at the moment.
 */
#include "match/gameplay/GamePlayController.Parts.h"

#include "core/context/GameContext.h"
#include "core/defines/MatchTerms.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TeamInfo.h"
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
#include "match/gameplay/MatchAccount.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchSave.h"
#include "match/gameplay/RainRules.h"
#include "match/statistics/PlayerStatsManager.h"
#include "match/umpiring/UmpireController.h"
#include "ui/notices/CommonUIHandler.h"

namespace
{
constexpr int PercentPerWeather = 25;  // of rain, for each step of the match settings
constexpr int OversOfTwenty20   = 20;

using Career = PlayerStatsManager::MatchType;

// In every mode, because a known player without a career would be introduced like a debutant.
Career GetCareer(const MatchTerms& terms, int team)
{
    if (terms.GetIsTest())
        return Career::Test;
    // The first test that fits wins: a domestic match is T20 even with 50 overs, and a tournament
    // of 50 overs is ODI, not T20I.
    if (GameDataReader::Instance().GetIsDomestic(terms.kind))
        return Career::T20;
    // The settings are used without a check for null, so the caller must have made it, as
    // InstantiateMatchInfo does.
    if (terms.GetSettings()->overs > OversOfTwenty20)
        return Career::ODI;
    if (terms.GetIsMode(Defines::GameMode::TOURNAMENT))
        return Career::T20I;
    const TeamInfo* info = GameContext::Get().GetTeamInfo(team);
    if (info && info->m_TeamType == Defines::TeamType::PremierLeague)
        return Career::T20;
    // A short match of a team that is unknown, or of neither type, falls back on ODI.
    return info && info->m_TeamType == Defines::TeamType::International ? Career::T20I : Career::ODI;
}

void ScheduleRain(MatchInfo& match, const MatchTerms& terms)
{
    const MatchSettings* settings = terms.GetSettings();
    // A weatherCondition of 2 gives 50 percent. Without settings the chance is 0.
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
// Defined here because the unique_ptr needs the complete Parts to delete it, and the controller's
// header does not have it.
GamePlayController::~GamePlayController() = default;

void GamePlayController::OnCreate()
{
    s_Instance = this;
}

void GamePlayController::OnStart()
{
    // The mode comes first, because InstantiateMatchInfo asks it for its features and
    // MakeMatchInfo asks it for the setup.
    m_Parts->mode = MakeMatchMode(GetTerms().kind.gameMode, GetTerms().GetIsOnline());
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
    // The commands go in first, so the recorder and the flow work with them in the same step.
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
    // The recorder is left out here, since OnStep moves it on in fixed steps.
    GetCommands().Apply(GetDrivers());
    GetFlow().Advance();
    // Follows Advance, so that actors changed by a part that has just started are shown as they
    // are now.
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

const MatchTerms& GamePlayController::GetTerms() const
{
    return GameContext::Get().GetMatchTerms();
}

MatchAccount* GamePlayController::FindAccount() const
{
    // Null when the computer plays for the user, so such a match leaves the account alone. Callers
    // must check for it.
    return isPlayedByComputer ? nullptr : MatchAccount::Find();
}

// Worked out afresh on each call, so a result should not be kept across a change of innings or the
// start of a replay.
Drivers GamePlayController::GetDrivers() const
{
    Drivers drivers = ChooseDrivers({ .isUsersInnings = GetIsUsersInnings(),
                                      .isUnattended   = isPlayedByComputer,
                                      .isOnline       = GetTerms().GetIsOnline(),
                                      .isReplay       = GetIsReplay() });
    // A mode may change who decides a live ball, but in a replay all the roles stay Recorded.
    if (!GetIsReplay())
        GetMode().AdjustDrivers(drivers);
    return drivers;
}

bool GamePlayController::GetIsUsersInnings() const
{
    // Until there is a match, the terms with which it was entered give the answer.
    return m_MatchInfo ? m_MatchInfo->GetIsUserBatting() : GetTerms().entry.isUserBatting;
}

void GamePlayController::SetGamePaused(bool bPause, bool setTimeScale)
{
    mb_IsGamePaused = bPause;
    if (CommonUIHandler::IsIntanceCreated())
        CommonUIHandler::Instance().isGamePaused = bPause;

    if (!setTimeScale)
        return;
    GameSpeed& speed = GameSpeed::Get();
    // A stopped clock is not remembered. At a scale of 0.5, pausing twice and then resuming gives
    // 0.5 again; if the second pause stored its 0, the game would stay stopped.
    if (speed.GetTimeScale() > 0)
        m_ScaleBeforePause = speed.GetTimeScale();
    speed.SetTimeScale(bPause ? 0 : m_ScaleBeforePause);
}

void GamePlayController::SetTimeScale(float scale)
{
    // During a pause the new scale is only remembered, and SetGamePaused applies it when the game
    // goes on.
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

    const MatchTerms& terms = GetTerms();
    // Leaves m_MatchInfo null. OnStadiumLoaded accepts that from a mode without a book, and leaves
    // the match otherwise.
    if (!terms.GetSettings() || !GetMode().GetFeatures().hasBook)
        return;

    PlayerStatsManager::Instance().CreateInstance(GetCareer(terms, terms.entry.userTeam),
                                                  GetCareer(terms, terms.entry.opponentTeam));
    // A match is resumed only if one is active and the flow is of a kind that is saved. If loading
    // gives nothing, a new match is made.
    std::optional<MatchInfo> saved = terms.entry.isMatchActive && GetFlow().GetIsSaved() ? LoadMatch() : std::nullopt;
    m_IsResumed                    = saved.has_value();
    if (!saved)
        return MakeMatchInfo();
    m_MatchInfo = std::make_unique<MatchInfo>(std::move(*saved));
    if (!terms.GetIsMode(Defines::GameMode::LEGEND_MODE))  // the legend's teams are in another table
        RefreshPlayers(*m_MatchInfo, terms);
}

void GamePlayController::MakeMatchInfo()
{
    const MatchTerms& terms = GetTerms();
    MatchSetup        setup = GetMode().GetSetup(terms);
    // Checked before anything is overwritten. On failure m_MatchInfo stays what it was: null after
    // InstantiateMatchInfo, or the earlier match after the toss.
    if (setup.userPlayerDetails.size() != std::tuple_size_v<BattingOrder> ||
        setup.opponentPlayerDetails.size() != std::tuple_size_v<BattingOrder>)
        return Log::Error("Teams " + std::to_string(terms.entry.userTeam) + " and " + std::to_string(terms.entry.opponentTeam) +
                          " have no elevens: there is no match.");

    // An existing object is assigned to and not replaced, so pointers to the match remain valid
    // when the toss makes it anew.
    if (!m_MatchInfo)
        m_MatchInfo = std::make_unique<MatchInfo>();
    *m_MatchInfo = MakeMatch(std::move(setup), Random::Play());
    ScheduleRain(*m_MatchInfo, terms);
    // The mode has the last word, so it can also change the rain that has just been scheduled.
    GetMode().PrepareMatch(*m_MatchInfo);
}

void GamePlayController::OnTossCompleted()
{
    if (!m_MatchInfo)
        return;
    // The match from OnStart was made before the toss, so it is made again from the terms as they
    // are now.
    MakeMatchInfo();
    m_Parts->cast = {};
    if (!GetFlow().GetIsSaved())
        return;

    // Saved from here on, so the player can leave the match and resume it.
    m_MatchInfo->startTicks = Clock::Get().GetUtcTicks();
    // Follows the setting of startTicks, so the saved match includes its start.
    GetFlow().Save();
    if (MatchAccount* account = FindAccount())
        account->OnMatchBegun();
}

void GamePlayController::OnStadiumLoaded()
{
    // A mode with a book cannot be played without a match, which is missing if there were no
    // settings or no full elevens.
    if (!m_MatchInfo && GetMode().GetFeatures().hasBook)
        return GetFlow().LeaveMatch();
    // The match may go on in the rain, and on a worn pitch.
    if (m_IsResumed)
        MatchEvents::Get().onBookChanged.Call(*m_MatchInfo);
    GetFlow().Open(m_IsResumed);
}

void GamePlayController::RestartMatch()
{
    // Ends a replay first, so that the checks and changes below concern the live book and not the
    // record's copy.
    StopRecord();
    if (!m_MatchInfo || !GetFlow().GetIsInPlay() || m_MatchInfo->laws.isOnline)
        return;
    // A full copy, because RestartInnings changes the match in place and the account is given both
    // states.
    const MatchInfo before = *m_MatchInfo;
    RestartInnings(*m_MatchInfo, Random::Play());
    // Rain is drawn again only when the first innings restarts. A later innings gets no new draw.
    if (m_MatchInfo->currentInningsIndex == 0)
        ScheduleRain(*m_MatchInfo, GetTerms());
    // A Test keeps its count of revives across a restart, while other matches begin again at 0.
    if (!m_MatchInfo->laws.isTest)
        m_MatchInfo->revives = 0;
    if (PresetFieldingArrangement* field = GetPresetFieldingArrangement(); field && !m_MatchInfo->GetIsUserBatting())
        field->SetFieldingArrangementOnGroundAndUi(0, PresetFieldingMode::kFieldingAttacking);
    GetMode().PrepareRestart(*m_MatchInfo);
    if (MatchAccount* account = FindAccount())
        account->OnInningsRestart(before, *m_MatchInfo);
    hasFieldChanged = false;
    MatchEvents::Get().onInningsRestart.Call(*m_MatchInfo);
    // Saved after the mode and the account have had their turn, so a match resumed from here has
    // their changes too.
    GetFlow().Save();
    SetGamePaused(false, true);
    // With all flags off, the ball that was interrupted is not scored into the restarted innings.
    ResetGamePlayCycle(false, false, false);
}
