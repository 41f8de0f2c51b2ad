#pragma once

#include <charconv>
#include <optional>
#include <string>
#include <string_view>

// For words in files, names and commands. For players' texts, see engine/ui/text/Utf8.h.

std::string_view Trim(std::string_view text);  // removes spaces at both ends
std::string      ToSmallLetters(std::string_view text);

// Compares without regard to capitals.
bool GetIsSameWord(std::string_view a, std::string_view b);

// None unless the whole text is a number that fits into the type.
template <class Number>
std::optional<Number> ReadNumber(std::string_view text)
{
    Number number           = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}
