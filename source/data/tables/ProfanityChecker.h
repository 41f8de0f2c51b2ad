#pragma once

#include "data/tables/TipData.h"

#include <string_view>
#include <vector>

// Refuses names that would offend others.
class ProfanityChecker
{
public:
    ProfanityChecker();

    // Whether one of the text's words is listed, in capitals or not. A word that only contains a listed one is fine.
    bool FindFoulWords(std::string_view text) const;

private:
    std::vector<TipData> m_FoulWords;
};
