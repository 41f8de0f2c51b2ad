#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

class Type;

// Loads an asset by its path in a text.
using AssetLoader = std::function<std::shared_ptr<void>(std::type_index type, std::string_view path)>;

// Reads a value as written in scene files: "yes", "1.5", "Center", "#2EB872", "0 1.5 0" for a vector, "0 90 0" in degrees for a
// rotation, "a, b" for a list, "none" for an empty optional, a path for an asset, and JSON for everything else. False if the
// text doesn't fit the type.
[[nodiscard]] bool ReadValueText(const Type& type, void* value, std::string_view text, const AssetLoader& load);

// Splits at commas outside of quotes and brackets, and removes spaces around the parts.
std::vector<std::string_view> SplitAtCommas(std::string_view text);

// If the whole text is in quotes, removes them, and replaces "\"" , "\\" and "\n" inside.
std::string Unquote(std::string_view text);
