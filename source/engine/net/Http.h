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
    std::string address;  // http, https, or file for a file on this machine
    HttpMethod  method = HttpMethod::Get;
    HttpFields  headers;
    Bytes       body;
    std::string pinnedKey;  // SHA-256 of the server's public key, as Base64; then no other certificate is accepted

    float         totalSeconds  = 0;         // 0: no limit while data arrives
    float         stallSeconds  = 30;        // the longest time without data in either direction
    std::uint64_t largestAnswer = 1u << 20;  // bytes, all of them in memory
};

// A POST request with a form.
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
    std::string error;        // empty if the request was successful
    Bytes       body;         // also for errors
};

enum class HttpId : std::uint64_t { None = 0 };

// Sends requests to servers in the background, many at the same time. Each gets exactly one answer: on the main thread in a
// later frame, at every time scale, even if it was aborted. Only the end of the engine drops answers.
class Http : public Service<Http>
{
public:
    using AnswerHandler = std::function<void(HttpAnswer answer)>;

    Http();
    ~Http();

    HttpId Send(HttpRequest request, AnswerHandler onAnswer);

    // In the next frame, the answer is "aborted", even if the request had just been completed.
    void Abort(HttpId request);

    // From 0 to 1: first the upload, then the answer. It only reaches 1 with the call of the handler.
    float GetProgress(HttpId request) const;
    bool  GetIsRunning(HttpId request) const;

    void GiveAnswers();     // for the engine's loop
    void WaitForAnswers();  // waits a short time; for code that can't wait for the next frame, because the game is ending

private:
    class Worker;
    struct Running;

    std::vector<std::shared_ptr<Running>> m_Running;
    HttpId                                m_LastId = HttpId::None;
    std::unique_ptr<Worker>               m_Worker;  // created with the first request
};
