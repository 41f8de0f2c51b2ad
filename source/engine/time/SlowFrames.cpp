/*
 * Measures the CPU time of frames on the thread that called Start, and logs the longest ones.
 * Parts follow each other without gaps, while Work objects time a scope within them; both add a
 * note to the same text if they took long enough. EndFrame moves this text into the frame's
 * record, and Report writes the ranking and ends the measurement.
 */
#include "engine/time/SlowFrames.h"

#include "engine/Log.h"

#include <algorithm>
#include <ctime>
#include <fmt/format.h>
#include <string>
#include <vector>

namespace SlowFrames
{
namespace
{
constexpr double      ShortestWork = 0.002;
constexpr std::size_t MostListed   = 25;
constexpr double      SlowFrame    = 0.05;

struct Frame
{
    int         number  = 0;
    double      seconds = 0;
    std::string works;
};

// Other threads see their own false here, so they never touch the shared variables below.
thread_local bool  s_IsListing = false;  // only on the main thread
double             s_FrameStart;
double             s_PartStart;
std::string_view   s_Part;
int                s_FrameNumber;
int                s_SlowCount;
std::string        s_Works;
std::vector<Frame> s_Longest;

// Counts only time in which this thread was computing, so sleeping or waiting for a lock doesn't
// make a frame slow.
double ReadThreadClock()
{
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}
}

void Start()
{
    s_IsListing   = true;
    s_FrameNumber = 0;
    s_SlowCount   = 0;
    s_Longest.clear();
    s_Works.clear();
    s_FrameStart = ReadThreadClock();
    s_PartStart  = s_FrameStart;
    s_Part       = "start";
}

void BeginPart(std::string_view name)
{
    if (!s_IsListing)
        return;
    const double now = ReadThreadClock();
    // A part "draw" of 3.4 ms adds " all draw 3,".
    if (now - s_PartStart >= ShortestWork)
        s_Works += fmt::format(" all {} {:.0f},", s_Part, (now - s_PartStart) * 1000);
    s_PartStart = now;
    s_Part      = name;
}

void EndFrame(bool isLoading)
{
    if (!s_IsListing)
        return;
    // Closes the last part while its note can still go to this frame. What follows counts as
    // "start" until the next BeginPart.
    BeginPart("start");
    const double now = ReadThreadClock();
    Frame        frame{ ++s_FrameNumber, now - s_FrameStart, std::exchange(s_Works, {}) };
    s_FrameStart = now;
    // Loading frames are logged at once and stay out of the ranking, but they do count in the
    // total number of frames.
    if (isLoading)
        return Log::Info(fmt::format("Frame {} loads for {:.0f} ms:{}", frame.number, frame.seconds * 1000, frame.works));

    s_SlowCount += frame.seconds > SlowFrame ? 1 : 0;
    // The list runs from longest to shortest, and a frame goes behind others of equal length.
    // Beyond 25, the shortest drops out.
    const auto place = std::ranges::upper_bound(s_Longest, frame.seconds, std::greater(), &Frame::seconds);
    s_Longest.insert(place, std::move(frame));
    if (s_Longest.size() > MostListed)
        s_Longest.pop_back();
}

void Report()
{
    if (!s_IsListing)
        return;
    std::string text =
        fmt::format("{} of {} frames took longer than {:.0f} ms. The longest:", s_SlowCount, s_FrameNumber, SlowFrame * 1000);
    for (const Frame& frame : s_Longest)
        text += fmt::format("\n{:6.1f} ms, frame {}:{}", frame.seconds * 1000, frame.number, frame.works);
    Log::Info(text);
    s_IsListing = false;
}

Work::Work(std::string_view kind, std::string_view name)
    : m_Kind(kind)
    , m_Name(name)
    , m_Start(s_IsListing ? ReadThreadClock() : 0)
{}

Work::~Work()
{
    // 0 marks an object that was created while nothing was being measured.
    if (m_Start == 0)
        return;
    // Nested works are counted in the outer one too, and are listed before it because they end
    // first.
    if (const double seconds = ReadThreadClock() - m_Start; seconds >= ShortestWork)
        s_Works += fmt::format(" {} {} {:.0f},", m_Kind, m_Name, seconds * 1000);
}
}
