#pragma once

#include "baker/Recipe.h"

#include <filesystem>
#include <string>
#include <vector>

struct BakeReport
{
    std::size_t              jobs  = 0;
    std::size_t              baked = 0;  // the others had nothing new to make
    std::vector<std::string> problems;
};

struct BakeFolders
{
    std::filesystem::path source;  // where the recipes' code stands
    std::filesystem::path content;
    std::filesystem::path resources;
    std::filesystem::path cache;  // shared by all builds of this machine; none: not used
};

// Makes the resources of content/ on all cores, and only what has changed: a file beside the resources keeps what each
// job read and made. What no job makes any more is removed.
BakeReport Bake(const BakeFolders& folders, const std::vector<const Recipe*>& recipes = Recipe::GetAll());
