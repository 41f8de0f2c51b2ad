#pragma once

#include <string>
#include <string_view>

// A term of the language files in the player's language, with its placeholder ("#amount#") filled in.
std::string TranslateTerm(const std::string& term, std::string_view placeholder, int value);
