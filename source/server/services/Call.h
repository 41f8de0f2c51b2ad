#pragma once

#include "server/leagues/TrophyBoard.h"
#include "server/net/Trouble.h"
#include "server/services/Config.h"
#include "server/services/RateLimit.h"
#include "server/store/Database.h"

#include <atomic>
#include <set>

struct HttpRequest
{
    std::string method, path, token, body;
    std::string address;                  // the caller's; only for limits, never stored or logged
    std::string user, device, otherUser;  // headers of the in-house backend's client
    std::string accessKey, secretKey;     // headers of the event pixel
};

struct HttpResponse
{
    int                   status = 200;
    std::string           body;
    std::string           contentType = "application/json";
    std::filesystem::path file;  // sent from the disk instead of a body, so that slow readers use no memory
};

// Thrown by a route that refuses a request. It must not have changed anything.
struct Refusal
{
    int         status;
    std::string reason;
    int         code = 0;  // for refusals to which the game reacts
};

// Data that several requests share. Every part of it is thread-safe.
struct ApiState
{
    std::filesystem::path publicFolder, analyticsFolder;

    RateLimit  requests{ 1 }, newAccounts{ 3600 }, passwords{ 60 }, reports{ SecondsOfDay }, friendRequests{ SecondsOfDay };
    RateLimit  restores{ SecondsOfDay }, readBytes{ 60 };
    std::mutex analyticsMutex;
    Trouble    analyticsTrouble{ "Events are stored again." };

    std::atomic<std::int64_t> leaseRenewed  = 0;  // when this node last wrote to the database
    std::atomic<std::int64_t> databaseBytes = 0;
    std::atomic<bool>         hasRoom       = true;  // on the database's disk
    std::set<std::string>     visitors;              // accounts whose visit isn't stored yet
    std::mutex                visitorsMutex;

    std::array<std::pair<std::mutex, TrophyBoard>, 4> trophyBoards;  // by the game's number
};

// A request as its route sees it. The functions that read fields refuse missing, wrong and too large values.
struct Call
{
    const HttpRequest& request;
    Database&          database;
    const Config&      config;
    ApiState&          state;
    std::int64_t       now;
    std::string        account;  // the owner of the token; ids in the body don't identify the caller

    // Parses the body when first called. Refuses a body that isn't an object; a missing one counts as empty.
    const Json&  GetBody() const;
    std::string  Text(const char* field, std::size_t mostBytes) const { return ReadText(GetBody(), field, mostBytes); }
    std::int64_t Number(const char* field, std::int64_t least, std::int64_t most) const
    {
        return ReadNumber(GetBody(), field, least, most);
    }
    const Json& List(const char* field, std::size_t mostEntries) const;

    // Other requests of this account wait until the transaction ends.
    void LockAccount() const;

    static std::string  ReadText(const Json& object, const char* field, std::size_t mostBytes);
    static std::int64_t ReadNumber(const Json& object, const char* field, std::int64_t least, std::int64_t most);

    mutable std::optional<Json> parsedBody;
};

// True for valid UTF-8 without control characters.
bool                GetIsPlainText(std::string_view text);
// True if there are only letters, digits, '_', '-' and '`'.
bool                GetIsPlainWord(std::string_view text);
// None if the text isn't JSON, is nested too deeply or has too many values.
std::optional<Json> ParseJson(std::string_view text);

struct Route
{
    enum class Access { Public, Player };

    std::string_view method;
    std::string_view path;  // a path that ends in '/' also accepts all paths below it
    Access           access;
    HttpResponse (*serve)(Call& call);
};
using Routes = std::vector<Route>;

HttpResponse Reply(const Json& body = Json::object());
// For what can be megabytes, as JSON: a short request brings all of it, and somebody who hangs up before doesn't even need a fast line.
// Refuses accounts for which too much was read lately.
HttpResponse ReplyWithMuch(const Call& call, const std::function<std::string()>& read);

void CountRequest(const Call& call);     // refuses accounts with too many requests
void CountNewAccount(const Call& call);  // refuses addresses that create too many accounts
// Call it before the account stores so many bytes more than now. Its space grows with the days on which it has played, and when
// the database is full, new accounts and guests get none: anybody could create thousands of accounts. The oldest highlights that the
// account has shared give way.
void MakeRoom(const Call& call, std::int64_t added);
