/*
 * Starts the game against servers that are silent, broken, slow, outdated or forgetful, and checks
 * that the player keeps his coins, his account and his word. Each test gives a local server one
 * kind of misbehaviour and turns the game's frames until the answer has had its effect. The
 * servers run beside the game, so what both of them touch is atomic. A server is made before the
 * game that talks to it, and so outlives it.
 */
#include "core/defines/Wallet.h"
#include "core/events/Toasts.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/scenes/Scenes.h"
#include "match/gameplay/GamePlayController.h"
#include "online/accounts/AccountManager.h"
#include "online/cloud/EnergySync.h"
#include "tests/LocalServer.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/ChallengeEnergy.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <atomic>

// Any logged error fails the test too.
TEST(FaultyServer, CostsThePlayerNothing)
{
    struct Case
    {
        const char*                what;
        std::optional<std::string> answer;
    };
    // The answers go from none at all to valid JSON whose fields have the wrong types. One is
    // nested 300,000 deep, which would exhaust the stack of a reader that calls itself for each
    // level. The last promises 1000 bytes and delivers one.
    const Case cases[] = {
        { "it says nothing", std::nullopt },
        { "it fails", LocalServer::MakeAnswer("oops", "500 Internal Server Error") },
        { "it refuses", LocalServer::MakeAnswer(R"({"error":"no","code":4})", "401 Unauthorized") },
        { "a hotel's sign-in page", LocalServer::MakeAnswer("<html>Welcome to the hotel") },
        { "other JSON", LocalServer::MakeAnswer(R"({"keys":[1],"id":{},"documents":7,"revision":"x","data":null})") },
        { "empty JSON", LocalServer::MakeAnswer("{}") },
        { "JSON without a bottom",
          LocalServer::MakeAnswer(R"({"keys":{"a":)" + std::string(300'000, '[') + std::string(300'000, ']') + "}}") },
        { "it breaks off", "HTTP/1.1 200 OK\r\nContent-Length: 1000\r\n\r\n{" },
    };
    constexpr int         Coins = 77;
    // The folder outlives the games, so each start finds what the one before has saved.
    const TemporaryFolder player;
    const auto            start = [&](const std::string& address) {
        auto game = std::make_unique<TestGame>(TestGameOptions{
                       .start = TestGame::Start::Engine, .frameSeconds = 0.02, .dataFolder = player.GetPath(), .server = address });
        Scenes::Get().Load("FirstScene");
        return game;
    };
    const auto isInMatch = [] { return GamePlayController::Instance() != nullptr; };
    {
        // The first game runs without a server to get a player who has agreed to the terms and
        // owns coins. The later starts go to the match without asking him again.
        const auto game = start("off");
        ASSERT_TRUE(game->Play("tap AgreeButton"));
        ASSERT_TRUE(game->RunUntil(isInMatch, 20));
        // The amount has to be saved before this game closes, as the others only know it from the
        // folder.
        TestGame::GetWallet().Set(Wallet::Coins, Coins);
        TestGame::GetManager().SaveUserProfileData();
    }
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.what);
        const LocalServer server([&](const std::string&) { return c.answer; });
        const auto        game = start(server.GetAddress());
        ASSERT_TRUE(game->RunUntil(isInMatch, 20));
        // An answer that can't be used must neither overwrite the wallet nor make the guest into
        // somebody else.
        EXPECT_EQ(TestGame::GetWallet().Get(Wallet::Coins), Coins);
        EXPECT_TRUE(Accounts::Instance().GetUser()->GetIsGuest());
    }
}

// Each scene that loads before the answer asks again.
TEST(FaultyServer, MakesOneAccountOfAGuestHoweverSlowItIs)
{
    std::atomic<int>  accounts = 0;
    const LocalServer server([&](const std::string& request) {
        accounts += request.starts_with("POST /accounts/guest") ? 1 : 0;
        // The loop below turns about every 5 milliseconds, so Connect is called many times before
        // the first answer is there. Each call that sent its own request would make another
        // account.
        std::this_thread::sleep_for(std::chrono::milliseconds(100));
        return LocalServer::MakeAnswer(R"({"id":"asha","token":"secret"})");
    });
    TestGame          game({ .start = TestGame::Start::Engine, .server = server.GetAddress() });
    Accounts::Instance().SignInAsGuest();
    for (int tries = 0; tries < 2000 && Accounts::Instance().GetUser()->token.empty(); ++tries)
    {
        AccountManager::Instance().Connect();
        game.RunFrames();
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
    EXPECT_EQ(Accounts::Instance().GetUser()->token, "secret");
    // The token alone wouldn't show a second account, since the server gives the same one each
    // time.
    EXPECT_EQ(accounts, 1);
}

TEST(FaultyServer, CantBringBackAPlayerWhoHasSignedOut)
{
    std::atomic<bool> isAnswered = false;
    const LocalServer server([&](const std::string&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        // This is set before the answer leaves, so the test still has to wait a little after it
        // sees it.
        isAnswered = true;
        return LocalServer::MakeAnswer(R"({"id":"asha","login":"asha","name":"Asha's Eleven"})");
    });
    TestGame          game({ .start = TestGame::Start::Engine, .server = server.GetAddress() });
    Accounts&         accounts = Accounts::Instance();
    // She signs out while her request is under way. If next names somebody, he signs in before the
    // answer comes, and it mustn't turn him into her either.
    for (const char* next : { "", "beno" })
    {
        SCOPED_TRACE(next);
        isAnswered = false;
        accounts.Update({ .id = "asha", .login = "asha", .token = "hers" });
        AccountManager::Instance().UpdateProfileInfo("Asha's Eleven");
        accounts.SignOut();
        if (*next)
            accounts.Update({ .id = next, .login = next, .token = "his" });
        EXPECT_TRUE(game.WaitFor([&] { return isAnswered.load(); }));
        // The condition never holds, so this only lets time pass for the late answer to arrive and
        // do its harm.
        game.WaitFor([] { return false; }, 100);
        EXPECT_EQ(accounts.GetUser() ? accounts.GetUser()->id : "", next);
    }
}

// Only the token leads back to a guest's account.
TEST(FaultyServer, LeavesAGuestHisAccountIfAProxyRefusesHim)
{
    const LocalServer server([](const std::string&) { return LocalServer::MakeAnswer("<html>Sign in", "401 Unauthorized"); });
    TestGame          game({ .start = TestGame::Start::Engine, .server = server.GetAddress() });
    Accounts::Instance().Update({ .id = "asha", .token = "hers" });
    // Any outcome ends the wait, success or not. What counts is that the token is still there.
    std::optional<bool> isTaken;
    AccountManager::OnInitializationComplete.Add(&game, [&](bool isDone) { isTaken = isDone; });
    AccountManager::Instance().Connect();
    EXPECT_TRUE(game.WaitFor([&] { return isTaken.has_value(); }));
    // The listener writes to a local variable, so it has to go before that does.
    AccountManager::OnInitializationComplete.RemoveAll(&game);
    EXPECT_EQ(Accounts::Instance().GetUser()->token, "hers");
}

// The server has been restored from a backup. The session is older than that, but not the login: nothing is saved online any more.
TEST(FaultyServer, TellsAPlayerWhoseLoginItHasLost)
{
    // The id is the player's own, but the login is empty, while the device still knows him by one.
    // That difference shows the loss.
    const LocalServer server(
        [](const std::string&) { return LocalServer::MakeAnswer(R"({"id":"asha","name":"","login":""})"); });
    TestGame    game({ .start = TestGame::Start::Engine, .server = server.GetAddress() });
    std::string told;
    // All messages are strung together, so telling him twice would fail the comparison as well.
    Toasts::onRaised.Add(&told, [&told](const std::string& text, bool) { told += text; });
    Accounts::Instance().Update({ .id = "asha", .login = "asha", .token = "secret" });
    AccountManager::Instance().Connect();
    EXPECT_TRUE(game.WaitFor([] { return Accounts::Instance().GetUser()->GetIsGuest(); }));
    EXPECT_EQ(told, "YOU WERE SIGNED OUT. TO KEEP YOUR PROGRESS ONLINE, LINK YOUR ACCOUNT AGAIN.");
    Toasts::onRaised.RemoveAll(&told);
}

// It knows the requests for challenge energy by other names.
TEST(FaultyServer, CountsWhatWasSpentAlsoIfItIsOlder)
{
    std::atomic<int>  spent = 0;
    const LocalServer server([&](const std::string& request) {
        // Only the old address is known here. The game has to try it after the 404 instead of
        // giving up or keeping the change unreported.
        if (!request.starts_with("POST /energy/change"))
            return LocalServer::MakeAnswer(R"({"error":"there is no such address"})", "404 Not Found");
        ++spent;
        // The energy is full 7200 after now. That makes three missing: the one spent here and two
        // that this device knew nothing of.
        return LocalServer::MakeAnswer(R"({"fullAt":8200,"unlimitedUntil":0,"now":1000})");
    });
    TestGame          game({ .start = TestGame::Start::Engine, .server = server.GetAddress() });
    Accounts::Instance().Update({ .id = "asha", .token = "hers" });
    ChallengeEnergy& energy = ChallengeEnergy::Instance();
    ASSERT_TRUE(energy.Change(-1));
    EnergySync::Instance().Synchronise();
    EXPECT_TRUE(game.WaitFor([&] { return energy.GetState().unreportedChange == 0; }));
    // Falling back to the old address must not report the same change twice.
    EXPECT_EQ(spent, 1);
    EXPECT_EQ(energy.GetCount(), 2) << "another device has spent two";
}

TEST(FaultyServer, DeletesAnAccountEvenIfTheAnswerIsLost)
{
    std::atomic<bool> isDeleted = false, isBlocked = false;
    const LocalServer server([&](const std::string& request) {
        // The same refusal has two causes: the account is gone, or the server just won't let her
        // in. The game has to tell them apart by what it tried before.
        if (isDeleted || isBlocked)
            return LocalServer::MakeAnswer(R"({"error":"invalid authentication"})", "401 Unauthorized");
        // The account is deleted, but the answer is empty, so the game can't know that it worked.
        isDeleted = request.starts_with("POST /accounts/delete");
        return isDeleted ? "" : LocalServer::MakeAnswer("{}");
    });
    TestGame          game({ .start = TestGame::Start::Engine, .server = server.GetAddress() });
    const auto        remove = [&] {
        std::optional<std::string> problem;
        AccountManager::Instance().DeleteUser("long enough", [&](const std::string& given) { problem = given; });
        EXPECT_TRUE(game.WaitFor([&] { return problem.has_value(); }));
        // If no answer came, this looks like success, but the check above has failed the test by
        // then.
        return problem.value_or("");
    };
    Accounts::Instance().Update({ .id = "asha", .login = "asha", .token = "hers" });
    // A refusal alone proves nothing: no deletion has got through yet, so the player has to hear
    // of a problem.
    isBlocked = true;
    EXPECT_NE(remove(), "");
    isBlocked = false;
    EXPECT_NE(remove(), "") << "the answer got lost";
    // After a deletion whose answer was lost, the same refusal means that it did work.
    EXPECT_EQ(remove(), "");
    EXPECT_TRUE(game.WaitFor([] { return !Accounts::Instance().GetUser(); }));

    // The player doesn't try again, but closes the game. At its next start, the answer comes while another scene is asked for.
    isDeleted = false;
    Accounts::Instance().Update({ .id = "asha", .login = "asha", .token = "hers" });
    // The profile is written to the device so that its removal can be watched below.
    ASSERT_TRUE(GamePrefsManager::Instance().Save(UserProfile()));
    EXPECT_NE(remove(), "");
    // The new start has only what was saved to tell it that a deletion was still open.
    game.Restart();
    Scenes::Get().Register("Elsewhere", [] {});
    AccountManager::Instance().Connect();
    // The scene is asked for again at each look, so the clean-up has to get through while scenes
    // are changing.
    EXPECT_TRUE(game.WaitFor([] {
        Scenes::Get().Load("Elsewhere");
        return !GamePrefsManager::Instance().isPrefsFileExists<UserProfile>();
    }));
    EXPECT_FALSE(Accounts::Instance().GetUser());
}
