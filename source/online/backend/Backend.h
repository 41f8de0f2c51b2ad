#pragma once

#include "core/settings/ServerAddress.h"
#include "core/singletons/Manager.h"
#include "engine/reflection/Json.h"

#include <functional>
#include <memory>
#include <optional>
#include <string>

struct HttpAnswer;

struct BackendAnswer
{
    int         status = 0;  // of HTTP; 0 if no server answered
    int         code   = 0;  // the reason for a refusal, if the game reacts to it
    std::string problem;     // empty if the request has succeeded
    std::string body;        // JSON

    bool GetIsDone() const { return problem.empty(); }

    // None, with `problem` set, if the answer doesn't contain such a record.
    template <class T>
    std::optional<T> Read() const
    {
        std::optional<T> record(std::in_place);
        if (!GetIsDone() || !ReadRecord(DescribedType<T>(), &*record))
            record.reset();
        return record;
    }

private:
    bool ReadRecord(const Type& type, void* record) const;
};

// Sends requests to the game's server as JSON, with the player's token. Every request gets exactly one answer, in a later
// frame, also if the server is down, too slow or not the game's own.
class Backend : public Manager<Backend>
{
    REFLECTED(Backend);

public:
    using Handler = std::function<void(const BackendAnswer& answer)>;

    void Get(const std::string& path, Handler onAnswer) { Send(path, std::nullopt, std::move(onAnswer)); }
    void Post(const std::string& path, std::string json, Handler onAnswer) { Send(path, std::move(json), std::move(onAnswer)); }
    template <class T, std::enable_if_t<!std::is_convertible_v<T, std::string>, int> = 0>
    void Post(const std::string& path, const T& record, Handler onAnswer)
    {
        Send(path, WriteJson(record), std::move(onAnswer));
    }

    // For routines, which check in every frame whether the answer has arrived.
    using Pending = std::shared_ptr<std::optional<BackendAnswer>>;
    Pending Ask(const std::string& path, std::optional<std::string> json = std::nullopt);

    // What the last request has shown. True until one has failed for want of a server; false in a game that plays without one.
    bool GetIsReachable() const { return m_IsReachable && !m_Server.address.empty(); }

protected:
    void OnCreate() override { m_Server = ServerAddress::Load(); }

private:
    void          Send(const std::string& path, std::optional<std::string> json, Handler onAnswer);
    BackendAnswer Judge(HttpAnswer answer);

    ServerAddress m_Server;
    bool          m_IsReachable = true;
};
