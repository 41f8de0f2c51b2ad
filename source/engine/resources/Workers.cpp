/*
 * Runs queued jobs on a fixed set of threads, which sleep until Run adds one or the end is
 * requested.
 */
#include "engine/resources/Workers.h"

#include "engine/Attempt.h"

Workers::Workers(std::size_t threadCount)
{
    for (std::size_t i = 0; i < threadCount; ++i)
        m_Threads.emplace_back([this](const std::stop_token& stop) { Serve(stop); });
}

void Workers::Run(std::function<void()> work)
{
    {
        const std::lock_guard lock(m_Mutex);
        m_Work.push_back(std::move(work));
    }
    m_HasWork.notify_one();
}

void Workers::Serve(const std::stop_token& stop)
{
    std::unique_lock lock(m_Mutex);
    // On a stop, the wait still returns true if jobs are left, hence the second check.
    while (m_HasWork.wait(lock, stop, [this] { return !m_Work.empty(); }) && !stop.stop_requested())
    {
        const std::function<void()> work = std::move(m_Work.front());
        m_Work.pop_front();
        // Lets other threads take jobs meanwhile.
        lock.unlock();
        Attempt(work, "Work beside the main thread");
        lock.lock();
    }
}
