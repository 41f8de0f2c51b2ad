#pragma once

#include "baker/Recipe.h"
#include "engine/reflection/Json.h"

// A job's file as a described record. What is wrong in it fails the build with its line; the rest is still read.
template <class T>
T ReadRecord(Baking& baking)
{
    T record;
    for (const TextProblem& problem : ReadJson(baking.ReadText(), record))
        baking.Fail(problem.line, problem.text);
    return record;
}
