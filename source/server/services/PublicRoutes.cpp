#include "server/leagues/Leagues.h"
#include "server/rooms/Directory.h"
#include "server/services/Api.h"

#include <fmt/chrono.h>

namespace
{
constexpr std::size_t LongestInviteCode = 16;

// A database that is full or gone may still answer questions, but takes no lease.
HttpResponse CheckHealth(Call& call)
{
    if (call.now - call.state.leaseRenewed > Directory::LeaseSeconds)
        throw Refusal{ 503, "the database takes nothing" };
    if (!call.state.hasRoom)
        throw Refusal{ 503, "the database's disk is almost full" };
    return Reply({ { "time", call.now } });
}

HttpResponse ReadRemoteConfig(Call& call)
{
    Json       keys          = call.config.remote;
    const Json league        = Leagues::Describe(call.config.league, call.now);
    keys["MPRankLeagueData"] = Json::array({ league }).dump();
    // There is a winner every week, so by default the contest ends with the league.
    keys["wcEventHasGrandPrize"] = keys.contains("wcEventEndDate");
    if (!keys.contains("wcEventEndDate"))
        keys["wcEventEndDate"] =
            fmt::format("{:%Y-%m-%d %H:%M}", fmt::gmtime(league.at("leagueEndTimeStamp").get<std::time_t>()));
    return Reply({ { "keys", keys }, { "time", call.now } });
}

HttpResponse ShowInvite(Call& call)
{
    const std::string code = call.request.path.substr(call.request.path.rfind('/') + 1);
    if (!GetIsPlainWord(code) || code.size() > LongestInviteCode)
        throw Refusal{ 404, "there is no such invite" };
    return { .body = "<!doctype html><title>Ardentia Cricket</title><h1>You're invited to a match</h1>"
                     "<p>Start Ardentia Cricket, choose to play a friend, and enter this code:"
                     "<p lang=hi>आपको मैच के लिए बुलाया गया है। आर्डेंशिया क्रिकेट खोलें, \"दोस्तों के साथ खेलें\" चुनें और यह कोड लिखें:<h2>" +
                     code + "</h2><p><a href=\"ardentia://invite/" + code +
                     "\">Or open the game from here <span lang=hi>(या यहाँ से गेम खोलें)</span></a>",
             .contentType = "text/html; charset=utf-8" };
}

HttpResponse ShowHighlightsLink(Call& call)
{
    const std::string code = call.request.path.substr(call.request.path.rfind('/') + 1);
    if (!GetIsPlainWord(code) || code.size() > LongestInviteCode)
        throw Refusal{ 404, "there are no such highlights" };
    return { .body = "<!doctype html><title>Ardentia Cricket</title><h1>Highlights of a friend's match</h1>"
                     "<p><a href=\"ardentia://highlights/" +
                     code + "\">Open them in Ardentia Cricket</a>",
             .contentType = "text/html; charset=utf-8" };
}

// Path parts that begin with a dot are refused, so that a request can't leave the folder.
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
        { "GET", "/health", Public, &CheckHealth }, { "GET", "/config", Public, &ReadRemoteConfig },
        { "GET", "/invite/", Public, &ShowInvite }, { "GET", "/highlights/", Public, &ShowHighlightsLink },
        { "GET", "/", Public, &ServeFile },
    };
}
