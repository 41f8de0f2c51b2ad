#pragma once

#include <string>
#include <string_view>
#include <vector>

// A term of the language files in the player's language, with its placeholder ("#amount#") filled in.
std::string TranslateTerm(const std::string& term, std::string_view placeholder, int value);

// Translates a sentence that has "{}" in place of a name, which no table could hold: "{} WON BY 12 RUNS".
std::string WithName(std::string_view sentence, std::string_view name);

// The same with several names, which stay as they are. A language that needs another order numbers them: "{1} ... {0}".
std::string WithNames(std::string_view sentence, const std::vector<std::string>& names);
