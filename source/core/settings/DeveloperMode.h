#pragma once

// Cheats and debug controls exist only while this is on. `--developer` on the command line sets it; it is never saved.
namespace DeveloperMode
{
inline bool isOn = false;

// What the cheats of a match force.
inline bool asksThirdUmpire = false;  // about every broken wicket
inline int  throwType       = 0;      // of all fielders, a ThrowType; 0: each chooses
}
