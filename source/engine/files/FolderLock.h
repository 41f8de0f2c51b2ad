#pragma once

#include <filesystem>

// Keeps a data folder for one running game: two would save over each other's progress. The system ends the lock with the
// process, however that ends.
class FolderLock
{
public:
    // Makes the folder if it is missing, and clears away the unfinished files of a killed game. Throws, with a message for
    // the player, if another game holds it. An empty path locks nothing.
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&)            = delete;
    FolderLock& operator=(const FolderLock&) = delete;

private:
    int m_Descriptor = -1;
};
