#pragma once

#include "baker/Recipe.h"
#include "engine/reflection/Json.h"

#include <string>
#include <string_view>

// An original table, for checks that compare rows and files.
template <class T>
struct SourceTable
{
    SourceTable(Baking& baking, std::string path)
        : file(std::move(path))
        , text(baking.ReadText(file))
    {
        // The recipe that packs it reports a wrong value. But without its rows, this job would only spoil what it has made before.
        for (const TextProblem& problem : ReadJson(text, content))
            if (problem.text.starts_with(NoJson))
                baking.Fail(file, problem.line, problem.text);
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
