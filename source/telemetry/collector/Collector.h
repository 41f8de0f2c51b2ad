#pragma once

#include "core/settings/ServerAddress.h"
#include "engine/net/Http.h"

#include <optional>
#include <string>
#include <string_view>

// Where the game's own server collects events: content/Settings/Analytics.json. The keys keep stray posts out of the figures. They ship
// with the game, and protect nothing.
struct Collector
{
    std::string key;
    std::string sessionPath;
    std::string eventPath;
    std::string pixelPath;
    std::string pixelAccessKey;
    std::string pixelSecretKey;

    ServerAddress server;  // not from the file

    // None without a server, or until the player has agreed.
    static std::optional<Collector> Find();

    HttpRequest MakePost(const std::string& path, std::string_view body, HttpFields headers) const;
};
