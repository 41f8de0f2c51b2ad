#pragma once

#include "engine/app/Engine.h"
#include "engine/files/TemporaryFolder.h"

#include <functional>
#include <gtest/gtest.h>
#include <string_view>

class GameManager;
class UserWallet;
struct UserProfile;

struct TestGameOptions
{
    // How far the game is started. Each value includes those before it.
    enum class Start {
        Engine,   // the baked resources and a data folder; for a scene that brings its own GameManager, such as FirstScene
        Manager,  // GameManager, with the player's profile and the teams
        Tables,   // GameDataReader with all its tables
    };

    Start                 start        = Start::Tables;
    double                frameSeconds = 1.0 / 60;
    std::uint64_t         seed         = 1;
    std::filesystem::path dataFolder;  // none: a new player's folder, which is removed afterwards
    std::filesystem::path content;     // searched before the baked resources
    std::string           server = "off";
};

// The game as tests need it: without a window, 1920 x 1080, with a fixed seed and a simulated clock. One at a time.
//
//     TestGame game;
//     game.GetWallet().Add(Wallet::Coins, 250);
//     game.Restart();
//     game.LoadScene("Main_Menu");
//     EXPECT_TRUE(game.Play("tap Store\n wait StoreView"));
class TestGame
{
public:
    using Start = TestGameOptions::Start;

    explicit TestGame(TestGameOptions options = {});
    ~TestGame();

    // Quit closes the game as a player does, so that its files can be examined or damaged. Restart opens it again on them.
    void Quit();
    void Restart();

    Engine&                      GetEngine() { return *m_Engine; }
    const std::filesystem::path& GetDataFolder() const { return m_Options.dataFolder; }
    static GameManager&          GetManager();
    static UserProfile&          GetProfile();
    static UserWallet&           GetWallet();

    void               RunFrames(int count = 1);
    void               RunSeconds(double seconds);
    [[nodiscard]] bool RunUntil(const std::function<bool()>& isDone, double mostSeconds = 10);
    void               LoadScene(std::string_view name);  // returns after its start hooks

    // For answers of a server, which take real time, while a test's frames don't.
    bool WaitFor(const std::function<bool()>& isDone, int mostTries = 5000);

    // Lines of a script, as in tests/scripts. A failure carries the line and the reason.
    [[nodiscard]] testing::AssertionResult Play(std::string_view script);

private:
    TemporaryFolder       m_Scratch;
    TestGameOptions       m_Options;
    std::optional<Engine> m_Engine;
};

// The same as a base for fixtures: `class Store : public GameTest {};`
class GameTest : public testing::Test, public TestGame
{
protected:
    using TestGame::TestGame;
};
