#pragma once

#include "engine/scenes/ScenePlan.h"

#include <filesystem>
#include <string>
#include <vector>

struct Warning
{
    std::filesystem::path file;
    int                   line = 0;  // 0: not known
    std::string           text;      // the same mistake has the same text wherever it is found
};

struct PlannedScene
{
    std::filesystem::path file;
    std::string           text;
    ScenePlan             plan;
};

// Each mistake once. Those of the files that were edited last come first.
std::vector<Warning> FindWarnings(const std::filesystem::path& source, const std::filesystem::path& content);

std::vector<Warning> FindUnboundHandles(const std::vector<PlannedScene>& scenes);
std::vector<Warning> FindMissingHindi(const std::vector<PlannedScene>& scenes, const std::filesystem::path& source,
                                      const std::filesystem::path& content);
