#include "server/net/WorkQueue.h"

#include "engine/Log.h"

#include <string>

WorkQueue::WorkQueue(unsigned threads)
{
    for (unsigned i = 0; i < threads; ++i)
        m_Threads.emplace_back([this] { Work(); });
}

void WorkQueue::Post(std::function<void()> job)
{
    {
        const std::lock_guard lock(m_Mutex);
        m_Jobs.push_back({ std::move(job), std::chrono::steady_clock::now() });
    }
    m_Wake.notify_one();
}

std::size_t WorkQueue::GetLength() const
{
    const std::lock_guard lock(m_Mutex);
    return m_Jobs.size();
}

std::chrono::steady_clock::duration WorkQueue::GetDelay() const
{
    const std::lock_guard lock(m_Mutex);
    return m_Jobs.empty() ? std::chrono::steady_clock::duration() : std::chrono::steady_clock::now() - m_Jobs.front().posted;
}

void WorkQueue::Finish()
{
    {
        const std::lock_guard lock(m_Mutex);
        m_IsFinishing = true;
    }
    m_Wake.notify_all();
    m_Threads.clear();
}

void WorkQueue::Work()
{
    for (;;)
    {
        std::unique_lock lock(m_Mutex);
        m_Wake.wait(lock, [this] { return m_IsFinishing || !m_Jobs.empty(); });
        if (m_Jobs.empty())
            return;
        const std::function<void()> job = std::move(m_Jobs.front().run);
        m_Jobs.pop_front();
        lock.unlock();
        try
        {
            job();
        }
        catch (const std::exception& error)
        {
            Log::Error(std::string("A job failed: ") + error.what() + ". The server goes on.");
        }
    }
}
