#pragma once

#include "core/defines/TournamentType.h"
#include "core/singletons/Manager.h"
#include "modes/auction/AuctionBook.h"

struct TournamentConfig;

// Keeps the auction of the league that the player is in. Its matches are played by the squads that it made.
class AuctionLeague : public Manager<AuctionLeague>
{
    REFLECTED(AuctionLeague);

public:
    static constexpr TournamentType Type = TournamentType::CUSTOM;

    static const TournamentConfig& GetCup();  // without its teams: they come with the auction's tables

    // A new league of the eight clubs. The old one is gone, with its auction. False, with a message in the log, without its tables.
    [[nodiscard]] bool Begin();
    std::vector<int>   GetTeams();  // none: there is no league
    void               ChooseTeam(int team);

    // As it was saved, or a new auction between the league's teams. Null without a league, or before the user has chosen a team.
    AuctionBook* GetBook();
    void         Save();
    void         Restart();  // from the retentions on

    // Who was hurt in the user's last match. Asking again, or without a new match, answers nobody.
    std::optional<AuctionManager::InjuredPlayer> TakeInjury();

    bool GetHasSquads();   // the auction is over
    bool GetIsFinished();  // the league too, or there is none

private:
    std::optional<AuctionBook> m_Book;
};
