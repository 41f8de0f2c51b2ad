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
    // Loads the record on first use, or makes an empty one. References stay valid until DestroyInstance, which is called when
    // another player logs in.
    TournamentProgressionData& Get(TournamentType type);
    TournamentProgressionData& GetCurrent();
    TournamentPrefs*           GetRun() { return GetCurrent().tournamentPrefs ? &*GetCurrent().tournamentPrefs : nullptr; }
    const TournamentData*      GetRow();  // null for a league that isn't in the table
    bool                       Save(TournamentType type);

    // The tickets for a new run, with a price of its own for a replay. None: it is free.
    std::optional<ItemAttributes> GetEntryCost(TournamentType type);

    // Makes a tournament current, with a new run if none is in progress. CUSTOM uses `config`; the others use their row of the
    // table.
    void setTournamentType(TournamentType type, const TournamentConfig* config = nullptr);

    // Replaces the current run with a new one, and deletes its saved match. Earlier wins and unlocks stay.
    void ResetTournamentPrefs(const TournamentConfig* config = nullptr);

    // Call it when team and settings are chosen. Draws the fixtures, if there are none yet, and simulates the other teams'
    // matches up to the player's next one. `given` replaces the draw, for a tour. Only saves what has changed. False, with a
    // message in the log, if the tournament can't continue.
    bool startTournament(std::vector<TournamentFactory::Match> given = {});
    bool hasTournamentStarted();

    // Call it when the player's match has ended. Its result and figures count once, even if it is reported again. Then the
    // other teams play, and everything is saved together. Returns the champion if this match has made one of its teams the
    // champion, or the winner of a tour's series; otherwise -1.
    int RecordMatch(const MatchInfo& match, const FinalResult& result);

    // Lets the player repeat the match whose defeat has ended the crusade. He keeps the prize for that defeat, and the rest of
    // the run earns a new one.
    bool Rematch_Crusade();

    // Pays the prize of the last run. Empty if there is none, or if it was already paid.
    std::vector<ItemAttributes> ClaimPrize(TournamentType type);

    bool isLastGameSeen = false;  // the player returns from a match, so the menu opens the home screen

private:
    bool MoveOn(std::vector<TournamentFactory::Match> given, bool hasChanged, float playedPart = 1);
    void FinishRun(float playedPart);  // of the last match

    std::map<TournamentType, TournamentProgressionData> m_Records;
};

// The current run, for screens that are only open while there is one.
const TournamentPrefs& GetShownRun();
