#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

#include <optional>

class GamePlayController;
struct Appeal;
struct BallOutcome;
struct InningsData;

// The rules of player reviews: who may ask for one, what ball tracking finds, and what the decision is.

enum class ReviewSide { Batting, Bowling };

bool GetHasReviews(const GamePlayController& play);

// An umpire may only be wrong when the side that suffers could ask for a review.
bool GetIsMistakePossible(const GamePlayController& play, bool isGivenOut);

// The side that has lost a reviewable call, if it has a review left.
std::optional<ReviewSide> FindReviewingSide(const BallOutcome& ball, const InningsData& innings);
int                       GetReviewsLeft(const InningsData& innings, ReviewSide side);

// Whether the computer asks for a review. `draw` is a random number from 0 to 99. A batsman who was given out leg before always asks
// if he has felt an inside edge.
bool GetTakesReview(ReviewSide side, bool hasInsideEdge, int draw);

// The computer's side keeps its last review if its batsman must know that he is out: he has edged a catch, or was plumb in front.
// An inside edge onto the pad is worth it wherever the ball was going.
bool GetIsWorthAReview(ReviewSide side, int reviewsLeft, const Appeal& appeal, Vector3 atStumps);

enum class TrackedLine { InLine, OutsideOff, OutsideLeg };
enum class TrackedWickets { Hitting, UmpiresCall, NotHitting };

inline constexpr float InLineHalfWidth = 0.15f;  // metres either side of middle stump

struct TrackingFindings
{
    TrackedLine    pitching = TrackedLine::InLine;
    TrackedLine    impact   = TrackedLine::InLine;
    TrackedWickets wickets  = TrackedWickets::Hitting;
};

// Places are those of the ball's centre. `atStumps` is where the ball would have reached the stumps.
TrackingFindings TrackBall(Vector3 pitching, Vector3 impact, Vector3 atStumps, Defines::BatsmanHand hand);

struct ReviewVerdict
{
    bool isOut      = false;
    bool isRetained = true;

    bool operator==(const ReviewVerdict&) const = default;
};

ReviewVerdict JudgeTracking(const TrackingFindings& findings, const Appeal& appeal);
ReviewVerdict JudgeEdge(bool hasEdge, const Appeal& appeal);  // an edge is out caught behind, and never leg before
ReviewVerdict KeepCall(const Appeal& appeal);                 // the call on the field stands, and the review is retained

// Gives the decision. A side whose review failed loses it.
void ApplyVerdict(const ReviewVerdict& verdict, BallOutcome& ball, InningsData& innings);
