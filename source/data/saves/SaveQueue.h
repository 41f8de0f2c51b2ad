#pragma once

#include "engine/files/Bytes.h"

#include <condition_variable>
#include <deque>
#include <filesystem>
#include <functional>
#include <mutex>
#include <optional>
#include <thread>
#include <vector>

// Writes documents while the game goes on: a disk may take longer than a frame. Strictly in the order in which they came, so
// that after a crash nothing is there without what was saved before it.
class SaveQueue
{
public:
    using Answer = std::function<void(bool isWritten)>;

    SaveQueue() = default;
    ~SaveQueue() { WaitUntilSaved(); }
    SaveQueue(const SaveQueue&)            = delete;
    SaveQueue& operator=(const SaveQueue&) = delete;

    // Who saves the same file twice in a row may hear only of the second time.
    void Add(std::filesystem::path file, Bytes content, Answer onWritten);

    // The newest content that is not on the disk yet.
    std::optional<Bytes> FindWaiting(const std::filesystem::path& file);

    void WaitUntilSaved();

    // Gives the answers for what has been written since the last call.
    void TellWritten();

private:
    struct Entry
    {
        std::filesystem::path file;
        Bytes                 content;
        Answer                onWritten;
        bool                  isWritten = false;
    };

    void WriteAll();

    std::mutex              m_Mutex;
    std::condition_variable m_HasFinished;
    std::deque<Entry>       m_Entries;  // the first is being written
    std::vector<Entry>      m_Finished;
    bool                    m_IsWriting = false;
    std::thread             m_Writer;  // lives only as long as there is something to write
};
