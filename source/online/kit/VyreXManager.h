#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"
#include "engine/net/Http.h"
#include "online/kit/Response.h"
#include "online/kit/VyreXSetting.h"

#include <deque>

namespace VyreX
{
// The signed-in user of the backend. The key is only kept in memory: every run signs in again.
struct UserData
{
    std::string authKey;
    std::string socialAccessToken;

    static std::string GetUserId();
    static void        SetUserId(const std::string& id);
    // A secret of this installation, drawn once. It allows signing in as the user that was made with it.
    static std::string GetDeviceSecret();

    bool IsAutherized() const { return !authKey.empty() && !GetUserId().empty(); }
    void Reset();
};

struct CurrentRequest
{
    HttpMethod  method = HttpMethod::Get;
    std::string url;
    std::string body;
    HttpFields  headers;
    Callback    onResponse;
    int         attempt = 0;
};

struct APIExecutionStatus
{
    bool        isSuccess = false;
    std::string name;  // the address within the service
    std::string url;
    Status      status;
};

// The client of the in-house backend: "v2/play/..." on the game's server. No screen of the game uses it. It queues the
// requests, sends more at a time while replies are fast, and repeats failed ones. Each gets exactly one reply.
class VyreXManager : public Manager<VyreXManager>
{
    REFLECTED(VyreXManager);

public:
    VyreXSetting setting;
    UserData     user;
    bool         isRedirected = false;  // by the master configuration

    // Called for each request when it has ended.
    Listeners<const APIExecutionStatus&> OnAPIExecutionStatus;

    // `path` is within the service. The headers depend on `authorization`, and a custom one must not repeat them.
    enum class Authorization { None, Token };
    void Get(const std::string& path, Authorization authorization, Callback onAnswer, const HttpFields& custom = {});
    void Post(const std::string& path, std::string json, Authorization authorization, Callback onAnswer,
              const HttpFields& custom = {});
    void Put(const std::string& path, std::string json, Callback onAnswer, const HttpFields& custom = {});
    void GetPublic(const std::string& url, Callback onAnswer);  // any address, without headers

    void OverrideMaxConcurrentApiCount(int count);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void AddRequest(HttpMethod method, const std::string& path, std::string json, HttpFields headers, const HttpFields& custom,
                    Callback onAnswer);
    void Send(CurrentRequest request);
    void Complete(CurrentRequest request, const HttpAnswer& answer, float seconds);
    void Deliver(const CurrentRequest& request, const Response& response, bool isSuccess);

    std::deque<CurrentRequest> m_Queue;
    int                        m_Running            = 0;
    int                        m_ConcurrentApiCount = 0;
    int                        m_MaxApiCount        = 0;
    int                        m_FastReplies        = 0;  // since the number of parallel requests last changed
};
}
