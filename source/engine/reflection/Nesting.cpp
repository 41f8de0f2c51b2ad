#include "engine/reflection/Nesting.h"

bool Nesting::Take(char letter)
{
    if (m_IsEscaped)
        m_IsEscaped = false;
    else if (letter == '"')
        m_IsQuoted = !m_IsQuoted;
    else if (m_IsQuoted)
        m_IsEscaped = letter == '\\';
    else if (letter == '(' || letter == '[' || letter == '{')
        ++m_Depth;
    else if (letter == ')' || letter == ']' || letter == '}')
        --m_Depth;
    else
        return m_Depth == 0;
    return false;
}
