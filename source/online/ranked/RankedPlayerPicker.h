#pragma once

#include "data/ranked/RankedPlayerDatum.h"

#include <functional>
#include <map>
#include <optional>
#include <vector>

class Random;

using RankedCards = std::vector<const RankedPlayerDatum*>;

// How many cards of each kind a pack holds. Empty for what is no pack.
std::map<RankedCardType, int> GetPackContent(RankedCardType pack);

// Draws cards, the likelier ones more often, and none twice in one pack. Each pack is dealt by a picker of its own.
class RankedPlayerPicker
{
public:
    RankedPlayerPicker(const std::vector<RankedPlayerDatum>& catalogue, RankedCards owned, Random& random);

    // Off: owned cards come only where there are too few others.
    bool allowDuplicates = true;

    // What a pack of that kind holds. National ones are all of one country; other kinds don't look at it.
    RankedCards GetPlayers(RankedCardType pack, std::optional<Defines::Nationality> nationality = {});
    // So many of each kind, the best first.
    RankedCards GetPlayers(const std::map<RankedCardType, int>& counts, std::optional<Defines::Nationality> nationality = {});

    // Fifteen, with which an eleven can be made.
    RankedCards GetStarterPack();

    // Two batters, two bowlers and two all-rounders who strengthen any team
    RankedCards GetPlayersForHiring();

private:
    using Filter = std::function<bool(const RankedPlayerDatum&)>;
    void Pick(RankedCards& picked, int count, const Filter& fits);

    const std::vector<RankedPlayerDatum>& m_Catalogue;
    const RankedCards                     m_Owned;
    Random&                               m_Random;
    std::vector<int>                      m_Absent;  // injured or hired elsewhere: nobody gets them now
};
