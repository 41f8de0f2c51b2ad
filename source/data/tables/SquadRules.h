#pragma once

#include "data/tables/PlayerDetails.h"

#include <string>
#include <vector>

// What the match relies on in a squad, and what makes it believable. The build checks every authored one, and a tool those that a game
// has loaded, downloaded ones too.
namespace SquadRules
{
enum class Format { Limited, Test };

struct Fault
{
    std::string player;  // empty: the squad as a whole
    std::string problem;
};

std::vector<Fault> FindFaults(const std::vector<PlayerDetails>& squad, Format format, bool isClub);

// Who plays unless somebody chooses others
std::vector<PlayerDetails> GetEleven(std::vector<PlayerDetails> squad, int PlayerDetails::* position);
}
