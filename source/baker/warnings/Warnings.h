#pragma once

#include "engine/scenes/ScenePlan.h"

#include <filesystem>
#include <set>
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
    std::set<std::string> assets;  // by path without extension
};

// Reports each mistake once. Mistakes in recently edited files come first.
std::vector<Warning> FindWarnings(const std::filesystem::path& source, const std::filesystem::path& content,
                                  const std::filesystem::path& resources);

std::vector<Warning> FindUnboundHandles(const std::vector<PlannedScene>& scenes);
// Files and icons that scenes name, but nobody has made
std::vector<Warning> FindMissingAssets(const std::vector<PlannedScene>& scenes, const std::filesystem::path& content,
                                       const std::filesystem::path& resources);
// Pictures of grounds for their cards. The finished game takes them, so a build without them has to succeed first.
std::vector<Warning> FindMissingPostcards(const std::filesystem::path& content);
std::vector<Warning> FindMissingHindi(const std::vector<PlannedScene>& scenes, const std::filesystem::path& source,
                                      const std::filesystem::path& content);
