#pragma once

#include <string>

// A random tip for loading screens; empty if there is none.
std::string GetTip(bool isMultiplayer);
