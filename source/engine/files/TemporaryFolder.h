#pragma once

#include <filesystem>
#include <string_view>

// An empty folder that nobody else has, gone with this object: for runs that keep nothing.
class TemporaryFolder
{
public:
    TemporaryFolder();  // throws, with a message for the player, if none can be made
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&)            = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& GetPath() const { return m_Path; }
    std::filesystem::path        operator/(std::string_view name) const { return m_Path / name; }

private:
    std::filesystem::path m_Path;
};
