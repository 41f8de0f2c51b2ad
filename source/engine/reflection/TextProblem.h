#pragma once

#include <string>
#include <string_view>
#include <vector>

// Something wrong in a text that people write. It says what was found and what would be right.
struct TextProblem
{
    int         line = 0;  // from 1
    std::string text;
    std::string file = {};  // empty: the text that was asked for
};
using TextProblems = std::vector<TextProblem>;

// One line each: "content/Home.scene:12: ...".
std::string ToText(const TextProblems& problems, std::string_view file);
