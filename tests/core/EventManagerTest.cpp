#include "core/events/EventManager.h"
#include "core/logging/LoggerUtil.h"
#include "engine/Log.h"

#include <gtest/gtest.h>

namespace
{
struct Fan
{
    int plain = 0, named = 0;

    void OnEnd() { ++plain; }
    void OnEndOf(const std::any& match) { named += std::any_cast<int>(match); }
    void LeaveOnEnd()
    {
        ++plain;
        EventManager::StopListening(GameEvents::ON_MATCH_ENDED, this, &Fan::LeaveOnEnd);
    }
};
}

TEST(EventManager, EventsReachWhoListensToTheirKind)
{
    EventManager::Reset();
    LoggerUtil::logEnabled = true;
    int warnings           = 0;
    Log::SetListener([&](Log::Level, std::string_view text) { warnings += text.find("no listeners") != text.npos; });
    EventManager::TriggerEvent(GameEvents::ON_MATCH_ENDED);
    EXPECT_EQ(warnings, 1);

    // The first listener removes itself during the call; the second must still be called.
    Fan leaving, staying;
    EventManager::StartListening(GameEvents::ON_MATCH_ENDED, &leaving, &Fan::LeaveOnEnd);
    EventManager::StartListening(GameEvents::ON_MATCH_ENDED, &staying, &Fan::OnEnd);
    EventManager::StartListening(GameEvents::ON_MATCH_ENDED, &staying, &Fan::OnEndOf);
    EventManager::TriggerEvent(GameEvents::ON_MATCH_ENDED);
    EventManager::TriggerEvent(GameEvents::ON_MATCH_ENDED);
    EventManager::TriggerEvent(GameEvents::ON_MATCH_ENDED, 7);
    EXPECT_EQ(leaving.plain, 1);
    EXPECT_EQ(staying.plain, 2);
    EXPECT_EQ(staying.named, 7);

    // An event that once had a listener logs no message when it has none.
    EventManager::StopListening(GameEvents::ON_MATCH_ENDED, &staying, &Fan::OnEnd);
    EventManager::TriggerEvent(GameEvents::ON_MATCH_ENDED);
    EXPECT_EQ(warnings, 1);
    LoggerUtil::logEnabled = false;
    Log::SetListener(nullptr);
    EventManager::Reset();
}
