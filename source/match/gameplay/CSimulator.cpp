#include "match/gameplay/CSimulator.h"

#include "data/tables/BowlingTables.h"
#include "engine/Random.h"
#include "match/bowling/BowlerChoice.h"
#include "match/gameplay/BallReport.h"
#include "match/gameplay/BallSimulation.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/Scoring.h"

namespace
{
constexpr int Milestone = 50;  // runs

// At which ball of the innings the stretch ends; -1: no ball ends it.
int GetLastBall(const MatchInfo& match, SimulationType type)
{
    const int over = match.GetInnings().TeamBallsFaced / BallsPerOver;
    switch (type)
    {
    case SimulationType::SIMULATE_FIVE_OVERS: return (over + 5) * BallsPerOver;
    case SimulationType::SIMULATE_TEN_OVERS: return (over + 10) * BallsPerOver;
    default: return -1;
    }
}

bool GetIsSessionWanted(const MatchInfo& match, SimulationType type)
{
    const bool isEvening = (match.sessionCount + 1) % Defines::testSessionsInADay == 0;
    return type == SimulationType::SIMULATE_END_OF_SESSION || (type == SimulationType::SIMULATE_END_OF_DAY && isEvening);
}

// Nobody celebrates what he didn't play.
void SkipCelebrations(MatchInfo& match)
{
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
    while (!match.isBatsmanSelected && GetNextBatsman(match) >= 0)
        BringInBatsman(match, GetNextBatsman(match));
    if (!match.isBowlerSelected)
        BringOnBowler(match, ChooseNextBowler(match, GameDataReader::Instance().GetBowlingAIInfo(), random.Part(), random));
}

void CSimulator::SimulateNextBall(MatchInfo& match, Random& random)
{
    SendInWhoIsMissing(match, random);
    ScoreBall(match, SimulateBall(match, random));
}

void CSimulator::Simulate(MatchInfo& match, SimulationType type, Random& random,
                          const std::function<void(const BallScored&)>& onScored)
{
    const int lastBall = GetLastBall(match, type);
    for (;;)
    {
        SendInWhoIsMissing(match, random);
        BallScored ball  = ScoreAndReport(match, SimulateBall(match, random));
        ball.isSimulated = true;
        if (onScored)
            onScored(ball);
        const Stoppage stoppage = GetStoppage(match);
        if (stoppage == Stoppage::Session && !GetIsSessionWanted(match, type))
            match.changeSession();
        else if (stoppage >= Stoppage::Rain || match.GetInnings().TeamBallsFaced == lastBall)
            break;
        if (stoppage >= Stoppage::Over && canAiDeclare(match, random.Part()))
        {
            Declare(match);
            break;
        }
    }
    SkipCelebrations(match);
}
