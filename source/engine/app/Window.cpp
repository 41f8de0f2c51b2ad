/*
 * Opens the SDL window, if the options want one, and passes on what SDL reports: input to Input,
 * focus and pauses to Application, closing to Engine. The Engine calls ReadEvents once at the
 * start of each frame, which empties SDL's queue. With Display::None there is no handle; then the
 * methods touch nothing of SDL and only keep the size and whether someone types.
 */
#include "engine/app/Window.h"

#include "engine/Log.h"
#include "engine/app/Application.h"
#include "engine/drawing/Device.h"
#include "engine/input/DeviceEvents.h"
#include "engine/input/Input.h"

#include <SDL.h>
#include <stdexcept>

namespace
{
constexpr float ReferenceWidth  = 1920;
constexpr float ReferenceHeight = 1080;

// Without this check, SDL would draw without a visible window.
bool GetHasScreen()
{
#if defined(__linux__) && !defined(__ANDROID__)
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY"))
        return false;
#endif
    // Success leaves SDL's video running, which is why StartVideo has nothing more to do for a
    // visible window. The driver's name is only asked for after that, because it is null before.
    return SDL_InitSubSystem(SDL_INIT_VIDEO) == 0 && SDL_GetCurrentVideoDriver() != std::string_view("offscreen");
}

// Matches only the key going down; the release of Enter goes on as ordinary input.
bool GetIsAltEnter(const SDL_Event& event)
{
    return event.type == SDL_KEYDOWN && (event.key.keysym.mod & KMOD_ALT) != 0 &&
           (event.key.keysym.sym == SDLK_RETURN || event.key.keysym.sym == SDLK_KP_ENTER);
}

// Alt+Enter is reported as F11, the other key for the full screen. As Enter it would also press the focused button.
void PressFullscreenKey(const SDL_KeyboardEvent& event)
{
    // A held key repeats, and would press F11 again and again. Its release follows at once,
    // because no later event would report one for F11.
    if (event.repeat == 0)
        for (const bool isDown : { true, false })
            Input::Get().Add(InputEvents::KeyChanged{ Key::F11, isDown });
}

void StartVideo(EngineOptions::Display display)
{
    // So that touches aren't reported as mouse events too, or the other way round.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");

    if (display == EngineOptions::Display::Window)
    {
        if (!GetHasScreen())
            throw std::runtime_error("There is no screen to open a window on; --offscreen draws without one.");
        return;
    }
    // SDL chooses its driver while it starts the video, so this hint has to come first.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw std::runtime_error(std::string("Can't draw offscreen: ") + SDL_GetError());
}

// Whoever plays with a gamepad has no hands any more. So a match pauses, as if another window had come to the front for a moment.
void ReportLostGamepad()
{
    // Without the focus, the two calls below would end with a focus that the game doesn't have.
    if (Input::Get().GetLastDevice() != InputDevice::Gamepad || !Application::Get().GetHasFocus())
        return;
    // Application ignores values that it already has, so only going to false and back reaches the
    // listeners.
    Application::Get().SetHasFocus(false);
    Application::Get().SetHasFocus(true);
}
}

// All connected gamepads, opened so that they send events.
struct Window::Gamepads
{
    std::vector<SDL_GameController*> open;

    Gamepads()
    {
        if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0)
            Log::Warning(std::string("Gamepads don't work: ") + SDL_GetError());
    }
    ~Gamepads()
    {
        for (SDL_GameController* pad : open)
            SDL_GameControllerClose(pad);
        SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
    }
    // Takes SDL's device index, while Remove takes an instance id: SDL reports these two different
    // numbers when a gamepad comes and goes. Gamepads that are connected at the start are reported
    // as added too, so the constructor needn't look for them.
    void Add(int device)
    {
        if (SDL_GameController* pad = SDL_GameControllerOpen(device))
            open.push_back(pad);
    }
    void Remove(SDL_JoystickID id)
    {
        // Null if this gamepad was never opened. The list holds no null, so then nothing is erased
        // or closed.
        SDL_GameController* pad = SDL_GameControllerFromInstanceID(id);
        if (std::erase(open, pad) > 0)
            SDL_GameControllerClose(pad);
    }
};

Window::Window(const EngineOptions& options)
    : m_Width(options.width)
    , m_Height(options.height)
{
    if (options.display == EngineOptions::Display::None)
        return;

    StartVideo(options.display);
    Device::RequestWindowFormat();
    const Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    m_Handle =
        SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, m_Width, m_Height, flags);
    if (!m_Handle)
    {
        // Copied before SDL shuts down, because later SDL calls may overwrite the message. The
        // video has to be ended here, as no destructor runs when a constructor throws.
        const std::string reason = SDL_GetError();
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error("Can't open a window: " + reason);
    }
    // On screens with a high density, the picture can have more pixels than the size that was
    // asked for.
    ReadSize();
    // SDL 2 starts with text input switched on where there is no on-screen keyboard; here it waits
    // for StartTyping.
    SDL_StopTextInput();

    // Only with a visible window, so that a connected gamepad can't influence a test.
    if (options.display == EngineOptions::Display::Window)
        m_Gamepads = std::make_unique<Gamepads>();
}

Window::~Window()
{
    m_Gamepads.reset();
    if (!m_Handle)
        return;
    SDL_DestroyWindow(m_Handle);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

float Window::GetUnitsPerPixel() const
{
    // The larger ratio makes at least 1920 x 1080 units fit on every screen. For 1280 x 720 both
    // are 1.5; for 2560 x 1080 they are 0.75 and 1, so 1 unit per pixel gives a picture 2560 units
    // wide and 1080 high.
    return std::max(ReferenceWidth / static_cast<float>(m_Width), ReferenceHeight / static_cast<float>(m_Height));
}

void Window::Resize(int width, int height)
{
    // A real window's size comes from SDL alone, through ReadSize.
    if (m_Handle)
        return;
    m_Width  = std::max(width, 1);
    m_Height = std::max(height, 1);
}

void Window::SetIsFullscreen(bool isFullscreen)
{
    // This keeps the desktop's resolution. The new size arrives later, as an event that leads to
    // ReadSize.
    if (m_Handle)
        SDL_SetWindowFullscreen(m_Handle, isFullscreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}

void Window::SetTitle(const std::string& title)
{
    if (m_Handle)
        SDL_SetWindowTitle(m_Handle, title.c_str());
}

void Window::StartTyping(Rectangle field)
{
    m_IsTyping = true;
    if (!m_Handle)
        return;
    // The field's y counts from the bottom edge, SDL's from the top. In a height of 720, a field
    // at 100 that is 40 high starts at 720 - 100 - 40 = 580.
    const SDL_Rect area{ static_cast<int>(field.x), static_cast<int>(static_cast<float>(m_Height) - field.y - field.height),
                         static_cast<int>(field.width), static_cast<int>(field.height) };
    SDL_SetTextInputRect(&area);
    SDL_StartTextInput();
}

void Window::StopTyping()
{
    m_IsTyping = false;
    if (m_Handle)
        SDL_StopTextInput();
}

void Window::ReadSize()
{
    SDL_GL_GetDrawableSize(m_Handle, &m_Width, &m_Height);
    // At least 1, because GetUnitsPerPixel divides by both.
    m_Width  = std::max(m_Width, 1);
    m_Height = std::max(m_Height, 1);
}

void Window::ReadEvents()
{
    if (!m_Handle)
        return;

    SDL_Event event;
    while (SDL_PollEvent(&event))
        switch (event.type)
        {
        // Only sets a flag: the current frame still runs to its end, then Engine::Run stops.
        case SDL_QUIT: Engine::Get().Quit(); break;
        case SDL_APP_WILLENTERBACKGROUND: Application::Get().SetIsPaused(true); break;
        case SDL_APP_DIDENTERFOREGROUND: Application::Get().SetIsPaused(false); break;
        case SDL_WINDOWEVENT: ReadWindowEvent(event.window.event); break;
        case SDL_CONTROLLERDEVICEADDED: m_Gamepads->Add(event.cdevice.which); break;
        case SDL_CONTROLLERDEVICEREMOVED:
            m_Gamepads->Remove(event.cdevice.which);
            ReportLostGamepad();
            break;
        default:
            // Tested before the translation, so that this Enter doesn't also arrive as a key of
            // its own.
            if (GetIsAltEnter(event))
                PressFullscreenKey(event.key);
            else if (std::optional<InputEvent> input = ToInputEvent(event, *m_Handle))
                Input::Get().Add(std::move(*input));
        }
}

void Window::ReadWindowEvent(int kind)
{
    switch (kind)
    {
    case SDL_WINDOWEVENT_SIZE_CHANGED: ReadSize(); break;
    case SDL_WINDOWEVENT_MINIMIZED: Application::Get().SetIsPaused(true); break;
    // Also sent when a running game's window is maximised; SetIsPaused then finds no change and
    // does nothing.
    case SDL_WINDOWEVENT_MAXIMIZED:  // sent when a maximised window comes back
    case SDL_WINDOWEVENT_RESTORED: Application::Get().SetIsPaused(false); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: Application::Get().SetHasFocus(true); break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
        // Keys that are released later aren't reported.
        Input::Get().ReleaseAll();
        Application::Get().SetHasFocus(false);
        break;
    default: break;
    }
}
