/*
 * Creates a folder with a unique name in the system's temporary folder and deletes it with its
 * content at the end.
 */
#include "engine/files/TemporaryFolder.h"

#include <cstdlib>
#include <stdexcept>
#include <string>

TemporaryFolder::TemporaryFolder()
{
    std::string name = std::filesystem::temp_directory_path() / "ardentia-XXXXXX";
    // mkdtemp replaces the X characters in place, so afterwards the name is the real path.
    if (!mkdtemp(name.data()))
        throw std::runtime_error("Can't make the folder " + name + ", which this run needs for its files.");
    m_Path = name;
}

TemporaryFolder::~TemporaryFolder()
{
    std::error_code ignored;
    std::filesystem::remove_all(m_Path, ignored);
}
