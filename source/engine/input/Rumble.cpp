/*
 * Runs both motors of each opened gamepad at the same speed.
 */
#include "engine/input/Rumble.h"

#include <SDL.h>
#include <algorithm>

void Rumble(float strength, float seconds)
{
    if (!SDL_WasInit(SDL_INIT_GAMECONTROLLER))
        return;
    // Clamped first, because a larger product wouldn't fit into 16 bits. 0.5 becomes 32767.
    const auto speed = static_cast<Uint16>(std::clamp(strength, 0.0f, 1.0f) * SDL_MAX_UINT16);
    for (int device = 0; device < SDL_NumJoysticks(); ++device)
        if (SDL_GameController* pad = SDL_GameControllerFromInstanceID(SDL_JoystickGetDeviceInstanceID(device)))
            SDL_GameControllerRumble(pad, speed, speed, static_cast<Uint32>(seconds * 1000));
}
