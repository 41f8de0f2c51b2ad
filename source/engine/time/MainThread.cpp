/*
 * Post appends to a list guarded by a mutex, and RunPosted takes the whole list at once and works
 * through it without the lock.
 */
#include "engine/time/MainThread.h"

#include "engine/Attempt.h"

#include <exception>
#include <mutex>
#include <string>
#include <utility>
#include <vector>

namespace
{
struct Mailbox
{
    std::mutex                         mutex;
    std::vector<std::function<void()>> actions;
};

Mailbox& GetMailbox()
{
    // Created on first use, so it also exists for a Post during the initialisation of another
    // file's statics.
    static Mailbox mailbox;
    return mailbox;
}
}

void MainThread::Post(std::function<void()> action)
{
    Mailbox&              mailbox = GetMailbox();
    const std::lock_guard lock(mailbox.mutex);
    mailbox.actions.push_back(std::move(action));
}

void MainThread::RunPosted()
{
    Mailbox&                           mailbox = GetMailbox();
    std::vector<std::function<void()>> actions;
    {
        const std::lock_guard lock(mailbox.mutex);
        // Emptying the list in one swap keeps the lock short. An action that calls Post could not
        // lock the mutex if it were still held here.
        actions.swap(mailbox.actions);
    }

    for (const std::function<void()>& action : actions)
        Attempt(action, "Work posted to the main thread");
}
