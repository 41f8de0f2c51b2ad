#include "server/store/Database.h"

#include "engine/Log.h"

#include <cstdlib>

std::int64_t Database::Row::Number(std::size_t column) const
{
    return std::strtoll(Text(column).c_str(), nullptr, 10);
}

std::unique_ptr<Database> Database::Open(const std::string& address)
{
    if (address.starts_with("postgresql://") || address.starts_with("postgres://"))
        return OpenPostgres(address);
    // Without the address, which may contain a password.
    if (address.find("://") != std::string::npos)
        throw DatabaseError("The address of a shared database begins with postgresql://");
    return OpenSqlite(address);
}

std::int64_t Database::QueryNumber(const std::string& sql, const Parameters& parameters)
{
    const Rows rows = Query(sql, parameters);
    return rows.empty() ? 0 : rows[0].Number(0);
}

void Database::SetWaitsForDisk(bool waits)
{
    if (m_WaitsForDisk == waits)
        return;
    ChangeWaiting(waits);
    m_WaitsForDisk = waits;
}

Transaction::Transaction(Database& database)
    : m_Database(database)
{
    m_Database.Begin();
}

Transaction::~Transaction()
{
    if (!m_IsOpen)
        return;
    try
    {
        m_Database.RollBack();
    }
    catch (const DatabaseError& error)
    {
        Log::Warning(std::string("No rollback: ") + error.what() + ". The database has ended the transaction itself.");
    }
}

void Transaction::Commit()
{
    m_Database.Change("COMMIT");
    m_IsOpen = false;
}
