#include "server/leagues/Leagues.h"

#include "server/accounts/Accounts.h"
#include "server/services/Social.h"

#include <fmt/format.h>

namespace
{
struct Bucket
{
    std::int64_t league, tier, id;
};

std::int64_t GetNextTier(const Config::League& league, std::int64_t tier, int position, std::int64_t score)
{
    if (position <= league.promotionRankLimit && score >= league.minimumScoreToRankUp)
        return std::min<std::int64_t>(tier + 1, Leagues::RankNames.size() - 1);
    return position > league.bucketSize - league.demotionRankLimit ? std::max<std::int64_t>(tier - 1, 0) : tier;
}

Json FindRewards(const Config::League& league, std::int64_t tier, int position)
{
    for (const Json& table : league.rankBaseRewardData)
        if (const Json& ranks = table.at("leagueRankList"); std::find(ranks.begin(), ranks.end(), tier) != ranks.end())
            for (const Json& band : table.at("rewardData"))
                if (band.at("startRank") <= position && position <= band.at("endRank"))
                    return band.at("rewardList");
    return Json::array();
}

void SettlePlayer(Database& database, const Config::League& league, const Bucket& bucket, const Database::Row& player,
                  int position)
{
    const std::int64_t next   = GetNextTier(league, bucket.tier, position, player.Number(1));
    const char*        name   = Leagues::RankNames.at(static_cast<std::size_t>(bucket.tier));
    const Json         status = { { "OldRank", name },
                                  { "Rank", Leagues::RankNames.at(static_cast<std::size_t>(next)) },
                                  { "LBRank", position },
                                  { "Score", player.Number(1) },
                                  { "bucketID", bucket.id } };
    database.Change(
        "INSERT INTO standings VALUES ($1, $2, $3) ON CONFLICT (account) DO UPDATE SET tier = $2, unread_status = $3",
        { player.Text(0), next, status.dump() });
    if (const Json rewards = FindRewards(league, bucket.tier, position); !rewards.empty())
        Inbox::Post(database, player.Text(0), fmt::format("league-{}-{}", bucket.league, player.Text(0)), "League rewards",
                    fmt::format("You finished the league in position {}.", position), rewards);
}

void SettleBucket(Database& database, const Config::League& league, const Bucket& bucket)
{
    const Database::Parameters key = { bucket.league, bucket.tier, bucket.id };
    Transaction                transaction(database);
    if (database.Change("UPDATE buckets SET settled = 1 WHERE league = $1 AND tier = $2 AND id = $3 AND settled = 0", key) == 0)
        return;
    int position = 0;
    for (const Database::Row& player : database.Query(
             std::string(
                 "SELECT account, score FROM scores WHERE league = $1 AND tier = $2 AND bucket = $3 AND account NOT IN ") +
                 Accounts::BlockedSql + " ORDER BY score DESC, account",
             key))
        SettlePlayer(database, league, bucket, player, ++position);
    transaction.Commit();
}

void SettleBuckets(Database& database, const Config::League& league, const Database::Rows& buckets)
{
    for (const Database::Row& row : buckets)
        SettleBucket(database, league, { row.Number(0), row.Number(1), row.Number(2) });
}
}

std::int64_t Leagues::GetNumber(const Config::League& league, std::int64_t now)
{
    return (now - league.firstStart) / league.seconds;
}

Json Leagues::Describe(const Config::League& league, std::int64_t now)
{
    const std::int64_t start = league.firstStart + GetNumber(league, now) * league.seconds;
    return { { "leagueStartTimeStamp", start },
             { "leagueEndTimeStamp", start + league.seconds },
             { "bucketSize", league.bucketSize },
             { "promotionRankLimit", league.promotionRankLimit },
             { "demotionRankLimit", league.demotionRankLimit },
             { "minimumScoreToRankUp", league.minimumScoreToRankUp },
             { "minimumScoreToEnterGullyLeague", league.minimumScoreToEnterGullyLeague },
             { "rankBaseRewardData", league.rankBaseRewardData } };
}

std::int64_t Leagues::FindBucket(Database& database, const Config::League& league, std::int64_t number, std::int64_t tier)
{
    // Updating the tier's first bucket locks all its buckets.
    database.Change(
        "INSERT INTO buckets (league, tier, id) VALUES ($1, $2, 1) ON CONFLICT (league, tier, id) DO UPDATE SET id = 1",
        { number, tier });
    const std::int64_t withRoom = database.QueryNumber(
        "SELECT id FROM buckets WHERE league = $1 AND tier = $2 AND"
        " (SELECT COUNT(*) FROM scores WHERE league = $1 AND tier = $2 AND bucket = buckets.id) < $3 ORDER BY id LIMIT 1",
        { number, tier, league.bucketSize });
    if (withRoom > 0)
        return withRoom;
    const std::int64_t next =
        database.QueryNumber("SELECT MAX(id) + 1 FROM buckets WHERE league = $1 AND tier = $2", { number, tier });
    database.Change("INSERT INTO buckets (league, tier, id) VALUES ($1, $2, $3)", { number, tier, next });
    return next;
}

void Leagues::SettleEnded(Database& database, const Config::League& league, std::int64_t now)
{
    SettleBuckets(database, league,
                  database.Query("SELECT league, tier, id FROM buckets WHERE settled = 0 AND league < $1 ORDER BY league",
                                 { GetNumber(league, now) }));
}

void Leagues::SettleEnded(Database& database, const Config::League& league, std::int64_t now, const std::string& account)
{
    SettleBuckets(database, league,
                  database.Query("SELECT league, tier, id FROM buckets WHERE settled = 0 AND league < $1 AND EXISTS"
                                 " (SELECT 1 FROM scores WHERE scores.league = buckets.league AND account = $2"
                                 " AND scores.tier = buckets.tier AND bucket = id) ORDER BY league",
                                 { GetNumber(league, now), account }));
}
