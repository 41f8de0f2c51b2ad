/*
 * Creates a uniquely named folder in the system's temporary directory and deletes it with its
 * contents on destruction. Copies are forbidden, as the first to go would delete the folder of the
 * other.
 */
#pragma once

#include <cstdlib>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>

// An empty folder of one test's own, gone with it.
class TemporaryFolder
{
public:
    TemporaryFolder()
    {
        // mkdtemp replaces the six X in place, so m_Path is taken from `name` afterwards.
        std::string name = std::filesystem::temp_directory_path() / "cricket-test-XXXXXX";
        if (!mkdtemp(name.data()))
            throw std::runtime_error("can't make a folder for the test: " + name);
        m_Path = name;
    }
    ~TemporaryFolder()
    {
        // With an error code, a failed removal doesn't throw out of the destructor.
        std::error_code ignored;
        std::filesystem::remove_all(m_Path, ignored);
    }
    TemporaryFolder(const TemporaryFolder&)            = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& GetPath() const { return m_Path; }
    std::filesystem::path        operator/(std::string_view name) const { return m_Path / name; }

private:
    std::filesystem::path m_Path;
};
