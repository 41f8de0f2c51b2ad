#pragma once

#include "baker/Recipe.h"
#include "engine/reflection/Json.h"

#include <string>
#include <string_view>

// A table as it was written, for checks that compare rows and files. What is no table at all was reported when it was packed.
template <class T>
struct SourceTable
{
    SourceTable(Baking& baking, std::string path)
        : file(std::move(path))
        , text(baking.ReadText(file))
    {
        [[maybe_unused]] const TextProblems problems = ReadJson(text, content);
    }

    // `mark` stands in the row that is wrong, and in no earlier one: a quoted name.
    void Fail(Baking& baking, std::string_view mark, std::string_view problemAndRemedy) const
    {
        const std::size_t at = std::min(text.find(mark), text.size());
        baking.Fail(file, static_cast<int>(1 + std::count(text.begin(), text.begin() + at, '\n')), problemAndRemedy);
    }

    std::string file;
    std::string text;
    T           content;
};
