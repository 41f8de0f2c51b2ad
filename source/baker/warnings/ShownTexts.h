#pragma once

#include <string>
#include <string_view>
#include <vector>

// A text that code shows to players. Each value in it is a #, as in the files of content/Texts/hi/.
struct ShownText
{
    std::string text;
    std::size_t at = 0;  // of its first literal
};

// Reads the arguments of functions such as SetText. Texts that contain names must use WithName, because they can't be looked up.
std::vector<ShownText> FindShownTexts(std::string_view code);

struct Literal
{
    std::string text;
    std::size_t last = 0;  // its closing quotation mark
};

// The literal at this quotation mark, joined with those that directly follow it.
Literal TakeLiteral(std::string_view code, std::size_t start);
