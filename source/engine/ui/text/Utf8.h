#pragma once

#include <cstddef>
#include <string>
#include <string_view>

// Texts are UTF-8. Each invalid byte counts as one replacement character.
namespace Utf8
{
inline constexpr char32_t Replacement = 0xFFFD;

char32_t    Take(std::string_view text, std::size_t& at);  // returns the character at `at`, and moves `at` to the next one
void        Append(std::string& text, char32_t character);
std::size_t Count(std::string_view text);                            // of characters
std::size_t FindByte(std::string_view text, std::size_t character);  // where a character begins; the end if there are fewer
std::string ToUpper(std::string_view text);                          // Latin; other scripts have no capitals
}
