#pragma once

#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

// Threads for work that would delay a frame. Jobs start in the order of adding, and return their results through
// MainThread::Post. At the end, waiting jobs are dropped.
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
    std::vector<std::jthread>         m_Threads;  // the last member, so that the threads end first
};
