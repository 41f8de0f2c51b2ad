/*
 * Converts colours between hexadecimal text and floats from 0 to 1. Reading brings each accepted
 * form to eight digits first, so a single parse serves them all.
 */
#include "engine/ColorText.h"

#include <charconv>
#include <fmt/format.h>

std::optional<Color> ColorFromText(std::string_view text)
{
    if (text.starts_with('#'))
        text.remove_prefix(1);

    std::string digits(text);
    if (text.size() == 3 || text.size() == 4)
    {
        // Doubles each digit: "F80" becomes "FF8800", and then "FF8800FF" with the opacity added
        // below.
        digits.clear();
        for (const char digit : text)
            digits.append(2, digit);
    }
    if (digits.size() == 6)
        digits += "FF";

    std::uint32_t value     = 0;
    const auto [end, error] = std::from_chars(digits.data(), digits.data() + digits.size(), value, 16);
    // Comparing `end` rejects texts that only begin with valid digits, such as "12345G78".
    if (digits.size() != 8 || error != std::errc() || end != digits.data() + digits.size())
        return std::nullopt;

    const auto part = [value](int shift) { return static_cast<float>(value >> shift & 0xFFu) / 255.0f; };
    return Color{ part(24), part(16), part(8), part(0) };
}

std::string ToText(const Color& color)
{
    // Rounding makes bytes survive a round trip, and clamping keeps each part at two digits.
    const auto  part = [](float value) { return std::lround(Clamp01(value) * 255.0f); };
    std::string text = fmt::format("#{:02X}{:02X}{:02X}", part(color.red), part(color.green), part(color.blue));
    if (color.alpha < 1)
        text += fmt::format("{:02X}", part(color.alpha));
    return text;
}
