#pragma once

#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "server/services/Api.h"

#include <gtest/gtest.h>

// The services on an empty database, with a clock that the test moves. TEST_DATABASE may name a PostgreSQL to use, and to wipe.
class ServerFixture : public testing::Test
{
protected:
    struct Player
    {
        std::string id, token;
    };

    struct Answer
    {
        int  status;
        Json body;
    };

    ServerFixture()
    {
        if (std::getenv("TEST_DATABASE"))
            for (const char* sql : { "DROP SCHEMA public CASCADE", "CREATE SCHEMA public" })
                database->Change(sql);
        Migrate(*database);
    }

    std::unique_ptr<Database> Connect() const
    {
        const char* address = std::getenv("TEST_DATABASE");
        return Database::Open(address ? address : (folder / "test.sqlite").string());
    }

    Answer Call(Database& connection, const char* method, const std::string& path, const Player& player, const Json& body)
    {
        const HttpResponse response =
            api.Serve({ method, path, player.token, body.dump(), "address" }, connection, *config, now);
        return { response.status, Json::parse(response.body, nullptr, false) };
    }
    Answer Post(const std::string& path, const Player& player, const Json& body = Json::object())
    {
        return Call(*database, "POST", path, player, body);
    }
    Answer Get(const std::string& path, const Player& player) { return Call(*database, "GET", path, player, Json::object()); }

    Player MakeGuest()
    {
        const Json session = Post("/accounts/guest", {}).body;
        return { session["id"], session["token"] };
    }

    const TemporaryFolder     folder;
    std::shared_ptr<Config>   config   = std::make_shared<Config>(Config::Parse(ReadTextFile(SERVER_CONFIG).value()));
    std::unique_ptr<Database> database = Connect();
    Api                       api{ folder / "public", folder / "analytics" };
    std::int64_t              now = 1'800'000'000;
};
