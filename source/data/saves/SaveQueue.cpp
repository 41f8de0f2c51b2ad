#include "data/saves/SaveQueue.h"

#include "data/saves/DocumentFile.h"

void SaveQueue::Add(std::filesystem::path file, Bytes content, Answer onWritten)
{
    const std::lock_guard lock(m_Mutex);
    if (m_Entries.size() > 1 && m_Entries.back().file == file)
        m_Entries.pop_back();
    m_Entries.push_back({ std::move(file), std::move(content), std::move(onWritten) });
    if (m_IsWriting)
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
        // Others only add behind it, and a deque leaves its elements where they are.
        Entry& entry = m_Entries.front();
        lock.unlock();
        const bool isWritten = DocumentFile::Write(entry.file, entry.content);
        lock.lock();
        entry.isWritten = isWritten;
        entry.content.clear();
        m_Finished.push_back(std::move(entry));
        m_Entries.pop_front();
    }
    m_IsWriting = false;
    m_HasFinished.notify_all();
}

std::optional<Bytes> SaveQueue::FindWaiting(const std::filesystem::path& file)
{
    const std::lock_guard lock(m_Mutex);
    const auto            waiting =
        std::find_if(m_Entries.rbegin(), m_Entries.rend(), [&file](const Entry& entry) { return entry.file == file; });
    return waiting != m_Entries.rend() ? std::optional(waiting->content) : std::nullopt;
}

void SaveQueue::WaitUntilSaved()
{
    std::unique_lock lock(m_Mutex);
    m_HasFinished.wait(lock, [this] { return !m_IsWriting; });
    if (m_Writer.joinable())
        m_Writer.join();
}

void SaveQueue::TellWritten()
{
    std::vector<Entry> finished;
    {
        const std::lock_guard lock(m_Mutex);
        finished.swap(m_Finished);
    }
    for (const Entry& entry : finished)
        entry.onWritten(entry.isWritten);
}
