#pragma once

#include "engine/ui/text/TextLayout.h"

// Splits a text at its tags into pieces, each with its format.
class TextTags
{
public:
    TextTags(std::string_view text, const TextFormat& format);

    struct Piece
    {
        std::string_view text;
        std::string_view sprite;  // instead of a text
        TextFormat       format;
    };
    // False at the end. Unknown tags are treated as text.
    bool Take(Piece& piece);

private:
    enum class Kind { Color, Size, Bold, Italic };
    struct Change
    {
        Kind       kind;
        TextFormat before;
    };

    // Applies a tag, and returns its length; 0 if it isn't valid.
    std::size_t Follow(std::string_view text);
    bool        Open(std::string_view name, std::string_view value);
    bool        Close(std::string_view name);

    std::string_view    m_Rest;
    TextFormat          m_Format;
    float               m_WholeSize;
    std::string_view    m_Sprite;
    std::vector<Change> m_Open;
};
