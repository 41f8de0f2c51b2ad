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

// Writes documents in the background, because a disk may take longer than a frame. Always in the order of Add, so that after a
// crash no document is newer than one that was saved before it. A document that the disk refuses is kept, and tried again when
// another one has been written.
class SaveQueue
{
public:
    using Answer = std::function<void(bool isWritten)>;

    SaveQueue() = default;
    ~SaveQueue() { WaitUntilSaved(); }
    SaveQueue(const SaveQueue&)            = delete;
    SaveQueue& operator=(const SaveQueue&) = delete;

    // If a file is added again before it is written, only the new content may be written, and only the new `onWritten` called.
    // After a failure, `onWritten` is called again if writing succeeds later. Empty content deletes the file and its backup.
    void Add(std::filesystem::path file, Bytes content, Answer onWritten);

    // The newest content of this file that isn't on the disk yet; empty if the file is about to be deleted.
    std::optional<Bytes> FindWaiting(const std::filesystem::path& file);

    // Also tries again what the disk has refused.
    void WaitUntilSaved();

    // Call it when deleting this file, or this folder: refused documents there won't be written any more.
    void Forget(const std::filesystem::path& place);

    // Calls `onWritten` for everything that was written or refused since the last call.
    void TellWritten();

private:
    struct Entry
    {
        std::filesystem::path file;
        Bytes                 content;
        Answer                onWritten;
        bool                  wasRefused = false;
    };
    struct Result
    {
        Answer onWritten;
        bool   isWritten = false;
    };

    void StartWriting();
    void WriteAll();
    void TakeUpRefused();
    void Finish(Entry entry, bool isWritten);

    std::mutex              m_Mutex;
    std::condition_variable m_HasFinished;
    std::deque<Entry>       m_Entries;  // the first is being written
    std::vector<Entry>      m_Refused;  // never contains a file that is also in m_Entries
    std::vector<Result>     m_Results;
    bool                    m_IsWriting = false;
    std::thread             m_Writer;  // ends when nothing is left to write
};
