/*
 * Keeps the auction's book in memory and in its saved document, and ties it to the tournament
 * record of the same league. Begin sets up that record, and ChooseTeam has to follow before a book
 * can exist. GetBook then builds the book on demand from the tables and the saved state, and later
 * calls share the copy in m_Book. Once the book has reached TournamentStarted, its squads are
 * given to the league's matches through a registered function, and TakeInjury passes the played
 * matches back to the book.
 */
#include "modes/auction/AuctionLeague.h"

#include "data/saves/GamePrefsManager.h"
#include "data/tables/TournamentData.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "match/gameplay/MatchSetup.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/Tournaments.h"
#include "user/manager/GameManager.h"

REFLECT(AuctionLeague)
{}

namespace
{
constexpr TournamentType League = AuctionLeague::Type;

TournamentConfig GetConfig(const AuctionTables& tables)
{
    // A copy, so the teams are added for this call alone and the shared config from GetCup stays
    // without them.
    TournamentConfig config = AuctionLeague::GetCup();
    for (const AuctionManager::TeamPlan& plan : tables.plans)
        config.teams.push_back(plan.teamId);
    config.noOfTeams = static_cast<int>(config.teams.size());
    return config;
}

std::optional<std::vector<PlayerDetails>> FindBoughtSquad(const MatchTerms& match, int team)
{
    // The cheap test of the match comes first: GetHasSquads may have to load the tables and the
    // saved auction, which other matches don't need.
    if (!match.GetIsMode(Defines::GameMode::TOURNAMENT) || match.kind.tournamentType != League)
        return {};
    if (!AuctionLeague::Instance().GetHasSquads())
        return {};
    // GetBook can't return null here, since GetHasSquads has just found a book in the
    // TournamentStarted state.
    std::vector<PlayerDetails> squad = AuctionLeague::Instance().GetBook()->getSquadFromAuction(team);
    // An empty squad becomes nullopt, so a caller that gets a value has at least one player.
    return squad.empty() ? std::nullopt : std::optional(std::move(squad));
}

// The document may come from the cloud, and be older or newer than the league on this device.
bool GetFits(const AuctionPrefs& saved, const std::vector<int>& teams)
{
    const int category = static_cast<int>(saved.currentPoolType);
    // The category is compared as a number: 4, the spin bowlers, still fits, and 5 doesn't.
    return saved.currentPool >= 0 && category >= 0 && category < AuctionManager::CategoryCount &&
           std::ranges::all_of(
               teams,
               [&saved](int team) {
                   // Each team of the league needs exactly one row, so a missing team and a
                   // duplicate both fail. Rows of teams outside the league aren't looked at.
                   return std::ranges::count(saved.teamData, team, &AuctionManager::Auction_TeamData::teamId) == 1;
               });
}

int CountPlayed(const TournamentPrefs& run)
{
    // Fixtures between other teams don't count, nor do those of the user that have no result yet.
    return static_cast<int>(std::ranges::count_if(run.fixtures, [&run](const TournamentFactory::Match& fixture) {
        return TournamentFactory::GetIsPlaying(fixture, run.userTeam) && fixture.winner != TournamentFactory::NOT_DECIDED;
    }));
}

// The registration happens while this constant is initialised, so no other code has to call it.
const bool AreSquadsRegistered = RegisterSquads(&FindBoughtSquad);
}

const TournamentConfig& AuctionLeague::GetCup()
{
    static const TournamentConfig cup{ .ID                           = League,
                                       .name                         = "Auction League",
                                       .format                       = TournamentFormat::LeagueAndKnockuot,
                                       .knockType                    = KnockoutType::Qualifier,
                                       .noOfGroups                   = 1,
                                       .teamsFromEachGrouptoKnockout = 4,
                                       .knockoutMatches              = 4,
                                       .imageName                    = "IPL_2023",
                                       .trophyName                   = "The Golden Gavel",
                                       .trophyInfo                   = "Won with the players that you bought." };
    return cup;
}

DocumentOptions AuctionLeague::GetDocument()
{
    // Loading, saving and deleting all take their options from here, so they reach the same
    // document.
    return { .customName = "Auction_Data_1", .match = MatchKind{ .gameMode = Defines::GameMode::TOURNAMENT } };
}

bool AuctionLeague::Begin()
{
    // Loaded before anything is deleted: if a table is missing, the old league and its auction
    // stay as they are.
    const std::optional<AuctionTables> tables = AuctionTables::Load();
    if (!tables)
        return false;

    Tournaments&                          cups = Tournaments::Instance();
    const std::optional<TournamentPrefs>& old  = cups.Get(League).tournamentPrefs;
    // Must come before the record is reset: `old` refers into that record, and Forget may need the
    // old league's teams to load its book. Without an old league the argument is false, and the
    // saved auction is simply deleted.
    Forget(old && CountPlayed(*old) == 0);
    const TournamentConfig config = GetConfig(*tables);
    cups.setTournamentType(League, &config);
    cups.ResetTournamentPrefs(&config);
    return cups.Save(League);
}

std::vector<int> AuctionLeague::GetTeams()
{
    const std::optional<TournamentPrefs>& run = Tournaments::Instance().Get(League).tournamentPrefs;
    return run ? run->teamsInTournament : std::vector<int>();
}

void AuctionLeague::ChooseTeam(int team)
{
    Tournaments& cups = Tournaments::Instance();
    if (!cups.Get(League).tournamentPrefs)
        return;
    cups.Get(League).tournamentPrefs->userTeam = team;
    cups.Save(League);
}

AuctionBook* AuctionLeague::GetBook()
{
    if (m_Book)
        return &*m_Book;
    const std::optional<TournamentPrefs>& run = Tournaments::Instance().Get(League).tournamentPrefs;
    // A userTeam below 0 means that no team has been chosen. The book takes the team when it is
    // built, so none is built before that.
    if (!run || run->userTeam < 0)
        return nullptr;
    std::optional<AuctionTables> tables = AuctionTables::Load();
    if (!tables)
        return nullptr;
    std::optional<AuctionPrefs> saved = GamePrefsManager::Instance().Load<AuctionPrefs>(GetDocument());
    // A positive amount is what Forget leaves for the next auction, in a document whose other
    // fields have their defaults. Only the amount is used: with 500, the book begins without a
    // saved state, and 500 is added once it exists.
    const int                   added = saved ? saved->addedMoney : 0;
    if (added > 0)
        saved.reset();
    if (saved && !GetFits(*saved, run->teamsInTournament))
    {
        Log::Warning("The saved auction doesn't belong to this league. A new one begins.");
        // From here on it is the same as having no document, so the book begins afresh.
        saved.reset();
    }
    m_Book.emplace(std::move(*tables), run->teamsInTournament, run->userTeam, std::move(saved));
    m_Book->incrementWalletBalanceOfUser(added);
    // Older versions left some squads without enough bowlers, and an update may take players away.
    if (m_Book->GetPrefs().gameState == AuctionManager::Auction_State::TournamentStarted)
        m_Book->finaliseSquads(Random::Other());
    // Replaces the document that was just read, also one that held only added money, so the next
    // load starts from this book's state.
    Save();
    return &*m_Book;
}

void AuctionLeague::Save()
{
    // Without a loaded book nothing is written, and the document keeps what it has.
    if (m_Book)
        GamePrefsManager::Instance().Save(m_Book->GetPrefs(), GetDocument());
}

void AuctionLeague::Restart()
{
    Forget(true);
}

void AuctionLeague::Forget(bool keepsAddedMoney)
{
    // GetBook may load the book just for this, since the amount may so far be only in the
    // document. When the money isn't kept, nothing is loaded.
    const AuctionBook* old   = keepsAddedMoney ? GetBook() : nullptr;
    const int          added = old ? old->GetAddedMoney() : 0;
    // `old` points into m_Book and is invalid after this, which is why the amount was copied
    // first.
    m_Book.reset();
    if (added > 0)
        GamePrefsManager::Instance().Save(AuctionPrefs{ .addedMoney = added }, GetDocument());
    else
        GamePrefsManager::Instance().Delete<AuctionPrefs>(GetDocument());
}

std::optional<AuctionManager::InjuredPlayer> AuctionLeague::TakeInjury()
{
    const std::optional<TournamentPrefs>& run = Tournaments::Instance().Get(League).tournamentPrefs;
    // GetHasSquads also makes sure that m_Book is loaded, so it can be used directly below.
    if (!run || !GetHasSquads())
        return {};
    const int played = CountPlayed(*run);
    // With 3 matches played and 3 already counted there is nothing new; with 2 counted, the book
    // is told of the third.
    if (played == m_Book->GetPrefs().matchesPassed)
        return {};
    const auto hurt = m_Book->PassMatches(played, run->lastMatchPlayingEleven, Random::Other());
    Save();
    return hurt;
}

bool AuctionLeague::GetHasSquads()
{
    const AuctionBook* book = GetBook();
    return book && book->GetPrefs().gameState == AuctionManager::Auction_State::TournamentStarted;
}

bool AuctionLeague::GetIsFinished()
{
    const TournamentProgressionData& record = Tournaments::Instance().Get(League);
    return !record.tournamentPrefs || record.isTournamentFinished;
}
