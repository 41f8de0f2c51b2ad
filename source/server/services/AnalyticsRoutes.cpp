#include "server/services/Api.h"

#include <fmt/chrono.h>
#include <fstream>

namespace
{
constexpr std::size_t LargestLine = 64 * 1024;

// Writes one JSON line per request into the day's file. A body that isn't JSON, such as a form, is stored as text.
HttpResponse Collect(const Call& call)
{
    const std::string line = Reply({ { "time", call.now },
                                     { "path", call.request.path },
                                     { "body", ParseJson(call.request.body).value_or(call.request.body) } })
                                 .body;
    // Not the post's size, because some characters take six when written.
    if (line.size() > LargestLine)
        throw Refusal{ 413, "the post is too large" };
    const std::filesystem::path file = call.state.analyticsFolder / fmt::format("{:%F}.jsonl", fmt::gmtime(call.now));

    const std::lock_guard lock(call.state.analyticsMutex);
    std::error_code       problem;
    std::filesystem::create_directories(call.state.analyticsFolder, problem);
    if (const auto size = std::filesystem::file_size(file, problem);
        !problem && size > static_cast<std::uintmax_t>(call.config.limits.analyticsBytesPerDay))
        throw Refusal{ 429, "today's analytics are full" };
    if (!(std::ofstream(file, std::ios::app) << line << '\n' << std::flush))
    {
        call.state.analyticsTrouble.Count("Can't write " + file.string() + ". Games keep their events and send them again.",
                                          call.now);
        throw Refusal{ 507, "the events can't be stored" };
    }
    return Reply({ { "status", 200 } });
}

// If the configuration has no keys, nothing is collected.
void CheckKey(const Call& call, const char* name, const std::string& given)
{
    if (given.empty() || call.config.analytics.value(name, "") != given)
        throw Refusal{ 401, "the key is wrong" };
}

HttpResponse CollectForm(Call& call)
{
    CheckKey(call, "key", call.request.token);
    return Collect(call);
}

HttpResponse CollectPixel(Call& call)
{
    CheckKey(call, "pixelAccessKey", call.request.accessKey);
    CheckKey(call, "pixelSecretKey", call.request.secretKey);
    return Collect(call);
}

HttpResponse Geolocate(Call& call)
{
    Json place  = call.config.analytics.value("place", Json::object());
    place["ip"] = call.request.address;
    return Reply(place);
}
}

Routes GetAnalyticsRoutes()
{
    using enum Route::Access;
    return {
        { "POST", "/vyre/analyticsapi/1.0/sessionstart", Public, &CollectForm },
        { "POST", "/vyre/analyticsapi/1.0/events", Public, &CollectForm },
        { "POST", "/pixel", Public, &CollectPixel },
        { "GET", "/json", Public, &Geolocate },
    };
}
