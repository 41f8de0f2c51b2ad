#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

class Type;

// Finds what a path in a text means, for fields that share an asset.
using AssetLoader = std::function<std::shared_ptr<void>(std::type_index type, std::string_view path)>;

// Fills a value as people write it in scene files: "yes", "1.5", "Center", "#2EB872", "0 1.5 0" for a vector, "0 90 0" in
// degrees for a rotation, "a, b" for a list, "none" for an empty optional, a path for an asset; what is more complicated
// as JSON. False if the type can't be read from this text.
[[nodiscard]] bool ReadValueText(const Type& type, void* value, std::string_view text, const AssetLoader& load);

// At commas outside of quotes and brackets. Parts lose the blanks around them.
std::vector<std::string_view> SplitAtCommas(std::string_view text);

// Without its quotes, and with "\"" , "\\" and "\n" read, if all of the text stands in quotes.
std::string Unquote(std::string_view text);
