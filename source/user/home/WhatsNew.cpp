/*
 * Compares the list of new entries with two marks for each in CachedData: its own name once it has
 * been visited, and the name with "_FOLLOWED" once its mode was opened under a ribbon. The list is
 * read again on each call, so nothing is kept here between calls.
 */
#include "user/home/WhatsNew.h"

#include "data/saves/CachedData.h"
#include "engine/reflection/Reflect.h"
#include "engine/ui/JsonResource.h"

struct WhatsNewExclaimationData
{
    std::vector<std::string> multiplayerJerseyCategories;
    std::vector<std::string> tournamentTypes;
};

REFLECT(WhatsNewExclaimationData)
{
    FIELD(multiplayerJerseyCategories);
    FIELD(tournamentTypes);
}

namespace
{
// What is new in the card's mode, and the player hasn't visited yet.
std::vector<std::string> FindUnseen(std::string_view card)
{
    WhatsNewExclaimationData news;
    // Other cards return before the file is read; a file that can't be read counts as no news.
    if ((card != "TOURNAMENT" && card != "Multiplayer") || !ReadJsonResource("Settings/WhatsNew.json", news))
        return {};
    std::vector<std::string> entries = card == "TOURNAMENT" ? news.tournamentTypes : news.multiplayerJerseyCategories;
    std::erase_if(entries, [](const std::string& entry) { return CachedData::Get<int>(entry) != 0; });
    return entries;
}

std::string GetFollowedKey(const std::string& entry)
{
    return entry + "_FOLLOWED";
}
}

bool WhatsNew::GetHasUnseen(std::string_view card)
{
    return !FindUnseen(card).empty();
}

// One entry that is neither visited nor followed is enough: if A was followed and B is added
// later, the ribbon comes back for B.
bool WhatsNew::GetHasRibbon(std::string_view card)
{
    return std::ranges::any_of(FindUnseen(card),
                               [](const std::string& entry) { return CachedData::Get<int>(GetFollowedKey(entry)) == 0; });
}

void WhatsNew::FollowRibbon(std::string_view card)
{
    // Marks all unseen entries at once, but leaves them unseen, so their own marks inside the mode
    // remain.
    if (GetHasRibbon(card))
        for (const std::string& entry : FindUnseen(card))
            CachedData::Set(GetFollowedKey(entry), 1);
}

// An entry that isn't on the list is never new, even if it was never visited.
bool WhatsNew::GetIsUnseen(std::string_view entry)
{
    WhatsNewExclaimationData news;
    return ReadJsonResource("Settings/WhatsNew.json", news) &&
           (std::ranges::count(news.tournamentTypes, entry) > 0 ||
            std::ranges::count(news.multiplayerJerseyCategories, entry) > 0) &&
           CachedData::Get<int>(entry) == 0;
}

void WhatsNew::MarkAsSeen(std::string_view entry)
{
    CachedData::Set(entry, 1);
}
