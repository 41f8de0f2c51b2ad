/*
 * Collects a room's reward from a local server that first withholds its answer, then restarts the
 * game and resumes the collection. The server's handler and the test share the two atomic flags,
 * and the handler notes the body of each reward request in a set.
 */
#include "online/four/RoomReward.h"
#include "data/ranked/RankedDataUpdater.h"
#include "tests/LocalServer.h"
#include "tests/TestGame.h"
#include "user/profile/Accounts.h"

#include <atomic>
#include <mutex>
#include <set>

// The answer is lost on its way, and the game is closed. The next one asks for the same again.
TEST(RoomReward, IsGivenOnceAlsoIfTheAnswerIsLost)
{
    std::atomic<bool>     isLineGood = false, isInCloud = false;
    std::set<std::string> requests;
    std::mutex            mutex;
    const LocalServer     server([&](const std::string& request) -> std::optional<std::string> {
        // Stays true from the first write of a save on, so the check below demands that the save
        // comes before the reward request.
        isInCloud = isInCloud || request.starts_with("POST /saves/write");
        if (request.starts_with("GET /saves/counters"))
            return LocalServer::MakeAnswer(R"({"revision":1,"documents":{}})");
        if (!request.starts_with("POST /api/CollectMultiplayerRewards"))
            return LocalServer::MakeAnswer("{}", "404 Not Found");
        EXPECT_TRUE(isInCloud) << "another device couldn't repeat the request";
        const std::lock_guard lock(mutex);
        // Keeps the part from the blank line on, without the headers. Repeats with the same body
        // fall together, so a size of one means that they were identical.
        requests.insert(request.substr(request.find("\r\n\r\n")));
        return isLineGood ? LocalServer::MakeAnswer(R"({"status":200})") : "";
    });
    TestGame              game({ .server = server.GetAddress() });
    RankedDataUpdater&    team = RankedDataUpdater::Instance();
    Accounts::Instance().Update({ .id = "asha", .login = "asha", .token = "token" });
    team.CreateNewRankedModel({ .name = "Testers" });

    std::optional<bool> isCollected;
    CollectRoomReward(2, [&](bool isDone) { isCollected = isDone; });
    ASSERT_TRUE(game.WaitFor([&] { return isCollected.has_value(); }));
    EXPECT_FALSE(*isCollected);
    EXPECT_EQ(team.GetModel()->mp, 0);

    game.Restart();
    isLineGood = true;
    ResumeRoomReward();
    // Resuming twice must not pay twice: 1000 mp are expected, not 2000.
    ResumeRoomReward();
    EXPECT_TRUE(game.WaitFor([] { return RankedDataUpdater::Instance().GetModel()->mp > 0; }));
    // Gives a second payment time to show up.
    game.RunFrames(20);
    EXPECT_EQ(RankedDataUpdater::Instance().GetModel()->mp, 1000);
    EXPECT_EQ(requests.size(), 1u) << "another request would take another hundred matches";
}
