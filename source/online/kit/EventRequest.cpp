#include "online/kit/EventRequest.h"

#include "core/logging/VyreLog.h"
#include "engine/Words.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"
#include "online/kit/SignIn.h"
#include "online/kit/VyreXManager.h"

#include <nlohmann/json.hpp>

REFLECT_ENUM(VyreX::EventType, GET, POST, PUT)
REFLECT(VyreX::ServerEvent)
{
    FIELD(eventKey);
    FIELD(eventPath);
    FIELD(eventType);
}

namespace VyreX
{
namespace
{
const ServerEvent* FindEvent(const std::vector<ServerEvent>& events, const std::string& key)
{
    const auto found = std::ranges::find(events, key, &ServerEvent::eventKey);
    return found == events.end() ? nullptr : &*found;
}

// Empty, with `problem` set, if the attributes don't fit.
std::string FillPath(const std::string& path, const std::vector<std::string>& attributes, std::string& problem)
{
    std::string filled;
    for (std::size_t at = 0; at < path.size();)
    {
        if (path[at] != '{')
        {
            filled += path[at++];
            continue;
        }
        const std::size_t end   = std::min(path.find('}', at), path.size());
        const auto        index = ReadNumber<std::size_t>(std::string_view(path).substr(at + 1, end - at - 1));
        if (attributes.empty())
            problem = "Not valid attributes";
        else if (end == path.size() || !index || *index >= attributes.size())
            problem = "Please check attributes: " + path + " wants another number of them";
        if (!problem.empty())
            return {};
        filled += attributes[*index];
        at = end + 1;
    }
    return filled;
}

std::string MakeQuery(const HttpFields& parameters)
{
    std::string query;
    for (const auto& [key, value] : parameters)
        query += (query.empty() ? "?" : "&") + key + "=" + value;
    return query;
}
}

void EventRequest::Execute(Callback onAnswer) const
{
    if (!fakeResponse.empty())
        return Answer(onAnswer, { .HasError = true,
                                  .Error    = "Fake Success",
                                  .JsonData = fakeResponse,
                                  .status   = { .message = "Fake Success", .code = ResponseCode::SUCCESS } });

    std::vector<ServerEvent> events;
    ReadJsonResource("Settings/BackendEvents.json", events);
    const ServerEvent* event = FindEvent(events, eventKey);
    if (!event)
        return Answer(onAnswer, Response::MakeRefusal("No events defined. Please check eventkey value."));
    std::string       problem;
    const std::string path = FillPath(event->eventPath, eventsAttributes, problem);
    VyreXManager&     kit  = VyreXManager::Instance();
    if (problem.empty() && !kit.user.IsAutherized())
        problem = "Not Autherized User";
    if (problem.empty() && path.empty())
        problem = "Not Valid API. Please check EventKey.";
    if (!problem.empty())
        return Answer(onAnswer, Response::MakeRefusal(problem));

    const std::string address = path + MakeQuery(queryParams);
    switch (event->eventType)
    {
    case EventType::GET: kit.Get(address, VyreXManager::Authorization::Token, std::move(onAnswer), customHeaders); break;
    case EventType::POST:
        kit.Post(address, eventBody, VyreXManager::Authorization::Token, std::move(onAnswer), customHeaders);
        break;
    case EventType::PUT: kit.Put(address, eventBody, std::move(onAnswer), customHeaders); break;
    }
}

void EventRequest::Relogin(const Response& expired, Callback onAnswer) const
{
    AuthenticateDevice([request = *this, expired, onAnswer = std::move(onAnswer)](const Response& signedIn) {
        signedIn.HasError ? Answer(onAnswer, expired) : request.Execute(onAnswer);
    });
}

void FetchUserProfile(const std::string& otherPlayerId, bool shouldIncludeInventory, Callback onAnswer)
{
    EventRequest request{ .eventKey    = "GetProfile",
                          .queryParams = { { "with_inventory", shouldIncludeInventory ? "True" : "False" } } };
    if (!otherPlayerId.empty())
        request.customHeaders = { { "User-id", otherPlayerId } };
    request.Execute(std::move(onAnswer));
}

void SaveData(const std::string& key, const std::string& json, bool doNotSaveToServer, Callback onAnswer)
{
    const nlohmann::json value = nlohmann::json::parse(json, nullptr, false);
    if (key.empty())
        return Answer(onAnswer, Response::MakeRefusal("Please Check Key"));
    if (value.is_discarded() || value.is_null())
        return Answer(onAnswer, Response::MakeRefusal("Please Check value"));
    Preferences::Get().SetText(key, json);
    if (doNotSaveToServer)
        return Answer(onAnswer, Response::MakeSuccess());
    const std::string body = nlohmann::json{ { key, value } }.dump();
    VyreLog::Log(std::string(" SAVE DATA KEY ") + value.type_name());
    VyreLog::Log(" SAVE DATA " + json);
    VyreLog::Log(" SAVE DATA JSON" + body);
    EventRequest{ .eventKey = "SetUserStateMultiple", .queryParams = { { "version", "latest" } }, .eventBody = body }.Execute(
        [onAnswer = std::move(onAnswer)](const Response& response) {
            for (const std::string& part : { response.status.message, response.Error, response.JsonData })
                VyreLog::Log("Set Respose " + part);
            Answer(onAnswer, response);
        });
}

void LoadData(const std::string& key, const Callback& onAnswer)
{
    if (key.empty())
        return Answer(onAnswer, Response::MakeRefusal("Please Check Key"));
    std::string kept = Preferences::Get().GetText(key);
    Answer(onAnswer, kept.empty() ? Response::MakeRefusal("No Data found in cache for this key", ResponseCode::NO_DATA_FOUND)
                                  : Response::MakeSuccess(std::move(kept)));
}

void LoadDataAsync(const std::string& key, Callback onAnswer)
{
    if (key.empty())
        return Answer(onAnswer, Response::MakeRefusal("Please Check Key"));
    EventRequest{ .eventKey = "GetUserState", .eventsAttributes = { key } }.Execute(
        [key, onAnswer = std::move(onAnswer)](const Response& response) {
            if (response.GetIsSuccess())
                SaveData(key, nlohmann::json(response.JsonData).dump(), true, {});
            Answer(onAnswer, response);
        });
}
}
