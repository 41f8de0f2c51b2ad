#include "match/batting/NewShotDiscoveredData.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"
#include "engine/files/Preferences.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"

REFLECT(NewShotDiscoveredData)
{
    FIELD(batsmanNewShotsDiscoveredCount);
}

bool DiscoverShot(int shotIndex)
{
    constexpr int     Announcements = 2;
    const std::string key           = "NewShotDiscoveredData";

    if (std::ranges::count(GameDataReader::Instance().GetGlobalData().batsmanNewShotsAnimIndex, shotIndex) == 0)
        return false;
    NewShotDiscoveredData data;
    if (const std::string text = Preferences::Get().GetText(key); !text.empty() && !ReadJson(text, data).empty())
        data = {};
    if (data.batsmanNewShotsDiscoveredCount[shotIndex]++ >= Announcements)
        return false;
    Preferences::Get().SetText(key, WriteJson(data));
    return true;
}
