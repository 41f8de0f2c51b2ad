#include "server/accounts/Accounts.h"
#include "server/leagues/Leagues.h"
#include "server/rooms/MatchBook.h"
#include "server/services/Api.h"

namespace
{
constexpr std::int64_t HighestScore      = 1'000'000'000;
constexpr std::size_t  LongestSubmission = 1024;

// Limits the new score by the account's unspent verdicts. A lower score needs none.
std::int64_t Allow(const Call& call, MatchBook::Board board, const Config::Allowance& allowance, std::int64_t before,
                   std::int64_t asked, std::int64_t from = 0)
{
    return std::min(asked, before + MatchBook::SpendVerdicts(call.database, call.account, board, allowance, from));
}

constexpr std::int64_t DaysOfMonth = 30;

// A request for a leaderboard
struct BoardRequest
{
    enum Kind { Daily, Weekly, Monthly, AllTime, Friends };  // the game's Leagues::Board

    std::int64_t kind = AllTime, mostEntries = 0;

    explicit BoardRequest(const Call& call)
        : kind(call.GetBody().contains("board") ? call.Number("board", Daily, Friends) : AllTime)
        , mostEntries(call.Number("maxEntries", 1, TrophyBoard::MostListed))
    {}
};

// The board's accounts and their trophies, as SQL with $1
struct BoardPlayers
{
    std::string         sql;
    Database::Parameter parameter;
};

BoardPlayers FindPlayers(const Call& call, std::int64_t kind)
{
    if (kind == BoardRequest::AllTime)
        return { "SELECT account, trophies FROM trophies WHERE trophies >= $1", 0 };
    if (kind == BoardRequest::Friends)
        return {
            // PostgreSQL would look through all players for "account = $1 OR account IN ...".
            "SELECT account, trophies FROM trophies WHERE account IN (SELECT $1 UNION SELECT mine.asked FROM relations mine"
            " JOIN relations theirs ON theirs.account = mine.asked AND theirs.asked = mine.account WHERE mine.account = $1)",
            call.account
        };
    const std::int64_t days = kind == BoardRequest::Daily ? 1 : kind == BoardRequest::Weekly ? 7 : DaysOfMonth;
    return { "SELECT account, CAST(SUM(gained) AS BIGINT) AS trophies FROM trophy_days WHERE day > $1"
             " GROUP BY account HAVING SUM(gained) > 0",
             call.now / SecondsOfDay - days };
}

std::string FindName(const Call& call, const std::string& account)
{
    const Database::Rows rows = call.database.Query("SELECT name FROM trophies WHERE account = $1", { account });
    return rows.empty() ? "" : rows[0].Text(0);
}

TrophyBoard ReadBoard(const Call& call, const BoardPlayers& players)
{
    TrophyBoard board{ .readAt = call.now };
    for (const Database::Row& row : call.database.Query("SELECT account, trophies FROM (" + players.sql +
                                                            ") listed WHERE account NOT IN " + Accounts::BlockedSql,
                                                        { players.parameter }))
    {
        board.best.push_back({ .account = row.Text(0), .trophies = row.Number(1) });
        ++board.counts[row.Number(1)];
    }
    const auto listed = board.best.begin() + std::min(std::ssize(board.best), std::ptrdiff_t(TrophyBoard::MostListed));
    std::ranges::partial_sort(board.best, listed, &TrophyBoard::GetIsAhead);
    board.best.erase(listed, board.best.end());
    board.best.shrink_to_fit();
    for (TrophyBoard::Entry& entry : board.best)
        entry.name = FindName(call, entry.account);
    return board;
}

// The boards of all players are worked out once for all readers within some seconds, because that takes longer with each player.
TrophyBoard FindBoard(const Call& call, std::int64_t kind, const BoardPlayers& players)
{
    constexpr std::int64_t Fresh = 10;
    if (kind == BoardRequest::Friends)
        return ReadBoard(call, players);
    auto& [mutex, board] = call.state.trophyBoards.at(static_cast<std::size_t>(kind));
    std::unique_lock lock(mutex);
    if (std::abs(call.now - board.readAt) < Fresh)
        return board;
    // Meanwhile the others get the old board, if there is one. Otherwise they wait.
    if (board.readAt != 0)
    {
        board.readAt = call.now;
        lock.unlock();
    }
    TrophyBoard read = ReadBoard(call, players);
    if (!lock.owns_lock())
        lock.lock();
    board = std::move(read);
    return board;
}

HttpResponse ShowTrophies(const Call& call, const BoardRequest& request)
{
    const BoardPlayers players = FindPlayers(call, request.kind);
    TrophyBoard        board   = FindBoard(call, request.kind, players);
    Json               player, users = Json::array();
    const auto         describe = [](const TrophyBoard::Entry& entry, std::int64_t rank) {
        return Json{ { "Rank", rank }, { "Id", entry.account }, { "Name", entry.name }, { "Trophies", entry.trophies } };
    };
    for (const Database::Row& row : call.database.Query("SELECT trophies FROM (" + players.sql + ") mine WHERE account = $2",
                                                        { players.parameter, call.account }))
    {
        const TrophyBoard::Entry own{ call.account, FindName(call, call.account), row.Number(0) };
        player = describe(own, board.Place(own));
    }
    for (const TrophyBoard::Entry& entry : board.best | std::views::take(request.mostEntries))
        users.push_back(describe(entry, std::ssize(users) + 1));
    return Reply({ { "success", true }, { "errorMessage", "" }, { "data", { { "users", users }, { "player", player } } } });
}

HttpResponse ReadTrophies(Call& call)
{
    return ShowTrophies(call, BoardRequest(call));
}

HttpResponse UpdateTrophies(Call& call)
{
    const BoardRequest request(call);
    const std::string  name  = call.Text("displayName", Accounts::LongestNameBytes);
    const std::int64_t asked = call.Number("Trophies", 0, HighestScore);
    Transaction        transaction(call.database);
    call.LockAccount();
    const std::int64_t before = call.database.QueryNumber("SELECT trophies FROM trophies WHERE account = $1", { call.account });
    const std::int64_t after  = Allow(call, MatchBook::Board::Trophies, call.config.trophyAllowance, before, asked);
    call.database.Change(
        "INSERT INTO trophies VALUES ($1, $2, $3) ON CONFLICT (account) DO UPDATE SET name = $2, trophies = $3",
        { call.account, name, after });
    call.database.Change("INSERT INTO trophy_days VALUES ($1, $2, $3) ON CONFLICT (account, day)"
                         " DO UPDATE SET gained = trophy_days.gained + $3",
                         { call.account, call.now / SecondsOfDay, after - before });
    call.database.Change("DELETE FROM trophy_days WHERE account = $1 AND day <= $2",
                         { call.account, call.now / SecondsOfDay - DaysOfMonth });
    transaction.Commit();
    return ShowTrophies(call, request);
}

// The server determines rank and bucket, and ignores those in the request.
HttpResponse SubmitScore(Call& call)
{
    const Json         user   = ParseJson(call.Text("User", LongestSubmission)).value_or(Json());
    const std::string  name   = Call::ReadText(user, "Name", Accounts::LongestNameBytes);
    const std::int64_t asked  = Call::ReadNumber(user, "Score", 0, HighestScore);
    const std::int64_t league = Leagues::GetNumber(call.config.league, call.now);
    // The tier depends on the result of the last league.
    Leagues::SettleEnded(call.database, call.config.league, call.now, call.account);

    Transaction transaction(call.database);
    call.LockAccount();
    const Database::Rows before = call.database.Query(
        "SELECT score, bucket, tier FROM scores WHERE league = $1 AND account = $2", { league, call.account });
    const std::int64_t tier = before.empty()
                                  ? call.database.QueryNumber("SELECT tier FROM standings WHERE account = $1", { call.account })
                                  : before[0].Number(2);
    // Points may come late, but not be saved up for a league in which others have only a week's.
    const std::int64_t from  = call.config.league.firstStart + league * call.config.league.seconds - SecondsOfDay;
    const std::int64_t score = Allow(call, MatchBook::Board::League, call.config.scoreAllowance,
                                     before.empty() ? 0 : before[0].Number(0), asked, from);
    // Otherwise players without a match would be paid for their places in a small bucket.
    const std::int64_t least = tier == 0 ? call.config.league.minimumScoreToEnterGullyLeague : 1;
    if (before.empty() && score < least)
        throw Refusal{ 409, "too few points to enter the league" };
    const std::int64_t bucket =
        before.empty() ? Leagues::FindBucket(call.database, call.config.league, league, tier) : before[0].Number(1);
    call.database.Change(
        "INSERT INTO scores VALUES ($1, $2, $3, $4, $5, $6) ON CONFLICT (league, account) DO UPDATE SET name = $3, score = $6",
        { league, call.account, name, tier, bucket, score });
    // If the clock was ahead for a while, this league has been settled too early. It is settled again at its end. But if a later one
    // has been settled too, the clock is behind now, and the players would get their old ranks back.
    call.database.Change("UPDATE buckets SET settled = 0 WHERE league = $1 AND tier = $2 AND id = $3 AND settled = 1"
                         " AND NOT EXISTS (SELECT 1 FROM buckets later WHERE later.league > $1 AND later.settled = 1)",
                         { league, tier, bucket });
    transaction.Commit();
    return Reply({ { "success", true }, { "error", "" }, { "bucketID", bucket } });
}

HttpResponse ReadBucket(Call& call)
{
    Json players = Json::array();
    for (const Database::Row& row : call.database.Query(
             std::string(
                 "SELECT other.account, other.name, other.score FROM scores mine JOIN scores other USING (league, tier, bucket)"
                 " WHERE league = $1 AND mine.account = $2 AND other.account NOT IN ") +
                 Accounts::BlockedSql + " ORDER BY other.score DESC, other.account",
             { Leagues::GetNumber(call.config.league, call.now), call.account }))
        players.push_back(
            { { "Id", row.Text(0) }, { "Name", row.Text(1) }, { "Rank", players.size() + 1 }, { "Score", row.Number(2) } });
    if (players.empty())
        throw Refusal{ 404, "the player is in no bucket of this league" };
    return Reply({ { "playerData", players } });
}

// For a device on which another account was signed in before.
HttpResponse ReadStanding(Call& call)
{
    Leagues::SettleEnded(call.database, call.config.league, call.now, call.account);
    const std::int64_t   tier = call.database.QueryNumber("SELECT tier FROM standings WHERE account = $1", { call.account });
    const Database::Rows own  = call.database.Query("SELECT score, bucket FROM scores WHERE league = $1 AND account = $2",
                                                    { Leagues::GetNumber(call.config.league, call.now), call.account });
    return Reply({ { "Rank", Leagues::RankNames.at(static_cast<std::size_t>(tier)) },
                   { "Score", own.empty() ? 0 : own[0].Number(0) },
                   { "bucketID", own.empty() ? -1 : own[0].Number(1) } });
}

HttpResponse ReadStatus(Call& call)
{
    // Otherwise a game that asks right after the league's end would start the next one with the old points.
    Leagues::SettleEnded(call.database, call.config.league, call.now, call.account);
    const Database::Rows rows =
        call.database.Query("SELECT unread_status FROM standings WHERE account = $1 AND unread_status <> ''", { call.account });
    if (rows.empty())
        throw Refusal{ 404, "no league has ended since the last look" };
    return { .body = rows[0].Text(0) };
}

HttpResponse DeleteStatus(Call& call)
{
    call.database.Change("UPDATE standings SET unread_status = '' WHERE account = $1", { call.account });
    return Reply();
}

HttpResponse ListLiveEvents(Call& call)
{
    return Reply({ { "events", call.config.liveEvents } });
}
}

Routes GetBoardRoutes()
{
    using enum Route::Access;
    return {
        { "POST", "/trophies/read", Player, &ReadTrophies },  { "POST", "/trophies/update", Player, &UpdateTrophies },
        { "POST", "/league/score", Player, &SubmitScore },    { "GET", "/league/bucket", Player, &ReadBucket },
        { "GET", "/league/status", Player, &ReadStatus },     { "POST", "/league/status/delete", Player, &DeleteStatus },
        { "GET", "/league/standing", Player, &ReadStanding }, { "GET", "/live-events", Player, &ListLiveEvents },
    };
}
