#pragma once

#include "baker/Recipe.h"
#include "engine/reflection/Json.h"

// Reads a file of content/ into a reflected record. Mistakes are reported with their lines, and make the build fail; the rest
// is still read.
template <class T>
T ReadRecord(Baking& baking, std::string_view file)
{
    T record;
    for (const TextProblem& problem : ReadJson(baking.ReadText(file), record, UnknownKeys::Report))
        baking.Fail(file, problem.line, problem.text);
    return record;
}

// The same for the job's own file.
template <class T>
T ReadRecord(Baking& baking)
{
    return ReadRecord<T>(baking, baking.GetSubject());
}
