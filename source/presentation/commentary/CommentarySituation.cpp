#include "presentation/commentary/CommentarySituation.h"

#include "match/batting/ComputerBatsman.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"
#include "match/gameplay/RainRules.h"

namespace
{
// Whether neither batsman attacks, so that the studio has time to talk.
bool GetAreBatsmenCalm(const MatchInfo& match)
{
    using enum Defines::AIShotPickCase;

    const BatsmanStats* striker    = match.GetStriker();
    const BatsmanStats* nonStriker = match.GetNonStriker();
    return (!striker || GetTestBattingCase(MakeTestBatsman(*striker)) <= Medium) &&
           (!nonStriker || GetTestBattingCaseOfNonStriker(MakeTestBatsman(*nonStriker)) <= Hard);
}

void ReadTestSession(const MatchInfo& match, CommentarySituation& now)
{
    constexpr int OversOfWarning = 2;

    const int bowled       = match.getTotalBallsBowled();
    now.session            = match.sessionCount;
    now.ballsInSession     = bowled - match.ballsAtSessionChanged;
    now.ballsLeftInSession = (match.sessionCount + 1) * BallsPerOver * match.laws.GetOversInASession() - bowled;
    now.areBatsmenCalm     = GetAreBatsmenCalm(match);

    const int rainOver = match.rain.triggerRainEffectAtOver;
    const int overs    = now.ballsInSession / BallsPerOver;
    now.isRainComing   = rainOver != 0 && match.rain.triggerRainInTestMatchAtSession == match.sessionCount &&
                       overs >= rainOver - OversOfWarning && overs <= rainOver;
}
}

CommentarySituation ReadCommentarySituation(const MatchInfo& match)
{
    CommentarySituation now{ .isTest            = match.laws.isTest,
                             .isSuperOver       = match.GetIsSuperOver(),
                             .isComputerBatting = !match.GetIsUserBatting(),
                             .isFreeHit         = match.isFreehit,
                             .isDeclared        = match.GetInnings().isDeclared,
                             .innings           = match.currentInningsIndex,
                             .scheduledOvers    = match.laws.overs,
                             .totalOvers =
                                 match.laws.isTest ? match.laws.overs : GetOversOfInnings(match, match.currentInningsIndex),
                             .balls       = match.GetInnings().TeamBallsFaced,
                             .ballsLeft   = GetBallsLeft(match),
                             .runs        = match.GetInnings().TotalRuns,
                             .parScore    = GetIsChase(match) ? GetParScore(match) : 0,
                             .partnership = match.currentPartnerShip,
                             .isRaining   = GetWeather(match) >= Weather::Rain };
    if (const BatsmanStats* striker = match.GetStriker())
    {
        now.strikerRuns  = striker->runScored;
        now.strikerBalls = striker->ballFaced;
        now.strikerOrder = striker->battingOrder;
    }
    if (const BowlerStats* bowler = match.GetCurrentBowler())
    {
        now.bowlerType    = bowler->type;
        now.wicketsInARow = bowler->wicketsInARow;
    }
    if (now.isTest)
        ReadTestSession(match, now);
    return now;
}
