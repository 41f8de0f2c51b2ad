#pragma once

#include <filesystem>

// Reserves a data folder for one running game, because two would overwrite each other's progress. The system removes the lock
// when the process ends, even after a crash.
class FolderLock
{
public:
    // Creates the folder if it is missing, and removes unfinished files of a killed game. Throws an exception with a message
    // for the player if another game uses it. An empty path locks nothing.
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&)            = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int m_Descriptor = -1;
};
