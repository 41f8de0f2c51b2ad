#pragma once

#include "engine/input/InputEvent.h"

#include <optional>

struct SDL_Window;
union SDL_Event;

// What a real mouse, finger, keyboard or gamepad did. None for everything else, and for keys that no game uses.
std::optional<InputEvent> ToInputEvent(const SDL_Event& event, SDL_Window& window);
