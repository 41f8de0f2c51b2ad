#pragma once

#include "server/services/Config.h"
#include "server/services/RateLimit.h"
#include "server/store/Database.h"

#include <atomic>
#include <set>

struct HttpRequest
{
    std::string method, path, token, body;
    std::string address;                  // of the caller: for limits only, never stored or logged
    std::string user, device, otherUser;  // headers of the in-house backend's client
    std::string accessKey, secretKey;     // headers of the event pixel
};

struct HttpResponse
{
    int                   status = 200;
    std::string           body;
    std::string           contentType = "application/json";
    std::filesystem::path file;  // in place of a body: sent from the disk, so that slow readers cost no memory
};

// Thrown by a route that won't do what it is asked. It has changed nothing.
struct Refusal
{
    int         status;
    std::string reason;
    int         code = 0;  // tells apart the refusals that the game acts on
};

// What outlives a request. Every part of it is thread-safe.
struct ApiState
{
    std::filesystem::path publicFolder, analyticsFolder;

    RateLimit  requests{ 1 }, newAccounts{ 3600 }, passwords{ 60 }, reports{ 24 * 3600 };
    std::mutex analyticsMutex;

    std::atomic<bool>     isDatabaseFull = false;
    std::set<std::string> visitors;  // whose visits aren't stored yet
    std::mutex            visitorsMutex;
};

// One request, as its route sees it. The readers of fields refuse what is missing, of another type or out of range.
struct Call
{
    const HttpRequest& request;
    Database&          database;
    const Config&      config;
    ApiState&          state;
    std::int64_t       now;
    std::string        account;  // whose token it is: ids in the body never say who calls

    // Parsed when the route first asks for it. Refuses a body that isn't an object; a missing one is empty.
    const Json&  GetBody() const;
    std::string  Text(const char* field, std::size_t mostBytes) const { return ReadText(GetBody(), field, mostBytes); }
    std::int64_t Number(const char* field, std::int64_t least, std::int64_t most) const
    {
        return ReadNumber(GetBody(), field, least, most);
    }
    const Json& List(const char* field, std::size_t mostEntries) const;

    // Keeps the caller's other requests out until the transaction ends.
    void LockAccount() const;

    static std::string  ReadText(const Json& object, const char* field, std::size_t mostBytes);
    static std::int64_t ReadNumber(const Json& object, const char* field, std::int64_t least, std::int64_t most);

    mutable std::optional<Json> parsedBody;
};

// Without control characters, and valid UTF-8.
bool                GetIsPlainText(std::string_view text);
// Letters, digits, '_', '-' and '`'.
bool                GetIsPlainWord(std::string_view text);
// None for what isn't JSON, or is nested deeper or has more values than any of ours.
std::optional<Json> ParseJson(std::string_view text);

struct Route
{
    enum class Access { Public, Player };

    std::string_view method;
    std::string_view path;  // one that ends in '/' also takes all paths below it
    Access           access;
    HttpResponse (*serve)(Call& call);
};
using Routes = std::vector<Route>;

HttpResponse Reply(const Json& body = Json::object());

void CountRequest(const Call& call);     // refuses an account that sends too many
void CountNewAccount(const Call& call);  // refuses an address that makes too many
// Before a commit that has stored more. Anybody can make accounts by the thousand, so each gets its room day by day, and new ones and
// guests get none when the database is full.
void CheckRoom(const Call& call);
