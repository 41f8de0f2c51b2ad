#pragma once

#include "core/settings/ServerAddress.h"
#include "engine/net/Http.h"

#include <optional>
#include <string>
#include <string_view>

// The server that collects the events: content/Settings/Analytics.json. The keys only keep unrelated posts out of the
// statistics. They are part of every installation, so they aren't secret.
struct Collector
{
    std::string key;
    std::string sessionPath;
    std::string eventPath;
    std::string pixelPath;
    std::string pixelAccessKey;
    std::string pixelSecretKey;

    ServerAddress server;  // not in the file

    // None without a server, or if the player hasn't agreed.
    static std::optional<Collector> Find();

    HttpRequest MakePost(const std::string& path, std::string_view body, HttpFields headers) const;
};
