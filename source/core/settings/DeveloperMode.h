#pragma once

// Cheats and debug controls exist only while this is on. `--developer` on the command line sets it; it is never saved.
namespace DeveloperMode
{
inline bool isOn = false;

// Forced by the cheats of a match.
inline bool asksThirdUmpire = false;  // for every broken wicket
inline bool dropsCatches    = false;
inline int  throwType       = 0;  // a ThrowType for all fielders; 0: each fielder decides
}
