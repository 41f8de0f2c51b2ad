/*
 * Takes the stake of an online match when it begins and pays out when its result is known. Pay
 * records in the profile what was really taken, and Settle finds that record by the match, works
 * out the reward with GetReward and removes the record. Stakes of earlier matches wait in
 * leftStakes, so a late result can still be settled. The ranked team is paid before the profile
 * and remembers the match, which lets an interrupted settlement run again without paying the team
 * twice.
 */
#include "online/tours/Stakes.h"

#include "data/ranked/RankedDataUpdater.h"
#include "economy/packs/CardPacks.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Log.h"
#include "online/ranked/RankedEleven.h"
#include "online/tours/ToursData.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/ProfileTransaction.h"
#include "user/profile/UserCareer.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

namespace
{
// The ranked team is a document of its own. It remembers the match, in case the game ends between the two.
void PayTeam(const OnlineStake& stake, bool isLast, const OnlineOutcome& outcome, const OnlineReward& reward)
{
    const std::string&     match = stake.match;
    const RankedUserModel* team  = RankedDataUpdater::Instance().GetModel();
    // If the game ended after the team was paid, the stake is still open and Settle runs again.
    // This return then skips the team, and Settle goes on with the profile.
    if (!team || team->settledMatch == match)
        return;
    RankedDataUpdater::Instance().Change([&](RankedUserModel& model) {
        model.settledMatch = match;
        if (outcome.result == MatchResult::None && isLast)
            ReturnContracts(model);  // the cards remember only what the last match took
        // The team comes from a saved number, so it is clamped to the existing types. With three
        // types, a 7 would become 2.
        const int lastTeam = static_cast<int>(RankedTeamTypes) - 1;
        model.AddExperience(static_cast<RankedTeamType>(std::clamp(stake.team, 0, lastTeam)), reward.xp);
        model.mp += reward.mp;
        model.mc += reward.mc;
        // Room types count from 1, so type 1 is stored at index 0, and 0 or a type beyond the
        // array is skipped. The number of matches replaces the old one and isn't added to it.
        if (stake.roomType > 0 && stake.roomType <= std::ssize(model.mchPlyd2p))
            model.mchPlyd2p[static_cast<std::size_t>(stake.roomType - 1)] = outcome.roomMatches;
    });
}
}

void Stakes::Pay(const std::string& match, int tour, bool isFriendly, int overs)
{
    constexpr std::size_t MostLeft = 10;  // if the server is gone for good, these are never settled

    const ProfileTransaction transaction;
    UserProfile&             profile = GameManager::Instance()->GetUserProfile();
    // Moves the stake of the previous match, if it is still open, to the front of the list. This
    // must happen before onlineStake is overwritten below. With ten older stakes and one open, the
    // resize drops the oldest.
    profile.leftStakes               = ListOpen();
    profile.leftStakes.resize(std::min(profile.leftStakes.size(), MostLeft));
    const auto      team = GetRankedTeamType(GameManager::Instance()->GetMatchType());
    const Account*  user = Accounts::Instance().GetUser();
    OnlineStake     stake{ .match       = match,
                           .account     = user ? user->id : "",
                           .tour        = tour,
                           .isFriendly  = isFriendly,
                           .hasPartners = GameManager::Instance()->GetMatchTerms().GetHasPartners(),
                           .team        = static_cast<int>(team),
                           .overs       = overs };
    const TourData* data = ToursData::Instance().Find(tour, isFriendly);
    // Without a tour or a wager nothing is taken, but the stake is still recorded below, because
    // Settle needs it to accept the result.
    if (data && data->wager > 0)
    {
        PurchaseManager& store    = PurchaseManager::Instance();
        // A player can't lose more trophies than he has. With 3 in the wallet and a loss that
        // costs 5, the stake is 3.
        const int        trophies = std::min(profile.userWallet.Get(Wallet::Trophies), data->lossReward);
        // The stake holds what was actually taken. If a purchase fails it holds 0, so a returned
        // stake can't bring coins that were never paid.
        stake.coins               = store.TryPurchase(Wallet::Coins, data->wager, false) ? data->wager : 0;
        stake.trophies            = store.TryPurchase(Wallet::Trophies, trophies, false) ? trophies : 0;
        ToursData::Instance().LooseTour(tour);
    }
    profile.onlineStake = stake;
}

bool Stakes::GetIsOpen()
{
    const GameManager* game = GameManager::Instance();
    // An empty match means that no stake is open. Settle resets the stake to this state.
    return game && !GameManager::Instance()->GetUserProfile().onlineStake.match.empty();
}

std::vector<OnlineStake> Stakes::ListOpen()
{
    const UserProfile&       profile = GameManager::Instance()->GetUserProfile();
    std::vector<OnlineStake> open    = profile.leftStakes;
    if (GetIsOpen())
        open.insert(open.begin(), profile.onlineStake);
    return open;
}

void Stakes::CountScoreCard(const std::string& match, const MatchInfo& card)
{
    if (!GetIsOpen())
        return;
    UserProfile& profile = GameManager::Instance()->GetUserProfile();
    // A card of another match is ignored. The leading colons name the global function, not this
    // one.
    if (profile.onlineStake.match == match)
        ::CountScoreCard(profile.userStatsManager, profile.onlineStake.careerBefore, card);
}

OnlineReward Stakes::GetReward(const TourData* tour, const OnlineStake& stake, const OnlineOutcome& outcome)
{
    // This is about a match without a result. It isn't the field isCounted of the outcome, which
    // concerns the server's boards.
    const bool   isCounted = outcome.result != MatchResult::None;
    // The server's prize for a tie contains the fee in MP, but not that of a room for two against two.
    const bool   hasWinner = isCounted && outcome.result != MatchResult::Draw;
    // Without a result, both the MP and the MC of the stake come back on top of what the server
    // granted. A draw returns only the MC: with 10 of each at stake, it adds 0 MP and 10 MC.
    OnlineReward reward{ .mp = outcome.mp + (isCounted ? 0 : stake.mp), .mc = outcome.mc + (hasWinner ? 0 : stake.mc) };
    // After a loss, the stake that was taken at the start is gone.
    if (outcome.result != MatchResult::Lose)
    {
        reward.coins    = stake.coins;
        reward.trophies = stake.trophies;
    }
    if (!tour || !isCounted)
        return reward;
    reward.xp = outcome.result == MatchResult::Won    ? tour->winXP
                : outcome.result == MatchResult::Lose ? tour->loseXP
                                                      : tour->drawXP;
    if (outcome.result == MatchResult::Won && !stake.isFriendly)
    {
        // The prize replaces the returned wager, while the trophies are added to the returned
        // ones. With a wager of 100, a multiplier of 2, 5 trophies at stake and 8 for the win, the
        // player gets 200 coins and 13 trophies.
        reward.coins = tour->GetPrize(stake.overs);
        reward.trophies += tour->winReward;
    }
    return reward;
}

std::optional<OnlineReward> Stakes::Settle(const std::string& match, const OnlineOutcome& outcome)
{
    // A copy of the stakes, which has to outlive the changes below: stake refers to an element of
    // it and is still read after the profile has dropped its own record.
    const std::vector<OnlineStake> open  = ListOpen();
    const auto                     found = std::ranges::find(open, match, &OnlineStake::match);
    if (found == open.end())
        return std::nullopt;
    UserProfile&       profile = GameManager::Instance()->GetUserProfile();
    const OnlineStake& stake   = *found;
    const TourData*    tour    = ToursData::Instance().Find(stake.tour, stake.isFriendly);
    OnlineReward       reward  = GetReward(tour, stake, outcome);
    // Must come before the stake is removed. In the other order, a game that ends in between would
    // leave the team unpaid with no open stake to try again.
    PayTeam(stake, profile.onlineStake.match == match, outcome, reward);

    const ProfileTransaction transaction;
    // A match without a result gives back each buff that was used for it.
    if (outcome.result == MatchResult::None)
        for (const MultiplayerBuffItemID buff : stake.buffs)
            profile.AddMultiplayerBuffItemToInventory(buff, 1);
    if (profile.onlineStake.match == match)
        profile.onlineStake = {};
    // The match may be an older one, whose stake had already moved to this list.
    std::erase_if(profile.leftStakes, [&match](const OnlineStake& left) { return left.match == match; });
    PurchaseManager::Instance().GiveRewards({ MakeCurrency(Wallet::Coins, reward.coins),
                                              MakeCurrency(Wallet::Trophies, reward.trophies),
                                              MakeCurrency(Wallet::XP, reward.xp) });
    const bool isWon    = outcome.result == MatchResult::Won;
    const bool isOnTour = tour && !stake.isFriendly;
    if (isOnTour && (isWon || outcome.result == MatchResult::Draw))  // a draw counts as a win here
        profile.userStatsManager.CountOnlineWin();
    if (isOnTour && isWon)
    {
        ToursData::Instance().WinTour(stake.tour);
        // A tour without a pack has a negative id and adds nothing. Otherwise hasPack tells
        // whether the pack could be added.
        reward.hasPack = tour->gachaId >= 0 && CardPacks().Add(tour->gachaId);
    }
    Log::Info(fmt::format("Settled the stake of match {}: {} coins and {} trophies were at stake, {} and {} come back.",
                          stake.match, stake.coins, stake.trophies, reward.coins, reward.trophies));
    if (reward.mp != 0 || reward.mc != 0)
        Log::Info(fmt::format("The match has brought {} MP and {} MC.", reward.mp, reward.mc));
    return reward;
}
