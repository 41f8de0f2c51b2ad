#include "server/store/Database.h"

#include <libpq-fe.h>
#include <map>
#include <utility>

namespace
{
// A failed connection is never used again: its owner opens a new one, so that no transaction continues in another session.
class Postgres : public Database
{
public:
    explicit Postgres(const std::string& address)
    {
        const char* const keys[]   = { "connect_timeout", "tcp_user_timeout", "dbname", nullptr };
        const char* const values[] = { "5", "10000", address.c_str(), nullptr };
        m_Connection.reset(PQconnectdbParams(keys, values, 1));
        // Not the library's own message, which may contain the address with its password.
        if (PQstatus(m_Connection.get()) != CONNECTION_OK)
            throw DatabaseError("PostgreSQL: no connection; check the address, the login, and that it is running");
        Run("SET client_min_messages = error", {});
    }

    std::int64_t GetBytes() override { return QueryNumber("SELECT pg_database_size(current_database())"); }

private:
    void Begin() override { Run("BEGIN", {}); }
    void ChangeWaiting(bool waits) override { Run(waits ? "SET synchronous_commit = on" : "SET synchronous_commit = off", {}); }

    Result Run(const std::string& sql, const Parameters& parameters) override
    {
        std::vector<std::string> texts;
        for (const Parameter& parameter : parameters)
        {
            const std::string* text = std::get_if<std::string>(&parameter);
            texts.push_back(text ? *text : std::to_string(std::get<std::int64_t>(parameter)));
        }
        std::vector<const char*> values;
        for (const std::string& text : texts)
            values.push_back(text.c_str());

        // Statements are prepared once, because planning takes longer than running them.
        auto prepared = m_Prepared.find(sql);
        if (prepared == m_Prepared.end())
        {
            const std::string name = std::to_string(m_Prepared.size());
            Check(PQprepare(m_Connection.get(), name.c_str(), sql.c_str(), 0, nullptr));
            prepared = m_Prepared.emplace(sql, name).first;
        }
        return Check(PQexecPrepared(m_Connection.get(), prepared->second.c_str(), static_cast<int>(values.size()),
                                    values.data(), nullptr, nullptr, 0));
    }

    static Result Check(PGresult* owned)
    {
        const std::unique_ptr<PGresult, decltype(&PQclear)> answer(owned, &PQclear);
        const ExecStatusType                                status = PQresultStatus(answer.get());
        if (status != PGRES_COMMAND_OK && status != PGRES_TUPLES_OK)
        {
            // Only the main message, because the details contain values.
            const char* message = PQresultErrorField(answer.get(), PG_DIAG_MESSAGE_PRIMARY);
            throw DatabaseError(std::string("PostgreSQL: ") + (message ? message : "the connection is lost"));
        }
        return ReadResult(answer.get());
    }

    static Result ReadResult(PGresult* answer)
    {
        Result result{ .changed = std::atoll(PQcmdTuples(answer)) };
        for (int row = 0; row < PQntuples(answer); ++row)
        {
            result.rows.emplace_back();
            for (int column = 0; column < PQnfields(answer); ++column)
                result.rows.back().cells.emplace_back(PQgetvalue(answer, row, column));
        }
        return result;
    }

    void Notify(const std::string& text) override { Run("SELECT pg_notify('nodes', $1)", { text }); }

    std::vector<std::string> TakeNotices() override
    {
        if (!std::exchange(m_IsListening, true))
            Run("LISTEN nodes", {});
        if (!PQconsumeInput(m_Connection.get()))
            throw DatabaseError("PostgreSQL: the connection is lost");
        std::vector<std::string> notices;
        while (PGnotify* notice = PQnotifies(m_Connection.get()))
        {
            notices.emplace_back(notice->extra);
            PQfreemem(notice);
        }
        return notices;
    }

    std::unique_ptr<PGconn, decltype(&PQfinish)> m_Connection{ nullptr, &PQfinish };
    std::map<std::string, std::string>           m_Prepared;  // names of prepared statements
    bool                                         m_IsListening = false;
};
}

std::unique_ptr<Database> OpenPostgres(const std::string& address)
{
    return std::make_unique<Postgres>(address);
}
