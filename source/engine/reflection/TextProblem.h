#pragma once

#include <string>
#include <string_view>
#include <vector>

// A mistake in a text file. `message` says what was found, and what would be correct.
struct TextProblem
{
    int         line = 0;  // from 1
    std::string text;
    std::string file = {};  // empty: the file that is being read
};
using TextProblems = std::vector<TextProblem>;

// One line for each: "content/Home.scene:12: ...".
std::string ToText(const TextProblems& problems, std::string_view file);
