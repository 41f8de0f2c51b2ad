#include "engine/Log.h"
#include "engine/files/Files.h"
#include "server/leagues/Leagues.h"
#include "server/services/Api.h"

#include <fmt/chrono.h>
#include <fstream>

namespace
{
constexpr std::size_t LargestAnalyticsPost = 64 * 1024, LongestInviteCode = 16;

HttpResponse CheckHealth(Call& call)
{
    call.database.Query("SELECT 1");
    return Reply({ { "time", call.now } });
}

HttpResponse ReadRemoteConfig(Call& call)
{
    Json keys                = call.config.remote;
    keys["MPRankLeagueData"] = Json::array({ Leagues::Describe(call.config.league, call.now) }).dump();
    return Reply({ { "keys", keys }, { "time", call.now } });
}

HttpResponse Geolocate(Call& call)
{
    return Reply({ { "ip", call.request.address } });
}

HttpResponse ShowInvite(Call& call)
{
    const std::string code = call.request.path.substr(call.request.path.rfind('/') + 1);
    if (!GetIsPlainWord(code) || code.size() > LongestInviteCode)
        throw Refusal{ 404, "there is no such invite" };
    return { .body = "<!doctype html><title>Ardentia Cricket</title><h1>You're invited to a match</h1>"
                     "<p>Start Ardentia Cricket, choose to play a friend, and enter this code:<h2>" +
                     code + "</h2>",
             .contentType = "text/html; charset=utf-8" };
}

// One JSON line for each post, in a file for each day. A body that is no JSON, such as a form, is kept as a text.
HttpResponse CollectAnalytics(Call& call)
{
    if (call.request.body.size() > LargestAnalyticsPost)
        throw Refusal{ 413, "the post is too large" };
    const Json                  line = { { "time", call.now },
                                         { "path", call.request.path },
                                         { "body", ParseJson(call.request.body).value_or(call.request.body) } };
    const std::filesystem::path file = call.state.analyticsFolder / fmt::format("{:%F}.jsonl", fmt::gmtime(call.now));

    const std::lock_guard lock(call.state.analyticsMutex);
    std::error_code       problem;
    std::filesystem::create_directories(call.state.analyticsFolder, problem);
    if (const auto size = std::filesystem::file_size(file, problem);
        !problem && size > static_cast<std::uintmax_t>(call.config.limits.analyticsBytesPerDay))
        throw Refusal{ 429, "today's analytics are full" };
    if (!(std::ofstream(file, std::ios::app) << Reply(line).body << '\n' << std::flush))
    {
        Log::Error("Can't write " + file.string() + ". The game keeps its events and sends them again.");
        throw Refusal{ 507, "the events can't be stored" };
    }
    return Reply();
}

// No part of the path may begin with a dot, so it can't leave the folder.
HttpResponse ServeFile(Call& call)
{
    const std::string& path = call.request.path;
    if (call.state.publicFolder.empty() || path.find("/.") != std::string::npos || path.find("//") != std::string::npos ||
        !GetIsPlainText(path))
        throw Refusal{ 404, "there is no such file" };
    const std::filesystem::path file = call.state.publicFolder / path.substr(1);

    std::error_code ignored;
    if (!std::filesystem::is_regular_file(file, ignored))
        throw Refusal{ 404, "there is no such file" };
    return { .contentType = "application/octet-stream", .file = file };
}
}

Routes GetPublicRoutes()
{
    using enum Route::Access;
    return {
        { "GET", "/health", Public, &CheckHealth },
        { "GET", "/config", Public, &ReadRemoteConfig },
        { "GET", "/json", Public, &Geolocate },
        { "GET", "/invite/", Public, &ShowInvite },
        { "POST", "/analytics/", Public, &CollectAnalytics },
        { "GET", "/", Public, &ServeFile },
    };
}
