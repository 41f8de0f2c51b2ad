#pragma once

#include "baker/Recipe.h"
#include "engine/reflection/Json.h"

#include <string>
#include <string_view>

// An original table, for checks that compare rows and files. If it can't be read, the recipe that packs it has reported that.
template <class T>
struct SourceTable
{
    SourceTable(Baking& baking, std::string path)
        : file(std::move(path))
        , text(baking.ReadText(file))
    {
        [[maybe_unused]] const TextProblems problems = ReadJson(text, content);
    }

    // `mark` is a text in the wrong row that isn't in earlier rows: a name in quotes.
    void Fail(Baking& baking, std::string_view mark, std::string_view problemAndRemedy) const
    {
        const std::size_t at = std::min(text.find(mark), text.size());
        baking.Fail(file, static_cast<int>(1 + std::count(text.begin(), text.begin() + at, '\n')), problemAndRemedy);
    }

    std::string file;
    std::string text;
    T           content;
};
