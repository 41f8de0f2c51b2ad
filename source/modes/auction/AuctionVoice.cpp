/*
 * Chooses the auctioneer's clips for a new player and for a bid, and sends their names through
 * onSay as one list. The names are put together from amounts, abbreviations of teams or countries,
 * and variants drawn at random. What is said about a bid depends on m_Bids, the order in which
 * teams have bid for the current player.
 */
#include "core/context/GameContext.h"
#include "data/tables/Countries.h"
#include "data/tables/TeamInfo.h"
#include "engine/Random.h"
#include "modes/auction/AuctionFloor.h"

using namespace AuctionManager;

// The auctioneer's lines, by the names of their clips. The words are in content/Voices.
namespace
{
// For these amounts there are also clips with the unit.
constexpr std::array AmountsWithUnit{ 20,   50,   80,   90,   100,  150,  200,  250,  300,  350,  400,  450,
                                      500,  600,  650,  850,  900,  1000, 1100, 1200, 1250, 1300, 1350, 1400,
                                      1500, 1600, 1650, 1700, 1750, 1850, 1950, 2000, 2050, 2150 };

// Indexed by Player_Category, so the order must match: PACE_BOWLER is 3 and gives "_fast".
constexpr std::array CategoryEndings{ "_bat", "_ar", "_wk", "_fast", "_spin" };

std::string GetAbbreviation(int team)
{
    const TeamInfo* info = GameContext::Get().GetTeamInfo(team);
    return info ? info->m_Abbreviation : "";
}
}

std::string AuctionFloor::GetAmountClip(int amount)
{
    // 200 may become "auc_200" or "auc_200L", but 220 isn't in the list and is always "auc_220".
    const bool hasUnit = std::ranges::find(AmountsWithUnit, amount) != AmountsWithUnit.end() && m_Random.Int(0, 2) == 1;
    return "auc_" + std::to_string(amount) + (hasUnit ? "L" : "");
}

void AuctionFloor::SayPlayer()
{
    if (m_IsFirstBid)
    {
        onSay.Call({ "auc_firstplayer" });
        return;
    }
    const PlayerInAuction& player = *m_Book.GetPlayer(m_Player);
    // An uncapped Indian fast bowler gives "auc_UC_fast". Uncapped players from overseas are
    // announced by their country, like capped ones.
    const std::string      from   = player.GetIsUncapped() && !player.GetIsOverseas()
                                        ? "UC"
                                        : GetAbbreviation(Countries::Instance().GetTeam(player.Nationality));
    onSay.Call({ "auc_" + from + CategoryEndings[static_cast<std::size_t>(player.category)],
                 "auc_ask_bid_" + std::to_string(m_Random.Int(1, 3)), GetAmountClip(m_Book.GetNextBid()) });
}

// Call it before the bid is added to the list.
void AuctionFloor::SayBid(int team)
{
    const std::string name    = GetAbbreviation(team);
    const auto        isHeads = [this] { return m_Random.Int(0, 2) == 1; };
    const auto        last    = std::ranges::find(m_Bids.rbegin(), m_Bids.rend(), team);
    // How many bids ago the team last bid, or 0 if it hasn't. With bids of teams 4 and 7, in that
    // order, team 4 gets 2: it answers the one bid made since its own.
    const auto        gap     = last == m_Bids.rend() ? 0 : last - m_Bids.rbegin() + 1;

    std::string line = "auc_" + std::string(isHeads() ? "bid_" : "say_") + name;
    // Each special line also needs a lucky draw; otherwise the plain "bid" or "say" line from
    // above stays.
    if (gap == 0 && isHeads())
        line = "auc_" + std::string(isHeads() ? "WC_" : "income_") + name;
    else if ((gap == 3 || gap >= 9) && isHeads())
        line = "auc_raise_" + name;
    else if (gap == 2 && isHeads())
        line = "auc_rep_bid_" + name;

    // The first bid for a player is called by the team alone. Later ones always have the amount,
    // and the team's line only by chance.
    if (m_Bids.empty())
        onSay.Call({ line });
    else if (isHeads())
        onSay.Call({ GetAmountClip(m_Book.GetCurrentBid()), line });
    else
        onSay.Call({ GetAmountClip(m_Book.GetCurrentBid()) });
}
