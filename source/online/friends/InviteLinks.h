#pragma once

#include <optional>
#include <string>
#include <string_view>

// Links that players send each other. In a browser the server's page shows the code and opens the game, with the same link in
// the game's own scheme: "ardentia://invite/k3p7wd".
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

// Ignores the address in front. None if it isn't a link of this game.
std::optional<Link> Read(std::string_view text);

// The text that a friend receives.
std::string GetInvitation(const std::string& roomCode);
}
