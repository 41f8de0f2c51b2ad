#pragma once

#include "engine/input/InputEvent.h"

#include <cstdint>
#include <functional>
#include <optional>

struct SDL_Window;
union SDL_Event;

// SDL's code of what a key types without Shift, by the scancode of its place: the player's keyboard layout.
using KeyboardLayout = std::function<std::int32_t(int scancode)>;

// By the printed letter, because explanations name it. Letters and digits that the layout lacks, as on a Hindi keyboard, are
// where an English one has them. None for keys that the game doesn't use.
std::optional<Key> ToKey(int scancode, const KeyboardLayout& layout);

// Converts events of real devices. None for other events, and for keys that the game doesn't use.
std::optional<InputEvent> ToInputEvent(const SDL_Event& event, SDL_Window& window);
