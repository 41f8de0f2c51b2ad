#pragma once

#include "core/defines/ItemAttributes.h"
#include "user/profile/StoreProgress.h"

#include <optional>

// One kind of pack.
struct GachaData
{
    int                         id = 0;
    std::string                 name;
    std::string                 imageName;
    int                         coolDownTimeAfterUnlock = 0;  // hours
    std::vector<ItemAttributes> rewardList;
};

struct GachasData
{
    std::vector<GachaData> gachas;
    int                    gemsPerHour = 0;  // to open one at once

    const GachaData* GetID(int id) const;
};

enum class PackState { Closed, Unlocking, Ready };

// The packs that wait in the player's profile. Packs are passed by value: opening one removes it from the list.
class CardPacks
{
public:
    static constexpr std::size_t MostPacks = 4;

    CardPacks();

    static std::vector<Gacha> GetWaiting();
    const GachaData*          GetKind(Gacha pack) const { return m_Data.GetID(pack.id); }
    static PackState          GetState(Gacha pack);
    static std::string        GetTimerKey(Gacha pack);
    int                       GetGemsToOpen(Gacha pack) const;  // for each hour that has begun; 0 when it is ready

    bool        Add(int id);  // false if all slots are taken
    void        StartUnlocking(Gacha pack);
    static void TakeAnHourOff(Gacha pack);

    // Takes the gems that are due, if any, and gives its goods. Nothing if he can't pay, or it was opened before.
    std::vector<ItemAttributes> Open(Gacha pack);

private:
    GachasData m_Data;
};
