#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

// What a monkey is let loose on.
struct MonkeyOrder
{
    std::uint64_t seed     = 1;
    int           frames   = 50'000;
    bool          isRich   = false;  // a player who owns a lot and may play everything, in place of a new one
    std::string   server   = "off";
    bool          showsLog = false;
};

struct MonkeyReport
{
    int                        frames   = 0;
    int                        gestures = 0;
    int                        starts   = 0;
    int                        kills    = 0;
    std::map<std::string, int> places;  // frames at each scene with its screens
    std::vector<std::string>   problems;
};

// Starts the game again and again on one data folder, each time in a process of its own, until so many frames have run. Some runs end
// by themselves, some are killed; each looks whether all is still there that the one before has shown.
MonkeyReport RunMonkey(const MonkeyOrder& order, const std::filesystem::path& resources);

// Sums up.
void Add(MonkeyReport& sum, const MonkeyReport& report);
