#include "user/loading/Tips.h"

#include "data/tables/EncryptedTable.h"
#include "data/tables/TipData.h"
#include "engine/Random.h"

std::string GetTip(bool isMultiplayer)
{
    std::vector<TipData> tips;
    if (!LoadTable(isMultiplayer ? "Data/MultiplayerTips" : "Data/SingleplayerTips", tips) || tips.empty())
        return "";
    return tips[static_cast<std::size_t>(Random::Other().Int(0, static_cast<int>(tips.size())))].Description;
}
