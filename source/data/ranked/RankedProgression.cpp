#include "data/ranked/RankedProgression.h"

#include "engine/reflection/Reflect.h"

REFLECT_ENUM(PlayerRank, None, Bronze, Silver, Gold, Platinum, Diamond, Crown, Ace, Legend)

REFLECT(RankedProgressionLevelData)
{
    FIELD(UID);
    FIELD(MinValue);
    FIELD(MaxValue);
    FIELD(Level);
    FIELD(Rank);
    FIELD(Pack);
    FIELD(Logo);
    FIELD(Jersey);
    FIELD(Bat);
    FIELD(LogoID);
    FIELD(JerseyID);
    FIELD(BatID);
    FIELD(info);
}

REFLECT(SeasonGifts)
{
    Field("Rank", &Self::rank);
    Field("JerseyID", &Self::jerseyId);
    Field("LogoID", &Self::logoId);
    Field("StickerID", &Self::batStickerId);
}

REFLECT(SeasonChangeLevel)
{
    Field("CurrentLevel", &Self::currentLevel);
    Field("DowngradTo", &Self::downgradTo);
}

const RankedProgressionLevelData* RankedLadder::Find(int uid) const
{
    for (const std::vector<RankedProgressionLevelData>* rows : { &levels, &legends })
        if (const auto found = std::ranges::find(*rows, uid, &RankedProgressionLevelData::UID); found != rows->end())
            return &*found;
    return nullptr;
}

const RankedProgressionLevelData& RankedLadder::GetLevel(int experience, int place) const
{
    static const RankedProgressionLevelData none;
    if (levels.empty())
        return none;
    if (experience >= levels.back().MaxValue)
        for (const RankedProgressionLevelData& legend : legends)
            if (legend.MinValue <= place && place <= legend.MaxValue)
                return legend;
    const auto level = std::ranges::lower_bound(levels, experience, {}, &RankedProgressionLevelData::MaxValue);
    return level == levels.end() ? levels.back() : *level;
}
