#pragma once

#include <string_view>

// Lists the frames that kept the main thread busy longest, and their causes. Measures processor time, so that other programs
// hardly matter. Frames that load a scene are left out, because a loading screen covers them.
namespace SlowFrames
{
void Start();
void BeginPart(std::string_view name);  // starts a part of the frame, and ends the last one
void EndFrame(bool isLoading);
void Report();  // writes the list into the log

// Reports its scope if that took long. Costs nothing until the list is started, and on other threads.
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
    double           m_Start = 0;  // none if the list isn't started
};
}
