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
        FailAt(baking, text.find(mark), problemAndRemedy);
    }

    // For a row that may be a copy of an earlier one: `mark` isn't in later rows.
    void FailLast(Baking& baking, std::string_view mark, std::string_view problemAndRemedy) const
    {
        FailAt(baking, text.rfind(mark), problemAndRemedy);
    }

    std::string file;
    std::string text;
    T           content;

private:
    void FailAt(Baking& baking, std::size_t at, std::string_view problemAndRemedy) const
    {
        const auto end = text.begin() + static_cast<std::ptrdiff_t>(std::min(at, text.size()));
        baking.Fail(file, static_cast<int>(1 + std::count(text.begin(), end, '\n')), problemAndRemedy);
    }
};

// The keys whose values an earlier row has, too: "Logo, Abv". New rows are often copied, and something is forgotten.
template <class Row, std::size_t Count>
std::string FindCopied(const std::vector<Row>& rows, const Row& row,
                       const std::pair<std::string_view, std::string Row::*> (&ownValues)[Count])
{
    std::string keys;
    for (const auto& [key, member] : ownValues)
        if (!(row.*member).empty() && &*std::ranges::find(rows, row.*member, member) != &row)
            keys += (keys.empty() ? "" : ", ") + std::string(key);
    return keys;
}
