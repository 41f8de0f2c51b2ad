#pragma once

#include "online/tours/Stakes.h"
#include "protocol/RoomMessage.h"

#include <optional>
#include <string>
#include <vector>

struct FinalResult;

// What the server says of a match, as event 38 brings it: an entry for each player.
struct UserStatisticUpdateDatum
{
    std::string userID;
    int         rankChangeState = 0;
    int         matchResult     = -1;  // a Protocol::Verdict
    int         mpRewarded = 0, mcRewarded = 0;
    int         mchPlayed2P = 0;  // matches in rooms of four
};

struct UpdateStatisticsResponseData
{
    std::vector<UserStatisticUpdateDatum> userStatisticUpdateData;
};

// What a device claims at the end, as the player property "MatchResult". The server compares the claims.
struct MatchResultData
{
    std::string userID;  // stays empty: the server knows who claims it
    int         matchResult = -1;
    int         endedByStat = -1;  // the margin in wickets or runs
    int         roomType2P  = 0;
};

// The running score, as the player property "MatchStatistics".
struct MatchStatisticsData
{
    std::string userID;
    int         runsScored = 0, wicketsTaken = 0;
};

std::string GetClaim(const FinalResult& result, int userTeam, int roomType);

// None while the match is still open.
std::optional<OnlineOutcome> GetOutcome(Protocol::Verdict verdict, int mp = 0, int mc = 0);
// None for anything but a verdict on a match of this player.
std::optional<OnlineOutcome> ReadVerdict(const Protocol::Value& payload, const std::string& user);
