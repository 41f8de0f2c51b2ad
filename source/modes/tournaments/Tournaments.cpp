/*
 * Keeps one record for each tournament type, loads it on first use and carries its run from choice
 * to prize. setTournamentType selects the type and makes a run if there is none; once the player's
 * team is set, startTournament makes the fixtures and decides those that don't need the player.
 * MoveOn does this work for both the start and a recorded match, and saves when something has
 * changed. Most methods reach their record through the match kind in GameManager, so the type must
 * be set before them.
 */
#include "modes/tournaments/Tournaments.h"

#include "data/saves/GamePrefsManager.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TournamentData.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/reflection/Reflect.h"
#include "engine/time/Clock.h"
#include "modes/tournaments/Fixtures.h"
#include "modes/tournaments/FixturesFile.h"
#include "modes/tournaments/Leaders.h"
#include "modes/tournaments/OtherFixtures.h"
#include "modes/tournaments/Results.h"
#include "modes/tournaments/TournamentFBPoll.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

// There are no fields to list, because Save stores the records one by one under the names of their
// types.
REFLECT(Tournaments)
{}

namespace
{
// Older versions counted no wickets in Tests.
void MendTrophy(TournamentProgressionData& record)
{
    // The wickets can only be counted again while the record still holds the run that was won.
    // Once a new run has replaced it, the total stays 0.
    const std::optional<TournamentPrefs>& run = record.tournamentPrefs;
    if (record.isTrophyUnlocked && record.totalWicketsTaken == 0 && run && record.isTournamentFinished &&
        run->tournamentWinner == run->userTeam)
        record.totalWicketsTaken = TournamentFactory::GetUserRecords(*run).totalWickets;
}

std::ptrdiff_t CountDecided(const TournamentPrefs& run)
{
    // Ties count as decided. MoveOn compares this number before and after to see whether there is
    // something to save.
    return std::ranges::count_if(
        run.fixtures, [](const TournamentFactory::Match& fixture) { return fixture.winner != TournamentFactory::NOT_DECIDED; });
}
}

TournamentProgressionData& Tournaments::Get(TournamentType type)
{
    // Only a new entry is loaded; later calls return the record in memory with its unsaved
    // changes. If nothing can be loaded, the type starts with an empty record.
    const auto [entry, isNew]         = m_Records.try_emplace(type);
    TournamentProgressionData& record = entry->second;
    if (isNew)
    {
        record = GamePrefsManager::Instance()
                     .Load<TournamentProgressionData>({ .customName = ToText(type) })
                     .value_or(TournamentProgressionData());
        MendTrophy(record);
    }
    // Set on each call, because a fresh record still has NONE here.
    record.tournamentType = type;
    return record;
}

TournamentProgressionData& Tournaments::GetCurrent()
{
    return Get(GameManager::Instance()->GetMatchKind().tournamentType);
}

const TournamentData* Tournaments::GetRow()
{
    return GameDataReader::Instance().GetTournamentData(GetCurrent().tournamentType);
}

bool Tournaments::Save(TournamentType type)
{
    return GamePrefsManager::Instance().Save(Get(type), { .customName = ToText(type) });
}

std::optional<ItemAttributes> Tournaments::GetEntryCost(TournamentType type)
{
    const TournamentData* row = GameDataReader::Instance().GetTournamentData(type);
    if (!row)
        return std::nullopt;
    // The first run and a replay have separate price lists, and FinishRun switches to the second
    // one. Only the first item of a list is used; an empty list gives no cost, just as a missing
    // row does.
    const std::vector<ItemAttributes>& costs = Get(type).isReplay ? row->replayEntryConditions : row->entryConditions;
    return costs.empty() ? std::nullopt : std::optional(costs.front());
}

void Tournaments::setTournamentType(TournamentType type, const TournamentConfig* config)
{
    GameManager& game = *GameManager::Instance();
    // Comes first, since GetCurrent picks its record by this match kind. The config matters only
    // if there is no run yet; an existing run is kept as it is.
    game.SetMatchKind({ .gameMode = Defines::GameMode::TOURNAMENT, .tournamentType = type });
    if (!GetRun())
        return ResetTournamentPrefs(config);
    // The player may have turned back after he had come from the poll.
    if (!hasTournamentStarted())
        GetRun()->IsActiveInFBPoll = false;
    game.Initialize(false, {}, false);
}

void Tournaments::ResetTournamentPrefs(const TournamentConfig* config)
{
    TournamentProgressionData& record = GetCurrent();
    if (const TournamentData* row = GetRow(); !config && row)
        config = &row->config;
    if (!config)
        return Log::Error(fmt::format("No tournament begins: {} has no row in TournamentData.", ToText(record.tournamentType)));

    // An unpaid prize is claimed before the old run goes, because the end of the new run would
    // overwrite it.
    ClaimPrize(record.tournamentType);
    // Also takes back IsActiveInFBPoll: the poll only opened the run that ends here, so a replay has no pauses.
    record.tournamentPrefs             = TournamentFactory::Initialize(*config);
    // Gives the new run a prize key of its own.
    record.tournamentPrefs->startTicks = Clock::Get().GetUtcTicks();
    record.isTournamentFinished        = false;
    record.isStarted                   = false;
    GameManager::Instance()->Reset();
}

bool Tournaments::startTournament(std::vector<TournamentFactory::Match> given)
{
    // LimitWait returns true if it restarted the wait, and this makes MoveOn save the new date.
    return MoveOn(std::move(given), GetRun() && TournamentFBPoll::LimitWait(*GetRun()));
}

// Returns false if there is no run, the player's team isn't chosen, or the stages don't fit
// together. In the last case, changes made so far are still saved.
bool Tournaments::MoveOn(std::vector<TournamentFactory::Match> given, bool hasChanged, float playedPart)
{
    TournamentPrefs* run = GetRun();
    if (!run || run->userTeam < 0)
        return false;
    // Fixtures are made once per run. A list from the caller goes before the file that the run
    // names.
    const bool isNew = run->fixtures.empty();
    if (isNew && given.empty() && !run->fixturesFileName.empty())
        given = TournamentFactory::ReadFixtures(run->fixturesFileName);
    if (isNew)
        TournamentFactory::MakeFixtures(*run, std::move(given));

    // Taken after the fixtures are made and before others are decided, so that the comparison
    // below shows what this call has decided.
    const std::ptrdiff_t decided = CountDecided(*run);
    const bool canGoOn = TournamentFactory::decideNonUserWinner(*run, GameManager::Instance()->GetTeams(), Random::Other());
    if (!canGoOn)
        Log::Error(run->name + " can't go on: its stages don't fit together.");

    TournamentProgressionData& record     = GetCurrent();
    // The second condition lets a finished run pay once, however often the menu calls this again.
    const bool                 hasEnded   = TournamentFactory::GetIsFinished(*run) && !record.isTournamentFinished;
    // Stores the new state and keeps the old one, so that a run which has just started is saved
    // too.
    const bool                 wasStarted = std::exchange(record.isStarted, !TournamentFactory::GetIsFinished(*run));
    if (hasEnded)
        FinishRun(playedPart);
    // Opening the tournament again without any change writes nothing.
    if (hasChanged || isNew || hasEnded || record.isStarted != wasStarted || CountDecided(*run) != decided)
        Save(record.tournamentType);
    return canGoOn;
}

bool Tournaments::hasTournamentStarted()
{
    const TournamentPrefs* run = GetRun();
    return run && !run->fixtures.empty() && run->userTeam >= 0;
}

// Returns the items only if they were paid by this call, so an empty list may also mean that they
// had been paid before.
std::vector<ItemAttributes> Tournaments::ClaimPrize(TournamentType type)
{
    TournamentProgressionData& record = Get(type);
    if (record.duePrize.empty())
        return {};

    // The profile remembers the key, so closing the game between the two saves doesn't pay the prize twice.
    const bool isPaid = PurchaseManager::Instance().GiveOnce(record.duePrizeKey, record.duePrize);
    // If the prize was neither paid now nor earlier, it stays in the record for another try. If
    // the game closed after the payment but before Save, isPaid is false and GetWasGiven true, so
    // the prize is just removed.
    if (!isPaid && !PurchaseManager::Instance().GetWasGiven(record.duePrizeKey))
        return {};
    const std::vector<ItemAttributes> prize = std::exchange(record.duePrize, {});
    Save(type);
    return isPaid ? prize : std::vector<ItemAttributes>();
}

const TournamentPrefs& GetShownRun()
{
    // Call this only while the current tournament type has a run, as the pointer is followed
    // unchecked.
    return *Tournaments::Instance().GetRun();
}
