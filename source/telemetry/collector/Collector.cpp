/*
 * Decides whether events may be sent at all and builds the posts for them. Callers start with
 * Find, whose empty result means that nothing is to be sent, and call MakePost on what it returns.
 */
#include "telemetry/collector/Collector.h"

#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"
#include "telemetry/AnalyticsEvent.h"

REFLECT(Collector)
{
    FIELD(key);
    FIELD(sessionPath);
    FIELD(eventPath);
    FIELD(pixelPath);
    FIELD(pixelAccessKey);
    FIELD(pixelSecretKey);
}

std::optional<Collector> Collector::Find()
{
    Collector collector{ .server = ServerAddress::Load() };
    // Agreement to older terms isn't enough: if CurrentTerms were 3, a stored 2 would stop here.
    // The other preference counts as 1 until it is set.
    if (collector.server.address.empty() ||
        Preferences::Get().GetInt(AnalyticsEvent::IsAcceptedPreference) < AnalyticsEvent::CurrentTerms ||
        Preferences::Get().GetInt(AnalyticsEvent::IsAllowedPreference, 1) != 1 ||
        !ReadJsonResource("Settings/Analytics.json", collector))
        return std::nullopt;
    return collector;
}

HttpRequest Collector::MakePost(const std::string& path, std::string_view body, HttpFields headers) const
{
    const BytesView bytes = AsBytes(body);
    return { .address   = server.address + path,
             .method    = HttpMethod::Post,
             .headers   = std::move(headers),
             .body      = Bytes(bytes.begin(), bytes.end()),
             .pinnedKey = server.pinnedKey };
}
