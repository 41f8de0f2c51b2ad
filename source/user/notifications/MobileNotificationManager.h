#pragma once

#include "core/singletons/Manager.h"
#include "engine/Listeners.h"

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

struct PendingNotification
{
    std::optional<int> id;
    std::string        title;
    std::string        body;
    std::int64_t       deliveryTicks = 0;  // UTC
    int                badgeNumber   = 0;
    std::string        channel       = "game_channel0";
    std::string        timer;  // whose end it tells, in the player's profile
};

// Reminders: a pack is ready, or a free spin is available. While the game is running they are shown as toasts. On a telephone,
// the system could also show them at other times.
class MobileNotificationManager : public Manager<MobileNotificationManager>
{
    REFLECTED(MobileNotificationManager);

public:
    static inline Listeners<const PendingNotification&> LocalNotificationDelivered;

    void SendNotification(PendingNotification notification);  // replaces a pending one with the same id
    void CancelNotification(int id);
    // For most reminders. With a timer of the profile, it ends with that: another device may have opened the pack or used the spin.
    void RemindLater(int id, std::string words, double seconds, std::string_view timer = {});

    // For another player, whom the manager of this one must not remind.
    static void DeletePending();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void FollowTimers();
    void OnNotificationReceived(std::optional<int> id);
    void Save() const;

    std::vector<PendingNotification> m_Pending;
    double                           m_NextAt = 0;  // in real seconds
};
