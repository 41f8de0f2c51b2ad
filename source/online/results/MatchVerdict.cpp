/*
 * Translates match results between this device and the server. GetClaim turns the final score into
 * the JSON that the device reports. In the other direction, ReadVerdict parses the server's JSON,
 * picks this player's own entry and lets GetOutcome turn its number into an outcome. No state is
 * kept between calls, so each result depends on the arguments alone.
 */
#include "online/results/MatchVerdict.h"

#include "engine/Log.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/FinalResult.h"

REFLECT(UserStatisticUpdateDatum)
{
    FIELD(userID);
    FIELD(rankChangeState);
    FIELD(matchResult);
    FIELD(isCounted);
    FIELD(mpRewarded);
    FIELD(mcRewarded);
    FIELD(mchPlayed2P);
}
REFLECT(UpdateStatisticsResponseData)
{
    FIELD(userStatisticUpdateData);
}
REFLECT(MatchResultData)
{
    FIELD(userID);
    FIELD(matchResult);
    FIELD(endedByStat);
    FIELD(roomType2P);
}
REFLECT(MatchStatisticsData)
{
    FIELD(userID);
    FIELD(runsScored);
    FIELD(wicketsTaken);
}

namespace
{
Protocol::Verdict GetClaimedVerdict(const FinalResult& result, bool isWon)
{
    using Claim = Protocol::Verdict;
    // A negative winner equals no team, so isWon is false for both sides. Without this test first,
    // each device would claim a loss in a tie.
    if (result.winner < 0)
        return Claim::Tie;
    if (result.verdict == Verdict::WonByWickets)
        return isWon ? Claim::WonByWickets : Claim::LostByWickets;
    return isWon ? Claim::WonByRuns : Claim::LostByRuns;
}
}

std::string GetClaim(const FinalResult& result, int userTeam, int roomType)
{
    const auto verdict = GetClaimedVerdict(result, result.winner == userTeam);
    // If team 1 wins by 4 wickets and userTeam is 0, the claim is LostByWickets with endedByStat
    // 4. A negative margin is sent as 0.
    return WriteJson(MatchResultData{
        .matchResult = static_cast<int>(verdict), .endedByStat = std::max(result.margin, 0), .roomType2P = roomType });
}

std::optional<OnlineOutcome> GetOutcome(Protocol::Verdict verdict, int mp, int mc)
{
    using enum Protocol::Verdict;
    using enum OnlineOutcome::Leaver;
    switch (verdict)
    {
    case WonByWickets:
    case WonByRuns: return OnlineOutcome{ MatchResult::Won, None, mp, mc };
    case LostByWickets:
    case LostByRuns: return OnlineOutcome{ MatchResult::Lose, None, mp, mc };
    case Tie: return OnlineOutcome{ MatchResult::Draw, None, mp, mc };
    case PlayerDisconnected: return OnlineOutcome{ MatchResult::Lose, Player, mp, mc };
    case OpponentDisconnected: return OnlineOutcome{ MatchResult::Won, Opponent, mp, mc };
    case NoResult: return OnlineOutcome{ .mp = mp, .mc = mc };
    case Void: return OnlineOutcome{ .mp = mp, .mc = mc, .isCalledOff = true };
    // An undecided match gives no outcome, and so does a number that matches no case, which the
    // cast in ReadVerdict lets through.
    case Pending: break;
    }
    return std::nullopt;
}

std::optional<OnlineOutcome> ReadVerdict(const Protocol::Value& payload, const std::string& user)
{
    const auto*                  text = std::get_if<std::string>(&payload);
    UpdateStatisticsResponseData data;
    // The null test must come first, because the text is dereferenced right after it. ReadJson
    // returns something empty on success.
    if (!text || !ReadJson(*text, data).empty())
    {
        Log::Warning("The server's verdict on the match can't be read. The match is settled as it ended here.");
        return std::nullopt;
    }
    const auto own = std::ranges::find(data.userStatisticUpdateData, user, &UserStatisticUpdateDatum::userID);
    if (own == data.userStatisticUpdateData.end())
        return std::nullopt;
    // Negative amounts become 0, so a verdict can add mp and mc but not take them away.
    auto outcome = GetOutcome(static_cast<Protocol::Verdict>(own->matchResult), std::max(own->mpRewarded, 0),
                              std::max(own->mcRewarded, 0));
    if (outcome)
    {
        outcome->roomMatches = std::max(own->mchPlayed2P, 0);
        outcome->isCounted   = own->isCounted;
    }
    return outcome;
}
