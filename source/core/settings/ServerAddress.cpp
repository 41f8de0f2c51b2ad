/*
 * Reads, checks and remembers the server's address. Load prefers a remembered text that Parse
 * accepts and otherwise takes the shipped file, whose address isn't parsed and so must have no
 * final slash.
 */
#include "core/settings/ServerAddress.h"

#include "engine/files/Preferences.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"

REFLECT(ServerAddress)
{
    FIELD(address);
    FIELD(pinnedKey);
}

namespace
{
constexpr const char*      RememberedKey = "ServerAddress";
constexpr std::string_view Secure = "https://", Plain = "http://";

bool GetIsThisMachine(std::string_view host)
{
    // Cuts off the port: "localhost:8017" becomes "localhost". An IPv6 address has colons of its
    // own, so "[::1]:8017" is cut after the bracket.
    const std::string_view name = host.substr(0, host.starts_with('[') ? host.find(']') + 1 : host.find(':'));
    return name == "localhost" || name == "[::1]" || name == "127.0.0.1";
}
}

bool ServerAddress::GetNeedsNetwork() const
{
    // Without "//", find returns npos and the sum wraps round to 1; std::min keeps that within an
    // empty address.
    const std::string_view host = std::string_view(address).substr(std::min(address.find("//") + 2, address.size()));
    return !host.empty() && !GetIsThisMachine(host);
}

std::string ServerAddress::GetPinnedKey(std::string_view url) const
{
    return !address.empty() && url.starts_with(address + '/') ? pinnedKey : std::string();
}

ServerAddress ServerAddress::Load()
{
    if (const auto remembered = Parse(Preferences::Get().GetText(RememberedKey)))
        return *remembered;
    ServerAddress shipped;
    ReadJsonResource("Settings/Server.json", shipped);
    return shipped;
}

std::optional<ServerAddress> ServerAddress::Parse(std::string_view text)
{
    // This is a value with an empty address, not nullopt, so a remembered "off" wins over the
    // shipped server in Load.
    if (text == "off")
        return ServerAddress();
    const std::size_t hash    = std::min(text.find('#'), text.size());
    std::string_view  address = text.substr(0, hash), key = text.substr(std::min(hash + 1, text.size()));
    while (address.ends_with('/'))
        address.remove_suffix(1);

    const bool             isSecure = address.starts_with(Secure);
    const std::string_view host     = address.substr(std::min((isSecure ? Secure : Plain).size(), address.size()));
    if (host.empty() || host.find_first_of("/@?\\ \t\r\n") != std::string_view::npos ||
        (!isSecure && !(address.starts_with(Plain) && GetIsThisMachine(host))))
        return std::nullopt;
    return ServerAddress{ std::string(address), std::string(key) };
}

void ServerAddress::Remember(std::string_view text)
{
    if (text.empty())
        Preferences::Get().Delete(RememberedKey);
    else
        Preferences::Get().SetText(RememberedKey, text);
}
