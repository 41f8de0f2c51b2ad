#pragma once

#include "engine/reflection/TextProblem.h"
#include "engine/reflection/TypeBuilder.h"

#include <string>
#include <string_view>

// Any reflected value as JSON; a field's name is its key.
//
//     std::vector<StadiumData> stadiums;
//     const TextProblems problems = ReadJson(text, stadiums);
//
// Unknown keys are skipped, fields without a key keep what the value has, and null empties a list, map, optional or
// pointer and leaves anything else as it is. Enumerations are names or numbers, colours may be "#2EB872", and a record
// may be a list of its fields' values: [0, 1.5, 0]. Comments are allowed. What is wrong is reported with its line and
// path and left out; the rest is still read.
// What the build reads is checked more strictly than what comes from saves and servers: there an unknown key is a mistake.
enum class UnknownKeys { Skip, Report };

[[nodiscard]] TextProblems ReadJson(std::string_view text, const Type& type, void* value,
                                    UnknownKeys unknownKeys = UnknownKeys::Skip);

template <class T>
[[nodiscard]] TextProblems ReadJson(std::string_view text, T& value, UnknownKeys unknownKeys = UnknownKeys::Skip)
{
    return ReadJson(text, DescribedType<T>(), &value, unknownKeys);
}

// Values: one line without names, a third as long. Only for a reader with the same records, in the same order.
enum class JsonLayout { OneLine, Indented, Values };

std::string WriteJson(const Type& type, const void* value, JsonLayout layout = JsonLayout::OneLine);

template <class T>
std::string WriteJson(const T& value, JsonLayout layout = JsonLayout::OneLine)
{
    return WriteJson(DescribedType<T>(), &value, layout);
}
