#pragma once

#include <string>
#include <string_view>
#include <vector>

// A term of the language files in the player's language, with its placeholder ("#amount#") filled in.
std::string TranslateTerm(const std::string& term, std::string_view placeholder, int value);

// Translates a sentence with "{}" for a name: "{} WON BY 12 RUNS". The language tables can't contain every name.
std::string WithName(std::string_view sentence, std::string_view name);

// The same with several names. Translations can change their order with numbers: "{1} ... {0}".
std::string WithNames(std::string_view sentence, const std::vector<std::string>& names);
