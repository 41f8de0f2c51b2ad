#pragma once

#include "engine/ui/text/TextLayout.h"

// Follows the tags of a text: gives its pieces one after another, each with the format that holds there.
class TextTags
{
public:
    TextTags(std::string_view text, const TextFormat& format);

    struct Piece
    {
        std::string_view text;
        std::string_view sprite;  // in place of a text
        TextFormat       format;
    };
    // False at the end. What looks like a tag but is none is text.
    bool Take(Piece& piece);

private:
    enum class Kind { Color, Size, Bold, Italic };
    struct Change
    {
        Kind       kind;
        TextFormat before;
    };

    // The length of a tag that was understood, or 0.
    std::size_t Follow(std::string_view text);
    bool        Open(std::string_view name, std::string_view value);
    bool        Close(std::string_view name);

    std::string_view    m_Rest;
    TextFormat          m_Format;
    float               m_WholeSize;
    std::string_view    m_Sprite;
    std::vector<Change> m_Open;
};
