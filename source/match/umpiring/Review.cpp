#include "match/umpiring/Review.h"

#include "core/defines/MatchTerms.h"
#include "match/batting/Crease.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/umpiring/AfterSignals.h"
#include "match/umpiring/SignalChoice.h"

namespace
{
// Within these limits the ball touches the wicket, in metres from the foot of middle stump.
constexpr float kStumpMaxX = 0.1767f, kStumpMaxY = 0.785f;
// Beyond these less than half of the ball hits the wicket, and the umpire's call stands.
constexpr float WicketHalfWidth = 0.1143f, WicketHeight = 0.711f;

TrackedLine GetTrackedLine(float x, Defines::BatsmanHand hand)
{
    if (std::abs(x) <= InLineHalfWidth)
        return TrackedLine::InLine;
    return x * GetLegSign(hand) > 0 ? TrackedLine::OutsideLeg : TrackedLine::OutsideOff;
}

TrackedWickets GetTrackedWickets(Vector3 atStumps)
{
    const float beside = std::abs(atStumps.x);
    if (beside > kStumpMaxX || atStumps.y > kStumpMaxY)
        return TrackedWickets::NotHitting;
    return beside >= WicketHalfWidth || atStumps.y >= WicketHeight ? TrackedWickets::UmpiresCall : TrackedWickets::Hitting;
}

// A side keeps its review if the call was changed.
ReviewVerdict MakeVerdict(bool isOut, const Appeal& appeal)
{
    return { .isOut = isOut, .isRetained = isOut != appeal.isGivenOut };
}
}

bool GetHasReviews(const GamePlayController& play)
{
    const MatchTerms& terms = play.GetTerms();
    return !terms.GetIsOnline() && !terms.GetIsMode(Defines::GameMode::LEGEND_MODE) &&
           !terms.GetIsMode(Defines::GameMode::SUPER_OVER) && play.GetMode().GetFeatures().hasReplays && play.GetMatchInfo();
}

bool GetIsMistakePossible(const GamePlayController& play, bool isGivenOut)
{
    return GetHasReviews(play) &&
           GetReviewsLeft(play.GetMatchInfo()->GetInnings(), isGivenOut ? ReviewSide::Batting : ReviewSide::Bowling) > 0;
}

std::optional<ReviewSide> FindReviewingSide(const BallOutcome& ball, const InningsData& innings)
{
    if (ball.appeal.isDecided)
        return {};
    const AfterSignalsSituation situation{ .canBattingSideReview = innings.iBattingTeamDRSReview > 0,
                                           .canBowlingSideReview = innings.iBowllngTeamDRSReview > 0 };
    switch (GetAfterSignals(ChooseSignals(ball, {}), ball.appeal, situation).next)
    {
    case AfterSignals::Next::BattingReview: return ReviewSide::Batting;
    case AfterSignals::Next::BowlingReview: return ReviewSide::Bowling;
    default: return {};
    }
}

int GetReviewsLeft(const InningsData& innings, ReviewSide side)
{
    return side == ReviewSide::Batting ? innings.iBattingTeamDRSReview : innings.iBowllngTeamDRSReview;
}

bool GetTakesReview(ReviewSide side, bool hasInsideEdge, int draw)
{
    constexpr int Threshold = 90;
    return side == ReviewSide::Batting ? hasInsideEdge || draw < Threshold : draw > Threshold;
}

bool GetIsWorthAReview(ReviewSide side, int reviewsLeft, const Appeal& appeal, Vector3 atStumps)
{
    constexpr float Aside = 0.1f, Low = 0.65f;  // metres from the foot of middle stump: the ball hits a stump in full
    const bool      isPlumb = std::abs(atStumps.x) < Aside && atStumps.y < Low;
    const bool      isClear = appeal.isReallyOut && (appeal.kind == BattingStatus::kOutEdge || isPlumb);
    return side == ReviewSide::Bowling || reviewsLeft > 1 || !isClear;
}

TrackingFindings TrackBall(Vector3 pitching, Vector3 impact, Vector3 atStumps, Defines::BatsmanHand hand)
{
    return { GetTrackedLine(pitching.x, hand), GetTrackedLine(impact.x, hand), GetTrackedWickets(atStumps) };
}

ReviewVerdict JudgeTracking(const TrackingFindings& findings, const Appeal& appeal)
{
    if (findings.pitching == TrackedLine::OutsideLeg || findings.impact != TrackedLine::InLine ||
        findings.wickets == TrackedWickets::NotHitting)
        return MakeVerdict(false, appeal);
    return findings.wickets == TrackedWickets::UmpiresCall ? KeepCall(appeal) : MakeVerdict(true, appeal);
}

ReviewVerdict JudgeEdge(bool hasEdge, const Appeal& appeal)
{
    return MakeVerdict(hasEdge && appeal.kind == BattingStatus::kOutEdge, appeal);
}

ReviewVerdict KeepCall(const Appeal& appeal)
{
    return { .isOut = appeal.isGivenOut, .isRetained = true };
}

void ApplyVerdict(const ReviewVerdict& verdict, BallOutcome& ball, InningsData& innings)
{
    if (!verdict.isRetained)
        --(ball.appeal.isGivenOut ? innings.iBattingTeamDRSReview : innings.iBowllngTeamDRSReview);
    GiveDecision(ball, verdict.isOut);
}
