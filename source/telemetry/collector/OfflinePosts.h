#pragma once

#include "data/saves/SaveQueue.h"

#include <array>
#include <string>
#include <vector>

// A post that couldn't be sent, as it was, but without the key.
struct OfflinePost
{
    std::string uniqueKey;
    bool        isSession = false;  // the start of a session, not an event
    std::string formData;
};

// Keeps such posts in four small files until the next start of the game. They are written on another thread, so that no frame
// waits for the disk.
class OfflinePosts
{
public:
    OfflinePosts();  // reads the files

    std::vector<OfflinePost> GetAll() const;

    void Add(OfflinePost post);
    void Remove(const std::string& uniqueKey);
    void Clear();
    void WriteChanges();

private:
    struct File
    {
        std::vector<OfflinePost> posts;
        bool                     isChanged = false;
    };

    std::array<File, 4> m_Files;
    SaveQueue           m_Queue;
};
