#include "frontend/menu/RateUsSchedule.h"

#include "core/settings/StoredDates.h"
#include "core/timers/TimerManager.h"
#include "engine/files/Preferences.h"
#include "engine/time/Clock.h"
#include "frontend/prompts/RateUs.h"
#include "ui/popup/PopupBuilder.h"
#include "user/manager/GameManager.h"

namespace
{
constexpr std::string_view RunsKey    = "SessionCounter";
constexpr std::string_view LastRunKey = "LastSessionStartTime";

constexpr std::int64_t ShortestRunTicks   = 15 * 60 * TicksInASecond;
constexpr std::int64_t DayTicks           = 24 * 3600 * TicksInASecond;
constexpr int          RunsBetweenPrompts = 3;
}

bool RateUsSchedule::CheckRateUsConditions(std::int64_t now, bool canAsk)
{
    Preferences& preferences = Preferences::Get();
    if (!LoadDate(FirstLaunchDateKey))
        SaveDate(FirstLaunchDateKey, now);
    if (m_IsSurfaced || preferences.GetInt(RateUs::IsRatedKey) == 1 || preferences.GetInt(RateUs::DontShowAgainKey) == 1)
        return false;

    const bool isFirstCheck = !m_RunStart;
    if (isFirstCheck)
    {
        // By the calendar: if the exact time counted, no later run would be on the same day.
        m_IsSameDay = LoadDate(LastRunKey).value_or(now) / DayTicks == now / DayTicks;
        m_RunStart  = now;
        SaveDate(LastRunKey, now);
    }
    m_IsDue      = m_IsDue || GetIsDue(now, isFirstCheck);
    m_IsSurfaced = m_IsDue && canAsk;
    if (m_IsSurfaced)
    {
        preferences.SetInt(RateUs::ShowingsKey, preferences.GetInt(RateUs::ShowingsKey) + 1);
        preferences.SetInt(RunsKey, 0);
    }
    return m_IsSurfaced;
}

bool RateUsSchedule::GetIsDue(std::int64_t now, bool isFirstCheck) const
{
    Preferences& preferences = Preferences::Get();
    const int    showings    = preferences.GetInt(RateUs::ShowingsKey);
    const bool   isLongRun   = now - *m_RunStart >= ShortestRunTicks;
    if (showings == 0)
        return isLongRun;

    const bool countsAsRun = isFirstCheck && (showings == 1 || m_IsSameDay);
    const int  runs        = preferences.GetInt(RunsKey) + (countsAsRun ? 1 : 0);
    if (showings == 1 || m_IsSameDay)
    {
        preferences.SetInt(RunsKey, runs);
        return showings == 1 && isLongRun && runs >= RunsBetweenPrompts;
    }
    // From the third time on, only runs on the same day are counted together.
    preferences.SetInt(RunsKey, 1);
    return runs >= RunsBetweenPrompts;
}

void OfferRatingIfDue(bool canAsk)
{
    static RateUsSchedule s_ThisRun;
    if (s_ThisRun.CheckRateUsConditions(GameManager::Instance()->GetTimerManager().GetCurrentTime(), canAsk))
        Orvel::UI::PopupBuilder::ShowRateUsPopup();
}
