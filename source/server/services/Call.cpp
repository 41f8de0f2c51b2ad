#include "server/services/Call.h"

#include <algorithm>

namespace
{
const Json& GetField(const Json& object, const char* field, bool (Json::*isRightType)() const noexcept)
{
    const auto found = object.find(field);
    if (found == object.end() || !((*found).*isRightType)())
        throw Refusal{ 400, std::string(field) + " is missing or of the wrong type" };
    return *found;
}

// Counts values in the text before parsing, because each takes far more memory than its characters.
bool GetIsModest(std::string_view text)
{
    constexpr int Deepest = 16, MostValues = 50'000;

    int  depth = 0, values = 0;
    bool isInQuotes = false;
    for (std::size_t i = 0; i < text.size() && depth <= Deepest && values <= MostValues; ++i)
        switch (text[i])
        {
        case '"': isInQuotes = !isInQuotes; break;
        case '\\': i += isInQuotes ? 1 : 0; break;
        case ',': values += isInQuotes ? 0 : 1; break;
        case '[':
        case '{':
            depth += isInQuotes ? 0 : 1;
            values += isInQuotes ? 0 : 1;
            break;
        case ']':
        case '}': depth -= isInQuotes ? 0 : 1; break;
        default: break;
        }
    return depth <= Deepest && values <= MostValues;
}

// Unless they are too small to make so much room.
bool DropOldestHighlights(const Call& call, std::int64_t bytes)
{
    if (call.database.QueryNumber("SELECT SUM(LENGTH(match)) FROM highlights WHERE account = $1", { call.account }) < bytes)
        return false;
    call.database.Change("DELETE FROM highlights WHERE code IN (SELECT code FROM"
                         " (SELECT code, SUM(LENGTH(match)) OVER (ORDER BY shared, code DESC) - LENGTH(match) AS older"
                         " FROM highlights WHERE account = $1) AS shares WHERE older < $2)",
                         { call.account, bytes });
    return true;
}
}

const Json& Call::GetBody() const
{
    if (!parsedBody)
        parsedBody = request.body.empty() ? Json::object() : ParseJson(request.body).value_or(Json());
    if (!parsedBody->is_object())
        throw Refusal{ 400, "the body must be a JSON object" };
    return *parsedBody;
}

const Json& Call::List(const char* field, std::size_t mostEntries) const
{
    const Json& list = GetField(GetBody(), field, &Json::is_array);
    if (list.size() > mostEntries)
        throw Refusal{ 400, std::string(field) + " has more than " + std::to_string(mostEntries) + " entries" };
    return list;
}

void Call::LockAccount() const
{
    if (database.Change("UPDATE accounts SET revision = revision WHERE id = $1", { account }) == 0)
        throw Refusal{ 401, "the account is gone" };
}

std::string Call::ReadText(const Json& object, const char* field, std::size_t mostBytes)
{
    std::string text = GetField(object, field, &Json::is_string);
    if (text.size() > mostBytes || !GetIsPlainText(text))
        throw Refusal{ 400, std::string(field) + " must be plain text of at most " + std::to_string(mostBytes) + " bytes" };
    return text;
}

std::int64_t Call::ReadNumber(const Json& object, const char* field, std::int64_t least, std::int64_t most)
{
    const std::int64_t number = GetField(object, field, &Json::is_number_integer);
    if (number < least || number > most)
        throw Refusal{ 400, std::string(field) + " is out of range" };
    return number;
}

bool GetIsPlainText(std::string_view text)
{
    if (std::ranges::any_of(text, [](unsigned char byte) { return byte < ' ' || byte == 0x7F; }))
        return false;
    if (std::ranges::all_of(text, [](unsigned char byte) { return byte < 0x80; }))
        return true;
    // These two ways to write JSON only differ for invalid UTF-8.
    const Json json(text);
    return json.dump(-1, ' ', false, Json::error_handler_t::ignore) ==
           json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

bool GetIsPlainWord(std::string_view text)
{
    return !text.empty() && std::ranges::all_of(text, [](unsigned char byte) {
        return std::isalnum(byte) || byte == '_' || byte == '-' || byte == '`';
    });
}

std::optional<Json> ParseJson(std::string_view text)
{
    constexpr bool Throws = true;
    if (!GetIsModest(text))
        return std::nullopt;
    // Without a callback, because with one the parser's time grows with the square of the number of objects.
    Json json = Json::parse(text, nullptr, !Throws);
    return json.is_discarded() ? std::nullopt : std::optional(std::move(json));
}

void CountRequest(const Call& call)
{
    if (!call.state.requests.Take(call.account, call.config.limits.requestsPerSecond, call.now))
        throw Refusal{ 429, "too many requests" };
    const std::lock_guard lock(call.state.visitorsMutex);
    call.state.visitors.insert(call.account);
}

HttpResponse ReplyWithMuch(const Call& call, const std::function<std::string()>& read)
{
    constexpr std::int64_t SavesPerMinute = 8;
    if (!call.state.readBytes.Take(call.account, SavesPerMinute * call.config.limits.saveBytes, call.now))
        throw Refusal{ 429, "too much was read in this minute" };
    HttpResponse response{ .body = read() };
    call.state.readBytes.Add(call.account, std::ssize(response.body));
    return response;
}

void MakeRoom(const Call& call, std::int64_t added)
{
    if (added <= 0)
        return;
    const Config::Limits& limits = call.config.limits;
    if (call.state.databaseBytes > 2 * limits.databaseBytes)
        throw Refusal{ 507, "the server has no room now" };
    const std::int64_t days =  // days on which the account has played; 0 without a login
        call.database.QueryNumber("SELECT days FROM accounts JOIN logins ON account = id WHERE id = $1", { call.account });
    const std::int64_t most = limits.guestBytes * (1 + days);
    if (most >= limits.saveBytes)
        return;
    std::int64_t stored = added;
    for (const char* sum : { "SELECT SUM(LENGTH(bytes)) FROM documents WHERE account = $1",
                             "SELECT LENGTH(bytes) FROM archives WHERE account = $1",
                             "SELECT SUM(LENGTH(match)) FROM highlights WHERE account = $1",
                             "SELECT SUM(LENGTH(json)) FROM state WHERE account = $1" })
        stored += call.database.QueryNumber(sum, { call.account });
    if (stored > most && !DropOldestHighlights(call, stored - most))
        throw Refusal{ 413, "a new account or a guest can't store so much" };
    if (call.state.databaseBytes > limits.databaseBytes)
        throw Refusal{ 507, "the server has no room for new accounts and guests now" };
}

HttpResponse Reply(const Json& body)
{
    return { .body = body.dump(-1, ' ', false, Json::error_handler_t::replace) };
}
