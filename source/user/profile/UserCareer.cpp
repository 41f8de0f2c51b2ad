/*
 * Keeps the user's career totals in step with the balls of a match. Balls are added one at a time
 * by CountForCareer, while the other two functions work from the sums of a whole match and pass on
 * just the difference. All changes go through UserStatsManager::UpdateStats, which chooses the
 * single-player or the online career by the current mode, so that mode must still be the one of
 * the match.
 */
#include "user/profile/UserCareer.h"

#include "match/batting/Dismissals.h"
#include "match/gameplay/MatchEvents.h"
#include "match/gameplay/MatchInfo.h"
#include "user/profile/UserStatsManager.h"

namespace
{
// The member pointer selects the figure, so one loop serves batsmen and bowlers. An empty innings
// adds 0.
template <class Player>
int SumOfBoth(const std::vector<Player>& first, const std::vector<Player>& second, int Player::* figure)
{
    int sum = 0;
    for (const std::vector<Player>* innings : { &first, &second })
        for (const Player& player : *innings)
            sum += player.*figure;
    return sum;
}

int SumForUser(const MatchInfo& match, int BatsmanStats::* figure)
{
    return SumOfBoth(match.userBatsmenStats, match.userBatsmenStats2ndInnings, figure);
}

int SumForUser(const MatchInfo& match, int BowlerStats::* figure)
{
    return SumOfBoth(match.userBowlerStats, match.userBowlerStats2ndInnings, figure);
}
}

void CountForCareer(UserStatsManager& career, const BallScored& ball)
{
    const BallOutcome& outcome = ball.outcome;
    if (ball.match.GetIsUserBatting())
    {
        career.UpdateStats(UserStatType::TotalRunsScored, ball.runsOffBat);
        // A wide costs the batsman no ball, but the runs above are passed on in any case.
        career.UpdateStats(UserStatType::TotalBallsFaced, outcome.isWideBall || !outcome.GetIsBooked() ? 0 : 1);
        return;
    }
    // FindDismissal can give null, hence the check below before its rule is read.
    const DismissalRule* dismissal = FindDismissal(outcome.outEvent);
    career.UpdateStats(UserStatType::TotalRunsConceded, ball.runsAgainstBowler);
    career.UpdateStats(UserStatType::TotalBallsBowled, outcome.isWideBall || outcome.isNoBall || outcome.isDeadBall ? 0 : 1);
    // A wicket counts for the bowler if somebody is out and the rule credits the bowler with it.
    career.UpdateStats(UserStatType::TotalWicketsTaken, ball.dismissedId >= 0 && dismissal && dismissal->isBowlers ? 1 : 0);
}

void TakeBackFromCareer(UserStatsManager& career, const MatchInfo& before, const MatchInfo& after)
{
    // The type of the member pointer picks the batting or the bowling overload of SumForUser. With
    // 30 runs before the restart and 12 after it, the career changes by 12 - 30 = -18.
    const auto update = [&](UserStatType type, auto figure) {
        career.UpdateStats(type, SumForUser(after, figure) - SumForUser(before, figure));
    };
    update(UserStatType::TotalRunsScored, &BatsmanStats::runScored);
    update(UserStatType::TotalBallsFaced, &BatsmanStats::ballFaced);
    update(UserStatType::TotalRunsConceded, &BowlerStats::runsGiven);
    update(UserStatType::TotalBallsBowled, &BowlerStats::ballsBowled);
    update(UserStatType::TotalWicketsTaken, &BowlerStats::wicketTaken);
}

void CountScoreCard(UserStatsManager& career, const UserBaseStats& careerBefore, const MatchInfo& match)
{
    if (careerBefore.totalMatchesPlayed < 1)
        return;  // an older version began the match, and hasn't kept it
    // Brings the total to careerBefore plus the score card, whatever was counted on the way. With
    // 500 runs before, 40 on the card and 525 in the career by now, it adds 500 + 40 - 525 = 15. A
    // second call with the same card would add 0.
    const auto count = [&](UserStatType type, int UserBaseStats::* total, auto figure) {
        career.UpdateStats(type, careerBefore.*total + SumForUser(match, figure) - career.GetMultiPlayerStats().*total);
    };
    count(UserStatType::TotalRunsScored, &UserBaseStats::totalRunsMade, &BatsmanStats::runScored);
    count(UserStatType::TotalBallsFaced, &UserBaseStats::totalBallsFaced, &BatsmanStats::ballFaced);
    count(UserStatType::TotalRunsConceded, &UserBaseStats::totalRunsConceded, &BowlerStats::runsGiven);
    count(UserStatType::TotalBallsBowled, &UserBaseStats::totalBallsBowled, &BowlerStats::ballsBowled);
    count(UserStatType::TotalWicketsTaken, &UserBaseStats::totalWicketsTaken, &BowlerStats::wicketTaken);
}
