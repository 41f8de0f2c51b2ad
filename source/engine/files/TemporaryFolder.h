#pragma once

#include <filesystem>
#include <string_view>

// A new empty folder that is deleted with this object, for runs that keep no data.
class TemporaryFolder
{
public:
    TemporaryFolder();  // throws an exception with a message for the player if it can't be created
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&)            = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& GetPath() const { return m_Path; }
    std::filesystem::path        operator/(std::string_view name) const { return m_Path / name; }

private:
    std::filesystem::path m_Path;
};
