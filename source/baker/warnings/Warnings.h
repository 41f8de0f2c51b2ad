#pragma once

#include "engine/scenes/ScenePlan.h"

#include <filesystem>
#include <string>
#include <vector>

struct Warning
{
    std::filesystem::path file;
    int                   line = 0;  // 0: unknown
    std::string           text;      // equal mistakes have equal texts, wherever they are found
};

struct PlannedScene
{
    std::filesystem::path file;
    std::string           text;
    ScenePlan             plan;
};

// Reports each mistake once. Mistakes in recently edited files come first.
std::vector<Warning> FindWarnings(const std::filesystem::path& source, const std::filesystem::path& content);

std::vector<Warning> FindUnboundHandles(const std::vector<PlannedScene>& scenes);
std::vector<Warning> FindMissingHindi(const std::vector<PlannedScene>& scenes, const std::filesystem::path& source,
                                      const std::filesystem::path& content);
