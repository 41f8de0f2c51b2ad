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
// that after a crash nothing is there without what was saved before it. What the disk refuses is kept, and tried again once the
// disk takes something else.
class SaveQueue
{
public:
    using Answer = std::function<void(bool isWritten)>;

    SaveQueue() = default;
    ~SaveQueue() { WaitUntilSaved(); }
    SaveQueue(const SaveQueue&)            = delete;
    SaveQueue& operator=(const SaveQueue&) = delete;

    // Who saves the same file twice in a row may hear only of the second time. Who hears that it is not written hears once more if it
    // is written after all.
    void Add(std::filesystem::path file, Bytes content, Answer onWritten);

    // The newest content that is not on the disk yet.
    std::optional<Bytes> FindWaiting(const std::filesystem::path& file);

    // What was refused gets another try.
    void WaitUntilSaved();

    // The file, or all below the folder, is being deleted: nothing that was refused comes back there.
    void Forget(const std::filesystem::path& place);

    // Gives the answers for what has been written since the last call.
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
    std::vector<Entry>      m_Refused;  // none of a file that stands in m_Entries with a newer content
    std::vector<Result>     m_Results;
    bool                    m_IsWriting = false;
    std::thread             m_Writer;  // lives only as long as there is something to write
};
