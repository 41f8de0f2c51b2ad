#pragma once

#include <string>
#include <string_view>

// A term of the language files in the player's language, with its placeholder ("#amount#") filled in.
std::string TranslateTerm(const std::string& term, std::string_view placeholder, int value);

// Translates a sentence that has "{}" in place of a name, which no table could hold: "{} WON BY 12 RUNS".
std::string WithName(std::string_view sentence, std::string_view name);
