#pragma once

#include "core/defines/TournamentType.h"
#include "core/singletons/Manager.h"
#include "modes/auction/AuctionBook.h"

struct DocumentOptions;
struct TournamentConfig;

// Owns the auction of the current league, whose matches are played with the squads from that auction.
class AuctionLeague : public Manager<AuctionLeague>
{
    REFLECTED(AuctionLeague);

public:
    static constexpr TournamentType Type = TournamentType::CUSTOM;

    static const TournamentConfig& GetCup();       // without its teams, which are in the auction's tables
    static DocumentOptions         GetDocument();  // of its AuctionPrefs

    // Starts a new league of the eight clubs, and deletes the old one with its auction. Money that the user has added to his
    // purse goes on to the new auction, unless he has played a match of the old league. False, with a message in the log, if
    // its tables are missing.
    [[nodiscard]] bool Begin();
    std::vector<int>   GetTeams();  // empty: there is no league
    void               ChooseTeam(int team);

    // The saved auction, or a new one between the league's teams. Null without a league, or before the user has chosen a team.
    AuctionBook* GetBook();
    void         Save();
    void         Restart();  // begins again with the retentions, and with the money that the user has added to his purse

    // The player who was hurt in the user's last match. None if nobody was, or if this was already asked.
    std::optional<AuctionManager::InjuredPlayer> TakeInjury();

    bool GetHasSquads();   // the auction is over
    bool GetIsFinished();  // the league is over, or there is none

private:
    void Forget(bool keepsAddedMoney);

    std::optional<AuctionBook> m_Book;
};
