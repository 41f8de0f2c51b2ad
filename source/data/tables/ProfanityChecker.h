#pragma once

#include "data/tables/TipData.h"

#include <string_view>
#include <vector>

// Finds offensive words in names.
class ProfanityChecker
{
public:
    ProfanityChecker();

    // Only compares whole words, in capitals or not: a word that contains a listed one is allowed.
    bool FindFoulWords(std::string_view text) const;

private:
    std::vector<TipData> m_FoulWords;
};
