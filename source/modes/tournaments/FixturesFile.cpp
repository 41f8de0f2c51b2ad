#include "modes/tournaments/FixturesFile.h"

#include "data/tables/EncryptedTable.h"

namespace TournamentFactory
{
std::vector<Match> ReadFixtures(std::string_view name)
{
    std::vector<Match> fixtures;
    if (!LoadTable("Data/Tournaments/Fixtures/" + std::string(name), fixtures))
        fixtures.clear();
    return fixtures;
}
}
