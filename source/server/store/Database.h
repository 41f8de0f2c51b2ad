#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

// The database can't be reached, is full or damaged. The caller reports it; an open transaction is rolled back.
struct DatabaseError : std::runtime_error
{
    using runtime_error::runtime_error;
};

// A connection, for use by one thread. SQL gets values only as the parameters $1, $2 ...
class Database
{
public:
    using Parameter  = std::variant<std::int64_t, std::string>;
    using Parameters = std::vector<Parameter>;

    struct Row
    {
        std::vector<std::string> cells;  // NULL becomes an empty text

        const std::string& Text(std::size_t column) const { return cells.at(column); }
        std::int64_t       Number(std::size_t column) const;
    };
    using Rows = std::vector<Row>;

    // Opens a postgresql:// address, or an SQLite file.
    static std::unique_ptr<Database> Open(const std::string& address);
    virtual ~Database() = default;

    Rows         Query(const std::string& sql, const Parameters& parameters = {}) { return Run(sql, parameters).rows; }
    std::int64_t Change(const std::string& sql, const Parameters& parameters = {}) { return Run(sql, parameters).changed; }
    bool         GetHasRow(const std::string& sql, const Parameters& parameters) { return !Query(sql, parameters).empty(); }
    std::int64_t QueryNumber(const std::string& sql, const Parameters& parameters = {});  // 0 if there is no row

    // If true, as at the start, a commit returns when its data is on the disk. Otherwise a power cut may lose the commits of
    // the last moments, but never an earlier one without the later ones.
    void SetWaitsForDisk(bool waits);

    // Sends a short text to all nodes; not within transactions. SQLite has only one node, so it does nothing.
    virtual void                     Notify(const std::string&) {}
    virtual std::vector<std::string> TakeNotices() { return {}; }

    // False if it has ended while nobody used it, such as at a restart of PostgreSQL.
    virtual bool GetIsOpen() { return true; }

    // The size of the data, without free space in the file.
    virtual std::int64_t GetBytes() = 0;

    // False if its disk is almost full. SQLite still takes small changes then, so its errors alone would come and go.
    // PostgreSQL's disk may be another machine's, so it always answers true.
    virtual bool GetHasRoom() { return true; }

protected:
    struct Result
    {
        Rows         rows;
        std::int64_t changed = 0;
    };

    virtual Result Run(const std::string& sql, const Parameters& parameters) = 0;
    virtual void   Begin()                                                   = 0;
    virtual void   RollBack() { Run("ROLLBACK", {}); }
    virtual void   ChangeWaiting(bool waits) = 0;

    friend class Transaction;

private:
    bool m_WaitsForDisk = true;
};

// Rolls back unless Commit was called. To make other transactions wait, first update a row that all of them update.
class Transaction
{
public:
    explicit Transaction(Database& database);
    Transaction(const Transaction&) = delete;
    ~Transaction();

    void Commit();

private:
    Database& m_Database;
    bool      m_IsOpen = true;
};

std::unique_ptr<Database> OpenSqlite(const std::string& file);
std::unique_ptr<Database> OpenPostgres(const std::string& address);

// The version of the tables; 0 if there are none. This server uses NewestVersion.
std::int64_t              GetVersion(Database& database);
extern const std::int64_t NewestVersion;

// Updates the tables for this version of the server, or an older one. Several nodes may call it at the same time.
void Migrate(Database& database, std::int64_t to = NewestVersion);
