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
// Unknown keys are ignored, and missing ones leave their fields unchanged. null empties a list, map, optional or pointer, and
// doesn't change other fields. Enumerations are names or numbers, colours may be "#2EB872", and a record may be a list of its
// fields' values: [0, 1.5, 0]. Comments are allowed. Mistakes are reported with line and path; the rest is still read.
// Report is for files in the build, where an unknown key is a mistake; saves and servers may have others.
enum class UnknownKeys { Skip, Report };

[[nodiscard]] TextProblems ReadJson(std::string_view text, const Type& type, void* value,
                                    UnknownKeys unknownKeys = UnknownKeys::Skip);

template <class T>
[[nodiscard]] TextProblems ReadJson(std::string_view text, T& value, UnknownKeys unknownKeys = UnknownKeys::Skip)
{
    return ReadJson(text, DescribedType<T>(), &value, unknownKeys);
}

// Values is one line without names, a third as long. It can only be read with the same records and order of fields.
enum class JsonLayout { OneLine, Indented, Values };

std::string WriteJson(const Type& type, const void* value, JsonLayout layout = JsonLayout::OneLine);

template <class T>
std::string WriteJson(const T& value, JsonLayout layout = JsonLayout::OneLine)
{
    return WriteJson(DescribedType<T>(), &value, layout);
}
