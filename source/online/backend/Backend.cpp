#include "online/backend/Backend.h"

#include "engine/Log.h"
#include "engine/WhileAlive.h"
#include "engine/net/Http.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/MainThread.h"
#include "user/profile/Accounts.h"

namespace
{
constexpr float         LongestSeconds = 15, LongestStallSeconds = 8;
constexpr float         LongestTransferSeconds = 55;  // of saves and highlights on a slow line; the server waits for a minute
constexpr std::uint64_t LargestReply = 8u << 20, LargestSave = 48u << 20;  // a whole save is sent as Base64
constexpr std::size_t   LongestRefusal = 64 * 1024;

// The server's answer when it refuses a request.
struct Refused
{
    std::string error;
    int         code = 0;
};
}

REFLECT(Refused)
{
    FIELD(error);
    FIELD(code);
}
REFLECT(Backend)
{}

bool BackendAnswer::ReadRecord(const Type& type, void* record) const
{
    const TextProblems problems = ReadJson(body, type, record);
    if (!problems.empty())
        Log::Warning("The server's answer can't be used: " + ToText(problems, type.GetName()) + ". It counts as missing.");
    return problems.empty();
}

Backend::Pending Backend::Ask(const std::string& path, std::optional<std::string> json)
{
    const auto pending = std::make_shared<std::optional<BackendAnswer>>();
    Send(path, std::move(json), [pending](const BackendAnswer& answer) { *pending = answer; });
    return pending;
}

void Backend::Send(const std::string& path, std::optional<std::string> json, Handler onAnswer)
{
    if (m_Server.address.empty())
        return MainThread::Post(WhileAlive(*this, [onAnswer = std::move(onAnswer)] {
            if (onAnswer)
                onAnswer({ .problem = "this game plays without a server" });
        }));

    const bool  isTransfer = path.starts_with("/saves/") || path.starts_with("/highlights/");
    HttpRequest request{ .address       = m_Server.address + path,
                         .method        = json ? HttpMethod::Post : HttpMethod::Get,
                         .pinnedKey     = m_Server.pinnedKey,
                         .totalSeconds  = isTransfer ? LongestTransferSeconds : LongestSeconds,
                         .stallSeconds  = LongestStallSeconds,
                         .largestAnswer = path.starts_with("/saves/") ? LargestSave : LargestReply };
    if (const Account* user = Accounts::Instance().GetUser(); user && !user->token.empty())
        request.headers.emplace_back("Authorization", "Bearer " + user->token);
    if (json)
    {
        request.headers.emplace_back("Content-Type", "application/json");
        request.body.assign(AsBytes(*json).begin(), AsBytes(*json).end());
    }
    Http::Get().Send(std::move(request),
                     [handler = WhileAlive(*this, [this, onAnswer = std::move(onAnswer)](HttpAnswer answer) {
                          const BackendAnswer judged = Judge(std::move(answer));
                          if (onAnswer)
                              onAnswer(judged);
                      })](HttpAnswer answer) { handler(std::move(answer)); });
}

BackendAnswer Backend::Judge(HttpAnswer answer)
{
    BackendAnswer judged{ .status = answer.status, .problem = answer.error, .body = std::string(AsText(answer.body)) };
    // A hotel's sign-in page and a proxy answer for any address, but not with JSON. Their status says nothing about the account.
    const bool    isOurs = judged.body.starts_with('{');
    if (!isOurs)
        judged.status = 0;
    if (!isOurs && judged.GetIsDone())
        judged.problem = "something else than the game's server answers";
    m_IsReachable = judged.status != 0;

    Refused refused;
    if (!judged.GetIsDone() && isOurs && judged.body.size() <= LongestRefusal && ReadJson(judged.body, refused).empty() &&
        !refused.error.empty())
    {
        judged.problem = refused.error;
        judged.code    = refused.code;
    }
    return judged;
}
