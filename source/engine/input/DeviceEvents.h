#pragma once

#include "engine/input/InputEvent.h"

#include <optional>

struct SDL_Window;
union SDL_Event;

// Converts events of real devices. None for other events, and for keys that the game doesn't use.
std::optional<InputEvent> ToInputEvent(const SDL_Event& event, SDL_Window& window);
