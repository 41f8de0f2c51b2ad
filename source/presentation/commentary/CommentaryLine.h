#pragma once

#include <string_view>

// Something to say: the name of a clip, or of an event in the commentary table. The names are constants of DefineSoundFile.h
// and ClipSequences.h, so the view stays valid.
struct CommentaryLine
{
    std::string_view name;
    bool             isEvent = false;

    static constexpr CommentaryLine Clip(std::string_view name) { return { name, false }; }
    static constexpr CommentaryLine Event(std::string_view name) { return { name, true }; }

    bool operator==(const CommentaryLine&) const = default;
};
