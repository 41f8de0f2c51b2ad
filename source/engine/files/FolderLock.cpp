/*
 * Holds an flock on a folder for the lifetime of the object, and clears the folder of unfinished
 * files once it has the lock. Where locking fails for other reasons than a second game, it only
 * warns.
 */
#include "engine/files/FolderLock.h"

#include "engine/Log.h"
#include "engine/files/Files.h"

#include <cstring>
#include <fcntl.h>
#include <fmt/format.h>
#include <stdexcept>
#include <sys/file.h>
#include <unistd.h>

FolderLock::FolderLock(const std::filesystem::path& folder)
{
    if (folder.empty())
        return;

    std::error_code ignored;  // if it fails, opening the file reports a better reason
    std::filesystem::create_directories(folder, ignored);
    // The folder itself is locked, without an extra file. A started program that inherited the
    // descriptor could keep the lock after the game ends, hence O_CLOEXEC.
    m_Descriptor = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    // Removing needs the lock, because another game could still be writing those files.
    if (m_Descriptor >= 0 && flock(m_Descriptor, LOCK_EX | LOCK_NB) == 0)
        RemoveUnfinishedFiles(folder);
    else if (errno != EWOULDBLOCK)  // any other error, because some network file systems have no locks
        Log::Warning(fmt::format("Can't lock {}: {}. Don't run two games on it.", folder.string(), std::strerror(errno)));
    else
    {
        // The destructor doesn't run when the constructor throws.
        close(m_Descriptor);
        throw std::runtime_error(fmt::format("The game is already running with the saved games in {}. Close it first: two "
                                             "copies would undo each other's progress.",
                                             folder.string()));
    }
}

FolderLock::~FolderLock()
{
    if (m_Descriptor >= 0)
        close(m_Descriptor);
}
