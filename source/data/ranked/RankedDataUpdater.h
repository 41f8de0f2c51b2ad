#pragma once

#include "core/defines/RankedTypes.h"
#include "core/singletons/Manager.h"
#include "data/tables/PlayerDetails.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

// A player as a card that can be owned.
struct RankedPlayerDatum : PlayerDetails
{
    RankedCardType CardType    = RankedCardType::None;
    float          Probability = 0;  // a weight among the cards of a pack
};

// Both sides of a ranked match. Their numbers stand where other matches have teams' ids.
enum class RankedPlayerType { User = 1000, Opponent = 1001 };

// The cards with which ranked teams play.
class RankedDataUpdater : public Manager<RankedDataUpdater>
{
    REFLECTED(RankedDataUpdater);

public:
    // Empty for anything but one of the two sides. Where two play against two, each has cards of his own, under his id.
    const std::vector<RankedPlayerDatum>& GetRankedPlayers(RankedPlayerType side, std::string_view userId = {}) const;
    void SetRankedPlayers(RankedPlayerType side, std::vector<RankedPlayerDatum> players, std::string_view userId = {});

private:
    std::map<std::pair<RankedPlayerType, std::string>, std::vector<RankedPlayerDatum>> m_Players;
};
