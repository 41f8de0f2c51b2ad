#pragma once

#include <string_view>

// A list of the frames that kept the game's own thread busy longest, and of what happened in them. Counted is the processor's
// time, so that a busy machine changes little. A frame that loads a scene isn't listed: a loading screen covers it.
namespace SlowFrames
{
void Start();
void BeginPart(std::string_view name);  // of a frame; the last one ends
void EndFrame(bool isLoading);
void Report();  // to the log

// Tells what its block did, if that took long. It costs nothing until the list is started, and on other threads.
class Work
{
public:
    Work(std::string_view kind, std::string_view name);
    ~Work();
    Work(const Work&)            = delete;
    Work& operator=(const Work&) = delete;

private:
    std::string_view m_Kind;
    std::string_view m_Name;
    double           m_Start = 0;  // none: nobody asks
};
}
