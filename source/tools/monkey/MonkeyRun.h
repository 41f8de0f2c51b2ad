#pragma once

#include <cstdint>
#include <filesystem>
#include <map>
#include <string>
#include <vector>

// The settings of a run.
struct MonkeyOrder
{
    std::uint64_t seed     = 1;
    int           frames   = 50'000;
    bool          isRich   = false;  // start with a player who owns a lot and has unlocked everything, instead of a new one
    std::string   server   = "off";
    bool          showsLog = false;
};

struct MonkeyReport
{
    int                        frames   = 0;
    int                        gestures = 0;
    int                        starts   = 0;
    int                        kills    = 0;
    std::map<std::string, int> places;  // number of frames in each scene, with its screens
    std::vector<std::string>   problems;
};

// Starts the game again and again with the same data folder, each time in a new process, until the given number of frames has
// run. Some runs end normally, others are killed. Each checks that the progress shown by the last one is still there.
MonkeyReport RunMonkey(const MonkeyOrder& order, const std::filesystem::path& resources);

// Adds `report` to `sum`.
void Add(MonkeyReport& sum, const MonkeyReport& report);
