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
    std::string              fakeResponse;  // used instead of a reply from the server

    // Fails at once, without sending, if the key, the attributes or the sign-in are invalid.
    void Execute(Callback onAnswer) const;
    // For a reply with ERR_LOGIN_SESSION_EXPIRED: signs the device in and tries once more.
    void Relogin(const Response& expired, Callback onAnswer) const;
};

// The user's own profile, or that of another player.
void FetchUserProfile(const std::string& otherPlayerId, bool shouldIncludeInventory, Callback onAnswer);

// Saves a small value of the player, as JSON, by its key: on the device, and unless `doNotSaveToServer` also on the backend.
void SaveData(const std::string& key, const std::string& json, bool doNotSaveToServer, Callback onAnswer);
void LoadData(const std::string& key, const Callback& onAnswer);  // the copy on the device
void LoadDataAsync(const std::string& key, Callback onAnswer);    // from the backend; saves the whole reply on the device
}
