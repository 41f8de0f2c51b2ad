#pragma once

#include "engine/Service.h"

#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// How one run of the engine is set up; command-line switches and tests fill it in.
struct EngineOptions
{
    enum class Display { Window, Offscreen, None };

    Display                            display = Display::None;
    int                                width   = 1280;
    int                                height  = 720;
    std::string                        title;
    std::vector<std::filesystem::path> resourceFolders;
    std::filesystem::path              dataFolder;  // preferences, saves and downloads of this run
    std::uint64_t                      seed = 1;
    // Every frame lasts this long, and the loop runs as fast as the machine allows. None: the real clock.
    std::optional<double>              frameSeconds;
    // At the end the log tells which frames took longest, and why: see SlowFrames.h.
    bool                               listsSlowFrames = false;
    // To the test that conducts this game among others: see ConductedNet.h. It says how long each frame lasts.
    std::optional<int>                 conductorSocket;
};

class ConductedNet;

// Everything that runs, made and ended in one place. There is one at a time; a test makes its own.
class Engine : public Service<Engine>
{
public:
    explicit Engine(EngineOptions options);  // throws, with a message for the player, if its window would stay empty
    ~Engine();

    // One frame: input, scene changes, fixed steps, frame hooks, drawing. Its order is written out in Engine.cpp.
    void RunFrame();
    // With a length of its own for this one frame, whatever the clock says.
    void RunFrame(double realSeconds);

    // Frames until somebody quits.
    void Run();
    void Quit() { m_IsQuitting = true; }
    bool GetIsQuitting() const { return m_IsQuitting; }

    // At most this many; 0: as many as the screen shows.
    void SetFramesPerSecond(int count) { m_FramesPerSecond = count; }

    const EngineOptions& GetOptions() const { return m_Options; }

    // By the clock that several devices share, however fast this game runs. Only differences mean something.
    double        GetSharedSeconds() const;
    ConductedNet* GetConductedNet() const;  // in place of the network; usually none

private:
    void WaitForFrame() const;
    void RunStep();

    EngineOptions m_Options;
    int           m_FramesPerSecond = 0;
    bool          m_IsQuitting      = false;
    int           m_CoveredFrames   = 0;  // still to come

    double m_LastFrameAt = 0;  // seconds of the steady clock

    struct Parts;  // every service, in the order of making
    std::unique_ptr<Parts> m_Parts;
};
