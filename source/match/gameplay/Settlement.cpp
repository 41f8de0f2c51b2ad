#include "match/gameplay/Settlement.h"

#include "match/gameplay/MatchInfo.h"
#include "match/gameplay/MatchMode.h"
#include "match/gameplay/MatchProgress.h"

float GetPlayedPart(const MatchInfo& match, MatchResult result)
{
    const std::size_t count  = match.laws.isTest ? match.inningsData.size() : 2;  // a super over after a tie doesn't count
    float             played = 0, agreed = 0;
    for (std::size_t i = 0; i < count; ++i)
    {
        const InningsData& innings = match.inningsData[i];
        const auto         bowled  = static_cast<float>(innings.TeamBallsFaced);
        const float        whole   = match.laws.isTest  // a Test has no agreed length
                                         ? bowled
                                         : static_cast<float>(GetOversOfInnings(match, static_cast<int>(i)) * BallsPerOver);
        const float        byHand  = 1 - static_cast<float>(innings.ballsSimulated) / std::max(bowled, 1.0f);
        played += byHand * (result == MatchResult::Won ? whole : bowled);
        agreed += whole;
    }
    return std::clamp(played / std::max(agreed, 1.0f), 0.0f, 1.0f);
}

int GetRewardAfterAutoplay(int value, int autoplays)
{
    return value < 1 || autoplays < 1 ? value : std::max(value / (autoplays <= 2 ? 2 : 4), 1);
}

MatchResult GetUserResult(const MatchInfo& match, const FinalResult& result)
{
    if (result.winner < 0)
        return MatchResult::Draw;
    return result.winner == match.userTeam ? MatchResult::Won : MatchResult::Lose;
}

Settlement JudgeMatch(const MatchInfo& match, const MatchMode& mode)
{
    const FinalResult result = mode.Judge(match);
    return { result, GetUserResult(match, result) };
}
