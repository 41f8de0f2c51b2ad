/*
 * Checks who wins when a player leaves a match of two against two to which this player has
 * returned. A false line takes the place of the connection, and the test says what the server
 * would: the welcome, the list of players and then that one has left. It runs once with the
 * partner away and once with him present.
 */
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "tests/FakeLine.h"
#include "tests/TestGame.h"
#include "user/profile/Accounts.h"

#include <gtest/gtest.h>

using Protocol::Kind;
using Protocol::Table;

// Two partners lose their games at once, and only one comes back. Their opponents have waited longer than he, and leave first.
TEST(Forfeit, IsNotBlamedOnThoseWhoHaveWaitedLongEnough)
{
    struct Case
    {
        const char* what;
        bool        isPartnerAway, isWon;
    };
    // The same opponent leaves in both cases. With the partner away, the opponents have only
    // stopped waiting, so the match is lost; with him there, their leaving wins it.
    const Case cases[] = {
        { "the partner stays away", true, false },
        { "an opponent is gone for good", false, true },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.what);
        TestGame                    game({ .start = TestGame::Start::Engine });
        FakeLine*                   line  = nullptr;
        // The line is made only when ReturnToMatch connects, so nothing can be heard before that.
        const RoomClient::LineMaker usual = std::exchange(RoomClient::makeLine, [&line](const std::string& path) {
            auto made = std::make_unique<FakeLine>(path);
            line      = made.get();
            return made;
        });
        MLManager&                  match = MLManager::Instance();
        const auto                  hear  = [&](Kind kind, Table fields) {
            line->Say(kind, std::move(fields));
            // Each message is handled at once, so the next one meets the state it has led to.
            match.GetClient().Service();
        };
        std::optional<bool> isWon;
        match.onForfeit.Add(&isWon, [&isWon](bool won) { isWon = won; });

        Accounts::Instance().Update({ .id = "me", .token = "mine" });
        match.ReturnToMatch({ .roomID = "room", .matchType = Defines::MatchType::_2PVS2P });
        hear(Kind::Welcome, { { "user", "me" } });
        // The numbers follow the order of the names: 1 and 2 are the player and his partner, 3 and
        // 4 the opponents. Number 3, who leaves below, is Asha.
        Table players;
        for (const char* user : { "me", "partner", "asha", "beno" })
            players.Set(static_cast<int>(players.GetEntries().size()) + 1,
                        Table{ { "user", user }, { "absent", c.isPartnerAway && std::string_view(user) == "partner" } });
        hear(Kind::Joined, { { "room", "room" }, { "players", players } });
        // Still empty: an absent partner alone decides nothing.
        EXPECT_FALSE(isWon);
        hear(Kind::PlayerLeft, { { "number", 3 } });
        // An empty optional equals neither value, so this also fails if no verdict came.
        EXPECT_EQ(isWon, c.isWon);
        match.onForfeit.RemoveAll(&isWon);
        // The maker is shared, and this one refers to a variable of this round.
        RoomClient::makeLine = usual;
    }
}
