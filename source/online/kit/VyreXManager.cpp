#include "online/kit/VyreXManager.h"

#include "core/logging/FileUtils.h"
#include "core/logging/VyreLog.h"
#include "core/settings/ServerAddress.h"
#include "engine/Log.h"
#include "engine/WhileAlive.h"
#include "engine/Words.h"
#include "engine/files/Crypto.h"
#include "engine/files/Encoding.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "engine/time/Scheduler.h"
#include "online/kit/NetworkVerifier.h"
#include "telemetry/AnalyticsEvent.h"

#include <fmt/format.h>

REFLECT(VyreX::Status)
{
    FIELD(message);
    FIELD(code);
    FIELD(code_str);
    FIELD(extra_data);
}

namespace VyreX
{
namespace
{
constexpr const char *UserIdKey = "vyrex_user_id", *DeviceFile = "BackendDevice";
constexpr std::size_t SecretBytes        = 32;
constexpr int         FastRepliesForMore = 4;

// What follows may hold tokens.
std::string GetLoggedAddress(const std::string& url)
{
    return url.substr(0, url.find('?'));
}

struct Envelope
{
    std::optional<Status> status;
};

Response Judge(const HttpAnswer& answer)
{
    Response response{ .JsonData = std::string(AsText(answer.body)) };
    if (answer.outcome == HttpOutcome::TimeOut)
        return Response::MakeRefusal("Request TimeOut", ResponseCode::TIME_OUT);
    if (answer.outcome == HttpOutcome::Status)
        return Response::MakeRefusal(answer.error, ResponseCode::NO_INTERNET);
    if (!answer.error.empty())
        return Response::MakeRefusal(answer.error, answer.status);

    Envelope envelope;
    if (!ReadJson(response.JsonData, envelope).empty() || !envelope.status)
    {
        // Not the HTTP status: it is 200 here, which is also the code for success.
        Log::Warning("The server's reply has no status and counts as refused.");
        return Response::MakeRefusal("the reply has no status", ResponseCode::NO_REPLY);
    }
    response.status = *envelope.status;
    return response;
}
}
}

REFLECT(VyreX::Envelope)
{
    FIELD(status);
}
REFLECT(VyreX::VyreXManager)
{}

namespace VyreX
{
std::string UserData::GetUserId()
{
    return Preferences::Get().GetText(UserIdKey);
}

void UserData::SetUserId(const std::string& id)
{
    Preferences::Get().SetText(UserIdKey, id);
}

std::string UserData::GetDeviceSecret()
{
    const std::filesystem::path file   = FileUtils::GetPersistentPath() / DeviceFile;
    std::optional<std::string>  secret = ReadTextFile(file);
    if (!secret || secret->empty())
    {
        secret = ToHex(Crypto::RandomBytes(SecretBytes));
        if (!WriteFile(file, *secret, Readers::Owner))
            Log::Warning("The next start registers this device anew.");
    }
    return *secret;
}

void UserData::Reset()
{
    Preferences::Get().Delete(UserIdKey);
    authKey.clear();
    socialAccessToken.clear();
}

void VyreXManager::OnCreate()
{
    setting              = VyreXSetting::Load();
    m_ConcurrentApiCount = setting.ConcurrentApiCount;
    OverrideMaxConcurrentApiCount(0);
}

void VyreXManager::OverrideMaxConcurrentApiCount(int count)
{
    m_MaxApiCount = std::max(count < 1 ? setting.MaxConcurrentApiCount : count, 1);
}

void VyreXManager::Get(const std::string& path, Authorization authorization, Callback onAnswer, const HttpFields& custom)
{
    HttpFields headers{ { "secret-key", setting.GetSecretKey() } };
    if (authorization == Authorization::Token)
        headers.emplace_back("Authorization", user.authKey);
    headers.emplace_back("Content-Type", "application/json");
    AddRequest(HttpMethod::Get, path, {}, std::move(headers), custom, std::move(onAnswer));
}

void VyreXManager::Post(const std::string& path, std::string json, Authorization authorization, Callback onAnswer,
                        const HttpFields& custom)
{
    HttpFields headers{ { "secret-key", setting.GetSecretKey() },
                        { "Content-Type", "application/json" },
                        { "VALIDATE", "GOOGLE" } };
    if (authorization == Authorization::Token)
        headers.emplace_back("Authorization", user.authKey);
    AddRequest(HttpMethod::Post, path, std::move(json), std::move(headers), custom, std::move(onAnswer));
}

void VyreXManager::Put(const std::string& path, std::string json, Callback onAnswer, const HttpFields& custom)
{
    AddRequest(
        HttpMethod::Put, path, std::move(json),
        { { "secret-key", setting.GetSecretKey() }, { "Authorization", user.authKey }, { "Content-Type", "application/json" } },
        custom, std::move(onAnswer));
}

void VyreXManager::GetPublic(const std::string& url, Callback onAnswer)
{
    if (url.empty())
        return Answer(onAnswer, Response::MakeRefusal("Not Valid URL. Please check URL."));
    m_Queue.push_back({ .url = url, .onResponse = std::move(onAnswer) });
}

void VyreXManager::AddRequest(HttpMethod method, const std::string& path, std::string json, HttpFields headers,
                              const HttpFields& custom, Callback onAnswer)
{
    if (!setting.GetServiceUrl().starts_with("http"))
        return Answer(onAnswer, Response::MakeRefusal("There is no server. Start the game with --server."));
    for (const auto& [name, value] : custom)
        if (std::ranges::any_of(headers, [&](const auto& standard) { return GetIsSameWord(standard.first, name); }))
            return Answer(onAnswer, Response::MakeRefusal("The kit itself sets the header " + name));
    headers.insert(headers.end(), custom.begin(), custom.end());
    m_Queue.push_back({ method, setting.GetServiceUrl() + path, std::move(json), std::move(headers), std::move(onAnswer) });
}

void VyreXManager::OnFrame()
{
    const int most       = std::max(std::min(setting.MaxConcurrentApiCount, m_MaxApiCount), 1);
    m_ConcurrentApiCount = std::clamp(m_ConcurrentApiCount, std::min(setting.ConcurrentApiCount, most), most);
    while (m_Running < m_ConcurrentApiCount && !m_Queue.empty())
    {
        ++m_Running;
        CurrentRequest request = std::move(m_Queue.front());
        m_Queue.pop_front();
        if (request.attempt == 0 || setting.RetryDelay <= 0)
            Send(std::move(request));
        else
            Scheduler::Get().After(setting.RetryDelay, WhileAlive(*this, [this, request] { Send(request); }));
    }
}

void VyreXManager::Send(CurrentRequest request)
{
    VyreLog::Log("API EXEC " + GetLoggedAddress(request.url));
    const int   timeOut = setting.TimeOut * (request.attempt < 1 ? 1 : 2);
    HttpRequest http{ .address      = request.url,
                      .method       = request.method,
                      .headers      = request.headers,
                      .pinnedKey    = ServerAddress::Load().GetPinnedKey(request.url),
                      .totalSeconds = static_cast<float>(timeOut),
                      .stallSeconds = 0 };
    http.body.assign(AsBytes(request.body).begin(), AsBytes(request.body).end());
    const double sentAt = Clock::Get().GetRealSeconds();
    Http::Get().Send(std::move(http), WhileAlive(*this, [this, request, sentAt](const HttpAnswer& answer) {
                         Complete(request, answer, static_cast<float>(Clock::Get().GetRealSeconds() - sentAt));
                     }));
}

void VyreXManager::Complete(CurrentRequest request, const HttpAnswer& answer, float seconds)
{
    --m_Running;
    const Response response  = Judge(answer);
    const bool     isFast    = seconds < setting.ApiTimeThreshHold * static_cast<float>(setting.TimeOut);
    const bool     isSuccess = !response.HasError;
    if (isSuccess && isFast && ++m_FastReplies == FastRepliesForMore)
    {
        m_FastReplies = 0;
        ++m_ConcurrentApiCount;
    }
    if (!isSuccess && !isFast)
    {
        m_FastReplies = 0;
        --m_ConcurrentApiCount;
    }
    if (!isSuccess && request.attempt < setting.RetryCount)
    {
        ++request.attempt;
        return m_Queue.push_back(std::move(request));
    }
    const std::string outcome = fmt::format("{} @Time: {:.3f}", GetLoggedAddress(request.url), seconds);
    VyreLog::Log(response.GetIsSuccess() ? "API SUCCESS: " + outcome
                                         : fmt::format("API FAIL: {} @ Attempt: {}", outcome, request.attempt));
    Deliver(request, response, isSuccess);
}

void VyreXManager::Deliver(const CurrentRequest& request, const Response& response, bool isSuccess)
{
    if (!isSuccess)
        AnalyticsEvent::Instance().EventFailed(std::to_string(response.status.code), response.status.message, request.url);
    NetworkVerifier::NotifyOnResponse(response.status);
    Answer(request.onResponse, response);
    const std::string service = setting.GetServiceUrl();
    OnAPIExecutionStatus.Call({ .isSuccess = isSuccess,
                                .name   = request.url.starts_with(service) ? request.url.substr(service.size()) : request.url,
                                .url    = request.url,
                                .status = response.status });
}
}
