#include "data/tables/ProfanityChecker.h"

#include "data/tables/EncryptedTable.h"
#include "engine/Words.h"

ProfanityChecker::ProfanityChecker()
{
    // If the list is missing, the log says so, and all names are allowed.
    [[maybe_unused]] const bool hasWords = LoadTable("Data/FoulWords", m_FoulWords);
}

bool ProfanityChecker::FindFoulWords(std::string_view text) const
{
    constexpr std::string_view Separators = " _0123456789";  // names have no spaces
    for (std::size_t start = 0; start <= text.size();)
    {
        const std::size_t      end  = std::min(text.find_first_of(Separators, start), text.size());
        const std::string_view word = text.substr(start, end - start);
        if (std::ranges::any_of(m_FoulWords, [word](const TipData& row) { return GetIsSameWord(word, row.Description); }))
            return true;
        start = end + 1;
    }
    return false;
}
