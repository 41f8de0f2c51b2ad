#pragma once

#include "core/singletons/Manager.h"
#include "modes/tournaments/TournamentProgressionData.h"

#include <map>

class MatchInfo;
struct FinalResult;
struct TournamentConfig;
struct TournamentData;

// Keeps the records of all tournaments, and moves the current one on: MatchKind::tournamentType names it. Screens read the
// records, and call this to change them.
class Tournaments : public Manager<Tournaments>
{
    REFLECTED(Tournaments);

public:
    // Loaded on first use, or a blank one. It stays where it is until DestroyInstance, which the next player needs.
    TournamentProgressionData& Get(TournamentType type);
    TournamentProgressionData& GetCurrent();
    TournamentPrefs*           GetRun() { return GetCurrent().tournamentPrefs ? &*GetCurrent().tournamentPrefs : nullptr; }
    const TournamentData*      GetRow();  // of the table; null for a league that has none
    bool                       Save(TournamentType type);

    // The tickets of a new run: a replay has a price of its own. None: it is free.
    std::optional<ItemAttributes> GetEntryCost(TournamentType type);

    // Makes a type current, with a new run if none is under way. CUSTOM takes `config`; any other has its row of the table.
    void setTournamentType(TournamentType type, const TournamentConfig* config = nullptr);

    // A new run in place of the current one, whose saved match goes with it. What was won and unlocked before stays.
    void ResetTournamentPrefs(const TournamentConfig* config = nullptr);

    // Team and settings are chosen: draws the fixtures, if there are none yet, and simulates the others' up to the player's next.
    // `given` replaces the draw, as for a tour. Saves only what has changed. False, with a message in the log, if it can't go on.
    bool startTournament(std::vector<TournamentFactory::Match> given = {});
    bool hasTournamentStarted();

    // The player's match has ended: its result and its players' figures count once, however often it is reported. Then the others
    // play on, and all is saved together. Returns the champion if this match has decided one of its teams to be it, or the winner
    // of a tour's series; else -1.
    int RecordMatch(const MatchInfo& match, const FinalResult& result);

    // After a defeat has ended the player's crusade, he goes on with that match. The defeat's prize is his; what he earns from here on is
    // another one.
    bool Rematch_Crusade();

    // Pays what the last run has earned. Empty if there is nothing, or if it was paid before.
    std::vector<ItemAttributes> ClaimPrize(TournamentType type);

    bool isLastGameSeen = false;  // the player comes from a match, so the tournament's menu opens on its home

private:
    bool MoveOn(std::vector<TournamentFactory::Match> given, bool hasChanged);
    void FinishRun();

    std::map<TournamentType, TournamentProgressionData> m_Records;
};

// The current run, for screens that only open when there is one.
const TournamentPrefs& GetShownRun();
