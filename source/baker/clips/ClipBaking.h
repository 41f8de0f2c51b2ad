#pragma once

#include "baker/Records.h"
#include "baker/clips/ClipPlan.h"

// Everything that the files of a folder name, together.
template <class Library>
Library ReadLibrary(Baking& baking, std::string_view pattern)
{
    Library library;
    for (const std::string& file : baking.Find(pattern))
    {
        auto more = ReadRecord<Library>(baking, file);
        library.merge(more);
        for (const auto& [name, item] : more)  // what stayed behind was there before
            baking.Fail(file, 0, "\"" + name + "\" stands in another file too. Give one of them another name.");
    }
    return library;
}

PoseLibrary ReadPoses(Baking& baking);

// "Clips/Batting/Stance" becomes that clip, and beside it the facts for the match's tables.
void WriteMade(Baking& baking, const std::string& path, MadeClip made);
