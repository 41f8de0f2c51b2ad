/*
 * Plays a stretch of a match without showing it. Simulate plans the runs, wickets and balls once,
 * then takes them ball by ball from what is left, filling empty places before each ball and
 * dealing with stoppages after it. SimulateNextBall has no plan and draws a single outcome from
 * the state of the match. Both change the match through ScoreBall.
 */
#include "match/gameplay/CSimulator.h"

#include "core/context/GameContext.h"
#include "core/logging/LoggerUtil.h"
#include "data/tables/BowlingTables.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TeamInfo.h"
#include "engine/Random.h"
#include "match/bowling/BowlerCandidates.h"
#include "match/bowling/BowlerChoice.h"
#include "match/gameplay/BallReport.h"
#include "match/gameplay/BallSimulation.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/RainRules.h"
#include "match/gameplay/Scoring.h"

#include <fmt/format.h>

namespace
{
constexpr int Milestone = 50;  // runs

// Positive if the batting side's rating is higher than the fielding side's; 0 if either team isn't
// found.
int GetRatingEdge(const MatchInfo& match)
{
    const GameContext& game     = GameContext::Get();
    const bool         isUsers  = match.GetIsUserBatting();
    const TeamInfo*    batting  = game.GetTeamInfo(isUsers ? match.userTeam : match.opponentTeam);
    const TeamInfo*    fielding = game.GetTeamInfo(isUsers ? match.opponentTeam : match.userTeam);
    return batting && fielding ? batting->m_RatingBat - fielding->m_RatingBowl : 0;
}

// Milestones that were reached in a simulation aren't celebrated afterwards.
void SkipCelebrations(MatchInfo& match)
{
    // Whole milestones count as celebrated: 120 runs give 2, so the next one due is at 150.
    match.GetInnings().isSimulationUsed = true;
    match.partnershipCutSceneLevel      = match.currentPartnerShip / Milestone;
    for (const int slot : { 0, 1 })
        if (BatsmanStats* batsman = match.GetCurrentBatsman(slot))
        {
            batsman->celebrationCutScenePlayed = batsman->runScored / Milestone;
            batsman->gaurdTakingCutScenePlayed = true;
        }
}
}

void CSimulator::SendInWhoIsMissing(MatchInfo& match, Random& random)
{
    // Repeats until no batsman is missing or the order has run out.
    while (!match.isBatsmanSelected && GetNextBatsman(match) >= 0)
        BringInBatsman(match, GetNextBatsman(match));
    if (match.isBowlerSelected)
        return;
    // Comes before the choice, which needs a candidate.
    EnsureBowlerToChoose(match);
    BringOnBowler(match, ChooseNextBowler(match, GameDataReader::Instance().GetBowlingAIInfo(), random.Part(), random));
}

void CSimulator::SimulateNextBall(MatchInfo& match, Random& random)
{
    SendInWhoIsMissing(match, random);
    ScoreBall(match, SimulateBall(match, random));
}

void CSimulator::Simulate(MatchInfo& match, SimulationType type, Random& random,
                          const std::function<void(const BallScored&)>& onScored, ForcedResult forced)
{
    Stretch left = PlanStretch(match, type, GetRatingEdge(match), forced, random);
    LoggerUtil::Log(fmt::format("Simulated Run ... {} / {}", left.runs, left.wickets));
    while (left.balls > 0)
    {
        // The ball before may have taken a wicket or ended the over.
        SendInWhoIsMissing(match, random);
        BallScored ball  = ScoreAndReport(match, TakeBallOfStretch(match, left, random));
        ball.isSimulated = true;
        if (onScored)
            onScored(ball);

        // Rain passes without costing overs, because the player has paid for all of them. Intervals are skipped.
        if (GetStoppage(match) == Stoppage::Rain)
            ResumePlay(match);
        // A session that ends with the last ball is left for the caller to handle.
        if (GetStoppage(match) == Stoppage::Session && left.balls > 0)
            match.changeSession();
        // The random number is drawn only at the end of an over. Declaring comes before the check
        // below, so that it can end the loop.
        if (GetStoppage(match) == Stoppage::Over && canAiDeclare(match, random.Part()))
            Declare(match);
        // Relies on the order of Stoppage: Innings and whatever follows it end the stretch.
        if (GetStoppage(match) >= Stoppage::Innings)
            break;
    }
    SkipCelebrations(match);
    const int balls = match.GetInnings().TeamBallsFaced;
    LoggerUtil::Log(fmt::format("overs {}.{}", balls / BallsPerOver, balls % BallsPerOver));
}
