#include "modes/tourmenu/SquadNames.h"

std::string ListNames(std::span<const PlayerDetails> players)
{
    std::string names;
    for (const PlayerDetails& player : players)
        names += player.Name + '\n';
    return names;
}
