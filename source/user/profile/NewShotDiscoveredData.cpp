/*
 * Remembers in the local cached data how often each of the game's rare shots was announced, so
 * that the player hears about one just twice. DiscoverShot reads the counts as JSON, raises one
 * and writes them back.
 */
#include "user/profile/NewShotDiscoveredData.h"

#include "data/saves/CachedData.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"

REFLECT(NewShotDiscoveredData)
{
    FIELD(batsmanNewShotsDiscoveredCount);
}

namespace
{
constexpr const char* DiscoveredShots = "NewShotDiscoveredData";
}

bool DiscoverShot(int shotIndex)
{
    constexpr int Announcements = 2;

    // An ordinary shot ends here, before the saved counts are read or changed.
    if (std::ranges::count(GameDataReader::Instance().GetGlobalData().batsmanNewShotsAnimIndex, shotIndex) == 0)
        return false;
    NewShotDiscoveredData data;
    // A text that can't be parsed starts the counts afresh, since a failed read may have filled
    // only part of the data.
    if (const std::string text = CachedData::Get<std::string>(DiscoveredShots); !text.empty() && !ReadJson(text, data).empty())
        data = {};
    // A shot that isn't in the map starts at 0. The old count is compared, so 0 and 1 announce it
    // and 2 doesn't. That third call returns before Set, so the saved count stays at 2.
    if (data.batsmanNewShotsDiscoveredCount[shotIndex]++ >= Announcements)
        return false;
    CachedData::Set(DiscoveredShots, WriteJson(data));
    return true;
}
