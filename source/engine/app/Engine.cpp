#include "engine/app/Engine.h"

#include "engine/Random.h"
#include "engine/animation/Animators.h"
#include "engine/app/Application.h"
#include "engine/app/Window.h"
#include "engine/device/Machine.h"
#include "engine/drawing/Assets.h"
#include "engine/drawing/Device.h"
#include "engine/drawing/Renderer.h"
#include "engine/files/FolderLock.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/net/ConductedNet.h"
#include "engine/net/Http.h"
#include "engine/net/Network.h"
#include "engine/physics/Physics.h"
#include "engine/reflection/AddedNames.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/Hooks.h"
#include "engine/scenes/Scenes.h"
#include "engine/scenes/Template.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Sound.h"
#include "engine/time/Clock.h"
#include "engine/time/GameSpeed.h"
#include "engine/time/MainThread.h"
#include "engine/time/Scheduler.h"
#include "engine/time/SlowFrames.h"
#include "engine/time/Tweens.h"
#include "engine/ui/JsonResource.h"
#include "engine/ui/Ui.h"

#include <chrono>
#include <csignal>
#include <limits>
#include <malloc.h>
#include <stdexcept>
#include <thread>

namespace
{
constexpr int    FramesPerSecondWhenPaused    = 10;  // nothing is visible, but an online match must continue
constexpr int    FramesPerSecondWithoutScreen = 60;
// Only the first frame after the game was stopped would be longer, and would use up the time in which the player can answer, bid or
// ask for a review.
constexpr double LongestFrame = 1;
// The frame that loads a scene, and the first one in which it runs, because that one creates much on first use.
constexpr int    FramesUnderLoadingScreen = 2;

double ReadSteadyClock()
{
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// If the processor draws, the heap keeps what is freed, because the next frame needs it again (see Device.cpp). So a long run would
// keep the gaps that every scene leaves. The heap's end stays, with its large pages.
void ReturnUnusedMemory(const Device& device)
{
    if (device.GetIsSoftware())
        malloc_trim(std::numeric_limits<int>::max());
}

void AddNamesOfContent()
{
    if (AddedNames names; ReadJsonResource(AddedNamesFile, names))
        AddNames(names);
}
}

// Created from top to bottom and destroyed in reverse order, so that each part can use those above it.
struct Engine::Parts
{
    explicit Parts(const EngineOptions& options)
        : dataLock(options.dataFolder)
        , window(options)
        , device(window.GetHandle(), options.width, options.height)
        , resources(options.resourceFolders)
        , preferences(options.dataFolder.empty() ? std::filesystem::path() : options.dataFolder / "preferences.json")
        , sound(options.display != EngineOptions::Display::Window || options.frameSeconds)
    {
        if (options.conductorSocket)
            conductedNet = std::make_unique<ConductedNet>(*options.conductorSocket);
    }

    std::unique_ptr<ConductedNet> conductedNet;

    FolderLock  dataLock;
    Clock       clock;
    GameSpeed   speed;
    Application application;
    Window      window;
    Device      device;
    Renderer    renderer;
    Input       input;
    Resources   resources;
    Preferences preferences;
    Machine     machine;
    Network     network;
    Http        http;
    Sound       sound;
    Ui          ui;
    Scheduler   scheduler;
    Tweens      tweens;
    Physics     physics;
    Animators   animators;
    Hooks       hooks;
    Scenes      scenes;
};

Engine::Engine(EngineOptions options)
    : m_Options(std::move(options))
    , m_LastFrameAt(ReadSteadyClock())
    , m_Parts(std::make_unique<Parts>(m_Options))
{
    if (m_Options.display == EngineOptions::Display::Window && !m_Parts->device.GetCanDraw())
        throw std::runtime_error("Nobody could see the game, so it ends here. A newer graphics driver may help.");

    Random::Play().SetSeed(m_Options.seed);
    Random::Other().SetSeed(m_Options.seed + 1);
    if (m_Options.frameSeconds)
        m_Parts->clock.Simulate();
    if (m_Options.frameSeconds || m_Options.display != EngineOptions::Display::Window)
        m_Parts->device.SetWaitsForScreen(false);
    AddNamesOfContent();
    Template::RegisterWith(m_Parts->resources);
    RegisterAudioClips(m_Parts->resources);
    m_Parts->sound.LoadMixer("Sounds/Mixer");
    RegisterDrawingAssets(m_Parts->resources);
    Animators::RegisterAssets(m_Parts->resources);
    if (m_Options.listsSlowFrames)
        SlowFrames::Start();
}

Engine::~Engine()
{
    SlowFrames::Report();
    m_Parts->application.TellQuitting();
}

void Engine::Run()
{
    while (!m_IsQuitting)
        RunFrame();
}

void Engine::QuitOnSignals()
{
    for (const int signal : { SIGHUP, SIGINT, SIGTERM })
        std::signal(signal, [](int) {
            if (Engine::GetIsRunning())
                Engine::Get().Quit();
        });
    // The terminal may close first, and the log's next line must not end the game before it has saved.
    std::signal(SIGPIPE, [](int) {});
}

void Engine::RunFrame()
{
    if (m_Parts->conductedNet)
        return RunFrame(m_Parts->conductedNet->WaitForFrame());
    if (m_Options.frameSeconds)
        return RunFrame(*m_Options.frameSeconds);

    WaitForFrame();
    const double now = ReadSteadyClock();
    RunFrame(std::min(now - std::exchange(m_LastFrameAt, now), LongestFrame));
}

double Engine::GetSharedSeconds() const
{
    return m_Parts->conductedNet ? m_Parts->clock.GetRealSeconds() : ReadSteadyClock();
}

ConductedNet* Engine::GetConductedNet() const
{
    return m_Parts->conductedNet.get();
}

void Engine::WaitForFrame() const
{
    int framesPerSecond = m_FramesPerSecond;
    if (m_Parts->application.GetIsPaused())
        framesPerSecond = FramesPerSecondWhenPaused;
    else if (framesPerSecond == 0 && m_Options.display != EngineOptions::Display::Window)
        framesPerSecond = FramesPerSecondWithoutScreen;
    if (framesPerSecond == 0)
        return;

    const double early = m_LastFrameAt + 1.0 / framesPerSecond - ReadSteadyClock();
    if (early > 0)
        std::this_thread::sleep_for(std::chrono::duration<double>(early));
}

// The order of everything in a frame. All other code relies on it.
void Engine::RunFrame(double realSeconds)
{
    Parts& parts = *m_Parts;

    // 1. System events and input; how long the last frame took
    parts.clock.BeginFrame(realSeconds);
    parts.window.ReadEvents();
    parts.input.BeginFrame();

    // 2. Scene changes that are ready, including everything before their start hooks
    parts.scenes.RunChanges();
    parts.hooks.RunStarts();
    if (parts.scenes.FinishLoads())
    {
        m_CoveredFrames = FramesUnderLoadingScreen;
        ReturnUnusedMemory(parts.device);
    }
    const bool isCovered = m_CoveredFrames > 0;
    m_CoveredFrames -= isCovered ? 1 : 0;

    // 3. Results of other threads
    SlowFrames::BeginPart("arrivals");
    if (m_Options.frameSeconds)
        parts.resources.WaitForScreen();
    MainThread::RunPosted();
    parts.http.GiveAnswers();
    parts.network.Update(parts.clock.GetUnscaledFrameSeconds());

    // 4. Start hooks
    parts.hooks.RunStarts();

    // 5. Pointers and controls
    SlowFrames::BeginPart("controls");
    parts.ui.RunEvents();

    // 6. Fixed steps
    SlowFrames::BeginPart("steps");
    while (parts.clock.BeginStep())
    {
        RunStep();
        parts.clock.EndStep();
    }

    // 7. Frame hooks
    parts.hooks.RunStarts();
    SlowFrames::BeginPart("frame hooks");
    parts.hooks.RunFrame();

    // 8. Routines
    SlowFrames::BeginPart("routines");
    parts.scheduler.RunSegment(Segment::Frame);

    // 9. Tweens, canvas animators, directors
    SlowFrames::BeginPart("tweens");
    parts.tweens.Advance(TweenOptions::Clock::Real, parts.clock.GetUnscaledFrameSeconds());
    parts.tweens.Advance(TweenOptions::Clock::Game, parts.clock.GetFrameSeconds());
    parts.animators.Frame(parts.clock.GetUnscaledFrameSeconds());

    // 10. Late hooks, then virtual cameras
    parts.hooks.RunLateFrame();

    // 11. Layout and drawing
    SlowFrames::BeginPart("layout");
    parts.ui.Prepare();
    SlowFrames::BeginPart("drawing of the scene");
    parts.device.BeginFrame();
    parts.renderer.Draw();
    if (isCovered)
    {
        parts.renderer.Rehearse();
        // Loading time doesn't count, or the new scene's first fades would be over before they are visible.
        m_LastFrameAt = ReadSteadyClock();
    }
    SlowFrames::BeginPart("drawing of the screens");
    if (!parts.renderer.GetSkipsScreen())
        parts.ui.Draw();

    // 12. Code that waits for the end of the frame, and may read its picture
    parts.scheduler.RunSegment(Segment::EndOfFrame);
    parts.device.EndFrame();

    // 13. Destroy hooks, and freeing destroyed objects; sound
    parts.hooks.EmptyGraves();
    parts.sound.Update(parts.clock.GetUnscaledFrameSeconds());
    SlowFrames::EndFrame(isCovered);
}

void Engine::RunStep()
{
    Parts& parts = *m_Parts;

    // 1. The clock has advanced already.
    // 2. Queued input
    parts.input.BeginStep();

    // 3. Start hooks
    parts.hooks.RunStarts();

    // 4. Step hooks
    parts.hooks.RunStep();

    // 5. Routines of the fixed segment
    parts.scheduler.RunSegment(Segment::FixedStep);

    // 6. Timed calls
    parts.scheduler.RunTimedCalls();
    parts.tweens.Advance(TweenOptions::Clock::Step, parts.clock.GetStepSeconds());

    // 7. Actors' animators, with their events; their bones move colliders
    parts.animators.Step(parts.clock.GetStepSeconds());

    // 8. Bodies and contacts
    parts.physics.RunStep(parts.clock.GetStepSeconds());
}
