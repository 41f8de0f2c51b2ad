#include "protocol/Energy.h"
#include "protocol/RoomMessage.h"
#include "server/rooms/MatchBook.h"
#include "server/services/Api.h"

namespace
{
constexpr std::size_t LongestRequestId     = 64;
constexpr int         MostSubscriptionDays = 30;

Protocol::Energy LoadEnergy(const Call& call)
{
    const Database::Rows rows =
        call.database.Query("SELECT full_at, unlimited_until FROM energy WHERE account = $1", { call.account });
    return rows.empty() ? Protocol::Energy() : Protocol::Energy{ rows[0].Number(0), rows[0].Number(1) };
}

HttpResponse ReadEnergy(Call& call)
{
    const Protocol::Energy energy = LoadEnergy(call);
    return Reply({ { "fullAt", energy.fullAt }, { "unlimitedUntil", energy.unlimitedUntil }, { "now", call.now } });
}

HttpResponse UpdateEnergy(Call& call, const std::function<void(Protocol::Energy&)>& update)
{
    Transaction transaction(call.database);
    call.LockAccount();
    Protocol::Energy energy = LoadEnergy(call);
    update(energy);
    call.database.Change(
        "INSERT INTO energy VALUES ($1, $2, $3) ON CONFLICT (account) DO UPDATE SET full_at = $2, unlimited_until = $3",
        { call.account, energy.fullAt, energy.unlimitedUntil });
    transaction.Commit();
    return ReadEnergy(call);
}

HttpResponse ChangeEnergy(Call& call)
{
    const auto amount = static_cast<int>(call.Number("amount", -Protocol::Energy::Most, Protocol::Energy::Most));
    return UpdateEnergy(call, [&](Protocol::Energy& energy) {
        if (!energy.Change(amount, call.now))
            throw Refusal{ 409, "not enough energy" };
    });
}

HttpResponse SubscribeEnergy(Call& call)
{
    const auto days = static_cast<int>(call.Number("days", 1, MostSubscriptionDays));
    return UpdateEnergy(call, [&](Protocol::Energy& energy) { energy.Subscribe(days, call.now); });
}

// For a stake that the device still holds open. A match that the caller never played is void.
HttpResponse ReadVerdict(Call& call)
{
    const RoomMatch match   = MatchBook::Read(call.database, call.Text("match", LongestRequestId));
    const auto      entrant = std::ranges::find(match.entrants, call.account, &Entrant::account);
    if (entrant == match.entrants.end())
        return Reply({ { "verdict", Protocol::Verdict::Void } });
    const Config::Prize prize = MatchBook::GetPrize(match, *entrant, call.config);
    return Reply({ { "verdict", entrant->verdict },
                   { "mpRewarded", prize.mp },
                   { "mcRewarded", prize.mc },
                   { "mchPlayed2P", MatchBook::CountTeamMatches(call.database, call.account, entrant->tier) } });
}

// The same request again succeeds again and takes nothing, so the game may retry.
HttpResponse CollectRoomReward(Call& call)
{
    const std::string  request = call.Text("RequestId", LongestRequestId);
    const std::int64_t tier    = call.Number("RoomId", 0, MatchBook::HighestTier);
    Transaction        transaction(call.database);
    call.LockAccount();
    const bool isNew =
        call.database.Change("INSERT INTO collected VALUES ($1, $2) ON CONFLICT DO NOTHING", { call.account, request }) > 0;
    if (isNew && !MatchBook::CollectTeamMatches(call.database, call.account, tier, call.config.teamMatchesForReward))
        throw Refusal{ 409, "not enough matches were played in this room" };
    transaction.Commit();
    return Reply({ { "status", 200 } });
}

// The players with the most contest wins in the last league's time.
HttpResponse ListContestWinners(Call& call)
{
    constexpr int         MostWinners = 10;
    const Config::League& league      = call.config.league;
    const std::int64_t    week        = (call.now - league.firstStart) / league.seconds;
    const std::int64_t    end         = league.firstStart + week * league.seconds;

    Json winners = Json::array();
    for (const Database::Row& row : call.database.Query(
             std::string("SELECT account, name, COUNT(*) AS wins FROM results JOIN matches ON matches.id = match_id"
                         " JOIN accounts ON accounts.id = account WHERE type = $1 AND ended >= $2 AND ended < $3 AND ") +
                 MatchBook::IsWinSql + " GROUP BY account, name ORDER BY wins DESC, account LIMIT $4",
             { MatchTypeFlag::Contest, end - league.seconds, end, MostWinners }))
        winners.push_back({ { "userId", row.Text(0) },
                            { "name", row.Text(1) },
                            { "score", row.Number(2) },
                            { "rank", winners.size() + 1 },
                            { "week", week } });
    return Reply({ { "status", 200 }, { "WCEventWinners", winners } });
}
}

Routes GetProgressRoutes()
{
    using enum Route::Access;
    return {
        { "GET", "/energy", Player, &ReadEnergy },
        { "POST", "/energy/change", Player, &ChangeEnergy },
        { "POST", "/energy/subscribe", Player, &SubscribeEnergy },
        { "POST", "/matches/verdict", Player, &ReadVerdict },
        { "POST", "/api/CollectMultiplayerRewards", Player, &CollectRoomReward },
        { "POST", "/api/WCEventWinner", Player, &ListContestWinners },
    };
}
