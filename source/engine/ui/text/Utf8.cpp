/*
 * Reads and writes UTF-8 one character at a time. Count, FindByte and ToUpper all step through a
 * text with Take, so they agree on what a character is, also where bytes are invalid.
 */
#include "engine/ui/text/Utf8.h"

namespace
{
bool GetIsInside(unsigned char byte)
{
    return (byte & 0xC0) == 0x80;
}

char32_t ToUpper(char32_t character)
{
    const bool isAscii  = character >= 'a' && character <= 'z';
    // 0xF7 is the division sign, and the capital of 0xFF isn't 32 below it, so both stay as they
    // are.
    const bool isLatin1 = character >= 0xE0 && character <= 0xFE && character != 0xF7;
    return isAscii || isLatin1 ? character - 32 : character;
}
}

// Needs `at` to be inside the text. It moves by one byte at first and by the rest only when the
// whole sequence is good, so after a failure reading goes on at the very next byte.
char32_t Utf8::Take(std::string_view text, std::size_t& at)
{
    const auto first  = static_cast<unsigned char>(text[at++]);
    // 0xC0 and 0xC1 could only begin needlessly long forms of ASCII, and 0xF5 upwards lies beyond
    // Unicode.
    const int  length = first < 0x80                    ? 1
                        : first >= 0xC2 && first < 0xE0 ? 2
                        : (first & 0xF0) == 0xE0        ? 3
                        : first >= 0xF0 && first < 0xF5 ? 4
                                                        : 0;
    if (length == 1)
        return first;
    if (length == 0 || at + static_cast<std::size_t>(length) - 1 > text.size())
        return Replacement;

    // Keeps the payload bits of the first byte, five of them for length 2. C3 A9 gives 3, then 3
    // << 6 | 0x29 = 0xE9.
    char32_t character = first & (0xFFu >> (length + 1));
    for (int i = 1; i < length; ++i)
    {
        const auto byte = static_cast<unsigned char>(text[at + static_cast<std::size_t>(i) - 1]);
        if (!GetIsInside(byte))
            return Replacement;
        character = character << 6 | (byte & 0x3Fu);
    }
    at += static_cast<std::size_t>(length) - 1;
    return character;
}

// The first byte tells the length, and the others carry six bits each: 0x20AC becomes E2 82 AC.
void Utf8::Append(std::string& text, char32_t character)
{
    const auto add = [&text](char32_t byte) { text += static_cast<char>(byte); };
    if (character < 0x80)
        return add(character);
    if (character < 0x800)
        add(0xC0 | character >> 6);
    else if (character < 0x10000)
    {
        add(0xE0 | character >> 12);
        add(0x80 | (character >> 6 & 0x3F));
    }
    else
    {
        add(0xF0 | character >> 18);
        add(0x80 | (character >> 12 & 0x3F));
        add(0x80 | (character >> 6 & 0x3F));
    }
    add(0x80 | (character & 0x3F));
}

std::size_t Utf8::Count(std::string_view text)
{
    std::size_t count = 0;
    for (std::size_t at = 0; at < text.size(); ++count)
        Take(text, at);
    return count;
}

std::size_t Utf8::FindByte(std::string_view text, std::size_t character)
{
    std::size_t at = 0;
    for (; character > 0 && at < text.size(); --character)
        Take(text, at);
    return at;
}

std::string Utf8::ToUpper(std::string_view text)
{
    std::string upper;
    upper.reserve(text.size());
    for (std::size_t at = 0; at < text.size();)
        Append(upper, ::ToUpper(Take(text, at)));
    return upper;
}
