/*
 * Trims, lowers and compares words byte by byte.
 */
#include "engine/Words.h"

#include <algorithm>
#include <cctype>

std::string_view Trim(std::string_view text)
{
    constexpr std::string_view Blanks = " \t\r";
    const std::size_t          first  = text.find_first_not_of(Blanks);
    // In " ab " the first letter is at 1 and the last at 2, so 2 - 1 + 1 = 2 characters remain.
    // The result points into the given text.
    return first == std::string_view::npos ? std::string_view() : text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

std::string ToSmallLetters(std::string_view text)
{
    std::string small(text);
    std::ranges::transform(small, small.begin(), [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
    return small;
}

bool GetIsSameWord(std::string_view a, std::string_view b)
{
    return std::ranges::equal(a, b, [](unsigned char x, unsigned char y) { return std::tolower(x) == std::tolower(y); });
}
