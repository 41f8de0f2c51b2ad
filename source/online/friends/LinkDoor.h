#pragma once

#include <filesystem>
#include <optional>
#include <string>

// Browsers start a new game for each link. If a game with the same saves is already running, it receives the link instead.
class LinkDoor
{
public:
    // False if no such game is running.
    static bool Hand(const std::filesystem::path& dataFolder, const std::string& link);

    explicit LinkDoor(const std::filesystem::path& dataFolder);
    ~LinkDoor();
    LinkDoor(const LinkDoor&)            = delete;
    LinkDoor& operator=(const LinkDoor&) = delete;

    std::optional<std::string> Take();  // the link that has arrived since the last call

private:
    int m_Socket = -1;
};
