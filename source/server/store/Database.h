#pragma once

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <variant>
#include <vector>

// The database is away, full or damaged. Whoever began the work reports it; an open transaction is rolled back.
struct DatabaseError : std::runtime_error
{
    using runtime_error::runtime_error;
};

// One connection, for one thread. Values only ever enter SQL as the parameters $1, $2 ...
class Database
{
public:
    using Parameter  = std::variant<std::int64_t, std::string>;
    using Parameters = std::vector<Parameter>;

    struct Row
    {
        std::vector<std::string> cells;  // NULL is empty

        const std::string& Text(std::size_t column) const { return cells.at(column); }
        std::int64_t       Number(std::size_t column) const;
    };
    using Rows = std::vector<Row>;

    // A postgresql:// address, or the path of an SQLite file.
    static std::unique_ptr<Database> Open(const std::string& address);
    virtual ~Database() = default;

    Rows         Query(const std::string& sql, const Parameters& parameters = {}) { return Run(sql, parameters).rows; }
    std::int64_t Change(const std::string& sql, const Parameters& parameters = {}) { return Run(sql, parameters).changed; }
    bool         GetHasRow(const std::string& sql, const Parameters& parameters) { return !Query(sql, parameters).empty(); }
    std::int64_t QueryNumber(const std::string& sql, const Parameters& parameters = {});  // 0 without a row

    // Whether a commit is on the disk when it returns, as it is at first. Without waiting, a power cut may cost the last moment's
    // commits, but never some of them without the later ones.
    void SetWaitsForDisk(bool waits);

    // Short texts for all nodes, outside transactions. SQLite serves one node only, and has nobody to tell.
    virtual void                     Notify(const std::string&) {}
    virtual std::vector<std::string> TakeNotices() { return {}; }

    // Of its data, without the room that it can use again.
    virtual std::int64_t GetBytes() = 0;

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

// Rolls back unless it was committed. To keep others out of a decision, first update a row that they all update.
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

// Brings the tables up to this version of the server. Several nodes may start at once.
void Migrate(Database& database);
