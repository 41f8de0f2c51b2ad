/*
 * Reads the tips for one kind of match, and picks one at random.
 */
#include "user/loading/Tips.h"

#include "data/tables/EncryptedTable.h"
#include "engine/Random.h"

std::vector<TipData> LoadTips(bool isMultiplayer)
{
    std::vector<TipData> tips;
    // Drops whatever a failed read left behind, so ChooseTip falls back to its own text.
    if (!LoadTable(isMultiplayer ? "Data/MultiplayerTips" : "Data/SingleplayerTips", tips))
        tips.clear();
    return tips;
}

std::string ChooseTip(const std::vector<TipData>& tips)
{
    if (tips.empty())
        return "LOADING...";
    return tips[static_cast<std::size_t>(Random::Other().Int(0, static_cast<int>(tips.size())))].Description;
}
