#pragma once

#include "engine/Handle.h"
#include "engine/scenes/Component.h"
#include "modes/auction/AuctionTables.h"

#include <span>
#include <string>
#include <vector>

class AuctionBook;
class GameObject;
class Icon;
class Image;
class PlayerPortrait;
class TeamSign;
class Text;

// "700L", or "-" for 0.
std::string      GetPriceText(int amount);
std::string      GetCategoryName(AuctionManager::Player_Category category);
std::string_view GetBatsmanTypeName(Defines::BatsmanType type);

// A player in any list of the auction. Lists leave out the parts that they don't need. The part AuctionRow of
// UI/Auction/AuctionRow.
class AuctionRow : public Component
{
    REFLECTED(AuctionRow);

public:
    void Show(const AuctionManager::PlayerInAuction& player, int row);

private:
    Handle<PlayerPortrait> m_Face;
    Handle<Icon>           m_Role;
    Handle<Text>           m_Name;
    Handle<GameObject>     m_Overseas;
    Handle<GameObject>     m_Uncapped;
    Handle<Text>           m_Batting;
    Handle<Text>           m_BattingHand;
    Handle<Text>           m_BatsmanType;
    Handle<Text>           m_Bowling;
    Handle<Text>           m_BowlingHand;
    Handle<Text>           m_BasePrice;
    Handle<Text>           m_SoldAt;
    Handle<Text>           m_SoldTo;
};

// Fills the list with copies of the sample row, one for each of these players.
std::vector<AuctionRow*> ShowAuctionRows(GameObject& sample, const AuctionBook& book, std::span<const int> players);
