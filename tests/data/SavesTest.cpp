#include "core/timers/TimedProperty.h"
#include "data/saves/CachedData.h"
#include "data/saves/CompressionUtil.h"
#include "data/saves/EncryptionExtensions.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "match/statistics/StatisticsPrefs.h"
#include "modes/auction/AuctionPrefs.h"
#include "modes/challenges/ChallengeManager.h"
#include "modes/tournaments/TournamentPrefs.h"
#include "modes/tours/TourPrefs.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <gtest/gtest.h>

#include <sys/wait.h>
#include <unistd.h>

namespace
{
// A run of the game over a folder of its own.
class GameRun
{
public:
    explicit GameRun(const std::filesystem::path& folder)
        : m_Engine({ .dataFolder = folder, .frameSeconds = 0.016 })
    {
        GameManager::_IsInitialized = false;
        CachedData::DestroyInstance();
        GameObject::Create("Manager").Add<GameManager>();
        m_Engine.RunFrame();
    }

    GameManager& GetManager() { return *GameManager::Instance(); }
    Engine&      GetEngine() { return m_Engine; }

private:
    Engine m_Engine;
};

class Saves : public ::testing::Test
{
protected:
    TemporaryFolder m_Folder;
};
}

TEST_F(Saves, EveryModeFindsLoadsAndDeletesWhatItSaved)
{
    using Defines::GameMode, Defines::MatchType;
    struct Case
    {
        GameMode    mode;
        MatchType   type;
        std::string customName;
        std::string file;
    };
    const Case cases[] = {
        { GameMode::QUICK_MATCH, MatchType::NORMAL, "", "GameEntryPrefs.dat" },
        { GameMode::QUICK_MATCH, MatchType::NORMAL, "QUICK_MATCH", "GameEntryPrefs_QUICK_MATCH.dat" },
        { GameMode::QUICK_MATCH, MatchType::TEST_MATCH, "", "GameEntryPrefs_TEST_MATCH.dat" },
        { GameMode::QUICK_MATCH, MatchType::TEST_MATCH, "QUICK_MATCH", "GameEntryPrefs_TEST_MATCH.dat" },
        { GameMode::SUPER_OVER, MatchType::NORMAL, "", "GameEntryPrefs_SUPER_OVER.dat" },
        { GameMode::QUICK_MATCH, MatchType::MULTIPLAYER, "", "GameEntryPrefs_ML.dat" },
        { GameMode::CHALLENGE_MODE, MatchType::NORMAL, "CHALLENGE_MODE", "GameEntryPrefs_Challenge_7.dat" },
    };

    GameRun run(m_Folder.GetPath());
    ChallengeManager::Instance().currentSelectedChallengeNumber = 7;
    GamePrefsManager& saves                                     = GamePrefsManager::Instance();
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.file);
        run.GetManager().SetGameMode(c.mode);
        run.GetManager().SetMatchType(c.type);
        const DocumentOptions options{ .customName = c.customName, .addGameMode = true };

        EXPECT_TRUE(saves.Save(GameEntryPrefs{ .userTeam = 5 }, options));
        EXPECT_TRUE(saves.isPrefsFileExists<GameEntryPrefs>(options));
        saves.WaitUntilSaved();
        EXPECT_TRUE(std::filesystem::exists(saves.GamePrefsPath() / c.file));
        const std::optional<GameEntryPrefs> loaded = saves.Load<GameEntryPrefs>(options);
        EXPECT_TRUE(loaded && loaded->userTeam == 5);
        saves.Delete<GameEntryPrefs>(options);
        EXPECT_FALSE(saves.isPrefsFileExists<GameEntryPrefs>(options));
    }
}

namespace
{
// What it had is what it has after a while on the disk, and after a while on a server.
template <class Record>
void ExpectItComesBack(const Record& record)
{
    GamePrefsManager&     saves = GamePrefsManager::Instance();
    const DocumentOptions options{ .customName = "QUICK_MATCH", .addGameMode = true };
    SCOPED_TRACE(GetDocumentName(Type::Of<Record>(), options).name);
    const std::string before = GamePrefsManager::SerializeObject(record);
    EXPECT_TRUE(saves.Save(record, options));
    const std::optional<Record> loaded = saves.Load<Record>(options);
    EXPECT_TRUE(loaded && GamePrefsManager::SerializeObject(*loaded) == before);
    const std::optional<Record> received = GamePrefsManager::DeserializeObject<Record>(before);
    EXPECT_TRUE(received && GamePrefsManager::SerializeObject(*received) == before);
    saves.Delete<Record>(options);
    EXPECT_FALSE(saves.isPrefsFileExists<Record>(options));
}
}

TEST_F(Saves, EveryRecordComesBackAsItWas)
{
    GameRun run(m_Folder.GetPath());
    for (const Defines::MatchType type : { Defines::MatchType::NORMAL, Defines::MatchType::TEST_MATCH })
    {
        run.GetManager().SetMatchType(type);
        _Stats_Pref_Test_ statistics;
        statistics.PartnershipDataFourthInning[9].partnershipRuns = 41;
        statistics.WagonWheelDataFirstInning                      = { { .ballInitialVelocity = { 1, 2, 3 } } };
        ExpectItComesBack(statistics);
        ExpectItComesBack(TournamentPrefs{ .fixtures = { { .winner = 4 } }, .userStats = { {}, { { .runsScored = 100 } } } });
        ExpectItComesBack(_Tour_Prefs{ .matchDates = { "5-11-2024" }, .seriesSequence = { 1, 0, -3 } });
        ExpectItComesBack(AuctionPrefs{ .teamData = { { .teamId = 17, .playersBaught = { { .playerID = 8 } } } } });
    }
    EXPECT_FALSE(GamePrefsManager::DeserializeObject<AuctionPrefs>("no text of ours"));
}

TEST_F(Saves, HighlightsHaveFilesOfTheirOwnInTheSaveFolder)
{
    GameRun               run(m_Folder.GetPath());
    GamePrefsManager&     saves = GamePrefsManager::Instance();
    const DocumentOptions highlights{ .customPath = "Highlights/7.dat" };
    EXPECT_TRUE(saves.Save(GameEntryPrefs{ .userTeam = 5 }, highlights));
    saves.WaitUntilSaved();
    EXPECT_TRUE(std::filesystem::exists(saves.GamePrefsPath() / "Highlights/7.dat"));
    EXPECT_EQ(saves.Load<GameEntryPrefs>(highlights).value_or(GameEntryPrefs()).userTeam, 5);
    EXPECT_FALSE(saves.Save(GameEntryPrefs{}, { .customPath = "../../7.dat" }));
}

TEST_F(Saves, ProgressSurvivesARestartAndTimeGoesOn)
{
    std::int64_t closedAt = 0;
    {
        GameRun run(m_Folder.GetPath());
        run.GetManager().GetUserWallet().Add(Wallet::Gems, 250);
        run.GetManager().GetTimerManager().RegisterTimeEvent("Free_Prize", nullptr, TimerManager::eUnitType::HOURS, 1);
        CachedData::Set("coinValue", EncryptionExtensions::Encrypt(1200));
        closedAt = Clock::Get().GetUtcTicks();
    }

    GameRun run(m_Folder.GetPath());
    EXPECT_EQ(run.GetManager().GetUserWallet().Get(Wallet::Gems), 250);
    EXPECT_EQ(EncryptionExtensions::Decrypt(CachedData::Get<std::string>("coinValue")), 1200);

    // The game stayed closed for ten minutes.
    Clock::Get().SetUtcTicks(closedAt + 10 * 60 * std::int64_t{ 10'000'000 });
    run.GetManager().LoadUserProfileData();
    EXPECT_NEAR(run.GetManager().GetTimerManager().GetTimeRemainingInMinutes("Free_Prize"), 50, 0.1f);
}

TEST_F(Saves, AProcessKilledWhileSavingLeavesTheOldOrTheNewProfile)
{
    {
        GameRun first(m_Folder.GetPath());
        first.GetManager().GetUserWallet().Set(Wallet::Coins, 1);
        first.GetManager().SaveUserProfileData();
    }
    for (int round = 0; round < 100; ++round)
    {
        const pid_t child = fork();
        if (child == 0)
        {
            GameRun run(m_Folder.GetPath());
            for (int coins = 1;; ++coins)
            {
                run.GetManager().GetUserWallet().Set(Wallet::Coins, coins);
                run.GetManager().SaveUserProfileData();
            }
        }
        usleep(static_cast<useconds_t>(2000 + round * 137));
        kill(child, SIGKILL);
        waitpid(child, nullptr, 0);
    }
    GameRun run(m_Folder.GetPath());
    EXPECT_GE(run.GetManager().GetUserWallet().Get(Wallet::Coins), 1);
}

TEST_F(Saves, TheCloudHearsOfADocumentOnceItIsOnTheDisk)
{
    GameRun           run(m_Folder.GetPath());
    GamePrefsManager& saves = GamePrefsManager::Instance();
    saves.WaitUntilSaved();
    std::string heard, toasts;
    GamePrefsManager::onDocumentChanged.Add(&heard, [&](const std::string& name, DocumentChange) { heard += name + " "; });
    GameManager::onToast.Add(&toasts, [&](const std::string& text, bool) { toasts += text; });

    // A folder stands where one of the files should go, as if the disk were full.
    std::filesystem::create_directories(saves.GamePrefsPath() / "AuctionPrefs.dat");
    EXPECT_TRUE(saves.Save(AuctionPrefs()) && saves.Save(GameEntryPrefs()));
    EXPECT_EQ(heard, "");
    saves.WaitUntilSaved();
    EXPECT_EQ(heard, "GameEntryPrefs ");
    EXPECT_NE(toasts.find("STORAGE"), toasts.npos);
    GamePrefsManager::onDocumentChanged.RemoveAll(&heard);
    GameManager::onToast.RemoveAll(&toasts);
}

TEST_F(Saves, ADamagedDocumentIsSetAsideAndHostileNamesWriteNothing)
{
    std::filesystem::path profile;
    {
        GameRun run(m_Folder.GetPath());
        profile = GamePrefsManager::Instance().GamePrefsPath() / "UserProfile.dat";
    }
    ASSERT_TRUE(WriteFile(profile, "no profile at all"));
    GameRun run(m_Folder.GetPath());
    EXPECT_EQ(run.GetManager().GetUserProfile().playerLevel, 1);
    EXPECT_EQ(ReadTextFile(profile.string() + ".damaged"), "no profile at all");

    for (const char* name : { "../outside", "/tmp/outside", "", ".." })
        EXPECT_FALSE(GamePrefsManager::Instance().SaveToPrefs("QUJD", name)) << name;
}

TEST_F(Saves, TheWholeFolderTravelsAsOneFile)
{
    GameRun                     run(m_Folder.GetPath());
    const std::filesystem::path saves = GamePrefsManager::Instance().GamePrefsPath(), archive = m_Folder / "saves.zip";
    GamePrefsManager::Instance().WaitUntilSaved();
    const auto pack = [&] {
        std::optional<bool> isPacked;
        CompressionUtil::CompressDirectory(saves, archive, [&](bool answer) { isPacked = answer; });
        EXPECT_FALSE(isPacked) << "the answer comes in a later frame";
        run.GetEngine().RunFrame();
        return isPacked;
    };
    const std::optional<std::string> profile = ReadTextFile(saves / "UserProfile.dat");
    ASSERT_TRUE(profile);
    EXPECT_EQ(pack(), true);

    std::filesystem::remove_all(saves);
    EXPECT_EQ(pack(), false) << "an empty folder must not replace a good copy";
    EXPECT_TRUE(CompressionUtil::UnZipFile(archive, saves));
    EXPECT_EQ(ReadTextFile(saves / "UserProfile.dat"), profile);
}

TEST_F(Saves, EnergyComesBackWhileTheGameIsClosed)
{
    constexpr std::int64_t Second = 10'000'000;

    GameRun            run(m_Folder.GetPath());
    const std::int64_t start = Clock::Get().GetUtcTicks();
    {
        TimeWork::TimedProperty energy;
        energy.Init("energy", 60, 5);
        for (int i = 0; i < 4; ++i)
            energy.DecreaseLevel();
        EXPECT_EQ(energy.GetFormattedRemaningTime(), "01:00");
    }
    const struct
    {
        const char*  when;
        std::int64_t secondsLater;
        int          value;
        std::int64_t secondsToFull;
    } cases[] = {
        { "between two units", 150, 3, 90 },
        { "a clock that was set back", -10'000, 3, 120 },
        { "long after", 100'000, 5, 0 },
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.when);
        Clock::Get().SetUtcTicks(start + c.secondsLater * Second);
        TimeWork::TimedProperty energy;
        energy.Init("energy", 60, 5);
        EXPECT_EQ(energy.Currentvalue(), c.value);
        EXPECT_EQ(energy.TimeToMaxInSeconds(), c.secondsToFull);
    }
}
