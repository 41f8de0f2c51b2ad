#pragma once

// Cheats and debug controls exist only while this is on. `--developer` on the command line sets it; it is never saved.
namespace DeveloperMode
{
inline bool isOn = false;
}
