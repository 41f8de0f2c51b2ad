#pragma once

#include "baker/Recipe.h"

#include <filesystem>
#include <string>
#include <vector>

struct BakeReport
{
    std::size_t              jobs  = 0;
    std::size_t              baked = 0;  // number of jobs that ran; the others were up to date
    std::vector<std::string> problems;
    std::size_t              following = 0;  // more mistakes, which may only follow from those
};

struct BakeFolders
{
    std::filesystem::path source;  // the code of the recipes
    std::filesystem::path content;
    std::filesystem::path resources;
    std::filesystem::path cache;  // shared by all builds of this machine; empty: no cache
};

// Makes the resources of content/, on all cores. It only repeats jobs whose sources have changed: a file beside the resources
// records what each job has read and made. Resources that no job makes any more are deleted.
BakeReport Bake(const BakeFolders& folders, const std::vector<const Recipe*>& recipes = Recipe::GetAll());
