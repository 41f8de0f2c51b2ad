/*
 * Fills event records with the facts they share and posts finished JSON texts to the collector.
 * Creating a record based on DefaultData reads the device, session and connection at that moment,
 * so the time in it is that of its creation, not of the sending. Post takes only the text and
 * doesn't depend on the record types.
 */
#include "telemetry/collector/EventPixel.h"

#include "core/logging/LoggerUtil.h"
#include "core/settings/Release.h"
#include "core/util/Dates.h"
#include "engine/device/Machine.h"
#include "engine/reflection/Reflect.h"
#include "telemetry/AnalyticsEvent.h"
#include "telemetry/collector/Collector.h"
#include "telemetry/collector/PixelSession.h"

#include <charconv>

REFLECT(ZeduZodir::DefaultData)
{
    FIELD(device);
    FIELD(v);
    FIELD(user_id);
    FIELD(client_ts);
    FIELD(sdk_version);
    FIELD(os_version);
    FIELD(manufacturer);
    FIELD(platform);
    FIELD(session_id);
    FIELD(session_num);
    FIELD(build);
    FIELD(connection_type);
}

REFLECT(ZeduZodir::EngagementData)
{
    Base<ZeduZodir::DefaultData>();
    FIELD(eventType);
    FIELD(eventId);
    FIELD(value);
}

REFLECT(ZeduZodir::MonetizationData)
{
    Base<ZeduZodir::DefaultData>();
    FIELD(eventType);
    FIELD(eventId);
    FIELD(amount);
    FIELD(currency);
    FIELD(transaction_num);
}

REFLECT(ZeduZodir::ProgressionData)
{
    Base<ZeduZodir::DefaultData>();
    FIELD(eventType);
    FIELD(eventId);
    FIELD(attempt_num);
    FIELD(score);
}

REFLECT(ZeduZodir::ResourceData)
{
    Base<ZeduZodir::DefaultData>();
    FIELD(eventType);
    FIELD(eventId);
    FIELD(amount);
}

REFLECT(ZeduZodir::SessionData)
{
    Base<ZeduZodir::DefaultData>();
    FIELD(eventType);
    FIELD(length);
}

REFLECT(ZeduZodir::AdCampaign)
{
    FIELD(adCampaignId);
    FIELD(longUrl);
    FIELD(utmSource);
    FIELD(utmMedium);
    FIELD(utmCampaign);
    FIELD(utmTerm);
    FIELD(utmContent);
}

// Has no base and lists its common fields itself, without those for the device model and the
// session.
REFLECT(ZeduZodir::ReferralData)
{
    FIELD(user_id);
    FIELD(platform);
    FIELD(sdk_version);
    FIELD(os_version);
    FIELD(build);
    FIELD(eventType);
    FIELD(eventId);
    FIELD(adCampaign);
}

namespace ZeduZodir
{
DefaultData::DefaultData()
{
    const MachineInfo& machine = Machine::Get().GetInfo();
    const std::string& session = AnalyticsEvent::Instance().GetSessionId();
    device = manufacturer = machine.model;
    user_id               = machine.id;
    client_ts             = std::to_string(Utility::GetTimestampNow());
    os_version            = machine.system;
    session_num           = PixelSession::GetCount();
    build                 = Release::Load().version;
    connection_type       = AnalyticsEvent::GetReachability();
    // The record holds the session as a number: the text "42" becomes 42. If the text doesn't
    // start with a number, or the number is too large, session_id keeps its earlier value.
    std::from_chars(session.data(), session.data() + session.size(), session_id);
}

ReferralData::ReferralData()
{
    // A temporary record gathers the values, so both kinds of record get them in the same way.
    const DefaultData common;
    user_id     = common.user_id;
    sdk_version = common.sdk_version;
    os_version  = common.os_version;
    build       = common.build;
}

void Post(std::string_view json)
{
    // Asked anew for each post, so a player's changed consent counts from the next one on.
    const std::optional<Collector> collector = Collector::Find();
    if (!collector)
        return;
    LoggerUtil::Log("Request body: " + std::string(json));
    // MakePost copies the text, so `json` needn't outlive this call. The answer is ignored, and a
    // failed post isn't repeated here.
    Http::Get().Send(collector->MakePost(collector->pixelPath, json,
                                         { { "Content-Type", "application/json" },
                                           { "accessKey", collector->pixelAccessKey },
                                           { "secretKey", collector->pixelSecretKey } }),
                     [](const HttpAnswer&) {});
}
}
