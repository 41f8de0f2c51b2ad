#include "match/batting/BatsmanController.h"

#include "core/defines/Constants.h"
#include "core/defines/MatchSettings.h"
#include "core/defines/MatchTerms.h"
#include "data/tables/BattingTables.h"
#include "engine/Random.h"
#include "engine/animation/Animator.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/ball/Ball.h"
#include "match/batting/BatSize.h"
#include "match/batting/BatsmanAnimData.h"
#include "match/batting/Crease.h"
#include "match/batting/Running.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/Commands.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchDifficulty.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/ReplayData.h"

#include <fmt/format.h>

REFLECT(BatsmanController)
{
    FIELD(m_RunningSpeedBW);
    FIELD(m_LeaveShotTriggerZPosition);
    METHOD(OnAnimationFinished);
    METHOD(OnAnimationFinishedWithParam);
    METHOD(PlaySFXParent);
}

void BatsmanController::OnStart()
{
    Init();
    if (!GamePlayController::Instance())
        return;
    Listen();
    Reset();
}

void BatsmanController::Listen()
{
    const GamePlayController& play = *GamePlayController::Instance();
    play.GetCommands().SetHandler(this, &BatsmanController::OnStepCommand);
    play.GetCommands().SetHandler(this, &BatsmanController::OnShotCommand);
    play.GetCommands().SetHandler(this, &BatsmanController::OnRunCommand);
    play.GetRecorder().SetApplier(this, &BatsmanController::ApplyStep);
    play.GetRecorder().SetApplier(this, &BatsmanController::ApplyStroke);
    play.GetRecorder().SetApplier(this, &BatsmanController::ApplyRunCommand);
    play.GetRecorder().SetApplier(this, &BatsmanController::ApplyRunDecision);

    MatchEvents& events = MatchEvents::Get();
    events.onRunUp.Add(this, &BatsmanController::OnBowlingStarted);
    events.onBallReleased.Add(this, &BatsmanController::ResolveBatsmanAIShot);
    events.onBallContact.Add(this, &BatsmanController::OnBallContact);
    events.onBallPassed.Add(this, &BatsmanController::OnBallPassed);
    events.onBallDead.Add(this, &BatsmanController::OnBallDead);
}

void BatsmanController::Init()
{
    if (sortedShotGridInfo)
        return;
    sortedShotGridInfo = Resources::Get().Load<ShotGridInfo>("Data/GamePlay/ShotGrids");
    const auto find    = [&](int number) {
        GameObject* model = GetGameObject().FindBelow(fmt::format("kv_Batsman_T{}", number));
        return model ? BatsmanModel(*model) : BatsmanModel();
    };
    m_Models     = { find(0), find(1) };
    m_SpareModel = find(2);
    for (const BatsmanModel& model : { m_Models[0], m_Models[1], m_SpareModel })
        if (Animator* animator = model.GetAnimator())
            animator->onPosed.Add(*this, [this, animator] { OnPosed(*animator); });
    StartRoutine(LoadShots());
}

// One list in each frame, so that no frame takes long.
Routine BatsmanController::LoadShots()
{
    for (int number = 0; number < Defines::kAnimChunkCount; ++number)
    {
        const auto list = Resources::Get().Load<BatsmanAnimData>(fmt::format(Defines::ANIM_CLIP_PATH, number));
        for (const std::string& clip : list ? list->Clips : std::vector<std::string>())
            m_ShotClips.push_back(Resources::Get().Load<Clip>(clip));
        co_await NextPass();
    }
}

Ball* BatsmanController::GetBall()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetBallController() : nullptr;
}

MatchInfo* BatsmanController::GetMatch()
{
    const GamePlayController* play = GamePlayController::Instance();
    return play ? play->GetMatchInfo() : nullptr;
}

BallOutcome& BatsmanController::GetOutcome()
{
    return GamePlayController::Instance()->GetBallOutcome();
}

Driver BatsmanController::GetDriver()
{
    return GamePlayController::Instance()->GetDrivers().striker;
}

std::string BatsmanController::GetDifficulty()
{
    const GamePlayController& play     = *GamePlayController::Instance();
    const MatchSettings*      settings = play.GetTerms().GetSettings();
    const MatchInfo*          match    = play.GetMatchInfo();
    return match && settings ? GetDifficultyInPlay(*settings, match->GetIsUserBatting()) : "MEDIUM";
}

float BatsmanController::GetRandomiser()
{
    return GamePlayController::Instance()->GetRecorder().GetValues().batsman;
}

Random BatsmanController::MakeStream(Luck purpose)
{
    return MakeRoleStream(GetRandomiser(), static_cast<int>(purpose));
}

// Who bats

int BatsmanController::GetOnStrikeIndex() const
{
    const MatchInfo* match = GetMatch();
    return match ? match->GetOnStrikeIndex() : 0;
}

const BatsmanStats* BatsmanController::GetStats(int slot) const
{
    if (const MatchInfo* match = GetMatch())
        return match->GetCurrentBatsman(slot);
    return slot == 0 ? &m_NetsBatsman : nullptr;
}

GameObject* BatsmanController::GetBatsmanObjectForID(int id) const
{
    const BatsmanStats* first = GetStats(0);
    return m_Models[first && first->ID == id ? 0 : 1].GetObject();
}

void BatsmanController::SetBatsmanStatsForNets(BatsmanType batsmanType, BatsmanHand batsmanHand)
{
    Init();
    constexpr float Best = 100;
    m_NetsBatsman        = { .ID                = -1,
                             .name              = "INDIA",
                             .jerseyNumber      = 1,
                             .battingHand       = batsmanHand,
                             .batsmanType       = batsmanType,
                             .battingTechnique  = Best,
                             .battingTiming     = Best,
                             .battingAggression = Best,
                             .batStatus         = BattingStatus::kOnStrikerEnd,
                             .facemapID         = 30 };
    InitializeBatsmanObjects(0);
}

void BatsmanController::InitializeBatsmanObjects(int index)
{
    m_SeeThrough.Restore();

    // The legend has a model of his own, which is hidden while he isn't batting. If he was last in at the other end, his model is
    // handed back first.
    const BatsmanStats* batsman  = GetStats(index);
    const bool          isLegend = batsman && batsman->ID == Defines::elvaneeID;
    if (m_SpareModel.GetObject() && isLegend != (m_LegendSlot == index))
    {
        const int last = std::exchange(m_LegendSlot, isLegend ? index : -1);
        for (const int slot : { last, m_LegendSlot })
            if (slot >= 0)
                std::swap(m_Models[static_cast<std::size_t>(slot)], m_SpareModel);
        m_SpareModel.GetObject()->SetActive(false);
    }
    if (GameObject* model = m_Models[static_cast<std::size_t>(index)].GetObject())
        model->SetActive(true);
    SetFacemapTexture(index);
}

void BatsmanController::SetFacemapTexture(int strikeIndex)
{
    const BatsmanStats* batsman = GetStats(strikeIndex);
    if (!batsman)
        return;
    m_Models[static_cast<std::size_t>(strikeIndex)].Dress(*batsman);
    m_Dressed[static_cast<std::size_t>(strikeIndex)] = batsman->ID;
}

void BatsmanController::setMaterialsForOnStrikeBatsman(bool istransperant, float alpha)
{
    if (GameObject* striker = GetStriker().GetObject(); striker && istransperant)
        m_SeeThrough.Apply(*striker, alpha);
    else
        m_SeeThrough.Restore();
}

// The next ball

void BatsmanController::Reset()
{
    Init();
    m_StrikerSlot = GetOnStrikeIndex();
    ForgetLastBall();
    for (int slot = 0; slot < 2; ++slot)
        if (const BatsmanStats* batsman = GetStats(slot); batsman && batsman->ID != m_Dressed[static_cast<std::size_t>(slot)])
            InitializeBatsmanObjects(slot);
    m_Run.Reset(GetStriker(), GetNonStriker());

    const BatsmanStats* striker = GetOnStrikeBatsmanStats();
    if (striker && striker->battingHand != BatsmanHand::kNone)
        m_BatsmanOnStrikeHandType = striker->battingHand;
    ResetModels();
    SetModelScaleAndPosition();

    PlayBatsmanAnim(AnimationIndex::kDefaultIdle, 0, true);
    PlayBatsmanAnim(AnimationIndex::kRunnerIdle, 0, false);
    CancelAllCalls();
    CallLater(&BatsmanController::OnTransitionToIdleAnimation, GetMatch() ? 2.0f : 0);
}

void BatsmanController::ForgetLastBall()
{
    m_SeeThrough.Restore();
    m_Phase                   = Phase::Waiting;
    mf_BatsmanMoveTimeCounter = 0;
    aIPossibleShotType        = ShotType::None;
    m_IsStrokeStarted         = false;
    m_IsLeftUnplayed          = false;
    m_LookWeight              = 0;
    mf_ApplicableRun          = 0;
    mb_AIRBWInitiated         = false;
    m_DueRun.reset();
    m_Stumping = {};
    m_Stroke.reset();
    m_RefusedSwing.reset();
    ShowRunningView(false);
    m_Reach.End();
}

void BatsmanController::ResetModels()
{
    const bool isAlone = GamePlayController::Instance()->GetTerms().GetIsMode(Defines::GameMode::NETS);
    for (const BatsmanModel& model : m_Models)
    {
        if (GameObject* object = model.GetObject())
            object->SetActive(!isAlone || &model == &GetStriker());
        model.ResetTriggers();
        model.HideHotSpots();
        if (Animator* animator = model.GetAnimator())
        {
            animator->SetSpeed(1);
            animator->SetFloat("AnimatorSpeedMultiplier", 1);
            animator->SetBool("ReadyToPlayShot", false);
        }
    }
}

void BatsmanController::SetModelScaleAndPosition()
{
    const float   side    = GetLegSign(m_BatsmanOnStrikeHandType);
    BatsmanModel& striker = GetStriker();
    striker.TakeGuard(m_BatsmanOnStrikeHandType);
    striker.SetBatSize(ExactBatSize);
    striker.SetPose(GetGuard(m_BatsmanOnStrikeHandType), FromEulerDegrees({ 0, -90 * side, 0 }));
    if (Ball* ball = GetBall())
        ball->SetStriker(striker.GetObject(), m_BatsmanOnStrikeHandType);
    SetNonStrikerBatsmanPosition();
}

void BatsmanController::SetNonStrikerBatsmanPosition()
{
    // The non-striker stands on the side where the bowler doesn't run.
    const GamePlayController* play      = GamePlayController::Instance();
    const BowlerController*   bowler    = play ? play->GetBowlerController() : nullptr;
    const BowlerArmAndSide    side      = bowler ? bowler->GetBowlerArmAndSide() : BowlerArmAndSide::RightArmOverTheWicket;
    const bool                isOnRight = GetIsLeftArm(side) != GetIsOverTheWicket(side);
    const RunTargets          ends      = GetRunTargets(false, isOnRight);
    const RunTargets          runs      = GetRunTargets(true, isOnRight);
    GetNonStriker().CarryBat(!isOnRight);
    GetNonStriker().SetPose(ends.nonStriker, LookRotation(runs.nonStriker - ends.nonStriker));
}

void BatsmanController::HideHUDControls()
{
    m_Phase = Phase::Over;
}

void BatsmanController::OnStep()
{
    constexpr float SecondsToLook = 0.3f;

    const Ball* ball = GetBall();
    if (!ball)
        return;
    // The player may choose a shot and move across while the bowler still chooses the delivery.
    const BowlerController* bowler = GamePlayController::Instance()->GetBowlerController();
    if (m_Phase == Phase::Waiting && bowler && bowler->GetDeliveryState() != BowlerDeliveryState::kNone &&
        GetDriver() == Driver::Local)
        m_Phase = Phase::Shot;

    const float seconds = Clock::Get().GetStepSeconds();
    AdvanceStep(seconds);
    LeaveUnplayedBall();
    StartStroke();
    AdvanceRun(seconds);
    // Committed last, so that the run begins with the next step, live as in a replay.
    if (const std::optional<RunDecision> run = std::exchange(m_DueRun, {}))
        GamePlayController::Instance()->GetRecorder().Commit(*run);

    // The heads follow the ball, except during a stroke and while running.
    const bool isWatching = ball->GetIsBallReleased() && !GetIsPlayingAtBall() && !IsBatsmanRunning() && m_Phase != Phase::Over;
    m_LookWeight          = Clamp01(m_LookWeight + (isWatching ? seconds : -seconds) / SecondsToLook);
}
