#include "server/rooms/MatchBook.h"

namespace
{
const std::string UncollectedSql = std::string("FROM results JOIN matches ON id = match_id WHERE collected = 0 AND ") +
                                   MatchBook::IsPlayedSql + " AND type = " + std::to_string(MatchTypeFlag::TwoAgainstTwo);

// Contradicted claims return the stakes, so a player who has lost could claim the win each time. After a few such matches in a
// week, against different opponents, the others' claims count. New opponents, and matches that ended before the first ball, prove
// nothing: with some fresh accounts, anybody could make an honest player look like a liar within seconds, and then take his wins.
bool GetIsDistrusted(Database& database, const std::string& account, std::int64_t now)
{
    constexpr std::int64_t Suspicious = 3, Week = 7 * SecondsOfDay, SecondsToFirstBall = 60;

    // One of each match: in a match of four, there are two.
    const Database::Rows opponents =
        database.Query("SELECT DISTINCT opponent FROM (SELECT MIN(theirs.account) AS opponent FROM results mine"
                       " JOIN matches ON id = mine.match_id"
                       " JOIN results theirs ON theirs.match_id = id AND theirs.side <> mine.side"
                       " WHERE mine.account = $1 AND mine.contradicted = 1 AND ended - started >= $3 AND ended > $2"
                       " GROUP BY mine.match_id) AS met",
                       { account, now - Week, SecondsToFirstBall });
    return std::ranges::count_if(opponents, [&](const Database::Row& opponent) {
               return !MatchBook::GetIsNewcomer(database, opponent.Text(0));
           }) >= Suspicious;
}

void JudgeContradiction(Database& database, Entrants& entrants, std::int64_t now)
{
    std::vector<std::string> distrusted;
    for (const Entrant& entrant : entrants)
        if (entrant.contradicted && GetIsDistrusted(database, entrant.account, now))
            distrusted.push_back(entrant.account);
    if (!distrusted.empty())
        Referee::JudgeWithout(entrants, distrusted);
}

void DiscountForgeries(Database& database, const std::string& match, const Config::Limits& limits, std::int64_t now)
{
    database.Change(
        "UPDATE results SET counted = 0 WHERE match_id = $1 AND match_id IN (SELECT id FROM matches WHERE started > $2)",
        { match, now - limits.leastMatchSeconds });
    // Defeats bring points for the league, too, so each day only as many of them count as wins.
    for (const char* kind : { MatchBook::IsWinSql, MatchBook::IsNoWinSql })
        for (const Database::Row& row :
             database.Query(std::string("SELECT account FROM results WHERE match_id = $1 AND ") + kind, { match }))
            if (database.QueryNumber(std::string("SELECT COUNT(*) FROM results JOIN matches ON id = match_id WHERE account = $1"
                                                 " AND ended > $2 AND ") +
                                         kind,
                                     { row.Text(0), now - SecondsOfDay }) > limits.winsPerDay)
                database.Change("UPDATE results SET counted = 0 WHERE match_id = $1 AND account = $2", { match, row.Text(0) });
}

// Each opponent can only bring a player the marks of one match, or a single changed game could make an honest player wait.
void Mark(Database& database, const RoomMatch& match, const Entrant& entrant, std::int64_t now)
{
    const std::int64_t since = now - MatchBook::SecondsOfMarks;
    const bool         isNew = std::ranges::any_of(match.entrants, [&](const Entrant& other) {
        return other.account != entrant.account &&
               !database.GetHasRow("SELECT 1 FROM results mine JOIN results theirs ON theirs.match_id = mine.match_id"
                                                   " JOIN matches ON id = mine.match_id WHERE mine.account = $1 AND theirs.account = $2"
                                                   " AND id <> $3 AND counts = 0 AND ended > $4",
                                           { entrant.account, other.account, match.id, since });
    });
    if (entrant.marks == 0 || isNew)
        MatchBook::AddMarks(database, entrant.account, entrant.marks, now);
}

std::int64_t CountRemovedTeamMatches(Database& database, const std::string& account, std::int64_t tier)
{
    return database.QueryNumber("SELECT uncollected FROM team_matches WHERE account = $1 AND tier = $2", { account, tier });
}

// A player's save may grow with each day on which he has played.
void CountDay(Database& database, const std::string& match)
{
    database.Change(
        std::string("UPDATE accounts SET days = days + 1, played = served FROM calendar WHERE calendar.id = 1"
                    " AND played <> served AND accounts.id IN (SELECT account FROM results WHERE match_id = $1 AND ") +
            MatchBook::IsPlayedSql + ")",
        { match });
}
}

void MatchBook::Write(Database& database, const std::string& room, RoomMatch& match, const Config::Limits& limits,
                      std::int64_t now)
{
    using enum RoomMatch::Stage;
    const bool isJudged = match.stage == Judged;
    const bool isVoid   = isJudged && std::ranges::count(match.entrants, Protocol::Verdict::Void, &Entrant::verdict) > 0;
    database.SetWaitsForDisk(isJudged);  // a verdict must not be lost, because players act on it
    Transaction transaction(database);
    if (database.Change(
            "INSERT INTO matches VALUES ($1, $2, $3, $4, $5, $6, (SELECT served FROM calendar WHERE calendar.id = 1))"
            " ON CONFLICT (id) DO UPDATE SET counts = $5, ended = $6 WHERE matches.ended = 0",
            { match.id, room, match.type, now, match.stage == Gathering || isVoid ? 0 : 1, isJudged ? now : 0 }) == 0)
    {
        match = Read(database, match.id);
        return;
    }
    if (isJudged)
        JudgeContradiction(database, match.entrants, now);
    // Accounts that were deleted meanwhile are skipped.
    for (const Entrant& entrant : match.entrants)
        database.Change(
            "INSERT INTO results (match_id, account, side, tier, verdict, contradicted) SELECT $1, id, $3, $4, $5, $6"
            " FROM accounts WHERE id = $2 ON CONFLICT (match_id, account)"
            " DO UPDATE SET side = $3, tier = $4, verdict = $5, contradicted = $6",
            { match.id, entrant.account, entrant.side, entrant.tier,
              static_cast<int>(isJudged ? entrant.verdict : Protocol::Verdict::Pending), entrant.contradicted ? 1 : 0 });
    if (std::ranges::any_of(match.entrants, [](const Entrant& entrant) { return entrant.marks > 0; }))
        for (const Entrant& entrant : match.entrants)
            Mark(database, match, entrant, now);
    if (isJudged)
    {
        DiscountForgeries(database, match.id, limits, now);
        CountDay(database, match.id);
        match = Read(database, match.id);
    }
    transaction.Commit();
}

RoomMatch MatchBook::Read(Database& database, const std::string& id)
{
    using enum RoomMatch::Stage;
    RoomMatch match;
    for (const Database::Row& row :
         database.Query("SELECT type, counts, ended, account, side, tier, verdict, counted FROM matches JOIN "
                        "results ON match_id = id WHERE id = $1 ORDER BY account",
                        { id }))
    {
        match.id    = id;
        match.type  = static_cast<std::int32_t>(row.Number(0));
        match.stage = row.Number(2) != 0 ? Judged : row.Number(1) != 0 ? Counting : Gathering;
        match.entrants.push_back({ row.Text(3), static_cast<int>(row.Number(4)), static_cast<int>(row.Number(5)),
                                   static_cast<Protocol::Verdict>(row.Number(6)), row.Number(7) != 0 });
    }
    return match;
}

void MatchBook::Abandon(Database& database, const std::string& room, std::int64_t now)
{
    using enum Protocol::Verdict;
    for (const Database::Row& row :
         database.Query("UPDATE matches SET ended = $2 WHERE room = $1 AND ended = 0 RETURNING id, counts", { room, now }))
        database.Change("UPDATE results SET verdict = $2, counted = 0 WHERE match_id = $1",
                        { row.Text(0), static_cast<int>(row.Number(1) != 0 ? NoResult : Void) });
}

void MatchBook::AddMarks(Database& database, const std::string& account, int marks, std::int64_t now)
{
    database.Change("INSERT INTO marks SELECT id, $2, $3 FROM accounts WHERE id = $1"
                    " ON CONFLICT (account) DO UPDATE SET count = marks.count + $2, ends = $3 WHERE EXCLUDED.count > 0",
                    { account, marks, now + SecondsOfMarks });
}

void MatchBook::Remove(Database& database, const std::string& id)
{
    // Locks the row, because another node may be removing the same match: its players' matches must be counted once.
    if (database.Change("UPDATE matches SET ended = ended WHERE id = $1", { id }) == 0)
        return;
    database.Change("INSERT INTO team_matches SELECT account, tier, 1 " + UncollectedSql +
                        " AND id = $1 ON CONFLICT (account, tier) DO UPDATE SET uncollected = team_matches.uncollected + 1",
                    { id });
    for (const char* sql : { "DELETE FROM results WHERE match_id = $1", "DELETE FROM reports WHERE match_id = $1",
                             "DELETE FROM matches WHERE id = $1" })
        database.Change(sql, { id });
}

bool MatchBook::GetIsNewcomer(Database& database, const std::string& account)
{
    constexpr std::int64_t LeastMatches = 3;
    // The days are for those who come back after their matches were removed.
    return database.QueryNumber("SELECT days FROM accounts WHERE id = $1", { account }) < LeastMatches &&
           database.QueryNumber(std::string("SELECT COUNT(*) FROM results WHERE account = $1 AND ") + IsPlayedSql,
                                { account }) < LeastMatches;
}

Config::Prize MatchBook::GetPrize(const RoomMatch& match, const Entrant& entrant, const Config& config)
{
    const bool isWon = Referee::GetIsWin(entrant.verdict);
    if (match.type == MatchTypeFlag::TwoAgainstTwo)
    {
        const auto tier = static_cast<std::size_t>(entrant.tier);
        return isWon && tier < config.teamMatchPrizes.size() ? config.teamMatchPrizes[tier] : Config::Prize();
    }
    const auto duel = std::ranges::find(config.duelPrizes, match.type, &Config::Duel::type);
    const bool isEnded =
        entrant.verdict != Protocol::Verdict::Pending && entrant.verdict < Protocol::Verdict::PlayerDisconnected;
    if (duel == config.duelPrizes.end() || (!isEnded && !isWon))
        return {};
    return isWon ? duel->win : entrant.verdict == Protocol::Verdict::Tie ? duel->tie : duel->loss;
}

std::int64_t MatchBook::SpendVerdicts(Database& database, const std::string& account, Board board,
                                      const Config::Allowance& allowance, std::int64_t from)
{
    const std::string column = board == Board::Trophies ? "trophies_spent" : "score_spent";
    std::int64_t      rise   = 0;
    for (const Database::Row& row :
         database.Query("UPDATE results SET " + column + " = 1 WHERE account = $1 AND " + column + " = 0 AND " + IsPlayedSql +
                            " RETURNING verdict, (SELECT ended FROM matches WHERE id = match_id)",
                        { account }))
        if (row.Number(1) >= from)
            rise += Referee::GetIsWin(static_cast<Protocol::Verdict>(row.Number(0))) ? allowance.win : allowance.other;
    return rise;
}

std::int64_t MatchBook::CountTeamMatches(Database& database, const std::string& account, std::int64_t tier)
{
    return CountRemovedTeamMatches(database, account, tier) +
           database.QueryNumber("SELECT COUNT(*) " + UncollectedSql + " AND account = $1 AND tier = $2", { account, tier });
}

bool MatchBook::CollectTeamMatches(Database& database, const std::string& account, std::int64_t tier, std::int64_t count)
{
    if (CountTeamMatches(database, account, tier) < count)
        return false;
    const std::int64_t removed = std::min(CountRemovedTeamMatches(database, account, tier), count);
    database.Change("UPDATE team_matches SET uncollected = uncollected - $3 WHERE account = $1 AND tier = $2",
                    { account, tier, removed });
    database.Change("UPDATE results SET collected = 1 WHERE account = $1 AND match_id IN (SELECT match_id " + UncollectedSql +
                        " AND account = $1 AND tier = $2 LIMIT $3)",
                    { account, tier, count - removed });
    return true;
}
