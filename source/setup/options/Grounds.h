#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"

#include <optional>
#include <string_view>
#include <vector>

struct StadiumData;
struct UserProfile;

std::vector<StadiumTags> ListGroundTags();                    // by number
std::string_view         GetGroundCity(StadiumTags stadium);  // "MUMBAI": the name that all screens show

// The ways to unlock a ground. All empty: it is open.
struct GroundOffers
{
    std::optional<ItemAttributes> rent;          // from the wallet, for one match
    std::optional<ItemAttributes> rentForMoney;  // for one match without adverts
    std::optional<ItemAttributes> buyForMoney;   // permanently
    bool                          hasVideo = false;
    bool                          isPaid   = false;  // rented for money, and no match was played yet

    bool GetIsOpen() const { return isPaid || (!rent && !rentForMoney && !buyForMoney && !hasVideo); }
};

// Writes down for the player which grounds are free, so that they stay open to him if an update locks them.
void KeepFreeGrounds(UserProfile& profile);

GroundOffers GetGroundOffers(const StadiumData& ground, const UserProfile& profile);

// Grounds in the order for today: at first free ones come first, and expensive ones after some days of playing.
std::vector<const StadiumData*> ListGroundsByLoginDay(std::int64_t nowUtcTicks);
// Grounds for online matches, which every device has.
std::vector<const StadiumData*> ListOnlineGrounds();

// False if the ground isn't on this device yet; offers the download.
[[nodiscard]] bool CheckGroundIsDownloaded(StadiumTags stadium);
