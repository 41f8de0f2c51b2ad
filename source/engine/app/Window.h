#pragma once

#include "engine/Math.h"
#include "engine/Service.h"
#include "engine/app/Engine.h"

struct SDL_Window;

// The screen the game fills, and the way in for what the system and the player's devices say. Without a display it only
// has a size, so that screens are laid out as ever.
class Window : public Service<Window>
{
public:
    // Throws, with a message for the player, if there is no display to open a window on.
    explicit Window(const EngineOptions& options);
    ~Window();

    int GetWidth() const { return m_Width; }  // pixels
    int GetHeight() const { return m_Height; }

    // Layouts and swipes are measured on a screen of at least 1920 x 1080 units.
    float GetUnitsPerPixel() const;

    // For tests that play a person who drags its corner or turns the phone. Nothing happens to a window that is really there.
    void Resize(int width, int height);

    void SetIsFullscreen(bool isFullscreen);
    void SetTitle(const std::string& title);

    // Typed text arrives only between these; phones show their keyboard meanwhile.
    void StartTyping(Rectangle field);  // pixels from the lower left corner: the keyboard keeps clear of it
    void StopTyping();

    SDL_Window* GetHandle() const { return m_Handle; }  // none without a display

private:
    friend class Engine;

    // Hands on everything since the last call: to Input, Application and Engine.
    void ReadEvents();
    void ReadWindowEvent(int kind);
    void ReadSize();

    SDL_Window* m_Handle = nullptr;
    int         m_Width  = 0;
    int         m_Height = 0;
    struct Gamepads;
    std::unique_ptr<Gamepads> m_Gamepads;
};
