#pragma once

#include "engine/Service.h"
#include "engine/files/Bytes.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

enum class HttpMethod { Get, Post, Put };

using HttpFields = std::vector<std::pair<std::string, std::string>>;  // names and values, in order

struct HttpRequest
{
    std::string address;  // http, https, or file for a file of this machine
    HttpMethod  method = HttpMethod::Get;
    HttpFields  headers;
    Bytes       body;
    std::string pinnedKey;  // SHA-256 of the server's public key, as Base64: then no other certificate is asked for

    float         totalSeconds  = 0;         // 0: as long as something still comes
    float         stallSeconds  = 30;        // without a byte in either direction
    std::uint64_t largestAnswer = 1u << 20;  // bytes, all of them in memory
};

// A form as the body of a POST, with its header.
HttpRequest MakeFormPost(std::string address, const HttpFields& fields);

enum class HttpOutcome {
    Done,
    Status,  // the server answered with an error: see the status
    Network,
    TimeOut,
    Aborted,
};

struct HttpAnswer
{
    HttpOutcome outcome = HttpOutcome::Done;
    int         status  = 0;  // 404; 0 if no server answered
    std::string error;        // empty if, and only if, all went well
    HttpFields  headers;
    Bytes       body;  // also of an error page

    // Small or capital letters don't matter. None if the server sent no such header.
    std::optional<std::string_view> FindHeader(std::string_view name) const;
};

enum class HttpId : std::uint64_t { None = 0 };

// Talks to servers, many at once, beside everything else. Each request gets exactly one answer: on the main thread, at
// every time scale, in a later frame, also when it was aborted. Only the end of the engine swallows answers.
class Http : public Service<Http>
{
public:
    using AnswerHandler = std::function<void(HttpAnswer answer)>;

    Http();
    ~Http();

    HttpId Send(HttpRequest request, AnswerHandler onAnswer);

    // Its answer, in the next frame, is "aborted", even if it had just been done.
    void Abort(HttpId request);

    // From 0 to 1; of an upload first, then of the answer. Below 1 until the answer is given, then 1.
    float GetProgress(HttpId request) const;
    bool  GetIsRunning(HttpId request) const;

    void GiveAnswers();     // for the engine's loop
    void WaitForAnswers();  // for whoever can't wait for the next frame, because the game is ending; a moment at a time

private:
    class Worker;
    struct Running;

    std::vector<std::shared_ptr<Running>> m_Running;
    HttpId                                m_LastId = HttpId::None;
    std::unique_ptr<Worker>               m_Worker;  // from the first request on
};
