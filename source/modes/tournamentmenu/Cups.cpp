#include "modes/tournamentmenu/Cups.h"

#include "data/tables/GameDataReader.h"
#include "data/tables/TournamentData.h"
#include "modes/auction/AuctionLeague.h"

std::vector<const TournamentConfig*> GetCups()
{
    std::vector<const TournamentConfig*> cups;
    for (const TournamentData& row : GameDataReader::Instance().GetTournamentData())
        cups.push_back(&row.config);
    cups.push_back(&AuctionLeague::GetCup());
    return cups;
}

const TournamentConfig& GetCup(TournamentType type)
{
    const TournamentData* row = GameDataReader::Instance().GetTournamentData(type);
    return row ? row->config : AuctionLeague::GetCup();
}
