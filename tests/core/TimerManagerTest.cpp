#include "core/timers/TimerManager.h"

#include <gtest/gtest.h>

TEST(TimerManager, CallbacksMayChangeTheListWhileTimersRun)
{
    TimerManager::TimerList profile;
    int                     saves = 0, calls = 0;
    TimerManager            timers(0, profile, [&] { ++saves; });
    const auto              renew = [&] {
        ++calls;
        timers.RegisterTimeEvent(
                         "Daily_Deals", [&] { ++calls; }, TimerManager::eUnitType::SECONDS, 5);
        timers.RemoveTimerForKey("Offer", false);
    };
    timers.RegisterTimeEvent("Daily_Deals", renew, TimerManager::eUnitType::SECONDS, 1);
    timers.RegisterTimeEvent(
        "Offer", [&] { calls += 100; }, TimerManager::eUnitType::SECONDS, 1);
    timers.RegisterTimeEvent("Pack", nullptr, TimerManager::eUnitType::MINUTES, 90);

    timers.Update(1);
    EXPECT_EQ(calls, 1);
    EXPECT_FLOAT_EQ(timers.GetTimeRemainingInSeconds("Daily_Deals"), 5);  // made during the pass, not yet advanced
    EXPECT_EQ(timers.GetFormatedTime("Pack"), "01H : 29M : 59S");
    EXPECT_FALSE(timers.IsKeyExist("Offer"));
    EXPECT_EQ(saves, 4);
}
