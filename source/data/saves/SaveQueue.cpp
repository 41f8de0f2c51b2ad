#include "data/saves/SaveQueue.h"

#include "data/saves/DocumentFile.h"

namespace
{
bool WriteOrDelete(const std::filesystem::path& file, const Bytes& content)
{
    if (!content.empty())
        return DocumentFile::Write(file, content);
    DocumentFile::Delete(file);
    return true;
}
}

void SaveQueue::Add(std::filesystem::path file, Bytes content, Answer onWritten)
{
    const std::lock_guard lock(m_Mutex);
    std::erase_if(m_Refused, [&file](const Entry& entry) { return entry.file == file; });
    if (m_Entries.size() > 1 && m_Entries.back().file == file)
        m_Entries.pop_back();
    m_Entries.push_back({ std::move(file), std::move(content), std::move(onWritten) });
    StartWriting();
}

void SaveQueue::StartWriting()
{
    if (m_IsWriting || m_Entries.empty())
        return;
    if (m_Writer.joinable())
        m_Writer.join();
    m_IsWriting = true;
    m_Writer    = std::thread(&SaveQueue::WriteAll, this);
}

void SaveQueue::WriteAll()
{
    std::unique_lock lock(m_Mutex);
    while (!m_Entries.empty())
    {
        // Valid without the lock: other threads only add entries behind it, and a deque doesn't move its elements.
        const Entry& entry = m_Entries.front();
        lock.unlock();
        const bool isWritten = WriteOrDelete(entry.file, entry.content);
        lock.lock();
        Entry done = std::move(m_Entries.front());
        m_Entries.pop_front();
        Finish(std::move(done), isWritten);
    }
    m_IsWriting = false;
    m_HasFinished.notify_all();
}

void SaveQueue::Finish(Entry entry, bool isWritten)
{
    if (isWritten || !entry.wasRefused)
        m_Results.push_back({ entry.onWritten, isWritten });
    if (isWritten)
        return TakeUpRefused();
    entry.wasRefused = true;
    if (std::ranges::find(m_Entries, entry.file, &Entry::file) == m_Entries.end())
        m_Refused.push_back(std::move(entry));
}

void SaveQueue::TakeUpRefused()
{
    std::ranges::move(m_Refused, std::back_inserter(m_Entries));
    m_Refused.clear();
}

std::optional<Bytes> SaveQueue::FindWaiting(const std::filesystem::path& file)
{
    const std::lock_guard lock(m_Mutex);
    const auto            waiting = std::ranges::find(std::views::reverse(m_Entries), file, &Entry::file);
    if (waiting != m_Entries.rend())
        return waiting->content;
    const auto refused = std::ranges::find(m_Refused, file, &Entry::file);
    return refused != m_Refused.end() ? std::optional(refused->content) : std::nullopt;
}

void SaveQueue::WaitUntilSaved()
{
    std::unique_lock lock(m_Mutex);
    TakeUpRefused();
    StartWriting();
    m_HasFinished.wait(lock, [this] { return !m_IsWriting; });
    if (m_Writer.joinable())
        m_Writer.join();
}

void SaveQueue::Forget(const std::filesystem::path& place)
{
    const std::lock_guard lock(m_Mutex);
    std::erase_if(m_Refused,
                  [&place](const Entry& entry) { return std::ranges::mismatch(place, entry.file).in1 == place.end(); });
}

void SaveQueue::TellWritten()
{
    std::vector<Result> results;
    {
        const std::lock_guard lock(m_Mutex);
        results.swap(m_Results);
    }
    for (const Result& result : results)
        result.onWritten(result.isWritten);
}
