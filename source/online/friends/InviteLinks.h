#pragma once

#include <optional>
#include <string>
#include <string_view>

// Links that players send each other. Any browser opens one: the server's page shows the code and leads into the game, which takes
// the same link with its own scheme, "ardentia://invite/k3p7wd".
namespace InviteLinks
{
struct Link
{
    enum class Kind { Match, Highlights };

    Kind        kind = Kind::Match;
    std::string code;  // of a room, or of uploaded highlights
};

std::string GetInviteLink(const std::string& roomCode);
std::string GetHighlightsLink(const std::string& file);

// Whatever the address before it says is never asked. None for anything that no link of ours carries.
std::optional<Link> Read(std::string_view text);

// What a friend gets to read.
std::string GetInvitation(const std::string& roomCode);
}
