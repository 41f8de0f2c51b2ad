#pragma once

#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"

#include <optional>
#include <string_view>
#include <vector>

struct StadiumData;
struct UserProfile;

std::string_view GetGroundCity(StadiumTags stadium);  // "MUMBAI"

// The ways to play at a ground. None: it is open.
struct GroundOffers
{
    std::optional<ItemAttributes> rent;          // from the wallet, for one match
    std::optional<ItemAttributes> rentForMoney;  // for one match without adverts
    std::optional<ItemAttributes> buyForMoney;   // for good
    bool                          hasVideo = false;
    bool                          isPaid   = false;  // rented for money, and not yet played on

    bool GetIsOpen() const { return isPaid || (!rent && !rentForMoney && !buyForMoney && !hasVideo); }
};

GroundOffers GetGroundOffers(const StadiumData& ground, const UserProfile& profile);

// The grounds in the order of the day: free ones lead at first, the dearer ones once the player has been around for a while.
std::vector<const StadiumData*> ListGroundsByLoginDay(std::int64_t nowUtcTicks);
// Those on which online matches are played, as far as every device has them.
std::vector<const StadiumData*> ListOnlineGrounds();

// False, after offering the download, if the ground isn't on this device yet.
[[nodiscard]] bool CheckGroundIsDownloaded(StadiumTags stadium);
