#pragma once

#include <filesystem>
#include <optional>
#include <string>

// Browsers start the game anew for each link. One that runs already with the same saves takes it over.
class LinkDoor
{
public:
    // False if no other game is there to take it.
    static bool Hand(const std::filesystem::path& dataFolder, const std::string& link);

    explicit LinkDoor(const std::filesystem::path& dataFolder);
    ~LinkDoor();
    LinkDoor(const LinkDoor&)            = delete;
    LinkDoor& operator=(const LinkDoor&) = delete;

    std::optional<std::string> Take();  // what has come since the last call

private:
    int m_Socket = -1;
};
