#pragma once

#include "online/tours/Stakes.h"
#include "protocol/RoomMessage.h"

#include <optional>
#include <string>
#include <vector>

struct FinalResult;

// The server's verdict on a match, one entry for each player. Sent with event 38.
struct UserStatisticUpdateDatum
{
    std::string userID;
    int         rankChangeState = 0;
    int         matchResult     = -1;  // a Protocol::Verdict
    bool        isCounted       = true;
    int         mpRewarded = 0, mcRewarded = 0;
    int         mchPlayed2P = 0;  // matches in rooms for two against two
};

struct UpdateStatisticsResponseData
{
    std::vector<UserStatisticUpdateDatum> userStatisticUpdateData;
};

// The result that a device reports at the end, as the player property "MatchResult". The server compares the reports of all
// devices.
struct MatchResultData
{
    std::string userID;  // stays empty, because the server knows the sender
    int         matchResult = -1;
    int         endedByStat = -1;  // the margin in wickets or runs
    int         roomType2P  = 0;
};

// The current score, as the player property "MatchStatistics".
struct MatchStatisticsData
{
    std::string userID;
    int         runsScored = 0, wicketsTaken = 0;
};

std::string GetClaim(const FinalResult& result, int userTeam, int roomType);

// None if the match isn't decided yet.
std::optional<OnlineOutcome> GetOutcome(Protocol::Verdict verdict, int mp = 0, int mc = 0);
// None if this isn't a verdict on a match of this player.
std::optional<OnlineOutcome> ReadVerdict(const Protocol::Value& payload, const std::string& user);
