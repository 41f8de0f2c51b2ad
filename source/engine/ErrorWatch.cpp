/*
 * Hands logged errors to the newest ErrorWatch unless an ErrorFilter expects them. Watches and
 * filters enter themselves in shared lists when constructed and leave them when destroyed, and one
 * mutex guards these lists for all threads.
 */
#include "engine/ErrorWatch.h"

#include <mutex>
#include <vector>

namespace
{
struct ErrorObservers
{
    std::mutex                mutex;
    std::vector<ErrorWatch*>  watches;
    std::vector<ErrorFilter*> filters;
};

// Created on first use, because an ErrorWatch may be static. Never destroyed, because one may log while it ends.
ErrorObservers& GetErrorObservers()
{
    static ErrorObservers* const s_Observers = new ErrorObservers;
    return *s_Observers;
}
}

ErrorWatch::ErrorWatch(std::function<void(std::string_view)> onError)
    : m_OnError(std::move(onError))
{
    const std::lock_guard lock(GetErrorObservers().mutex);
    GetErrorObservers().watches.push_back(this);
}

ErrorWatch::~ErrorWatch()
{
    const std::lock_guard lock(GetErrorObservers().mutex);
    // Erased by address, so watches may end in any order. The lock also makes this wait for a
    // Report that is still running.
    std::erase(GetErrorObservers().watches, this);
}

void ErrorWatch::Report(std::string_view message)
{
    ErrorObservers&       observers = GetErrorObservers();
    const std::lock_guard lock(observers.mutex);
    bool                  isExpected = false;
    // Doesn't stop at the first match: each filter whose words occur counts the error.
    for (ErrorFilter* filter : observers.filters)
        if (message.find(filter->m_Words) != std::string_view::npos)
        {
            ++filter->m_Count;
            isExpected = true;
        }
    if (!isExpected && !observers.watches.empty())
        observers.watches.back()->m_OnError(message);
}

ErrorFilter::ErrorFilter(std::string words)
    : m_Words(std::move(words))
{
    const std::lock_guard lock(GetErrorObservers().mutex);
    GetErrorObservers().filters.push_back(this);
}

ErrorFilter::~ErrorFilter()
{
    const std::lock_guard lock(GetErrorObservers().mutex);
    std::erase(GetErrorObservers().filters, this);
}
