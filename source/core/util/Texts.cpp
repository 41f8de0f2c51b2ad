/*
 * Shortens, compares and formats short texts for display. Lengths count characters of UTF-8, not
 * bytes, so a cut never splits a character; the shortening functions all build on NormalizeLength.
 */
#include "core/util/Texts.h"

#include "engine/ui/text/Utf8.h"

#include <fmt/format.h>

std::string Extensions::ToRoman(int number)
{
    // Falls from large to small, with pairs such as IV as signs of their own, so taking the
    // largest that fits is enough: 14 gives X, then IV.
    constexpr std::pair<int, std::string_view> Signs[] = { { 1000, "M" }, { 900, "CM" }, { 500, "D" }, { 400, "CD" },
                                                           { 100, "C" },  { 90, "XC" },  { 50, "L" },  { 40, "XL" },
                                                           { 10, "X" },   { 9, "IX" },   { 5, "V" },   { 4, "IV" },
                                                           { 1, "I" } };
    // 4500 splits into 4 and 500. The first part can itself be 4000 or more, which nests the
    // brackets: 4000000 gives "((IV))".
    if (number >= 4000)
        return fmt::format("({}){}", ToRoman(number / 1000), ToRoman(number % 1000));

    // Stays empty for zero and negative numbers.
    std::string text;
    for (const auto& [value, sign] : Signs)
        for (; number >= value; number -= value)
            text += sign;
    return text;
}

std::string Extensions::Extended(std::string_view text, std::size_t longest)
{
    // Below 2 there is no room for the dots and the subtraction would wrap around, so the text is
    // returned whole.
    return Utf8::Count(text) <= longest || longest < 2 ? std::string(text)
                                                       : fmt::format("{}..", NormalizeLength(text, longest - 2));
}

std::string Extensions::NormalizeLength(std::string_view text, std::size_t longest)
{
    return std::string(text.substr(0, Utf8::FindByte(text, longest)));
}

bool Extensions::Contains(std::string_view text, std::string_view wanted)
{
    return Utf8::ToUpper(text).find(Utf8::ToUpper(wanted)) != std::string::npos;
}

std::string Extensions::Abbreviate(std::string_view text, std::size_t length)
{
    return text.empty() ? "NULL" : Utf8::ToUpper(NormalizeLength(text, length));
}

std::string Extensions::ShortenToSixChar(std::string_view text)
{
    const std::size_t count = Utf8::Count(text);
    // "ABCDEFGH" becomes "ABCFGH".
    return count <= 6 ? std::string(text)
                      : fmt::format("{}{}", NormalizeLength(text, 3), text.substr(Utf8::FindByte(text, count - 3)));
}
