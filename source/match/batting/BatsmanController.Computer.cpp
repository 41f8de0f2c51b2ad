#include "match/batting/BatsmanController.h"

#include "data/tables/BattingTables.h"
#include "data/tables/DifficultyTables.h"
#include "engine/Random.h"
#include "match/ball/Ball.h"
#include "match/batting/ComputerBatsman.h"
#include "match/batting/ComputerShot.h"
#include "match/batting/Crease.h"
#include "match/batting/UserShot.h"
#include "match/gameplay/MatchInfo.h"
#include "user/manager/GameManager.h"

using enum Defines::BowlingDeliveryType;

namespace
{
// Where he isn't to play well: on the easy difficulties once he goes for everything.
constexpr TimingShares TamedShares{ 0, 40, 20, 40, 0 };

constexpr float TailendersTechnique = 45;

bool GetIsAmong(Defines::BowlingDeliveryType delivery, std::initializer_list<Defines::BowlingDeliveryType> others)
{
    return std::ranges::find(others, delivery) != others.end();
}
}

int BatsmanController::GetBattingCaseNow() const
{
    const MatchInfo* match = GetMatch();
    if (!match)
        return Random::Play().Int(1, 5);
    return match->laws.isTest ? getTestBattingCase() : getAIBattingCaseIndex();
}

void BatsmanController::ResolveAIBatsmanMovement()
{
    Ball*               ball    = GetBall();
    const BatsmanStats* striker = GetOnStrikeBatsmanStats();
    if (GetIsUserBatting() || !ball || !striker)
        return;
    const GameDataReader& tables = GameDataReader::Instance();
    aIPossibleShotType           = tables.GetAIPossibleShotType(GetBattingCaseNow(), striker->batsmanType);

    const float toLeg = GetLegSign(m_BatsmanOnStrikeHandType);
    switch (ChooseStep(tables, GetBallInGrid(), ball->GetRandomiser()))
    {
    case CreaseStep::ToOff: return Step(-OneStep * toLeg);
    case CreaseStep::ToLeg: return Step(TwoSteps * toLeg);
    case CreaseStep::None: break;
    }
}

void BatsmanController::ResolveBatsmanAIShot()
{
    Ball*               ball    = GetBall();
    const MatchInfo*    match   = GetMatch();
    const BatsmanStats* striker = GetOnStrikeBatsmanStats();
    if (GetIsUserBatting() || !ball || !striker)
        return;
    GameDataReader& tables      = GameDataReader::Instance();
    const int       battingCase = GetBattingCaseNow();
    if (aIPossibleShotType == ShotType::None)
        aIPossibleShotType = tables.GetAIPossibleShotType(battingCase, striker->batsmanType);

    const ShotPlan plan{ .family      = aIPossibleShotType,
                         .battingCase = battingCase,
                         .isTailender = striker->battingTechnique < TailendersTechnique,
                         .isBouncer   = ball->GetIsBouncedBall(),
                         .randomiser  = ball->GetRandomiser() };
    const int      index = ChooseComputerShot(tables, *sortedShotGridInfo, plan, GetBallInGrid(), Random::Play());
    ball->SetCurrentShotIndex(index);

    const GameDataReader::BatsmanShotData* shot = tables.GetBatsmanShotData(index);
    if (!shot)
    {
        constexpr float Before = 0.45f;  // the ball
        GetStriker().DisableBat();
        return PlayLater(static_cast<AnimationIndex>(index), ball->CalculateTotalTimeToReachBatsman(0) - Before);
    }
    if (match)
        CountShot(GetMatch()->GetInnings(), shot->shotType);
    TimeComputerShot(*shot, battingCase);
}

void BatsmanController::TimeComputerShot(const GameDataReader::BatsmanShotData& shot, int battingCase)
{
    Ball&                                 ball      = *GetBall();
    const GameDataReader&                 tables    = GameDataReader::Instance();
    const BatsmanStats&                   striker   = *GetOnStrikeBatsmanStats();
    const float                           technique = GetBatsmanOnStrikeTechnique();
    const GameDataReader::TimingMeter_ML* zones     = tables.GetTimingMeterData_ML(technique);
    const GameDataReader::TimingMeter_ML* usual     = tables.GetAiTimingProbability(technique);
    const float seconds = ball.CalculateTotalTimeToReachBatsman(shot.deltaPos) - shot.perfectFrameTime;

    ShotTiming timing = ShotTiming::PERFECT;
    if (usual)
    {
        const auto type    = static_cast<std::size_t>(shot.shotType);
        const auto played  = TimingShares{ striker.earlyShotsPlayed[type], striker.earlyPerfectShotsPlayed[type],
                                          striker.perfectShotsPlayed[type], striker.latePerfectShotsPlayed[type],
                                          striker.lateShotsPlayed[type] };
        const auto shares  = TimingShares{ usual->Early, usual->EarlyPerfect, usual->Perfect, usual->LatePerfect, usual->Late };
        const bool isTamed = GetDifficulty().ends_with("EASY") && battingCase > 3;
        timing             = DrawTiming(isTamed ? TamedShares : shares, played, Random::Play());
    }
    ball.CalculateTimingMeterParameters(0, false);
    const float half    = ball.GetTimingWindow().halfSeconds;
    const auto* mod     = tables.GetTimingMeterModData_ML(shot.shotType, striker.batsmanType);
    const float trigger = zones ? DrawTrigger(timing, *zones, mod, half, Random::Play()) : 0;
    ball.CalculateTimingMeterParameters(trigger, false);
    ball.SetShotDirection(GetMistimedDegrees(Random::Play().Float(shot.projectionAngleMinY, shot.projectionAngleMaxY),
                                             half > 0 ? trigger / half : 0));

    // Now and then he is so far off that he misses it.
    constexpr float Missed = 0.15f, MissedPercent = 5;
    const bool      isWild   = timing == ShotTiming::EARLY || timing == ShotTiming::LATE;
    const bool      isMissed = isWild && shot.shotType != ShotType::Push && Random::Play().Float(0, 100) < MissedPercent;
    SetBatsmanPlayingDifficulty(isMissed, false);
    PlayLater(static_cast<AnimationIndex>(shot.shotID), seconds + (!isMissed                     ? 0
                                                                   : timing == ShotTiming::EARLY ? -Missed
                                                                                                 : Missed));
}

void BatsmanController::PlayLater(AnimationIndex animation, float seconds)
{
    m_NextAnimation = animation;
    m_NextIn        = seconds;
}

// How it sees the match

float BatsmanController::getBatsmanConfidence(int slot, bool meterUI) const
{
    constexpr int   LongInnings = 59;
    constexpr float Dull = 2, Sure = 100;

    // Nobody waits for ever.
    const MatchInfo* match = GetMatch();
    if (!meterUI && match && !GetIsUserBatting() && match->GetInnings().TeamBallsFaced > LongInnings &&
        match->getRunRateCurrentInnings() < Dull)
        return Sure;
    const BatsmanStats* batsman = GetStats(slot);
    return batsman ? GetConfidence(batsman->runScored, batsman->ballFaced) : 0;
}

int BatsmanController::getAIBattingCaseIndex() const
{
    const MatchInfo*   match = GetMatch();
    const GameManager* game  = GameManager::Instance();
    if (!match)
        return 4;
    const InningsData&    innings    = match->GetInnings();
    const GameDataReader& tables     = GameDataReader::Instance();
    const std::string     difficulty = GetDifficulty();
    const bool            isFirst    = match->currentInningsIndex == 0;
    const int             overs      = match->laws.overs;

    const float runs = isFirst ? GetWantedRate(tables.getAiRunRate(difficulty), overs, m_Ambition) * static_cast<float>(overs) -
                                     static_cast<float>(innings.TotalRuns)
                               : static_cast<float>(match->inningsData[0].TotalRuns - innings.TotalRuns + 1) *
                                     tables.GetGameDifficulty(difficulty, match->getRunRateCurrentInnings()).AIRunRateReduction;

    const bool isOneOver = game && game->GetGameMode() == Defines::GameMode::SUPER_OVER;
    return GetBattingCase({ .rate           = GetNeededRate(runs, overs, innings.TeamBallsFaced),
                            .overs          = overs,
                            .balls          = innings.TeamBallsFaced,
                            .isFirstInnings = isFirst,
                            .isSuperOver    = match->isSuperOverInProgress,
                            .isFreeHit      = match->isFreehit || isOneOver });
}

int BatsmanController::getTestBattingCase() const
{
    const MatchInfo*    match   = GetMatch();
    const BatsmanStats* striker = GetOnStrikeBatsmanStats();
    if (!match || !striker)
        return 1;
    constexpr int      Impatient = 5;
    const BowlerStats* bowler    = match->GetCurrentBowler();
    const Ball*        ball      = GetBall();
    if (GetIsDull({ .runs        = match->GetInnings().TotalRuns,
                    .balls       = match->GetInnings().TeamBallsFaced,
                    .oversInADay = match->laws.overs,
                    .runsInOver  = bowler ? bowler->runsGivenInAnOver : 0,
                    .randomiser  = ball ? ball->GetRandomiser() : 0 }))
        return Impatient;
    return GetTestBattingCase({ .runs       = striker->runScored,
                                .balls      = striker->ballFaced,
                                .isOpener   = striker->battingOrder < 2,
                                .confidence = getBatsmanConfidence(GetOnStrikeIndex(), false) });
}

// Whoever has just seen the ball go one way plays for that way again. It works once an innings; in Tests on everybody who is new.
bool BatsmanController::isCompulsoryEdge() const
{
    const MatchInfo* match = GetMatch();
    const Ball*      ball  = GetBall();
    if (!match || !ball || GetIsUserBatting())
        return false;

    const auto before  = m_LastDelivery;
    const auto now     = ball->GetDelivery().type;
    const bool isSwung = before == kInSwinger && now == kOutSwinger;
    const bool isSpun =
        GetIsAmong(before, { kOffSpin, kLegSpin }) && GetIsAmong(now, { kGoogly, kDoosra, kDrifter, kDrifterLeg });
    const int confidence = GameDataReader::Instance().getTestMatchEdgesConfidence();
    if (match->laws.isTest)
        return (isSwung || isSpun) && getBatsmanConfidence(GetOnStrikeIndex(), false) <= static_cast<float>(confidence);
    return (isSwung && match->GetInnings().compellEdgeWicets == 0) ||
           (isSpun && match->GetInnings().compellEdgeWicets_spin == 0);
}
