#pragma once

#include "engine/Service.h"

#include <atomic>
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <vector>

// The settings for a run of the engine, from the command line or a test.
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
    // A fixed length for every frame, with which the loop runs as fast as possible. None: real time.
    std::optional<double>              frameSeconds;
    // At the end, lists the longest frames and their causes in the log: see SlowFrames.h.
    bool                               listsSlowFrames = false;
    // Connection to a test that controls several games: see ConductedNet.h. The test decides the length of each frame.
    std::optional<int>                 conductorSocket;
};

class ConductedNet;

// Owns everything that runs. Only one can exist at a time; each test creates its own.
class Engine : public Service<Engine>
{
public:
    explicit Engine(EngineOptions options);  // throws, with a message for the player, if the window can't show anything
    ~Engine();

    // Runs one frame: input, scene changes, fixed steps, frame hooks, drawing. Engine.cpp shows the exact order.
    void RunFrame();
    // Runs one frame of this length, independent of the clock.
    void RunFrame(double realSeconds);

    // Runs frames until Quit is called.
    void Run();
    void Quit() { m_IsQuitting = true; }
    bool GetIsQuitting() const { return m_IsQuitting; }

    // From now on, closing the terminal, logging out and Ctrl+C end the game like closing its window.
    void QuitOnSignals();

    // The highest frame rate; 0: that of the screen.
    void SetFramesPerSecond(int count) { m_FramesPerSecond = count; }

    const EngineOptions& GetOptions() const { return m_Options; }

    // A clock that several devices share, independent of the game's speed. Only use differences.
    double        GetSharedSeconds() const;
    ConductedNet* GetConductedNet() const;  // replaces the network in some tests; usually null

private:
    void WaitForFrame() const;
    void RunStep();

    EngineOptions     m_Options;
    int               m_FramesPerSecond = 0;
    std::atomic<bool> m_IsQuitting      = false;  // also set by signals
    int               m_CoveredFrames   = 0;      // remaining frames under the loading screen

    double m_LastFrameAt = 0;  // of the steady clock

    struct Parts;  // all services, in the order of their creation
    std::unique_ptr<Parts> m_Parts;
};
