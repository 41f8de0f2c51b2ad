#pragma once

#include "protocol/Value.h"

// A search by the properties that a lobby shows. It is never used as SQL, and has one of two forms:
//
//     C1 = "true" AND C3 = 4
//     C1 = "true" AND (C3 = 4 OR C3 = 5)
class Filter
{
public:
    // An empty text accepts every room. None for other forms.
    [[nodiscard]] static std::optional<Filter> Parse(const std::string& text);

    bool GetMatches(const Protocol::Table& properties) const;

private:
    std::string       m_FlagKey, m_NumberKey;
    Protocol::IntList m_Numbers;
};
