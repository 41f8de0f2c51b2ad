#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

// Threads that run jobs in the order of Post. Exceptions of jobs are logged.
class WorkQueue
{
public:
    explicit WorkQueue(unsigned threads);
    ~WorkQueue() { Finish(); }

    void                                Post(std::function<void()> job);
    std::size_t                         GetLength() const;
    // How long the next job has been waiting.
    std::chrono::steady_clock::duration GetDelay() const;

    // Runs all waiting jobs, then ends the threads. Jobs that are added later never run.
    void Finish();

private:
    struct Job
    {
        std::function<void()>                 run;
        std::chrono::steady_clock::time_point posted;
    };

    void Work();

    std::deque<Job>           m_Jobs;
    bool                      m_IsFinishing = false;
    mutable std::mutex        m_Mutex;
    std::condition_variable   m_Wake;
    std::vector<std::jthread> m_Threads;
};
