#pragma once

#include "core/defines/ItemAttributes.h"
#include "user/profile/StoreProgress.h"

#include <optional>

// A kind of pack that a player wins in matches. (The packs of the multiplayer shop are in online/shops.)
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
    int                    gemsPerHour = 0;  // the price to open it early

    const GachaData* GetID(int id) const;
};

enum class PackState { Closed, Unlocking, Ready };

// The card packs in the player's profile. Packs are passed by value, because opening one removes it from the list.
class CardPacks
{
public:
    static constexpr std::size_t MostPacks = 4;

    CardPacks();

    static std::vector<Gacha>   GetWaiting();
    const GachaData*            GetKind(Gacha pack) const { return m_Data.GetID(pack.id); }
    static PackState            GetState(Gacha pack);
    // The pack that waits for the player: one that is ready, or the first closed one if none is being unlocked.
    static std::optional<Gacha> FindDue();
    static std::string          GetTimerKey(Gacha pack);
    int                         GetGemsToOpen(Gacha pack) const;  // depends on the hours that are left; 0 when it is ready

    bool        Add(int id);  // false if all slots are taken
    void        StartUnlocking(Gacha pack);
    static void TakeAnHourOff(Gacha pack);

    // Takes the gems for an early opening, if necessary, and returns the contents. Empty if the player can't pay, or if the
    // pack was already opened.
    std::vector<ItemAttributes> Open(Gacha pack);

private:
    GachasData m_Data;
};
