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
    std::atomic<bool>     isLineGood = false;
    std::set<std::string> requests;
    std::mutex            mutex;
    const LocalServer     server([&](const std::string& request) -> std::optional<std::string> {
        if (!request.starts_with("POST /api/CollectMultiplayerRewards"))
            return LocalServer::MakeAnswer("{}", "404 Not Found");
        const std::lock_guard lock(mutex);
        requests.insert(request.substr(request.find("\r\n\r\n")));
        return isLineGood ? LocalServer::MakeAnswer(R"({"status":200})") : "";
    });
    TestGame              game({ .server = server.GetAddress() });
    RankedDataUpdater&    team = RankedDataUpdater::Instance();
    Accounts::Instance().SignInAsGuest();
    team.CreateNewRankedModel({ .name = "Testers" });

    std::optional<bool> isCollected;
    CollectRoomReward(2, [&](bool isDone) { isCollected = isDone; });
    ASSERT_TRUE(game.WaitFor([&] { return isCollected.has_value(); }));
    EXPECT_FALSE(*isCollected);
    EXPECT_EQ(team.GetModel()->mp, 0);

    game.Restart();
    isLineGood = true;
    ResumeRoomReward();
    ResumeRoomReward();
    EXPECT_TRUE(game.WaitFor([] { return RankedDataUpdater::Instance().GetModel()->mp > 0; }));
    game.RunFrames(20);
    EXPECT_EQ(RankedDataUpdater::Instance().GetModel()->mp, 1000);
    EXPECT_EQ(requests.size(), 1u) << "another request would take another hundred matches";
}
