#include "match/umpiring/SignalChoice.h"

#include "match/gameplay/BallOutcome.h"

std::vector<UmpireSignal> ChooseSignals(const BallOutcome& ball, bool isTest)
{
    if (ball.isDeadBall)
        return { UmpireSignal::kDeadBall };

    std::vector<UmpireSignal> signals;
    if (ball.isNoBall)
        signals.push_back(UmpireSignal::kNoBall);
    if (ball.isNoBall && !isTest)
        signals.push_back(UmpireSignal::kFreehit);
    if (ball.isWideBall && !ball.isNoBall)
        signals.push_back(UmpireSignal::kWideBall);

    const bool isFair  = !ball.isNoBall && !ball.isWideBall;
    const bool hasByes = isFair && !ball.isHit && ball.runs > 0 && ball.outEvent == BattingStatus::kNone;
    if (hasByes)
        signals.push_back(ball.isLegBye ? UmpireSignal::kLegbye : UmpireSignal::kBye);
    if (ball.isBouncer)
        signals.push_back(UmpireSignal::kWarningBounceBall);
    return signals;
}
