#pragma once

#include "match/batting/BattingStatus.h"
#include "match/umpiring/UmpireSignal.h"

#include <algorithm>
#include <vector>

class MatchInfo;
struct BallOutcome;

enum class UmpireType { kBowlingEnd, kSquareLeg };  // sent: never renumber

// What one umpire signals, in one go.
struct UmpireCall
{
    std::vector<UmpireSignal> signals;                         // in this order
    BattingStatus             outType = BattingStatus::kNone;  // the dismissal in question, also if it is turned down
    UmpireType                umpire  = UmpireType::kBowlingEnd;

    bool Has(UmpireSignal signal) const { return std::ranges::find(signals, signal) != signals.end(); }
    bool HasBoundary() const { return Has(UmpireSignal::kBoundary4) || Has(UmpireSignal::kBoundary6); }
    bool GetIsAfterReview() const { return outType >= BattingStatus::kOutAfterLBWDRS; }
};

// The state of the match before the ball is scored, as far as the umpires need it.
struct SignalSituation
{
    bool isTest           = false;
    bool isLastBallOfOver = false;  // five legal balls have been bowled
    int  runsToWin        = 0;      // 0: the side is not chasing
};
SignalSituation GetSignalSituation(const MatchInfo* match);  // null in the nets

// The signals for a dead ball. Empty for a dot ball and for runs off the bat. They follow from the outcome, which all devices of an
// online match share, so they are never sent.
UmpireCall ChooseSignals(const BallOutcome& ball, const SignalSituation& situation);

// After a player's review, once GiveDecision was called: the umpire repeats or revokes the call on the field.
UmpireCall ChooseSignalsAfterReview(const BallOutcome& ball);
