#pragma once

#include <string>

// Advice to read while one waits; by chance, and empty if there is none.
std::string GetTip(bool isMultiplayer);
