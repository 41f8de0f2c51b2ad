/*
 * Runs the game in steps that a test controls. Restart builds the engine and, as far as the
 * options ask, GameManager and the tables; Quit takes the game down again. Both work on the data
 * folder chosen at construction, so saves carry over. The methods that let time pass all go
 * through RunFrames, which needs the engine, so they can't be used between Quit and Restart.
 */
#include "tests/TestGame.h"

#include "core/settings/ServerAddress.h"
#include "data/saves/CachedData.h"
#include "data/tables/GameDataReader.h"
#include "engine/scenes/Scenes.h"
#include "engine/script/Script.h"
#include "tests/BakedResources.h"
#include "user/manager/GameManager.h"

#include <cmath>
#include <thread>

TestGame::TestGame(TestGameOptions options)
    : m_Options(std::move(options))
{
    // Written back into the options, so that each Restart opens the same folder.
    if (m_Options.dataFolder.empty())
        m_Options.dataFolder = m_Scratch / "player";
    Restart();
}

TestGame::~TestGame()
{
    Quit();
}

void TestGame::Quit()
{
    m_Engine.reset();
    // The flag and the cache are static and outlive the engine. Without these two lines the next
    // game would start with what this one left.
    GameManager::_IsInitialized = false;
    CachedData::DestroyInstance();
}

void TestGame::Restart()
{
    // Does no harm on the first start or after an explicit Quit, as resetting an empty optional
    // does nothing.
    Quit();
    std::vector<std::filesystem::path> resources{ GetBakedResources() };
    if (!m_Options.content.empty())
        resources.insert(resources.begin(), m_Options.content);
    m_Engine.emplace(EngineOptions{ .width           = 1920,
                                    .height          = 1080,
                                    .resourceFolders = std::move(resources),
                                    .dataFolder      = m_Options.dataFolder,
                                    .seed            = m_Options.seed,
                                    .frameSeconds    = m_Options.frameSeconds });
    ServerAddress::Remember(m_Options.server);
    if (m_Options.start == Start::Engine)
        return;

    GameObject::Create("Manager").Add<GameManager>();
    RunFrames();
    if (m_Options.start == Start::Tables && !GameDataReader::Instance().LoadData())
        ADD_FAILURE() << "The tables can't be loaded.";
}

GameManager& TestGame::GetManager()
{
    assert(GameManager::Instance());
    return *GameManager::Instance();
}

UserProfile& TestGame::GetProfile()
{
    return GetManager().GetUserProfile();
}

UserWallet& TestGame::GetWallet()
{
    return GetManager().GetUserWallet();
}

void TestGame::RunFrames(int count)
{
    for (int frame = 0; frame < count; ++frame)
        m_Engine->RunFrame();
}

void TestGame::RunSeconds(double seconds)
{
    // Rounds to the nearest frame: half a second at 1/60 is 30 frames. A plain cast could lose one
    // if the quotient came out just below 30.
    RunFrames(static_cast<int>(std::lround(seconds / m_Options.frameSeconds)));
}

bool TestGame::RunUntil(const std::function<bool()>& isDone, double mostSeconds)
{
    // Counts simulated seconds, not real ones. The condition is asked before the first frame, so
    // no frame runs if it already holds.
    for (double seconds = 0; !isDone(); seconds += m_Options.frameSeconds)
    {
        if (seconds >= mostSeconds)
            return false;
        RunFrames();
    }
    return true;
}

bool TestGame::WaitFor(const std::function<bool()>& isDone, int mostTries)
{
    for (int i = 0; i < mostTries && !isDone(); ++i)
    {
        RunFrames();
        // Gives the server real time to answer: 5000 tries take at least 10 seconds.
        std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    // Asks once more, so a success after the last try still counts. The condition must therefore
    // stay true once it has been met.
    return isDone();
}

void TestGame::LoadScene(std::string_view name)
{
    const std::shared_ptr<SceneLoad> load = Scenes::Get().Load(name);
    // Waits for up to 10 simulated seconds, the default of RunUntil. A scene that takes longer
    // fails the test but doesn't stop it.
    EXPECT_TRUE(RunUntil([&load] { return load->GetIsDone(); })) << name << " did not load.";
}

testing::AssertionResult TestGame::Play(std::string_view script)
{
    const std::optional<std::string> problem = RunScript(script, m_Scratch.GetPath());
    return problem ? testing::AssertionFailure() << *problem : testing::AssertionSuccess();
}
