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
    int         code   = 0;  // why the server refused, where the game acts on it
    std::string problem;     // empty if, and only if, all went well
    std::string body;        // JSON

    bool GetIsDone() const { return problem.empty(); }

    // None, and a problem, for an answer that doesn't hold such a record.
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

// Requests to the game's server, as JSON, in the name of the player. Every request gets one answer, in a later frame: a server
// that is down, slow or somebody else's is an answer too.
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

    // For routines, which look every frame whether it has come.
    using Pending = std::shared_ptr<std::optional<BackendAnswer>>;
    Pending Ask(const std::string& path, std::optional<std::string> json = std::nullopt);

    // What the last request has shown. True until one has failed for want of a server.
    bool GetIsReachable() const { return m_IsReachable; }

protected:
    void OnCreate() override { m_Server = ServerAddress::Load(); }

private:
    void          Send(const std::string& path, std::optional<std::string> json, Handler onAnswer);
    BackendAnswer Judge(HttpAnswer answer);

    ServerAddress m_Server;
    bool          m_IsReachable = true;
};
