#pragma once

#include <optional>
#include <string>
#include <string_view>

// The one server of this game: accounts, saves, online matches and downloads. The game never waits for it.
struct ServerAddress
{
    std::string address;    // https://HOST:8017; none for a game that stays by itself
    std::string pinnedKey;  // of a server that made its own certificate

    bool        GetNeedsNetwork() const;                   // false for one on this machine, and for none
    std::string GetPinnedKey(std::string_view url) const;  // for a request; none if the address is another server's

    // What the last `--server` said, else content/Settings/Server.json.
    static ServerAddress Load();

    // https://HOST:8017, or https://HOST:8017#KEY as such a server logs it. Passwords go there, so plain http only reaches this
    // machine. "off" is no server. None for anything else.
    static std::optional<ServerAddress> Parse(std::string_view text);

    // For all later starts. An empty text forgets it.
    static void Remember(std::string_view text);
};
