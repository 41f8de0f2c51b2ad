#include "online/tours/FiveOverWindow.h"

#include "user/remote/RemoteConfigHandler.h"

#include <fmt/format.h>

std::string FiveOverWindow::GetWords() const
{
    constexpr std::int64_t Minute = 60, Hour = 60 * Minute;
    if (seconds < 1)
        return "";
    return fmt::format("{} {:02}:{:02}:{:02}", isOpen ? "ENDS IN" : "STARTS IN", seconds / Hour, seconds % Hour / Minute,
                       seconds % Minute);
}

FiveOverWindow GetWindow(const LimitedTimeData& times, std::int64_t now)
{
    constexpr std::int64_t Day = 24 * 60 * 60;

    std::int64_t start = times.startDateTimeStamp, end = times.endDateTimeStamp;
    if (times.isIgnoreDate)
    {
        start %= Day;
        end %= Day;
        now %= Day;
        if (end < start)
            end += Day;  // it ends after midnight
        if (end - start >= Day - 1)
            return { .isOpen = true };
        if (now + Day <= end)
            now += Day;  // in the window that began yesterday
        if (now > end)
            start += Day;  // the window of tomorrow
    }
    if (start <= now && now <= end)
        return { true, end - now };
    return { false, now < start ? start - now : 0 };
}
