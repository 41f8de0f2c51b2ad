#pragma once

#include "data/tables/PlayerDetails.h"

#include <string>
#include <vector>

// The rules for squads: some are necessary for a match, others make it believable. The build checks all squads of the
// repository, and a tool those that a game has loaded, including downloaded ones.
namespace SquadRules
{
enum class Format { Limited, Test };

struct Fault
{
    std::string player;  // empty for a rule about the whole squad
    std::string problem;
};

std::vector<Fault> FindFaults(const std::vector<PlayerDetails>& squad, Format format, bool isClub);

// The default eleven
std::vector<PlayerDetails> GetEleven(std::vector<PlayerDetails> squad, int PlayerDetails::* position);
}
