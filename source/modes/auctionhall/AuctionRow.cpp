/*
 * Turns the auction's record of a player into one row of a list, and fills whole lists with such
 * rows. ShowAuctionRows clones the sample until there are enough rows, hides the surplus and calls
 * Show on the others. The lists share one row type, because parts that a list lacks are optional
 * fields. The small text functions also serve other screens of the auction.
 */
#include "modes/auctionhall/AuctionRow.h"

#include "data/tables/Countries.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "match/cast/PlayerPortrait.h"
#include "modes/auction/AuctionBook.h"
#include "presentation/scoreboard/TeamSign.h"
#include "setup/squads/Lineup.h"
#include "ui/SceneParts.h"

#include <fmt/format.h>

using namespace AuctionManager;

// Show uses the first three directly, so every row needs them. The optional ones go through
// SetShown and SetWords instead.
REFLECT(AuctionRow)
{
    FIELD(m_Face);
    FIELD(m_Role);
    FIELD(m_Name);
    OPTIONAL_FIELD(m_Overseas);
    OPTIONAL_FIELD(m_Uncapped);
    OPTIONAL_FIELD(m_Batting);
    OPTIONAL_FIELD(m_BattingHand);
    OPTIONAL_FIELD(m_BatsmanType);
    OPTIONAL_FIELD(m_Bowling);
    OPTIONAL_FIELD(m_BowlingHand);
    OPTIONAL_FIELD(m_BasePrice);
    OPTIONAL_FIELD(m_SoldAt);
    OPTIONAL_FIELD(m_SoldTo);
}

std::string GetPriceText(int amount)
{
    // Negative amounts count as no price, too: -1 gives "-", and 1 gives "1L".
    return amount < 1 ? "-" : fmt::format("{}L", amount);
}

std::string GetCategoryName(Player_Category category)
{
    // The value of the category is the index, so the names must stay in the order of the enum;
    // value 3 gives "FAST BOWLER". RoleIcons in AuctionRow::Show depends on the same order.
    constexpr std::array Names{ "BATSMAN", "ALL ROUNDER", "WICKET KEEPER", "FAST BOWLER", "SPIN BOWLER" };
    return Names[static_cast<std::size_t>(category)];
}

std::string_view GetBatsmanTypeName(Defines::BatsmanType type)
{
    switch (type)
    {
    case Defines::BatsmanType::kDefensive: return "DEFENSIVE";
    case Defines::BatsmanType::kBalanced: return "BALANCED";
    case Defines::BatsmanType::kRadical: return "AGGRESSIVE";
    case Defines::BatsmanType::kBrute: return "POWER HITTER";
    // A player without a type gets an empty text.
    case Defines::BatsmanType::kNone: break;
    }
    return {};
}

void AuctionRow::Show(const PlayerInAuction& player, int row)
{
    constexpr std::array RoleIcons{ "bat", "allRounder", "keeper", "ball", "ballSpins" };

    // The buyer comes first, then the RTM team, then the team of his country. With soldTo 3 and
    // RTM_TeamID 5 the row shows team 3; with soldTo -1 it shows team 5.
    const int team = player.soldTo != -1       ? player.soldTo
                     : player.RTM_TeamID != -1 ? player.RTM_TeamID
                                               : Countries::Instance().GetTeam(player.Nationality);
    if (Image* back = GetComponent<Image>())
        back->SetLook(row % 2 == 0 ? "RowEven" : "RowOdd");
    m_Face.Get()->Show(player, team);
    m_Role.Get()->SetIcon(RoleIcons[static_cast<std::size_t>(player.category)]);
    m_Name.Get()->SetPlainText(player.Name);
    SetShown(m_Overseas, player.GetIsOverseas());
    SetShown(m_Uncapped, player.GetIsUncapped());

    SetWords(m_Batting, std::to_string(GetBattingRating(player)));
    SetWords(m_BattingHand, player.BattingHand == Defines::BatsmanHand::kRightHand ? "RIGHT" : "LEFT");
    SetWords(m_BatsmanType, GetBatsmanTypeName(player.BatsmanType));
    // Without a bowling arm the hand reads "-", but the rating is still written.
    const bool bowls = player.BowlingHand != Defines::BowlerArm::kNone;
    SetWords(m_Bowling, std::to_string(GetBowlingRating(player)));
    SetWords(m_BowlingHand, !bowls ? "-" : player.BowlingHand == Defines::BowlerArm::kRight ? "RIGHT" : "LEFT");
    SetWords(m_BasePrice, std::to_string(player.basePrice));
    // Unsold is checked first, because a player who merely has no price yet reads "-".
    SetWords(m_SoldAt, player.soldType == SOLD_TYPE::UNSOLD ? "UNSOLD" : GetPriceText(player.soldAt));
    SetWords(m_SoldTo, player.soldTo == -1 ? "-" : GetTeamAbbreviation(player.soldTo));
}

// The sample must have a parent and be its first child, since player i goes to child i + 1. For 3
// players and a list with only the sample, the loop clones until there are 4 children. The
// returned rows still belong to the list.
std::vector<AuctionRow*> ShowAuctionRows(GameObject& sample, const AuctionBook& book, std::span<const int> players)
{
    GameObject& list = *sample.GetParent();  // the sample is its first child
    while (list.GetChildCount() <= players.size())
        sample.Clone(&list).SetName(fmt::format("{}{}", list.GetName(), list.GetChildCount()));

    std::vector<AuctionRow*> rows;
    for (std::size_t i = 1; i < list.GetChildCount(); ++i)
    {
        // Surplus rows are only switched off, so a longer list can use them again later. The
        // sample at index 0 is not touched.
        list.GetChild(i)->SetActive(i <= players.size());
        if (i > players.size())
            continue;
        rows.push_back(list.GetChild(i)->Get<AuctionRow>());
        rows.back()->Show(*book.GetPlayer(players[i - 1]), static_cast<int>(i - 1));
    }
    return rows;
}
