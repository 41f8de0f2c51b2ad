/*
 * Reports unlocking and entering tournaments, and supplies the texts that describe a match to the
 * toss and batting order events. Both events look up their tournament through
 * GetReportedTournament, which copes with one that has no table row. TournamentEnter also stores
 * whether the tournament is new or continued, and GetMatchContext repeats that later, so entering
 * has to be reported before its matches.
 */
#include "telemetry/AnalyticsEvent.h"
#include "core/defines/GameEntryPrefs.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/TournamentData.h"
#include "engine/reflection/Type.h"
#include "user/manager/GameManager.h"

#include <fmt/format.h>

namespace
{
// Joins three parts, for instance the ID followed by "|domestic|free_to_play".
std::string DescribeTournament(const TournamentData& row)
{
    return fmt::format("{}|{}|{}", ToText(row.config.ID), row.config.isInternational ? "international" : "domestic",
                       row.isPremium ? "premium" : "free_to_play");
}

// The league of the auction isn't in the table, so it is reported with the name of its type.
TournamentData GetReportedTournament(TournamentType type)
{
    // Returned by value, so the caller can treat a table row and the substitute built below alike.
    if (const TournamentData* row = GameDataReader::Instance().GetTournamentData(type))
        return *row;
    TournamentData own;
    own.config.ID   = type;
    own.config.name = ToText(type);
    return own;
}

// Empty without a game manager or outside a tournament, so a value also proves that the game
// manager exists.
std::optional<TournamentData> FindCurrentTournament()
{
    const GameManager* game = GameManager::Instance();
    return game && game->isTournament() ? std::optional(GetReportedTournament(game->GetMatchKind().tournamentType))
                                        : std::nullopt;
}
}

void AnalyticsEvent::TournamentUnlock(TournamentType type, Words unlockedBy, Rewards costs)
{
    const TournamentData row = GetReportedTournament(type);
    Send("tournament_unlock", { DescribeTournament(row) + "|new", row.config.name, unlockedBy }, Tail::Full,
         costs.empty() ? Record() : GetRewardSlots("sink|", costs));
}

void AnalyticsEvent::TournamentEnter(TournamentType type, bool isContinued)
{
    const TournamentData row = GetReportedTournament(type);
    // Kept beyond this event because GetMatchContext adds it to the later match events.
    m_TournamentStatus       = isContinued ? "continue" : "new";
    Send("tournament_enter",
         { DescribeTournament(row) + "|" + m_TournamentStatus, row.config.name,
           row.entryConditions.empty() ? "" : row.entryConditions.front().subType },
         Tail::Full, GetRewardSlots("sink|", row.entryConditions));
}

// Team names that can't be found are left empty. A tournament gives "Cup|AvsB", another match "A
// vs B", with spaces.
std::string AnalyticsEvent::GetFixture() const
{
    const GameManager* game    = GameManager::Instance();
    const auto         getName = [game](int id) {
        const TeamInfo* team = game ? game->GetTeamInfo(id) : nullptr;
        return team ? team->m_DisplayName : "";
    };
    // The game pointer needs no check here, because a tournament is found only when there is a
    // game manager.
    if (const std::optional<TournamentData> row = FindCurrentTournament())
        return fmt::format("{}|{}vs{}", row->config.name, getName(game->GetMatchEntry().userTeam),
                           getName(game->GetMatchEntry().opponentTeam));
    return game ? getName(game->GetMatchEntry().userTeam) + " vs " + getName(game->GetMatchEntry().opponentTeam) : "";
}

std::string AnalyticsEvent::GetMatchContext() const
{
    const std::optional<TournamentData> row = FindCurrentTournament();
    // In a tournament the match number is followed by the three parts of the description and the
    // stored status, as in "7|ID|domestic|premium|new". Otherwise it stands alone.
    return row ? fmt::format("{}|{}|{}", GetMatchNumber(), DescribeTournament(*row), m_TournamentStatus) : GetMatchNumber();
}
