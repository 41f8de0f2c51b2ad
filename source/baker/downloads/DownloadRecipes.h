#pragma once

#include <vector>

class Recipe;

// Pack the files for the content server. Their content/ is the game's resource folder, because downloads consist of the same
// files as an installation.
const std::vector<const Recipe*>& GetDownloadRecipes();
