#pragma once

#include "baker/Records.h"
#include "baker/clips/ClipPlan.h"

// Combines the entries of all files in a folder. The same name in two files is a mistake.
template <class Library>
Library ReadLibrary(Baking& baking, std::string_view pattern)
{
    Library library;
    for (const std::string& file : baking.Find(pattern))
    {
        auto more = ReadRecord<Library>(baking, file);
        library.merge(more);
        for (const auto& [name, item] : more)  // merge() leaves existing names behind
            baking.Fail(file, 0, "\"" + name + "\" stands in another file too. Give one of them another name.");
    }
    return library;
}

PoseLibrary ReadPoses(Baking& baking);

// Writes a clip such as "Clips/Batting/Stance", and a file with its facts for the match's tables.
void WriteMade(Baking& baking, const std::string& path, MadeClip made);
