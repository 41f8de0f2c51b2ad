#pragma once

#include "match/batting/BattingStatus.h"
#include "match/umpiring/UmpireSignal.h"

#include <algorithm>
#include <vector>

class MatchInfo;
struct BallOutcome;

enum class UmpireType { kBowlingEnd, kSquareLeg };  // sent: never renumber

// What one umpire signals at one go.
struct UmpireCall
{
    std::vector<UmpireSignal> signals;                         // in this order
    BattingStatus             outType = BattingStatus::kNone;  // the dismissal in question, also if it is turned down
    UmpireType                umpire  = UmpireType::kBowlingEnd;

    bool Has(UmpireSignal signal) const { return std::ranges::find(signals, signal) != signals.end(); }
    bool HasBoundary() const { return Has(UmpireSignal::kBoundary4) || Has(UmpireSignal::kBoundary6); }
    bool GetIsAfterReview() const { return outType >= BattingStatus::kOutAfterLBWDRS; }
};

// What the umpires know of the match before the ball is scored.
struct SignalSituation
{
    bool isTest           = false;
    bool isLastBallOfOver = false;  // five legal balls have been bowled
    int  runsToWin        = 0;      // 0: the side is not chasing
};
SignalSituation GetSignalSituation(const MatchInfo* match);  // none in the nets

// The signals for a dead ball. None for a dot ball or for runs off the bat.
UmpireCall ChooseSignals(const BallOutcome& ball, const SignalSituation& situation);

// After GiveDecision for a player's review: the call on the field is repeated or revoked.
UmpireCall ChooseSignalsAfterReview(const BallOutcome& ball);
