#pragma once

#include "core/singletons/Manager.h"
#include "data/tables/PlayerDetails.h"
#include "online/ranked/RankedTypes.h"

#include <map>
#include <string>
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
    // Empty for anything but one of the two sides.
    const std::vector<RankedPlayerDatum>& GetRankedPlayers(RankedPlayerType side) const;
    void                                  SetRankedPlayers(RankedPlayerType side, std::vector<RankedPlayerDatum> players);

private:
    std::map<RankedPlayerType, std::vector<RankedPlayerDatum>> m_Players;
};
