#include "match/umpiring/Review.h"

#include "engine/Random.h"
#include "match/gameplay/BallOutcome.h"
#include "match/gameplay/InningsData.h"

#include <gtest/gtest.h>

namespace
{
BallOutcome MakeReviewableBall(BattingStatus kind, bool isGivenOut)
{
    return { .appeal = { .kind = kind, .isGivenOut = isGivenOut, .isReviewable = true } };
}
}

TEST(Review, AThousandLegBeforeReviewsAgreeWithPlainGeometry)
{
    const auto getIsInWicket = [](Vector3 place, float halfWidth, float height) {
        return Rectangle{ -halfWidth, 0, 2 * halfWidth, height }.GetContains(Vector2(place));
    };

    Random             random(7);
    std::array<int, 3> seen{};  // not out, umpire's call, out
    for (int review = 0; review < 1000; ++review)
    {
        // A straight line off the pitch, described for a right-hander, whose leg side is +x.
        const Vector3 pitching{ random.Float(-0.4f, 0.3f), 0, random.Float(3, 8) };
        const Vector3 atStumps{ random.Float(-0.25f, 0.25f), random.Float(0.1f, 0.9f), 10.06f };
        const Vector3 impact     = glm::mix(pitching, atStumps, (8.7f - pitching.z) / (atStumps.z - pitching.z));
        const bool    isGivenOut = review % 2 == 0, isLeftHanded = review % 4 > 1;

        const bool isPossible = pitching.x <= 0.15f && std::abs(impact.x) <= 0.15f && getIsInWicket(atStumps, 0.1767f, 0.785f);
        const bool isClipping = isPossible && !getIsInWicket(atStumps, 0.1143f, 0.711f);
        const bool isOut      = isClipping ? isGivenOut : isPossible;
        const bool isLost     = !isClipping && isOut == isGivenOut;
        ++seen[isPossible + (isPossible && !isClipping)];

        const Vector3          mirror(isLeftHanded ? -1 : 1, 1, 1);
        const TrackingFindings findings =
            TrackBall(pitching * mirror, impact * mirror, atStumps * mirror,
                      isLeftHanded ? Defines::BatsmanHand::kLeftHand : Defines::BatsmanHand::kRightHand);
        BallOutcome ball = MakeReviewableBall(BattingStatus::kLBW, isGivenOut);
        InningsData innings{ .iBattingTeamDRSReview = 2, .iBowllngTeamDRSReview = 2 };
        ApplyVerdict(JudgeTracking(findings, ball.appeal), ball, innings);
        SettleAppeal(ball);

        SCOPED_TRACE(review);
        ASSERT_EQ(ball.outEvent, isOut ? BattingStatus::kLBW : BattingStatus::kNone);
        ASSERT_EQ(innings.iBattingTeamDRSReview, isLost && isGivenOut ? 1 : 2);
        ASSERT_EQ(innings.iBowllngTeamDRSReview, isLost && !isGivenOut ? 1 : 2);
    }
    EXPECT_GT(std::ranges::min(seen), 50);
}

TEST(Review, AnEdgeIsOutCaughtBehindAndNeverLegBefore)
{
    struct Case
    {
        BattingStatus kind;
        bool          isGivenOut, hasEdge;
        ReviewVerdict verdict;
    };
    const Case cases[] = {
        { BattingStatus::kOutEdge, true, true, { .isOut = true, .isRetained = false } },
        { BattingStatus::kOutEdge, false, true, { .isOut = true, .isRetained = true } },
        { BattingStatus::kOutEdge, true, false, { .isOut = false, .isRetained = true } },
        { BattingStatus::kOutEdge, false, false, { .isOut = false, .isRetained = false } },
        { BattingStatus::kLBW, true, true, { .isOut = false, .isRetained = true } },
        { BattingStatus::kLBW, false, true, { .isOut = false, .isRetained = false } },
    };
    for (const Case& c : cases)
        EXPECT_EQ(JudgeEdge(c.hasEdge, MakeReviewableBall(c.kind, c.isGivenOut).appeal), c.verdict) << &c - cases;
}

TEST(Review, TheComputersLastOneIsKeptWhenTheBatsmanKnowsThatHeIsOut)
{
    constexpr Vector3 Middle{ 0.05f, 0.4f, 10.06f }, Clipping{ 0.13f, 0.4f, 10.06f };
    struct Case
    {
        const char*   ball;
        BattingStatus kind;
        bool          isReallyOut;
        Vector3       atStumps;
        bool          isWorthTheLastOne;
    };
    const Case cases[] = {
        { "plumb", BattingStatus::kLBW, true, Middle, false },
        { "perhaps only clipping leg stump", BattingStatus::kLBW, true, Clipping, true },
        { "off the inside edge onto the pad", BattingStatus::kLBW, false, Middle, true },
        { "edged behind", BattingStatus::kOutEdge, true, Clipping, false },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.ball);
        const Appeal appeal{ .kind = c.kind, .isGivenOut = true, .isReallyOut = c.isReallyOut, .isReviewable = true };
        EXPECT_EQ(GetIsWorthAReview(ReviewSide::Batting, 1, appeal, c.atStumps), c.isWorthTheLastOne);
        EXPECT_TRUE(GetIsWorthAReview(ReviewSide::Batting, 2, appeal, c.atStumps));
    }
}

TEST(Review, IsOfferedOnlyToTheSideThatLostTheCallAndHasOneLeft)
{
    const InningsData onlyBatting{ .iBattingTeamDRSReview = 1 }, onlyBowling{ .iBowllngTeamDRSReview = 1 };
    BallOutcome       out = MakeReviewableBall(BattingStatus::kLBW, true);
    const BallOutcome in  = MakeReviewableBall(BattingStatus::kOutEdge, false);
    EXPECT_EQ(FindReviewingSide(out, onlyBatting), ReviewSide::Batting);
    EXPECT_EQ(FindReviewingSide(in, onlyBowling), ReviewSide::Bowling);
    EXPECT_FALSE(FindReviewingSide(out, onlyBowling));
    EXPECT_FALSE(FindReviewingSide(in, onlyBatting));

    out.outEvent = BattingStatus::kBowled;  // off the pad
    EXPECT_FALSE(FindReviewingSide(out, onlyBatting));
}
