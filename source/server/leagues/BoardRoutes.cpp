#include "server/accounts/Accounts.h"
#include "server/leagues/Leagues.h"
#include "server/rooms/MatchBook.h"
#include "server/services/Api.h"

namespace
{
constexpr std::int64_t MostBoardEntries = 100, HighestScore = 1'000'000'000;
constexpr std::size_t  LongestSubmission = 1024;

// Limits the new score by the account's unspent verdicts. A lower score needs none.
std::int64_t Allow(const Call& call, MatchBook::Board board, const Config::Allowance& allowance, std::int64_t before,
                   std::int64_t asked)
{
    return std::min(asked, before + MatchBook::SpendVerdicts(call.database, call.account, board, allowance));
}

constexpr std::int64_t DaysOfMonth = 30;

// The players of a leaderboard and their trophies, as SQL. `parameters` holds $2.
struct TrophyBoard
{
    std::string                      players;
    std::vector<Database::Parameter> parameters;
};

TrophyBoard FindTrophyBoard(const Call& call)
{
    enum { Daily, Weekly, Monthly, AllTime, Friends };  // the game's Leagues::Board
    const std::int64_t board = call.GetBody().contains("board") ? call.Number("board", Daily, Friends) : AllTime;
    if (board == AllTime)
        return { "SELECT account, name, trophies FROM trophies", {} };
    if (board == Friends)
        return {
            "SELECT account, name, trophies FROM trophies WHERE account = $2 OR account IN (SELECT mine.asked FROM relations "
            "mine"
            " JOIN relations theirs ON theirs.account = mine.asked AND theirs.asked = mine.account WHERE mine.account = $2)",
            { call.account }
        };
    const std::int64_t days = board == Daily ? 1 : board == Weekly ? 7 : DaysOfMonth;
    return { "SELECT trophies.account, name, CAST(SUM(gained) AS BIGINT) AS trophies FROM trophy_days JOIN trophies"
             " ON trophies.account = trophy_days.account WHERE day > $2 GROUP BY trophies.account, name HAVING SUM(gained) > 0",
             { call.now / SecondsOfDay - days } };
}

HttpResponse ReadTrophies(Call& call)
{
    const TrophyBoard    board = FindTrophyBoard(call);
    Database::Parameters few{ call.Number("maxEntries", 1, MostBoardEntries) }, own{ call.account };
    few.insert(few.end(), board.parameters.begin(), board.parameters.end());
    own.insert(own.end(), board.parameters.begin(), board.parameters.end());

    Json users = Json::array();
    for (const Database::Row& row : call.database.Query(
             "SELECT account, name, trophies FROM (" + board.players + ") board ORDER BY trophies DESC, account LIMIT $1", few))
        users.push_back(
            { { "Rank", users.size() + 1 }, { "Id", row.Text(0) }, { "Name", row.Text(1) }, { "Trophies", row.Number(2) } });

    Json player;
    for (const Database::Row& row :
         call.database.Query("SELECT name, trophies, (SELECT COUNT(*) FROM (" + board.players +
                                 ") other WHERE other.trophies > mine.trophies"
                                 " OR (other.trophies = mine.trophies AND other.account <= mine.account)) FROM (" +
                                 board.players + ") mine WHERE account = $1",
                             own))
        player = { { "Rank", row.Number(2) }, { "Id", call.account }, { "Name", row.Text(0) }, { "Trophies", row.Number(1) } };
    return Reply({ { "success", true }, { "errorMessage", "" }, { "data", { { "users", users }, { "player", player } } } });
}

HttpResponse UpdateTrophies(Call& call)
{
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
    const HttpResponse board = ReadTrophies(call);
    transaction.Commit();
    return board;
}

// The server determines rank and bucket, and ignores those in the request.
HttpResponse SubmitScore(Call& call)
{
    const Json         user   = ParseJson(call.Text("User", LongestSubmission)).value_or(Json());
    const std::string  name   = Call::ReadText(user, "Name", Accounts::LongestNameBytes);
    const std::int64_t asked  = Call::ReadNumber(user, "Score", 0, HighestScore);
    const std::int64_t league = Leagues::GetNumber(call.config.league, call.now);
    // The tier depends on the result of the last league.
    Leagues::SettleEnded(call.database, call.config.league, call.now);

    Transaction transaction(call.database);
    call.LockAccount();
    const Database::Rows before =
        call.database.Query("SELECT score, bucket FROM scores WHERE league = $1 AND account = $2", { league, call.account });
    const std::int64_t tier = call.database.QueryNumber("SELECT tier FROM standings WHERE account = $1", { call.account });
    const std::int64_t bucket =
        before.empty() ? Leagues::FindBucket(call.database, call.config.league, league, tier) : before[0].Number(1);
    const std::int64_t score =
        Allow(call, MatchBook::Board::League, call.config.scoreAllowance, before.empty() ? 0 : before[0].Number(0), asked);
    call.database.Change(
        "INSERT INTO scores VALUES ($1, $2, $3, $4, $5, $6) ON CONFLICT (league, account) DO UPDATE SET name = $3, score = $6",
        { league, call.account, name, tier, bucket, score });
    transaction.Commit();
    return Reply({ { "success", true }, { "error", "" }, { "bucketID", bucket } });
}

HttpResponse ReadBucket(Call& call)
{
    Json players = Json::array();
    for (const Database::Row& row : call.database.Query(
             "SELECT other.account, other.name, other.score FROM scores mine JOIN scores other USING (league, tier, bucket)"
             " WHERE league = $1 AND mine.account = $2 ORDER BY other.score DESC, other.account",
             { Leagues::GetNumber(call.config.league, call.now), call.account }))
        players.push_back(
            { { "Id", row.Text(0) }, { "Name", row.Text(1) }, { "Rank", players.size() + 1 }, { "Score", row.Number(2) } });
    if (players.empty())
        throw Refusal{ 404, "the player is in no bucket of this league" };
    return Reply({ { "playerData", players } });
}

HttpResponse ReadStatus(Call& call)
{
    // Otherwise a game that asks right after the league's end would start the next one with the old points.
    Leagues::SettleEnded(call.database, call.config.league, call.now);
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
        { "POST", "/trophies/read", Player, &ReadTrophies }, { "POST", "/trophies/update", Player, &UpdateTrophies },
        { "POST", "/league/score", Player, &SubmitScore },   { "GET", "/league/bucket", Player, &ReadBucket },
        { "GET", "/league/status", Player, &ReadStatus },    { "POST", "/league/status/delete", Player, &DeleteStatus },
        { "GET", "/live-events", Player, &ListLiveEvents },
    };
}
