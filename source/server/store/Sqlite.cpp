#include "server/store/Database.h"

#include <filesystem>
#include <map>
#include <mutex>
#include <sqlite3.h>

namespace
{
constexpr int            BusyMilliseconds = 5000;
constexpr std::uintmax_t LeastFreeBytes   = 64 << 20;  // a few of the largest saves

// Threads that write wait here for each other. SQLite would let them look for a free moment ten times a second, so that under load
// some find none for seconds, and fail. Other processes, such as the operator's commands, still wait in SQLite.
std::mutex s_WriteMutex;

class Sqlite : public Database
{
public:
    explicit Sqlite(const std::string& file)
        : m_File(file)
    {
        sqlite3* opened = nullptr;
        int      code   = sqlite3_open(file.c_str(), &opened);
        m_Connection.reset(opened);
        sqlite3_busy_timeout(opened, BusyMilliseconds);
        for (const char* setting : { "PRAGMA journal_mode = WAL", "PRAGMA synchronous = FULL", "PRAGMA foreign_keys = ON" })
            if (code == SQLITE_OK)
                code = sqlite3_exec(opened, setting, nullptr, nullptr, nullptr);
        if (code != SQLITE_OK)
            throw DatabaseError(file + " can't be opened for writing: " + sqlite3_errmsg(opened));
    }

    std::int64_t GetBytes() override
    {
        return QueryNumber("SELECT (page_count - freelist_count) * page_size FROM pragma_page_count(), pragma_freelist_count(),"
                           " pragma_page_size()");
    }

    bool GetHasRoom() override
    {
        std::error_code problem;
        const auto      space = std::filesystem::space(m_File, problem);
        return problem || space.available >= LeastFreeBytes;
    }

private:
    using Statement = std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)>;

    // Lets the next thread write, unless a transaction goes on.
    struct WriteEnd
    {
        ~WriteEnd()
        {
            if (sqlite.m_WriteLock.owns_lock() && sqlite3_get_autocommit(sqlite.m_Connection.get()) != 0)
                sqlite.m_WriteLock.unlock();
        }

        Sqlite& sqlite;
    };

    // Locks the database for writing immediately, because a transaction that starts by reading couldn't wait for the lock
    // later.
    void Begin() override { Run("BEGIN IMMEDIATE", {}); }
    void RollBack() override
    {
        // If the disk is full, SQLite has already rolled back.
        if (sqlite3_get_autocommit(m_Connection.get()) == 0)
            Run("ROLLBACK", {});
    }
    void ChangeWaiting(bool waits) override { Run(waits ? "PRAGMA synchronous = FULL" : "PRAGMA synchronous = NORMAL", {}); }

    Result Run(const std::string& sql, const Parameters& parameters) override
    {
        sqlite3_stmt* statement = Prepare(sql);
        if (!m_WriteLock.owns_lock() && sqlite3_stmt_readonly(statement) == 0)
            m_WriteLock.lock();
        const WriteEnd  ends{ *this };  // after the reset, which ends a single statement
        const Statement resets(statement, &sqlite3_reset);
        for (std::size_t i = 0; i < parameters.size(); ++i)
            Bind(statement, sqlite3_bind_parameter_index(statement, ("$" + std::to_string(i + 1)).c_str()), parameters[i]);

        Result result;
        int    code = SQLITE_OK;
        while ((code = sqlite3_step(statement)) == SQLITE_ROW)
            result.rows.push_back(ReadRow(statement));
        Check(code == SQLITE_DONE ? SQLITE_OK : code);
        result.changed = sqlite3_changes(m_Connection.get());
        return result;
    }

    sqlite3_stmt* Prepare(const std::string& sql)
    {
        if (const auto found = m_Statements.find(sql); found != m_Statements.end())
            return found->second.get();
        sqlite3_stmt* statement = nullptr;
        Check(sqlite3_prepare_v2(m_Connection.get(), sql.c_str(), -1, &statement, nullptr));
        m_Statements.emplace(sql, Statement(statement, &sqlite3_finalize));
        return statement;
    }

    void Bind(sqlite3_stmt* statement, int index, const Parameter& parameter) const
    {
        if (const std::string* text = std::get_if<std::string>(&parameter))
            Check(sqlite3_bind_text64(statement, index, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8));
        else
            Check(sqlite3_bind_int64(statement, index, std::get<std::int64_t>(parameter)));
    }

    static Row ReadRow(sqlite3_stmt* statement)
    {
        Row row;
        for (int column = 0; column < sqlite3_column_count(statement); ++column)
        {
            const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement, column));
            row.cells.emplace_back(text ? text : "");
        }
        return row;
    }

    void Check(int code) const
    {
        if (code != SQLITE_OK)
            throw DatabaseError(std::string("SQLite: ") + sqlite3_errmsg(m_Connection.get()));
    }

    std::filesystem::path                              m_File;
    std::unique_lock<std::mutex>                       m_WriteLock{ s_WriteMutex, std::defer_lock };
    std::unique_ptr<sqlite3, decltype(&sqlite3_close)> m_Connection{ nullptr, &sqlite3_close };
    std::map<std::string, Statement>                   m_Statements;
};
}

std::unique_ptr<Database> OpenSqlite(const std::string& file)
{
    // Take memory page by page. By default, SQLite allocates 20 pages for each temporary table, though most need only one or two.
    // Their memory then went back to the system after each such statement, which took longer than the statement itself.
    [[maybe_unused]] static const int configured = sqlite3_config(SQLITE_CONFIG_PAGECACHE, nullptr, 0, 0);
    return std::make_unique<Sqlite>(file);
}
