#pragma once

#include "engine/net/Http.h"
#include "online/kit/Response.h"

#include <string>
#include <vector>

namespace VyreX
{
enum class EventType { GET = 0, POST = 1, PUT = 2 };

// A row of content/Settings/BackendEvents.json.
struct ServerEvent
{
    std::string eventKey;
    std::string eventPath;  // may hold {0}, {1} ...
    EventType   eventType = EventType::GET;
};

// Calls an operation of the backend by its key.
struct EventRequest
{
    std::string              eventKey;
    std::vector<std::string> eventsAttributes;  // for {0}, {1} ... of the path
    HttpFields               queryParams;
    std::string              eventBody = "{}";
    HttpFields               customHeaders;
    std::string              fakeResponse;  // answers in place of the server

    // Refused at once, and never sent, if the key, the attributes or the sign-in are not in order.
    void Execute(Callback onAnswer) const;
    // Signs the device in and tries once more: for a reply with ERR_LOGIN_SESSION_EXPIRED.
    void Relogin(const Response& expired, Callback onAnswer) const;
};

// The user's own profile, or another player's.
void FetchUserProfile(const std::string& otherPlayerId, bool shouldIncludeInventory, Callback onAnswer);

// Small values of the player by key: kept on the device, and on the backend unless they are to stay local. The value is JSON.
void SaveData(const std::string& key, const std::string& json, bool doNotSaveToServer, Callback onAnswer);
void LoadData(const std::string& key, const Callback& onAnswer);  // as last kept on the device
void LoadDataAsync(const std::string& key, Callback onAnswer);    // from the backend, and keeps the whole reply
}
