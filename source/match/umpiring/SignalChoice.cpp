#include "match/umpiring/SignalChoice.h"

#include "match/batting/Dismissals.h"
#include "match/gameplay/BallOutcome.h"

std::vector<UmpireSignal> ChooseSignals(const BallOutcome& ball, bool isTest)
{
    if (ball.isDeadBall)
        return { UmpireSignal::kDeadBall };

    std::vector<UmpireSignal> signals;
    const bool                isFair = !ball.isNoBall && !ball.isWideBall;
    const bool                isOut  = FindDismissal(ball.outEvent) != nullptr;
    if (ball.isNoBall)
        signals.push_back(UmpireSignal::kNoBall);
    else if (ball.isWideBall)
        signals.push_back(UmpireSignal::kWideBall);
    if (isFair && !ball.isHit && ball.runs > 0 && !isOut)
        signals.push_back(ball.isLegBye ? UmpireSignal::kLegbye : UmpireSignal::kBye);

    if (ball.isBoundary)
        signals.push_back(ball.runs == 6 ? UmpireSignal::kBoundary6 : UmpireSignal::kBoundary4);
    if (ball.outEvent == BattingStatus::kNotOutLBW)
        signals.push_back(UmpireSignal::kNotOut);
    else if (isOut)
        signals.push_back(UmpireSignal::kOut);

    if (ball.isNoBall && !isTest)
        signals.push_back(UmpireSignal::kFreehit);
    if (ball.isBouncer)
        signals.push_back(UmpireSignal::kWarningBounceBall);
    return signals;
}
