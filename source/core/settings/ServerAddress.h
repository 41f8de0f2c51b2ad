#pragma once

#include <optional>
#include <string>
#include <string_view>

// The game's server: accounts, saves, online matches and downloads. The game never waits for it.
struct ServerAddress
{
    std::string address;    // https://HOST:8017; empty: play without a server
    std::string pinnedKey;  // the public key of a server that signs its own certificate

    bool        GetNeedsNetwork() const;                   // false without a server, and for one on this machine
    std::string GetPinnedKey(std::string_view url) const;  // for requests to this URL; empty if it belongs to another server

    // The address of the last `--server`, otherwise content/Settings/Server.json.
    static ServerAddress Load();

    // https://HOST:8017, or https://HOST:8017#KEY as a self-signed server logs it. Plain http is only allowed for this machine,
    // because passwords are sent. "off" means no server. None for any other text.
    static std::optional<ServerAddress> Parse(std::string_view text);

    // Uses it for all later starts, too. An empty text removes it.
    static void Remember(std::string_view text);
};
