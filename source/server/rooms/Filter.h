#pragma once

#include "protocol/Value.h"

// A search among the properties that rooms show to their lobby. It has one of two shapes, and never reaches the database:
//     C1 = "true" AND C3 = 4
//     C1 = "true" AND (C3 = 4 OR C3 = 5)
class Filter
{
public:
    // An empty text matches every room. None for any other shape.
    [[nodiscard]] static std::optional<Filter> Parse(const std::string& text);

    bool GetMatches(const Protocol::Table& properties) const;

private:
    std::string       m_FlagKey, m_NumberKey;
    Protocol::IntList m_Numbers;
};
