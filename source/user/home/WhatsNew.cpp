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

bool WhatsNew::GetHasUnseen(std::string_view card)
{
    WhatsNewExclaimationData news;
    if ((card != "TOURNAMENT" && card != "Multiplayer") || !ReadJsonResource("Settings/WhatsNew.json", news))
        return false;
    return std::ranges::any_of(card == "TOURNAMENT" ? news.tournamentTypes : news.multiplayerJerseyCategories,
                               [](const std::string& entry) { return CachedData::Get<int>(entry) == 0; });
}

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
