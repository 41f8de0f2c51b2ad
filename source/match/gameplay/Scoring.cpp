#include "match/gameplay/Scoring.h"

#include "match/batting/Dismissals.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"

namespace
{
// A ball with what it adds to the score.
struct Entry
{
    const DismissalRule* dismissal = nullptr;  // null: nobody is out
    bool                 isFair    = false;    // a legal ball, one of the over's six
    int                  penalty   = 0;        // the extra run of a wide or a no-ball
    int                  runs      = 0;
    int                  offBat    = 0;  // those of the runs that were hit with the bat
};

Entry Read(const MatchInfo& match, const BallOutcome& ball)
{
    Entry entry;
    entry.dismissal = GetIsWonBefore(match, ball, ball.outEvent) ? nullptr : FindDismissal(ball.outEvent);
    entry.isFair    = !ball.isWideBall && !ball.isNoBall;
    entry.penalty   = entry.isFair ? 0 : 1;
    entry.runs      = ball.isDeadBall || (entry.dismissal && !entry.dismissal->hasRuns) ? 0 : ball.runs;
    entry.offBat    = ball.isHit ? entry.runs : 0;
    return entry;
}

// "1W", "Wd2", "Nb", "4"
std::string GetMark(const BallOutcome& ball, const Entry& entry)
{
    const std::string runs = entry.runs > 0 ? std::to_string(entry.runs) : std::string();
    if (entry.dismissal)
        return runs + "W";
    if (ball.isWideBall)
        return "Wd" + runs;
    if (ball.isNoBall)
        return "Nb" + runs;
    return std::to_string(entry.runs);
}

void ScoreForStriker(BatsmanStats& striker, const BallOutcome& ball, const Entry& entry)
{
    // He has also faced a ball that brings byes.
    if (!ball.isWideBall)
        ++striker.ballFaced;

    striker.runScored += entry.offBat;
    if (!entry.dismissal)
    {
        striker.fours += entry.offBat == 4 ? 1 : 0;
        striker.sixes += entry.offBat == 6 ? 1 : 0;
    }
}

void ScoreForBowler(BowlerStats& bowler, const BallOutcome& ball, const Entry& entry)
{
    const int runs = entry.penalty + (ball.isWideBall ? entry.runs : entry.offBat);
    bowler.runsGiven += runs;
    bowler.runsGivenInAnOver += runs;
    bowler.boundariesInARow = entry.runs >= 5 ? bowler.boundariesInARow + 1 : 0;

    const bool hasWicket = entry.dismissal && entry.dismissal->isBowlers;
    bowler.wicketTaken += hasWicket ? 1 : 0;
    bowler.wicketsTakenInAnOver += hasWicket ? 1 : 0;
    bowler.wicketsInARow = hasWicket ? bowler.wicketsInARow + 1 : 0;

    if (!entry.isFair)
        return;
    ++bowler.ballsBowled;
    if (bowler.ballsBowled % BallsPerOver == 0 && bowler.runsGivenInAnOver == 0)
        ++bowler.maidenOver;
}

void ScoreForSide(MatchInfo& match, const BallOutcome& ball, const Entry& entry)
{
    const bool   isPlayedOrCalled = ball.isHit || !entry.isFair || entry.dismissal || ball.isBye || ball.isLegBye;
    InningsData& innings          = match.GetInnings();
    innings.TotalRuns += entry.penalty + entry.runs;
    innings.Extras += entry.penalty + entry.runs - entry.offBat;
    innings.TeamBallsFaced += entry.isFair ? 1 : 0;
    innings.TotalFours += entry.runs == 4 || entry.runs == 5 ? 1 : 0;
    innings.TotalSixes += entry.runs >= 6 ? 1 : 0;
    innings.noOfBallMiss += isPlayedOrCalled ? 0 : 1;
    innings.bounceBallCount += ball.isBouncer ? 1 : 0;
    match.currentPartnerShip += entry.offBat;
    match.SetRunsInEachOver(GetMark(ball, entry));
}

void Dismiss(MatchInfo& match, const BallOutcome& ball, BattingStatus how)
{
    BatsmanStats* striker    = match.GetStriker();
    BatsmanStats* nonStriker = match.GetNonStriker();
    BatsmanStats* batsman =
        nonStriker && how == BattingStatus::kRunOut && nonStriker->ID == ball.runOutId ? nonStriker : striker;
    if (!batsman)
        return;

    const BowlerStats* bowler = match.GetCurrentBowler();
    batsman->batStatus        = how;
    batsman->bowledBy         = bowler ? bowler->ID : 0;
    if (how == BattingStatus::kOutEdge || how == BattingStatus::kCatchOut)
        batsman->caughtBy = ball.caughtBy;
    if (how == BattingStatus::kCaughtAndBowled)
        batsman->caughtBy = batsman->bowledBy;
    if (how == BattingStatus::kStumped)
        batsman->stumpedBy = ball.stumpedBy;
    if (how == BattingStatus::kRunOut)
        batsman->runOutBy = ball.runOutBy;

    // The wicket falls at the score with the runs of this ball, as after a run-out on the second run.
    InningsData& innings = match.GetInnings();
    if (innings.TeamWickets < Defines::MAX_FALL_OF_WICKETS)
        innings.FallOfWicket[static_cast<std::size_t>(innings.TeamWickets)] = innings.TotalRuns;
    ++innings.TeamWickets;
    if (ball.isForcedEdge && bowler)
        ++(bowler->GetIsSpinner() ? innings.compellEdgeWicets_spin : innings.compellEdgeWicets);
    match.currentPartnerShip       = 0;
    match.partnershipCutSceneLevel = 0;
    match.isBatsmanSelected        = false;
}

// The batsmen stay at the ends that they have reached, and the end of the over changes the strike.
bool GetChangesStrike(const BallOutcome& ball, const Entry& entry, bool isOverComplete)
{
    // At a catch, a run in progress counts for the ends if the batsmen had crossed. After a completed run the new batsman isn't
    // on strike.
    if (ball.outEvent == BattingStatus::kCatchOut && (ball.hasCrossed || ball.runs > 0))
        return !ball.hasCrossed || (ball.runs % 2 == 0) != isOverComplete;

    // After a run-out the other batsman stays at the end to which he was nearer.
    const bool hasCrossed = entry.dismissal && entry.dismissal->hasRuns && ball.hasCrossed;
    return ((entry.runs + (hasCrossed ? 1 : 0)) % 2 == 1) != isOverComplete;
}
}

void ScoreBall(MatchInfo& match, const BallOutcome& ball)
{
    BatsmanStats* striker = match.GetStriker();
    BowlerStats*  bowler  = match.GetCurrentBowler();
    if (!striker || !bowler || !ball.GetIsBooked())
        return;

    const Entry entry = Read(match, ball);
    ScoreForStriker(*striker, ball, entry);
    ScoreForBowler(*bowler, ball, entry);
    ScoreForSide(match, ball, entry);
    if (entry.dismissal)
        Dismiss(match, ball, entry.dismissal->inTheBook);

    // A free hit stays after a wide.
    match.isFreehit        = !match.laws.isTest && (ball.isNoBall || (ball.isWideBall && match.isFreehit));
    match.iScoreInLastBall = ball.runs;

    const bool isOverComplete = entry.isFair && bowler->ballsBowled % BallsPerOver == 0;
    if (GetChangesStrike(ball, entry, isOverComplete))
        ChangeStrike(match);
    if (isOverComplete)
    {
        match.isBowlerSelected             = false;
        match.GetInnings().bounceBallCount = 0;
    }
}

bool GetIsWonBefore(const MatchInfo& match, const BallOutcome& ball, BattingStatus how)
{
    const DismissalRule* dismissal = FindDismissal(how);
    const int            penalty   = ball.isWideBall || ball.isNoBall ? 1 : 0;
    const int            runs      = penalty + (dismissal && dismissal->hasRuns ? ball.runs : 0);
    return dismissal && GetIsChase(match) && match.GetInnings().TotalRuns + runs > GetParScore(match);
}

void ChangeStrike(MatchInfo& match)
{
    for (const int slot : { 0, 1 })
        if (BatsmanStats* batsman = match.GetCurrentBatsman(slot); batsman && GetIsAtCrease(batsman->batStatus))
            batsman->batStatus = batsman->batStatus == BattingStatus::kOnStrikerEnd ? BattingStatus::kOnNonStrikerEnd
                                                                                    : BattingStatus::kOnStrikerEnd;
}

void BringInBatsman(MatchInfo& match, int place)
{
    BattingOrder& order  = match.GetBattingOrder(match.currentInningsIndex);
    const auto    next   = order.begin() + match.currentBattingOrderIndex;
    const auto    chosen = std::find(next, order.end(), place);
    if (chosen == order.end())
        return;  // this batsman has already been in
    std::rotate(next, chosen, chosen + 1);

    const auto getIsIn = [&](int slot) {
        const BatsmanStats* batsman = match.GetCurrentBatsman(slot);
        return batsman && GetIsAtCrease(batsman->batStatus);
    };
    const int  slot = getIsIn(0) && !getIsIn(1) ? 1 : 0;
    const bool isOnStrike =
        getIsIn(1 - slot) ? match.GetCurrentBatsman(1 - slot)->batStatus == BattingStatus::kOnNonStrikerEnd : slot == 0;

    match.batsmenInTheMiddle[static_cast<std::size_t>(slot)] = place;
    BatsmanStats& batsman                                    = *match.GetCurrentBatsman(slot);
    batsman.batStatus       = isOnStrike ? BattingStatus::kOnStrikerEnd : BattingStatus::kOnNonStrikerEnd;
    batsman.battingOrder    = match.currentBattingOrderIndex++;
    match.isBatsmanSelected = getIsIn(1 - slot);
    match.isOpenerSelected  = match.isOpenerSelected || match.isBatsmanSelected;
}

int GetNextBatsman(const MatchInfo& match)
{
    const BattingOrder& order = match.GetBattingOrder(match.currentInningsIndex);
    const std::size_t   next  = static_cast<std::size_t>(match.currentBattingOrderIndex);
    return next < order.size() ? order[next] : -1;
}

void BringOnBowler(MatchInfo& match, int place)
{
    if (const BowlerStats* last = match.GetCurrentBowler())
        match.previousBowlerID = last->ID;
    match.bowlerInTheMiddle = place;
    BowlerStats* bowler     = match.GetCurrentBowler();
    if (!bowler)
        return;

    InningsData& innings          = match.GetInnings();
    bowler->runsGivenInAnOver     = 0;
    bowler->wicketsTakenInAnOver  = 0;
    bowler->boundariesInARow      = 0;
    bowler->isAIBowlerSideChanged = false;
    bowler->lastOverBowled        = innings.TeamBallsFaced / BallsPerOver + 1;
    bowler->oversBowledInSpell += match.laws.isTest ? 1 : 0;
    innings.compulEdgesThisOver = 0;
    innings.RunsInAOver.clear();
    match.isBowlerSelected = true;
}
