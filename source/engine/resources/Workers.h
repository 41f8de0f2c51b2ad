#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

// Threads for work that must not hold up a frame. Work begins in the order of its coming; results go home by
// MainThread::Post. At the end, what has not begun is dropped.
class Workers
{
public:
    explicit Workers(std::size_t threadCount);

    void Run(std::function<void()> work);

private:
    void Serve(const std::stop_token& stop);

    std::mutex                        m_Mutex;
    std::condition_variable_any       m_HasWork;
    std::deque<std::function<void()>> m_Work;
    std::vector<std::jthread>         m_Threads;  // last, so that they end first
};
