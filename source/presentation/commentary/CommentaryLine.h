#pragma once

#include <string_view>

// Something to say: a clip, or an event for which the commentary table has clips. Names are those of DefineSoundFile.h and
// ClipSequences.h, which live for ever.
struct CommentaryLine
{
    std::string_view name;
    bool             isEvent = false;

    static constexpr CommentaryLine Clip(std::string_view name) { return { name, false }; }
    static constexpr CommentaryLine Event(std::string_view name) { return { name, true }; }

    bool operator==(const CommentaryLine&) const = default;
};
