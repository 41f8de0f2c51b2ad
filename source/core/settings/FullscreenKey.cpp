/*
 * Keeps the window's mode in the preferences, so that the stored number, not the window, is the
 * source for the next start.
 */
#include "core/settings/FullscreenKey.h"

#include "engine/app/Window.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/reflection/Reflect.h"

REFLECT(FullscreenKey)
{}

namespace
{
constexpr std::string_view IsFullscreenKey = "IsFullscreen";
}

bool FullscreenKey::GetIsFullscreen()
{
    return Preferences::Get().GetInt(IsFullscreenKey) == 1;
}

void FullscreenKey::OnStart()
{
    if (GetIsFullscreen())
        Window::Get().SetIsFullscreen(true);
}

void FullscreenKey::OnFrame()
{
    if (!Input::Get().GetWentDown(Key::F11))
        return;
    // Store first: the next line reads the new value back to set the window.
    Preferences::Get().SetInt(IsFullscreenKey, GetIsFullscreen() ? 0 : 1);
    Window::Get().SetIsFullscreen(GetIsFullscreen());
}
