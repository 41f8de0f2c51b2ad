#pragma once

#include "engine/Log.h"
#include "engine/reflection/Json.h"
#include "engine/resources/Resources.h"

// Reads a JSON table from content/. False if it is missing; mistakes are logged, and the rest is used.
template <class T>
bool ReadJsonResource(std::string_view path, T& value)
{
    if (!Resources::GetIsRunning() || !Resources::Get().GetExists(path))
        return false;
    const std::optional<Bytes> file = Resources::Get().ReadBytes(path);
    if (!file)
        return false;
    const TextProblems problems = ReadJson(AsText(*file), value);
    if (!problems.empty())
        Log::Error(ToText(problems, path));
    return true;
}
