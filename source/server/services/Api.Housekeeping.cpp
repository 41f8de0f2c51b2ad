#include "server/services/Api.h"
#include "engine/Log.h"

#include <algorithm>

namespace
{
constexpr std::int64_t MostRemoved = 100;  // at a time, so that requests don't have to wait

void RemoveOld(Database& database, const Config::Limits& limits, std::int64_t now)
{
    database.Change("DELETE FROM highlights WHERE code IN (SELECT code FROM highlights WHERE shared < $1 LIMIT $2)",
                    { now - limits.highlightsDays * SecondsOfDay, MostRemoved });
    database.Change("DELETE FROM accounts WHERE id IN (SELECT id FROM accounts WHERE"
                    " visited < (SELECT served - $1 FROM calendar WHERE calendar.id = 1)"
                    " AND NOT EXISTS (SELECT 1 FROM logins WHERE account = accounts.id) LIMIT $2)",
                    { limits.guestDays, MostRemoved });
    // Deletes matches that never began. A device that asks for one gets the same answer as before.
    Transaction transaction(database);
    for (const Database::Row& row :
         database.Query("DELETE FROM matches WHERE id IN (SELECT id FROM matches WHERE counts = 0 AND ended > 0 AND ended < $1"
                        " LIMIT $2) RETURNING id",
                        { now - SecondsOfDay, MostRemoved }))
        database.Change("DELETE FROM results WHERE match_id = $1", { row.Text(0) });
    transaction.Commit();
}

// Deletes the files of the oldest days first.
void TrimAnalytics(const std::filesystem::path& folder, std::int64_t most)
{
    std::error_code                    ignored;
    std::vector<std::filesystem::path> days;
    std::int64_t                       bytes = 0;
    for (const auto& entry : std::filesystem::directory_iterator(folder, ignored))
        if (entry.path().extension() == ".jsonl")
        {
            days.push_back(entry.path());
            bytes += static_cast<std::int64_t>(entry.file_size(ignored));
        }
    std::ranges::sort(days);
    for (std::size_t day = 0; bytes > most && day + 1 < days.size(); ++day)
    {
        bytes -= static_cast<std::int64_t>(std::filesystem::file_size(days[day], ignored));
        if (std::filesystem::remove(days[day], ignored))
            Log::Info("Removed " + days[day].string() + ": the analytics had reached analyticsBytes.");
    }
}
}

void Api::KeepHouse(Database& database, const Config::Limits& limits, std::int64_t now)
{
    // First, because what follows may fail on a full disk.
    const bool hasRoom = database.GetHasRoom();
    if (m_State.hasRoom.exchange(hasRoom) != hasRoom)
        hasRoom ? Log::Info("The database's disk has room again.")
                : Log::Error("The database's disk is almost full. Make room, or saves are refused soon.");

    StoreVisits(database, now);
    RemoveOld(database, limits, now);
    TrimAnalytics(m_State.analyticsFolder, limits.analyticsBytes);

    m_State.analyticsTrouble.Watch(now);

    const std::int64_t bytes = database.GetBytes(), before = m_State.databaseBytes.exchange(bytes), most = limits.databaseBytes;
    if ((bytes > most) != (before > most))
        Log::Warning(bytes > most ? "The database has reached databaseBytes. New accounts and guests can't store anything more."
                                  : "The database has room again for new accounts and guests.");
    if ((bytes > 2 * most) != (before > 2 * most))
        Log::Warning(bytes > 2 * most ? "The database has reached twice databaseBytes. Nobody's save can grow."
                                      : "The database has room again for saves that grow.");
}

void Api::StoreVisits(Database& database, std::int64_t now)
{
    // Goes back by one day only, because the clocks of the nodes differ a little at midnight.
    database.Change("UPDATE calendar SET day = $1, served = served + 1 WHERE day < $1 OR day > $1 + 1", { now / SecondsOfDay });
    std::set<std::string> visitors;
    {
        const std::lock_guard lock(m_State.visitorsMutex);
        visitors.swap(m_State.visitors);
    }
    Transaction transaction(database);
    for (const std::string& account : visitors)
        database.Change("UPDATE accounts SET visited = served FROM calendar WHERE calendar.id = 1 AND accounts.id = $1 AND "
                        "visited <> served",
                        { account });
    transaction.Commit();
}
