#pragma once

#include "data/saves/SaveQueue.h"

#include <array>
#include <string>
#include <vector>

// A form that found no server, as it was sent but without the key.
struct OfflinePost
{
    std::string uniqueKey;
    bool        isSession = false;  // the start of one, otherwise an event
    std::string formData;
};

// Keeps such posts in four small files, for the next start of the game. Written beside the game, so that a disk costs no frame.
class OfflinePosts
{
public:
    OfflinePosts();  // reads them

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
