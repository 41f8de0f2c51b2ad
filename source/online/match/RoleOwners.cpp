/*
 * Works out which seated player decides for each batsman and bowler, and whether this device,
 * another one or the computer acts for him. AssignOwners writes an owner's user into the stats of
 * the players in the middle. GetRoleOwners reads these back, or derives who must choose a missing
 * player, and GetSeatDrivers translates the result for this device. A null owner stands for the
 * computer throughout.
 */
#include "online/match/RoleOwners.h"

#include "match/gameplay/MatchInfo.h"

#include <algorithm>

namespace
{
UserTeam GetBattingSide(const MatchInfo& match, const MatchSeats& seats)
{
    return match.GetIsUserBatting() ? seats.GetOwnSide() : seats.GetOtherSide();
}

UserTeam GetFieldingSide(const MatchInfo& match, const MatchSeats& seats)
{
    return match.GetIsUserBatting() ? seats.GetOtherSide() : seats.GetOwnSide();
}

// The stored user counts only if he has a seat on that side; otherwise the side's home player
// takes over, who may be null.
template <class Stats>
const SeatedPlayer* GetOwner(const Stats* stats, UserTeam side, const MatchSeats& seats)
{
    const SeatedPlayer* owner = stats ? seats.Find(stats->ID_CoopML) : nullptr;
    return owner && GetSide(owner->seat) == side ? owner : seats.GetHomePlayer(side);
}

const SeatedPlayer* GetPartnerOrSelf(const SeatedPlayer* player, const MatchSeats& seats)
{
    const SeatedPlayer* partner = player ? seats.GetPartner(player->user) : nullptr;
    return partner ? partner : player;
}

const BatsmanStats* GetBatsmanAtCrease(const MatchInfo& match, int slot)
{
    const BatsmanStats* batsman = match.GetCurrentBatsman(slot);
    return batsman && GetIsAtCrease(batsman->batStatus) ? batsman : nullptr;
}

// The partner of the player whose batsman is still in gets the next one. One player chooses both openers.
const SeatedPlayer* GetNextBatsmansOwner(const MatchInfo& match, const MatchSeats& seats)
{
    const UserTeam side = GetBattingSide(match, seats);
    // Until the openers are selected, a batsman already at the crease is ignored, so the home
    // player chooses the second opener too.
    for (const int slot : { 0, 1 })
        if (const BatsmanStats* batsman = GetBatsmanAtCrease(match, slot); batsman && match.isOpenerSelected)
            return GetPartnerOrSelf(GetOwner(batsman, side, seats), seats);
    return seats.GetHomePlayer(side);
}

// After an over, the partner chooses the next bowler.
const SeatedPlayer* GetNextBowlersOwner(const BowlerStats* last, const MatchInfo& match, const MatchSeats& seats)
{
    const UserTeam side = GetFieldingSide(match, seats);
    return last ? GetPartnerOrSelf(GetOwner(last, side, seats), seats) : seats.GetHomePlayer(side);
}
}

const SeatedPlayer* RoleOwners::Get(Role role) const
{
    return role == Role::Striker ? striker : role == Role::NonStriker ? nonStriker : bowler;
}

RoleOwners GetRoleOwners(const MatchInfo& match, const MatchSeats& seats)
{
    RoleOwners owners;
    if (match.isBatsmanSelected)
    {
        const UserTeam side = GetBattingSide(match, seats);
        owners.striker      = GetOwner(match.GetStriker(), side, seats);
        owners.nonStriker   = GetOwner(match.GetNonStriker(), side, seats);
    }
    else
        owners.striker = owners.nonStriker = GetNextBatsmansOwner(match, seats);
    // While the next bowler is still to be chosen, the match's current bowler is taken as the one
    // of the last over, so the choice goes to his owner's partner.
    const BowlerStats* bowler = match.GetCurrentBowler();
    owners.bowler             = match.isBowlerSelected ? GetOwner(bowler, GetFieldingSide(match, seats), seats)
                                                       : GetNextBowlersOwner(bowler, match, seats);
    return owners;
}

void AssignOwners(MatchInfo& match, const MatchSeats& seats)
{
    const UserTeam side = GetBattingSide(match, seats);
    for (const int slot : { 0, 1 })
    {
        BatsmanStats* batsman = match.GetCurrentBatsman(slot);
        // An owner with a seat is kept, so repeated calls don't move a batsman from one partner to
        // the other.
        if (!batsman || seats.Find(batsman->ID_CoopML))
            continue;
        // With two new openers at the crease, slot 0 finds no owner in slot 1 and goes to home
        // player A; slot 1 then finds A and goes to his partner.
        const BatsmanStats* other = GetBatsmanAtCrease(match, 1 - slot);
        const SeatedPlayer* owner = other && seats.Find(other->ID_CoopML)
                                        ? GetPartnerOrSelf(GetOwner(other, side, seats), seats)
                                        : seats.GetHomePlayer(side);
        if (owner)
            batsman->ID_CoopML = owner->user;
    }

    BowlerStats* bowler = match.isBowlerSelected ? match.GetCurrentBowler() : nullptr;
    if (!bowler)
        return;
    const std::vector<BowlerStats>& bowlers = match.GetBowlers(match.currentInningsIndex);
    // The bowler's owner is set anew on each call, from the previous bowler and not from his own
    // old ID, since he may come back in the other partner's turn. If nobody has bowled before him,
    // he goes to the home player.
    const auto                      last    = std::ranges::find(bowlers, match.previousBowlerID, &BowlerStats::ID);
    if (const SeatedPlayer* owner = GetNextBowlersOwner(last == bowlers.end() ? nullptr : &*last, match, seats))
        bowler->ID_CoopML = owner->user;
}

Drivers GetSeatDrivers(const MatchInfo& match, const MatchSeats& seats)
{
    const RoleOwners    owners     = GetRoleOwners(match, seats);
    const SeatedPlayer* own        = seats.Find(seats.GetOwnUser());
    // Without the check for null, a device whose user has no seat would count as the decider when
    // the computer both bats and bowls.
    const bool          isDecider  = own && owners.GetDecider() == own;
    const bool          isChoosing = !match.isBatsmanSelected || !match.isBowlerSelected;
    const auto          getDriver  = [&](const SeatedPlayer* owner) {
        if (!owner)  // every device chooses the same players for the computer
            return isDecider || isChoosing ? Driver::Computer : Driver::Remote;
        return owner == own ? Driver::Local : Driver::Remote;
    };
    return { getDriver(owners.striker), getDriver(owners.nonStriker), getDriver(owners.bowler), getDriver(owners.bowler),
             isDecider };
}
