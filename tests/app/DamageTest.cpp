/*
 * Damages the saved profile, the preferences and the installed resources in several ways and
 * checks that the coins survive or that the player is told. The fixture leaves a closed game with
 * 250 coins on disk. Its tests strike the files while no game runs, start the game again and read
 * the wallet. The last two tests leave the fixture aside: one opens a kept old save, the other
 * damages resources behind a folder of links.
 */
#include "core/defines/GameEntryPrefs.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/files/Files.h"
#include "engine/files/FolderLock.h"
#include "engine/scenes/Scenes.h"
#include "engine/script/Script.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "tests/BakedResources.h"
#include "tests/ExpectedError.h"
#include "tests/TestGame.h"
#include "ui/framework/StateMachine.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <csignal>
#include <sys/stat.h>
#include <sys/wait.h>
#include <unistd.h>

namespace
{
namespace fs = std::filesystem;

// The path leads from the baked resources two folders up and then into tests, so it breaks if
// either folder is moved against the other.
fs::path GetTestsFolder()
{
    return GetBakedResources() / "../../tests";
}

// One way to ruin a file. The name goes into the trace of a failing test, and strike expects that
// the file is there.
struct Mishap
{
    const char* name;
    void (*strike)(const fs::path& file);
};

// Turns the lowest bit of the middle byte. The length stays the same, so the content alone can
// give the damage away. The file must be readable and not empty, or there is no middle byte to
// turn.
void FlipAByte(const fs::path& file)
{
    Bytes bytes = ReadFile(file).value();
    bytes[bytes.size() / 2] ^= std::byte{ 1 };
    ASSERT_TRUE(WriteFile(file, BytesView(bytes)));
}

// A link to itself, because permissions would not stop tests that run as root.
void MakeUnreadable(const fs::path& file)
{
    // The file has to go first, since a link can't be made where something exists. Opening the
    // link then leads back to itself until the system gives up with an error.
    fs::remove(file);
    fs::create_symlink(file, file);
}

// The order matters, because DamagedInstallation picks entries by index: 0 flips, 1 empties and 5
// removes. 64 << 30 bytes are 64 GB, far too much to read into memory just to find out that the
// file is wrong. A pipe without a writer blocks whoever simply opens it for reading.
constexpr Mishap Mishaps[] = {
    { "a flipped byte", &FlipAByte },
    { "an empty file", [](const fs::path& file) { fs::resize_file(file, 0); } },
    { "a file of 64 GB", [](const fs::path& file) { fs::resize_file(file, std::uintmax_t{ 64 } << 30); } },
    { "a pipe", [](const fs::path& file) { fs::remove(file), mkfifo(file.c_str(), 0600); } },
    { "an unreadable file", &MakeUnreadable },
    { "a removed file", [](const fs::path& file) { fs::remove(file); } },
};

// A player who has earned 250 coins and closed the game.
class EarnedCoins : public GameTest
{
protected:
    EarnedCoins()
        : GameTest({ .frameSeconds = 0.05 })
    {
        // Set before Earn saves, so that the save already holds this state when the game is
        // started again.
        GetProfile().currentFTUEState = FTUEState::FTUE_Complete;
        Earn(*this, 250);
        Quit();
    }

    static void Earn(TestGame& game, int coins)
    {
        game.GetWallet().Add(Wallet::Coins, coins);
        EXPECT_TRUE(game.GetManager().SaveUserProfileData());
    }
    // Reads the wallet of whichever game is running, so it tells what the disk holds only after a
    // new start.
    static int GetCoins() { return GetWallet().Get(Wallet::Coins); }

    testing::AssertionResult StartAndPlay(const std::string& script)
    {
        Restart();
        return Play("scene StartupScene\n" + script);
    }

    // Both paths are taken from the data folder that the base class has set up by then. The filter
    // lives as long as the fixture, so its count covers all starts of a test.
    const fs::path    m_Profile = GetDataFolder() / "Saved/Keltra_Prefs/UserProfile.dat";
    const fs::path    m_Backup  = GetDataFolder() / "Saved/Keltra_Prefs/Backup/UserProfile.dat";
    const ErrorFilter m_AboutTheProfile{ "UserProfile.dat" };
};
}

TEST_F(EarnedCoins, SurviveWhateverBefallsTheProfileAndThePlayerIsTold)
{
    // Only the profile is struck, and the backup has to bring the coins back. Each pass also needs
    // the one before to have written a sound profile again, because the next strike wants a
    // regular file to ruin.
    for (const Mishap& mishap : Mishaps)
    {
        SCOPED_TRACE(mishap.name);
        mishap.strike(m_Profile);
        EXPECT_TRUE(StartAndPlay("wait \"Progress restored\""));
        EXPECT_EQ(GetCoins(), 250);
        Quit();
    }
    // Taken after the last mishap, so an equal count after one more start shows that the restored
    // profile was written to disk and not just held in memory.
    const int errors = m_AboutTheProfile.GetCount();
    Restart();
    EXPECT_EQ(m_AboutTheProfile.GetCount(), errors) << "the file is sound again";
}

TEST_F(EarnedCoins, WaitUntouchedWhileNeitherCopyCanBeRead)
{
    const Bytes profile = ReadFile(m_Profile).value();
    MakeUnreadable(m_Profile);
    MakeUnreadable(m_Backup);
    EXPECT_TRUE(StartAndPlay("wait \"Play on\"\n wait 2\n focus Quit"));
    EXPECT_EQ(Scenes::Get().GetActive()->GetName(), "StartupScene") << "he is not led into a first match";
    // The coins have not been loaded here, so a save would put a profile without them in place of
    // the real one. It has to be refused, and the links must still be there afterwards.
    EXPECT_FALSE(GetManager().SaveUserProfileData());
    Quit();
    ASSERT_TRUE(fs::is_symlink(m_Profile) && fs::is_symlink(m_Backup));

    ASSERT_TRUE(WriteFile(m_Profile, BytesView(profile)));  // the file can be read again
    Restart();
    EXPECT_EQ(GetCoins(), 250);
}

TEST_F(EarnedCoins, AreSetAsideAndNeverWrittenOverWhenThePlayerGoesOnWithoutThem)
{
    FlipAByte(m_Profile);
    FlipAByte(m_Backup);
    // The backup set aside can be compared with the profile's bytes because both copies were equal
    // and had the same bit turned.
    const Bytes damaged = ReadFile(m_Profile).value();
    EXPECT_TRUE(StartAndPlay("wait \"Saved file damaged\""));
    Quit();
    EXPECT_EQ(ReadFile(m_Backup.string() + ".damaged"), damaged);

    // Now the copies can't even be read, so the backup is set aside as the link it is, under
    // another ending. The player starts from nothing: 5 coins afterwards, not 255.
    MakeUnreadable(m_Profile);
    MakeUnreadable(m_Backup);
    EXPECT_TRUE(StartAndPlay("tap \"Play on\""));
    Earn(*this, 5);
    Restart();
    EXPECT_EQ(GetCoins(), 5);
    EXPECT_TRUE(fs::is_symlink(m_Backup.string() + ".unreadable"));
}

TEST_F(EarnedCoins, GoWithTheirFolderWhenItIsCopiedOrMoved)
{
    const TemporaryFolder home;
    fs::copy(GetDataFolder(), home / "copy", fs::copy_options::recursive);
    {
        // The inner block closes this game before its folder is renamed. The copy then holds 250 +
        // 250 = 500 coins, while the fixture's own folder must stay at 250.
        TestGame copy({ .start = Start::Manager, .dataFolder = home / "copy" });
        Earn(copy, 250);
    }
    // The byte 0xFF occurs in no UTF-8 text, so this fails if the game insists on turning its
    // folder's path into such text.
    fs::rename(home / "copy", home / "no UTF-8 \xFF");
    // The second start reads what the first one has left in the moved folder.
    for (int start = 0; start < 2; ++start)
    {
        const TestGame moved({ .start = Start::Manager, .dataFolder = home / "no UTF-8 \xFF" });
        EXPECT_EQ(GetCoins(), 500);
    }
    EXPECT_FALSE(fs::exists(home / "copy"));
    Restart();
    EXPECT_EQ(GetCoins(), 250);
}

TEST_F(EarnedCoins, AreKeptFromASecondGameOnTheSameFolder)
{
    {
        // The lock is let go at the end of the block. Without that, the Restart below would be
        // refused as well.
        const FolderLock otherGame(GetDataFolder());
        EXPECT_THROW(Restart(), std::runtime_error);
    }
    Restart();
    EXPECT_EQ(GetCoins(), 250);
}

TEST_F(EarnedCoins, IncludeTheMatchsRewardAfterAKillOnTheResultScreen)
{
    // The game plays in a child process, so SIGKILL can end it without destructors or a last save,
    // while this process stays to look at the folder. The fixture has already quit its own game,
    // so the child has the folder to itself.
    const pid_t player = fork();
    if (player == 0)
    {
        Restart();
        Orvel::UI::StateMachine::onShowScreen.Add(this, [](const std::string& screen) {
            if (screen != "UIMatchResult")
                return;
            // A player needs seconds from the last ball to here, the script none.
            GamePrefsManager::Instance().WaitUntilSaved();
            raise(SIGKILL);
        });
        EXPECT_TRUE(Play(ReadTextFile(GetTestsFolder() / "scripts/MatchScreens.script").value()));
        // Reached if the result screen did not come. _exit ends the child at once, without the
        // fixture's clean-up and without going on to the other tests, and the parent then sees an
        // exit instead of a signal.
        _exit(1);
    }
    int end = 0;
    waitpid(player, &end, 0);
    ASSERT_TRUE(WIFSIGNALED(end) && WTERMSIG(end) == SIGKILL) << "the script never reached the result";

    Restart();
    EXPECT_GT(GetCoins(), 250);
    EXPECT_FALSE(GetManager().GetMatchEntry().isMatchActive) << "or it would be paid again";
}

TEST_F(EarnedCoins, DontDependOnThePreferences)
{
    const ExpectedError error("preferences.json");
    for (const Mishap& mishap : Mishaps)
    {
        SCOPED_TRACE(mishap.name);
        // Each pass begins with a valid file, since the strike before may have left a pipe, a link
        // or nothing at all.
        ASSERT_TRUE(WriteFile(GetDataFolder() / "preferences.json", R"({ "Language": "en" })"));
        mishap.strike(GetDataFolder() / "preferences.json");
        Restart();
        EXPECT_EQ(GetCoins(), 250);
        Quit();
    }
}

// The folder was written by the first playable version, and must never change: new versions must be able to read it.
TEST(OldSaves, StayReadable)
{
    // The game runs on a copy, because it writes into its data folder and the kept one must not
    // change.
    const TemporaryFolder data;
    fs::copy(GetTestsFolder() / "app/first-version-save", data.GetPath(), fs::copy_options::recursive);
    TestGame game({ .dataFolder = data.GetPath() });
    EXPECT_EQ(game.GetWallet().Get(Wallet::Coins), 250);
    EXPECT_EQ(game.GetProfile().currentFTUEState, FTUEState::Legend_MainMenu);
    EXPECT_TRUE(game.GetManager().GetMatchEntry().isMatchActive);

    game.GetManager().LoadLevelAsync(Defines::SceneID::GAMEPLAY);
    ASSERT_TRUE(game.RunUntil([] { return GamePlayController::Instance() && GamePlayController::Instance()->GetMatchInfo(); }));
    EXPECT_TRUE(GamePlayController::Instance()->GetMatchInfo()->GetStriker()) << "a new match waits for its openers instead";
}

TEST(DamagedInstallation, IsFoundBeforeTheGameBegins)
{
    // A folder with links to the game's files, in which damaged ones are replaced by copies.
    const TemporaryFolder folder;
    const fs::path        resources = folder / "resources";
    for (const std::string& file : ListFiles(GetBakedResources(), Subfolders::Include))
    {
        fs::create_directories((resources / file).parent_path());
        fs::create_symlink(GetBakedResources() / file, resources / file);
    }

    // By their place in Mishaps, these are an emptied table, a table with a flipped byte, and a
    // table and a scene that are gone.
    const std::pair<const char*, Mishap> cases[] = {
        { "Data/TeamsInfo.table", Mishaps[1] },
        { "Data/GamePlay/BatsmanShotData_ML.table", Mishaps[0] },
        { "Data/Squad_new/India.table", Mishaps[5] },
        { "scenes/LoginScene.scene", Mishaps[5] },
    };
    for (const auto& [file, mishap] : cases)
    {
        SCOPED_TRACE(file);
        // The content is read through the link and then written as a real file. Otherwise emptying
        // the file would go through the link and ruin the baked resources that other tests use.
        const Bytes whole = ReadFile(resources / file).value();
        ASSERT_TRUE(WriteFile(resources / file, BytesView(whole)));  // in place of the link
        mishap.strike(resources / file);
        {
            // Made before the engine and destroyed after it, so it covers errors from the engine's
            // start to its end.
            const ExpectedError error(file);
            const Engine        engine({ .resourceFolders = { resources }, .frameSeconds = 0.05 });
            EXPECT_EQ(RunScript("scene FirstScene\n wait Damaged", folder.GetPath()), std::nullopt);
        }
        // Makes the file whole again, so that the next case meets its own damage alone.
        ASSERT_TRUE(WriteFile(resources / file, BytesView(whole)));
    }
}
