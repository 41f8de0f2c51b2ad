/*
 * Keeps a list of reminders and shows those that are due as toasts, one at a time. The list is
 * read at the start and written whenever a reminder is added, cancelled or delivered. OnFrame
 * looks for a due one and hands its id to OnNotificationReceived, which removes it and saves
 * before it tells the player and the listeners. A reminder tied to a timer takes its delivery time
 * from that timer again at each start.
 */
#include "user/notifications/MobileNotificationManager.h"

#include "core/defines/SceneDefines.h"
#include "core/events/Toasts.h"
#include "core/timers/TimerManager.h"
#include "data/saves/FileOperations.h"
#include "engine/Log.h"
#include "engine/app/Application.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "user/manager/GameManager.h"

REFLECT(PendingNotification)
{
    FIELD(id);
    FIELD(title);
    FIELD(body);
    FIELD(deliveryTicks);
    FIELD(badgeNumber);
    FIELD(channel);
    FIELD(timer);
}
REFLECT(MobileNotificationManager)
{}

namespace
{
constexpr const char* PendingFile = "PendingNotifications";

std::int64_t GetTicksIn(double seconds)
{
    return Clock::Get().GetUtcTicks() + static_cast<std::int64_t>(seconds * TicksInASecond);
}
}

// Reminders whose time has passed while the game was closed are dropped.
void MobileNotificationManager::OnCreate()
{
    m_Pending = Utils::FileOperations::ReadObjectFromBinary<std::vector<PendingNotification>>(PendingFile).value_or(m_Pending);
    // Must come before past reminders are removed: it renews the delivery time of those whose
    // timer still runs, which would be dropped if only the saved time had passed.
    FollowTimers();
    std::erase_if(m_Pending,
                  [now = Clock::Get().GetUtcTicks()](const PendingNotification& one) { return one.deliveryTicks <= now; });
}

void MobileNotificationManager::FollowTimers()
{
    // The game manager must exist already when this manager is created.
    const TimerManager& timers = GameManager::Instance()->GetTimerManager();
    std::erase_if(m_Pending, [&timers](const PendingNotification& one) {
        return !one.timer.empty() && !timers.IsTimerRunning(one.timer);
    });
    // If a timer has 180 seconds left, its reminder is now due in 180 seconds, whatever time was
    // saved.
    for (PendingNotification& one : m_Pending)
        if (!one.timer.empty())
            one.deliveryTicks = GetTicksIn(timers.GetTimeRemainingInSeconds(one.timer));
}

void MobileNotificationManager::DeletePending()
{
    Utils::FileOperations::DeleteDataFromBinary(PendingFile);
}

void MobileNotificationManager::Save() const
{
    if (!Utils::FileOperations::SaveObjectToBinary(PendingFile, m_Pending))
        Log::Warning("The next start forgets the reminders that are pending.");
}

void MobileNotificationManager::SendNotification(PendingNotification notification)
{
    // Reminders without an id replace nothing, so several can wait side by side.
    if (notification.id)
        std::erase_if(m_Pending, [&](const PendingNotification& one) { return one.id == notification.id; });
    m_Pending.push_back(std::move(notification));
    Save();
}

void MobileNotificationManager::CancelNotification(int id)
{
    // An entry without an id doesn't equal any number, so it can't be cancelled here. If none
    // matches, nothing is written.
    if (const auto found = std::ranges::find(m_Pending, std::optional(id), &PendingNotification::id); found != m_Pending.end())
    {
        m_Pending.erase(found);
        Save();
    }
}

void MobileNotificationManager::RemindLater(int id, std::string words, double seconds, std::string_view timer)
{
    SendNotification({ .id            = id,
                       .title         = "Ardentia Cricket",
                       .body          = std::move(words),
                       .deliveryTicks = GetTicksIn(seconds),
                       .timer         = std::string(timer) });
}

void MobileNotificationManager::OnFrame()
{
    constexpr double SecondsToRead = 4;  // before the next one takes its place

    // In a match a toast would cover the score while a ball is played.
    const double seconds = Clock::Get().GetRealSeconds();
    // Due reminders stay in the list meanwhile. If one is shown at 100 seconds, `m_NextAt` becomes
    // 104, and the next waits until then.
    if (Application::Get().GetIsPaused() || Scenes::Get().Find(GetSceneName(Defines::SceneID::GAMEPLAY)) || seconds < m_NextAt)
        return;
    const auto due = std::ranges::find_if(
        m_Pending, [now = Clock::Get().GetUtcTicks()](const PendingNotification& one) { return one.deliveryTicks <= now; });
    if (due == m_Pending.end())
        return;
    m_NextAt = seconds + SecondsToRead;
    OnNotificationReceived(due->id);
}

// Finds the first one with this id, or without one.
void MobileNotificationManager::OnNotificationReceived(std::optional<int> id)
{
    const auto found = std::ranges::find(m_Pending, id, &PendingNotification::id);
    if (found == m_Pending.end())
        return;
    // A copy, because erasing destroys the entry, and the listeners still need it afterwards.
    const PendingNotification delivered = *found;
    m_Pending.erase(found);
    Save();
    Toasts::Raise(delivered.body);
    LocalNotificationDelivered.Call(delivered);
}
