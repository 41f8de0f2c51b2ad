#pragma once

#include <vector>

class Recipe;

// Pack what the content server has. For them content/ is the folder of the game's resources: what players download is made
// of the same files that others got with the game.
const std::vector<const Recipe*>& GetDownloadRecipes();
