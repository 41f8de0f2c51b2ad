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

// Makes the resources of content/ with recipes whose code stands in source/. On all cores, and only
// what has changed: a file beside the resources keeps what each job read and made. What no job makes any more is removed.
BakeReport Bake(const std::filesystem::path& source, const std::filesystem::path& content,
                const std::filesystem::path& resources, const std::vector<const Recipe*>& recipes = Recipe::GetAll());
