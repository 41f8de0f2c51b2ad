#pragma once

// Tracks quotes and brackets while a line is read character by character.
class Nesting
{
public:
    // True if the character is outside all quotes and brackets, and isn't one itself.
    bool Take(char letter);

    bool GetIsInside() const { return m_IsQuoted || m_Depth != 0; }

private:
    int  m_Depth     = 0;
    bool m_IsQuoted  = false;
    bool m_IsEscaped = false;  // after a backslash in quotes
};
