#pragma once

// Follows the quotes and brackets of a line that people write, letter by letter.
class Nesting
{
public:
    // True if the letter stands outside of them all, and is none of them itself.
    bool Take(char letter);

    bool GetIsInside() const { return m_IsQuoted || m_Depth != 0; }

private:
    int  m_Depth     = 0;
    bool m_IsQuoted  = false;
    bool m_IsEscaped = false;  // behind a backslash in quotes
};
