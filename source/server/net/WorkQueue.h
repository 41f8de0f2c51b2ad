#pragma once

#include <chrono>
#include <condition_variable>
#include <deque>
#include <functional>
#include <mutex>
#include <thread>
#include <vector>

// Threads that run jobs in the order of their arrival. An exception in a job is logged.
class WorkQueue
{
public:
    explicit WorkQueue(unsigned threads);
    ~WorkQueue() { Finish(); }

    void                                Post(std::function<void()> job);
    std::size_t                         GetLength() const;
    // For which the next job has been waiting.
    std::chrono::steady_clock::duration GetDelay() const;

    // Runs what is waiting, and ends the threads. Later jobs never run.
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
