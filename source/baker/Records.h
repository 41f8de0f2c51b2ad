#pragma once

#include "baker/Recipe.h"
#include "engine/reflection/Json.h"

// A file of content/ as a reflected record. What is wrong in it fails the build with its line; the rest is still read.
template <class T>
T ReadRecord(Baking& baking, std::string_view file)
{
    T record;
    for (const TextProblem& problem : ReadJson(baking.ReadText(file), record))
        baking.Fail(file, problem.line, problem.text);
    return record;
}

// The job's own file.
template <class T>
T ReadRecord(Baking& baking)
{
    return ReadRecord<T>(baking, baking.GetSubject());
}
