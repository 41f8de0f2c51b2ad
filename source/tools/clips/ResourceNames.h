#pragma once

#include <string>
#include <string_view>
#include <vector>

// What lies in a folder of resources, without folder and ending.
std::vector<std::string> FindNames(std::string_view folder, std::string_view ending);

// Grounds: each has a scene by day, with "_Day" behind its name, and one by night, with "_Night".
std::vector<std::string> FindGrounds();
