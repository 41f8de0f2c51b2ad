#pragma once

#include "data/ranked/RankedPlayerDatum.h"

#include <array>
#include <functional>
#include <map>
#include <optional>
#include <vector>

class Random;

using RankedCards = std::vector<const RankedPlayerDatum*>;

// The kinds of players, the best first
inline constexpr std::array DrawnCardTypes{ RankedCardType::Legends, RankedCardType::Hero,   RankedCardType::Platinum,
                                            RankedCardType::Gold,    RankedCardType::Silver, RankedCardType::Bronze,
                                            RankedCardType::Pro };

// How many cards of each kind a pack contains. Empty if it isn't a pack.
std::map<RankedCardType, int> GetPackContent(RankedCardType pack);

// Draws cards by their probability, and none twice in one pack. Use a new object for each pack.
class RankedPlayerPicker
{
public:
    RankedPlayerPicker(const std::vector<RankedPlayerDatum>& catalogue, RankedCards owned, Random& random);

    // If false, cards that the team already owns are only used when there are too few others.
    bool allowDuplicates = true;

    // The content of a pack. A national pack has players of one country; other kinds ignore the nationality.
    RankedCards GetPlayers(RankedCardType pack, std::optional<Defines::Nationality> nationality = {});
    // So many cards of each kind, the best first.
    RankedCards GetPlayers(const std::map<RankedCardType, int>& counts, std::optional<Defines::Nationality> nationality = {});

    // Fifteen players who can form an eleven.
    RankedCards GetStarterPack();

    // Two batsmen, two bowlers and two all-rounders who are good for any team
    RankedCards GetPlayersForHiring();

private:
    using Filter = std::function<bool(const RankedPlayerDatum&)>;
    void Pick(RankedCards& picked, int count, const Filter& fits);

    const std::vector<RankedPlayerDatum>& m_Catalogue;
    const RankedCards                     m_Owned;
    Random&                               m_Random;
    std::vector<int>                      m_Absent;  // injured, or hired by another team
};
