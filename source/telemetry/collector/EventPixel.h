/*
 * Defines the records that the event pixel takes and the way to send them. The event records
 * inherit the device and session values from DefaultData and add a default eventType and values of
 * their own, which the caller fills in first. Send then turns the finished record into JSON and
 * hands the text to Post.
 */
#pragma once

#include "engine/reflection/Json.h"

#include <cstdint>
#include <string>

// Short records for the server's event pixel, one post for each. Answers are ignored, and failed posts aren't repeated.
namespace ZeduZodir
{
// The device and its session.
struct DefaultData
{
    std::string  device;
    int          v = 2;
    std::string  user_id;
    std::string  client_ts;  // seconds since 1970
    std::string  sdk_version = "rest api v1.0";
    std::string  os_version;
    std::string  manufacturer;
    std::string  platform    = "Linux";
    std::int64_t session_id  = 0;
    std::int64_t session_num = 0;
    std::string  build;
    std::string  connection_type;

    DefaultData();
};

struct EngagementData : DefaultData
{
    std::string eventType = "ENAGAGEMENT";
    std::string eventId;  // "level1:ranDistance"
    float       value = 0;
};

struct MonetizationData : DefaultData
{
    std::string eventType = "MONETIZATION";
    std::string eventId;  // "COINS:product"
    int         amount   = 0;
    std::string currency = "USD";
    std::string transaction_num;
};

struct ProgressionData : DefaultData
{
    std::string eventType = "PROGRESSION";
    std::string eventId;  // "Start:world:stage:level"
    int         attempt_num = 0;
    int         score       = 0;
};

struct ResourceData : DefaultData
{
    std::string eventType = "RESOURCE";
    std::string eventId;  // "Sink:Gems:continuity:endOfLevelContinue"
    int         amount = 0;
};

struct SessionData : DefaultData
{
    std::string eventType = "USER_SESSION_START";
    float       length    = 0;  // for a session that has ended
};

struct AdCampaign
{
    std::string adCampaignId, longUrl, utmSource, utmMedium, utmCampaign, utmTerm, utmContent;
};

// A value added to DefaultData doesn't appear here, because this record repeats the fields it
// needs instead of deriving from it.
struct ReferralData
{
    std::string user_id;
    std::string platform = "Linux";
    std::string sdk_version;
    std::string os_version;
    std::string build;
    std::string eventType = "init";
    std::string eventId   = "FirstOpen";
    AdCampaign  adCampaign;

    ReferralData();
};

void Post(std::string_view json);

// Record is the type the compiler sees at the call, so pass the full type. Through a DefaultData
// reference, WriteJson would get a DefaultData, and eventType and eventId would be left out.
template <class Record>
void Send(const Record& record)
{
    Post(WriteJson(record));
}
}
