#include "match/umpiring/SignalChoice.h"

#include "engine/reflection/Reflect.h"
#include "match/batting/Dismissals.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchProgress.h"

REFLECT_ENUM(UmpireSignal, kNotOut, kBoundary4, kBoundary6, kFreehit, kNoBall, kNoBall_v2, kOut, kBye,
             kRevokeLastSignalToNotOut, kRevokeLastSignalToOut, kCommencementOfLastOver, kWarningBounceBall, kWideBall, kLegbye,
             kDeadBall, kDeadBall_ML, kThirdUmpire, KStrategicTimeOut)

namespace
{
void AddExtra(std::vector<UmpireSignal>& signals, const BallOutcome& ball, bool isWicketAsked)
{
    if (ball.isNoBall)
        signals.push_back(UmpireSignal::kNoBall);
    else if (ball.isWideBall)
        signals.push_back(UmpireSignal::kWideBall);
    else if (!ball.isHit && ball.runs > 0 && !isWicketAsked)
        signals.push_back(ball.isLegBye ? UmpireSignal::kLegbye : UmpireSignal::kBye);
}

UmpireCall AnswerAppeal(const BallOutcome& ball, bool warnsOfBouncer)
{
    const Appeal& appeal = ball.appeal;
    UmpireCall    call{ .outType = appeal.kind };
    if (appeal.GetIsRunOut() || !appeal.isReferred)
        AddExtra(call.signals, ball, true);

    // The warning for a bouncer comes before the answer to a run-out appeal, and after the answer to a stumping.
    const bool warns = warnsOfBouncer && !appeal.isReferred;
    if (warns && appeal.GetIsRunOut())
        call.signals.push_back(UmpireSignal::kWarningBounceBall);
    call.signals.push_back(appeal.isReferred   ? UmpireSignal::kThirdUmpire
                           : appeal.isGivenOut ? UmpireSignal::kOut
                                               : UmpireSignal::kNotOut);
    if (warns && appeal.kind == BattingStatus::kStumped)
        call.signals.push_back(UmpireSignal::kWarningBounceBall);

    const bool isStumpingCall = appeal.kind == BattingStatus::kStumped && !appeal.isReferred;
    if (isStumpingCall || (appeal.kind == BattingStatus::kRunOutByKeeper && call.signals.size() < 2))
        call.umpire = UmpireType::kSquareLeg;
    return call;
}
}

SignalSituation GetSignalSituation(const MatchInfo* match)
{
    if (!match)
        return {};
    return { .isTest           = match->laws.isTest,
             .isLastBallOfOver = match->GetInnings().TeamBallsFaced % BallsPerOver == BallsPerOver - 1,
             .runsToWin        = GetIsChase(*match) ? GetNeededRuns(*match) : 0 };
}

UmpireCall ChooseSignals(const BallOutcome& ball, const SignalSituation& situation)
{
    if (!ball.GetIsBooked())
        return { { UmpireSignal::kDeadBall } };

    // Bouncers are counted for each over, so its last ball needs no warning.
    const bool warnsOfBouncer = ball.isBouncer && !(situation.isLastBallOfOver && !ball.isWideBall && !ball.isNoBall);
    const bool isOut          = FindDismissal(ball.outEvent) != nullptr;
    if (ball.appeal.GetIsRaised() && !isOut)
        return AnswerAppeal(ball, warnsOfBouncer);

    // A wide or a no-ball that wins the match needs no signal.
    if ((ball.isWideBall || ball.isNoBall) && situation.runsToWin > 0 &&
        situation.runsToWin <= 1 + (ball.isBoundary ? ball.runs : 0))
        return {};

    UmpireCall call;
    AddExtra(call.signals, ball, isOut);
    if (ball.isDeadBall)
        call.signals.push_back(UmpireSignal::kDeadBall);
    if (isOut)
    {
        call.signals.push_back(UmpireSignal::kOut);
        call.outType = ball.outEvent;
        return call;
    }

    if (ball.isBoundary)
        call.signals.push_back(ball.GetIsSix() ? UmpireSignal::kBoundary6 : UmpireSignal::kBoundary4);
    if (ball.isNoBall && !situation.isTest)
        call.signals.push_back(UmpireSignal::kFreehit);
    if (warnsOfBouncer && (!ball.isBoundary || ball.GetIsSix()))
        call.signals.push_back(UmpireSignal::kWarningBounceBall);
    return call;
}

UmpireCall ChooseSignalsAfterReview(const BallOutcome& ball)
{
    const bool isOut       = FindDismissal(ball.outEvent) != nullptr;
    const bool stands      = isOut == ball.appeal.isGivenOut;
    const bool isLegBefore = ball.appeal.kind == BattingStatus::kLBW;
    if (isOut)
        return { { stands ? UmpireSignal::kOut : UmpireSignal::kRevokeLastSignalToOut },
                 isLegBefore ? BattingStatus::kOutAfterLBWDRS : BattingStatus::kOutAfterEdgeDRS };
    return { { stands ? UmpireSignal::kNotOut : UmpireSignal::kRevokeLastSignalToNotOut },
             isLegBefore ? BattingStatus::kNotOutAfterLBWDRS : BattingStatus::kNotOutAfterEdgeDRS };
}
