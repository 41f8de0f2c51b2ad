#pragma once

#include "engine/Math.h"

#include <optional>
#include <string>
#include <string_view>

// Colours as people write them: "#2EB872", "#2EB872C0" with opacity, or shorter "#FFF". The # may be missing.
std::optional<Color> ColorFromText(std::string_view text);
std::string          ToText(const Color& color);
