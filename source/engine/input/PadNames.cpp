/*
 * Replaces the letters of the four face buttons by PlayStation's shapes, if all opened gamepads
 * have these.
 */
#include "engine/input/PadNames.h"

#include <SDL.h>

namespace
{
bool GetHasShapes(SDL_GameController* pad)
{
    const SDL_GameControllerType type = SDL_GameControllerGetType(pad);
    return type == SDL_CONTROLLER_TYPE_PS3 || type == SDL_CONTROLLER_TYPE_PS4 || type == SDL_CONTROLLER_TYPE_PS5;
}

// With gamepads of both kinds the letters stay.
bool GetAllHaveShapes()
{
    int pads = 0;
    // SDL finds a gamepad by its instance only if it has been opened, so other joysticks are
    // skipped and don't affect the answer.
    for (int device = 0; device < SDL_NumJoysticks(); ++device)
        if (SDL_GameController* pad = SDL_GameControllerFromInstanceID(SDL_JoystickGetDeviceInstanceID(device)))
        {
            if (!GetHasShapes(pad))
                return false;
            ++pads;
        }
    // Without a gamepad the letters stay.
    return pads > 0;
}
}

std::string GetNameOnPad(const std::string& name)
{
    constexpr std::pair<const char*, const char*> Shapes[] = {
        { "A", "\u2716" }, { "B", "\u2B55" }, { "X", "\U0001F532" }, { "Y", "\U0001F53A" }
    };
    for (const auto& [letter, shape] : Shapes)
        if (name == letter)
            return GetAllHaveShapes() ? shape : name;
    return name;
}
