#pragma once

#include <map>

// The rare shots that the player has been told about.
struct NewShotDiscoveredData
{
    std::map<int, int> batsmanNewShotsDiscoveredCount;  // by shot
};

// Counts a shot that the player has hit. True the first two times for one of the game's rare shots.
bool DiscoverShot(int shotIndex);
