/*
 * Drives the save system through whole runs of the game: documents are saved, looked up at once,
 * waited for on disk, and read again after a restart or in another process. Save answers before
 * the disk has the document, so the tests call WaitUntilSaved before they look at files, and check
 * what the game itself sees without waiting. Failures are staged with folders in the place of
 * files, damaged content, bad names and killed processes. The last tests move the clock to see how
 * energy refills over time.
 */
#include "core/defines/GameEntryPrefs.h"
#include "core/events/Toasts.h"
#include "core/logging/FileUtils.h"
#include "core/timers/GlobalTimer.h"
#include "core/timers/TimedProperty.h"
#include "data/saves/CachedData.h"
#include "data/saves/CompressionUtil.h"
#include "data/saves/EncryptionExtensions.h"
#include "data/saves/GamePrefsManager.h"
#include "engine/files/Files.h"
#include "engine/reflection/Reflect.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "modes/auction/AuctionPrefs.h"
#include "modes/tours/TourPrefs.h"
#include "tests/ExpectedError.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"

#include <gtest/gtest.h>

#include <sys/wait.h>
#include <unistd.h>

namespace
{
// Starts each test with the manager running, so the wallet, the timers and the save folder can be
// used from the first line.
class Saves : public GameTest
{
protected:
    Saves()
        : GameTest({ .start = Start::Manager })
    {}
};
}

TEST_F(Saves, EveryModeFindsLoadsAndDeletesWhatItSaved)
{
    using Defines::GameMode, Defines::MatchType;
    // One way to ask for a document, and the file name in the save folder that must result from
    // it.
    struct Case
    {
        GameMode    mode;
        MatchType   type;
        std::string customName;
        std::string file;
    };
    // A custom name becomes the suffix only in a normal quick match. A test match ignores it, and
    // a challenge uses its number instead. Two cases share a file, which works because each case
    // deletes its file before the next one starts.
    const Case cases[] = {
        { GameMode::QUICK_MATCH, MatchType::NORMAL, "", "GameEntryPrefs.dat" },
        { GameMode::QUICK_MATCH, MatchType::NORMAL, "QUICK_MATCH", "GameEntryPrefs_QUICK_MATCH.dat" },
        { GameMode::QUICK_MATCH, MatchType::TEST_MATCH, "", "GameEntryPrefs_TEST_MATCH.dat" },
        { GameMode::QUICK_MATCH, MatchType::TEST_MATCH, "QUICK_MATCH", "GameEntryPrefs_TEST_MATCH.dat" },
        { GameMode::SUPER_OVER, MatchType::NORMAL, "", "GameEntryPrefs_SUPER_OVER.dat" },
        { GameMode::QUICK_MATCH, MatchType::MULTIPLAYER, "", "GameEntryPrefs_ML.dat" },
        { GameMode::CHALLENGE_MODE, MatchType::NORMAL, "CHALLENGE_MODE", "GameEntryPrefs_Challenge_7.dat" },
    };

    GamePrefsManager& saves = GamePrefsManager::Instance();
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.file);
        const DocumentOptions options{ .customName = c.customName,
                                       .match =
                                           MatchKind{ .gameMode = c.mode, .matchType = c.type, .currentChallengeNumber = 7 } };

        EXPECT_TRUE(saves.Save(GameEntryPrefs{ .userTeam = 5 }, options));
        // Asked before the wait on purpose: a document has to count as existing as soon as it is
        // saved, whether or not its file is there yet.
        EXPECT_TRUE(saves.isPrefsFileExists<GameEntryPrefs>(options));
        saves.WaitUntilSaved();
        EXPECT_TRUE(std::filesystem::exists(saves.GamePrefsPath() / c.file));
        const std::optional<GameEntryPrefs> loaded = saves.Load<GameEntryPrefs>(options);
        EXPECT_TRUE(loaded && loaded->userTeam == 5);
        // From here on the document must be gone for the game, even while its file still waits to
        // be removed. Only after the next wait is the disk checked.
        saves.Delete<GameEntryPrefs>(options);
        EXPECT_FALSE(saves.isPrefsFileExists<GameEntryPrefs>(options));
        EXPECT_FALSE(saves.Load<GameEntryPrefs>(options)) << "the disk may still have it";
        saves.WaitUntilSaved();
        EXPECT_FALSE(std::filesystem::exists(saves.GamePrefsPath() / c.file));
    }
}

TEST_F(Saves, ARecordTravelsToAServerAsText)
{
    const std::string text = GamePrefsManager::SerializeObject(_Tour_Prefs{ .matchDates = { "5-11-2024" } });
    EXPECT_EQ(GamePrefsManager::DeserializeObject<_Tour_Prefs>(text).value().matchDates,
              std::vector<std::string>{ "5-11-2024" });
    // Declared after the round trip, so that the error is expected from the last line only. Text
    // that can't be read gives no record, not an empty one.
    const ExpectedError error("no Base64 text");
    EXPECT_FALSE(GamePrefsManager::DeserializeObject<AuctionPrefs>("no text of ours"));
}

TEST_F(Saves, HighlightsHaveFilesOfTheirOwnInTheSaveFolder)
{
    GamePrefsManager&     saves = GamePrefsManager::Instance();
    // The path is relative to the save folder and replaces the usual file name.
    const DocumentOptions highlights{ .customPath = "Highlights/7.dat" };
    EXPECT_TRUE(saves.Save(GameEntryPrefs{ .userTeam = 5 }, highlights));
    saves.WaitUntilSaved();
    EXPECT_TRUE(std::filesystem::exists(saves.GamePrefsPath() / "Highlights/7.dat"));
    EXPECT_EQ(saves.Load<GameEntryPrefs>(highlights).value_or(GameEntryPrefs()).userTeam, 5);
    // Two steps up would end outside the save folder. Save itself has to answer false here,
    // without waiting for a write to fail.
    const ExpectedError error("would leave the save folder");
    EXPECT_FALSE(saves.Save(GameEntryPrefs{}, { .customPath = "../../7.dat" }));
}

TEST_F(Saves, ProgressSurvivesARestartAndTimeGoesOn)
{
    GetWallet().Add(Wallet::Gems, 250);
    GetManager().GetTimerManager().RegisterTimeEvent("Free_Prize", nullptr, TimerManager::eUnitType::HOURS, 1);
    CachedData::SetScrambled("coinValue", 1200);
    // Stored without scrambling, yet GetScrambled has to read it after the restart.
    CachedData::Set("ticketValue", 30);  // as older versions did
    const std::int64_t closedAt = Clock::Get().GetUtcTicks();
    Restart();

    EXPECT_EQ(GetWallet().Get(Wallet::Gems), 250);
    // Reads the stored form itself, which is text and not the number 1200, and then the same value
    // the usual way.
    EXPECT_EQ(EncryptionExtensions::Decrypt(CachedData::Get<std::string>("coinValue")), 1200);
    EXPECT_EQ(CachedData::GetScrambled("coinValue"), 1200);
    EXPECT_EQ(CachedData::GetScrambled("ticketValue"), 30);

    // The game stayed closed for ten minutes.
    Clock::Get().SetUtcTicks(closedAt + 10 * 60 * std::int64_t{ 10'000'000 });
    // Loaded again because the clock has moved since the restart. Ticks count 10,000,000 to a
    // second, so ten minutes of the registered hour are over and 50 remain, give or take 0.1
    // minutes.
    GetManager().LoadUserProfileData();
    EXPECT_NEAR(GetManager().GetTimerManager().GetTimeRemainingInMinutes("Free_Prize"), 50, 0.1f);
}

TEST_F(Saves, AProcessKilledWhileSavingLeavesTheOldOrTheNewProfile)
{
    GetWallet().Set(Wallet::Coins, 1);
    GetManager().SaveUserProfileData();
    // A forked child gets only the thread that called fork, so the parent closes its game first
    // and each child starts one of its own.
    Quit();
    for (int round = 0; round < 40; ++round)
    {
        const pid_t child = fork();
        if (child == 0)
        {
            Restart();
            // Has no end but the kill. It counts from 1, so any profile that was saved completely
            // holds at least one coin, which is what the check after the rounds relies on.
            for (int coins = 1;; ++coins)
            {
                GetWallet().Set(Wallet::Coins, coins);
                GetManager().SaveUserProfileData();
            }
        }
        // Each round waits 637 microseconds longer, from 2 ms in the first to about 26.8 ms in the
        // last, so that the kill strikes at different points of starting and saving.
        usleep(static_cast<useconds_t>(2000 + round * 637));
        kill(child, SIGKILL);
        // The child must be gone before the next round or the final restart uses the same folder.
        waitpid(child, nullptr, 0);
    }
    Restart();
    EXPECT_GE(GetWallet().Get(Wallet::Coins), 1);
    GamePrefsManager::Instance().WaitUntilSaved();
    // Remains of interrupted writes must have been cleared away by now.
    for (const auto& entry : std::filesystem::recursive_directory_iterator(GetDataFolder()))
        EXPECT_NE(entry.path().extension(), ".unfinished") << entry.path();
}

namespace
{
// Belongs to this test alone, so that no other code makes the type known to the reading process.
struct CachedCard
{
    std::string name;
};
}

REFLECT(CachedCard)
{
    FIELD(name);
}

// Types stay known for as long as a process lives, so the reading one must never have seen the writing.
TEST_F(Saves, TheCacheKeepsAListOfRecordsForTheNextProcess)
{
    // Closed before the fork, so that the parent and the child never have the same game open.
    Quit();
    const pid_t writer = fork();
    if (writer == 0)
    {
        Restart();
        CachedData::Set("PlayersBought", std::vector<CachedCard>{ { "Rao" }, { "Hart" } });
        // Quit comes first so that the cache is written. _exit then ends the child on the spot;
        // otherwise it would go on with the rest of the tests as a second runner.
        Quit();
        _exit(0);
    }
    // The folder may be opened again only when the writer has finished with it.
    waitpid(writer, nullptr, 0);

    Restart();
    CachedData::Set("ReadBeforeMatchCounters", 1);  // reads and writes the document before anybody asks for the list
    const auto cards = CachedData::Get<std::vector<CachedCard>>("PlayersBought");
    // Stops here if the size is wrong, since the next line reads the second card.
    ASSERT_EQ(cards.size(), 2u);
    EXPECT_EQ(cards[1].name, "Hart");
}

// The cloud takes it from the queue then. So it never counts as uploaded before it is.
TEST_F(Saves, TheCloudAlsoHearsOfADocumentThatTheDiskRefuses)
{
    GamePrefsManager& saves = GamePrefsManager::Instance();
    // Lets earlier saves finish before a folder is put in the way of a file.
    saves.WaitUntilSaved();
    std::string heard, toasts;
    // The address of the string serves as the key for removing the handler. Both handlers refer to
    // local strings, so they have to be removed before the test ends.
    GamePrefsManager::onDocumentChanged.Add(&heard, [&](const std::string& name, DocumentChange) { heard += name + " "; });
    Toasts::onRaised.Add(&toasts, [&](const std::string& text, bool) { toasts += text; });

    // A folder stands where one of the files should go, as if the disk were full.
    const ExpectedError error("Can't write");
    std::filesystem::create_directories(saves.GamePrefsPath() / "AuctionPrefs.dat");
    // Both succeed, since the disk has no say in the answer. Listeners have heard of both
    // documents by the next line, while the toast comes only with the wait.
    EXPECT_TRUE(saves.Save(AuctionPrefs()) && saves.Save(GameEntryPrefs()));
    EXPECT_EQ(heard, "AuctionPrefs GameEntryPrefs ");
    EXPECT_EQ(toasts, "");
    saves.WaitUntilSaved();
    EXPECT_NE(toasts.find("STORAGE"), toasts.npos);
    // The file could not be written, so this content comes from what the game still holds.
    EXPECT_FALSE(saves.LoadFromPrefs("AuctionPrefs").empty());

    std::filesystem::remove(saves.GamePrefsPath() / "AuctionPrefs.dat");
    // Nothing is saved anew here: waiting again has to retry the refused write. The check asks for
    // a regular file, because a folder would exist as well.
    saves.WaitUntilSaved();
    EXPECT_TRUE(std::filesystem::is_regular_file(saves.GamePrefsPath() / "AuctionPrefs.dat"));
    GamePrefsManager::onDocumentChanged.RemoveAll(&heard);
    Toasts::onRaised.RemoveAll(&toasts);
}

TEST_F(Saves, WhatAFullDiskRefusesIsNotForgotten)
{
    GamePrefsManager&           saves = GamePrefsManager::Instance();
    const std::filesystem::path file  = saves.GamePrefsPath() / "GameEntryPrefs.dat";
    // Asks for the instance on each call, because the test restarts the game between calls.
    const auto load = [] { return GamePrefsManager::Instance().Load<GameEntryPrefs>().value_or(GameEntryPrefs()).userTeam; };
    saves.Save(GameEntryPrefs{ .userTeam = 5 });
    saves.WaitUntilSaved();
    {
        const ExpectedError error("Can't write");
        // A folder takes the place of the file, so the 6 can't be written and the 5 is no longer
        // there to be read by mistake.
        std::filesystem::remove(file);
        std::filesystem::create_directory(file);
        saves.Save(GameEntryPrefs{ .userTeam = 6 });
        saves.WaitUntilSaved();
        EXPECT_EQ(load(), 6) << "this run goes on with it";
    }
    // With the folder out of the way, the pending 6 can still reach the disk, without another
    // Save.
    std::filesystem::remove(file);
    Restart();
    EXPECT_EQ(load(), 6) << "there was room again";
    {
        const ExpectedError error("Can't write");
        std::filesystem::remove(file);
        std::filesystem::create_directory(file);
        GamePrefsManager::Instance().Save(GameEntryPrefs{ .userTeam = 7 });
        GamePrefsManager::Instance().WaitUntilSaved();
        // Deleting must also drop the pending 7, or a later write would bring the document back.
        // The folder that stood in for the file has to be gone too, since exists() would find it.
        GamePrefsManager::Instance().Delete<GameEntryPrefs>();
    }
    Restart();
    EXPECT_FALSE(std::filesystem::exists(file)) << "it comes back after it was deleted";
}

TEST_F(Saves, AGuestKeepsHisAccountWhenItsFileIsDamaged)
{
    const std::filesystem::path file = FileUtils::GetPersistentPath() / "Accounts.json";
    Accounts::Instance().Update({ .id = "7", .token = "secret" });
    Quit();
    // Written while the game is closed, so that the next start is the first to read the broken
    // JSON. The token must then come from somewhere other than this file.
    ASSERT_TRUE(WriteFile(file, "{"));
    const ExpectedError error("can't be used");
    Restart();
    EXPECT_EQ(Accounts::Instance().GetUser()->token, "secret");
    // The file holds a token, so other users of the device must not be able to read it.
    EXPECT_EQ(std::filesystem::status(file).permissions() & std::filesystem::perms::others_read, std::filesystem::perms::none);
}

TEST_F(Saves, HostileNamesWriteNothing)
{
    const ExpectedError hostile("from the cloud was refused");
    // Two names climb out of the folder and one is empty. The absolute one matters because joining
    // a path with an absolute path drops the left side altogether.
    for (const char* name : { "../outside", "/tmp/outside", "", ".." })
        EXPECT_FALSE(GamePrefsManager::Instance().SaveToPrefs("QUJD", name)) << name;
}

TEST_F(Saves, TheWholeFolderTravelsAsOneFile)
{
    const std::filesystem::path saves = GamePrefsManager::Instance().GamePrefsPath(), archive = GetDataFolder() / "saves.zip";
    // The folder is packed from disk, so all that was saved has to be there first.
    GamePrefsManager::Instance().WaitUntilSaved();
    // Gives true or false as answered, or nothing if one frame wasn't enough. The callback writes
    // to a local variable, so the answer has to arrive before the lambda returns.
    const auto pack = [&] {
        std::optional<bool> isPacked;
        CompressionUtil::CompressDirectory(saves, archive, [&](bool answer) { isPacked = answer; });
        EXPECT_FALSE(isPacked) << "the answer comes in a later frame";
        GetEngine().RunFrame();
        return isPacked;
    };
    const std::optional<std::string> profile = ReadTextFile(saves / "UserProfile.dat");
    ASSERT_TRUE(profile);
    EXPECT_EQ(pack(), true);

    // Takes the folder itself away too. That the profile can be unpacked afterwards proves that
    // the failed attempt left the first archive alone.
    std::filesystem::remove_all(saves);
    EXPECT_EQ(pack(), false) << "an empty folder must not replace a good copy";
    EXPECT_TRUE(CompressionUtil::UnZipFile(archive, saves));
    EXPECT_EQ(ReadTextFile(saves / "UserProfile.dat"), profile);
}

TEST_F(Saves, EnergyComesBackWhileTheGameIsClosed)
{
    constexpr std::int64_t Second = 10'000'000;

    const std::int64_t start = Clock::Get().GetUtcTicks();
    {
        TimeWork::TimedProperty energy;
        // One unit takes 60 seconds and 5 is the most, so four steps down leave 1 and a whole
        // minute until the next unit.
        energy.Init("energy", 60, 5);
        for (int i = 0; i < 4; ++i)
            energy.DecreaseLevel();
        EXPECT_EQ(energy.GetFormattedRemaningTime(), "01:00");
        EXPECT_EQ(energy.GetCustomFormattedRemaningTime(), "01m 00s");

        TimeWork::TimedProperty passing;
        passing.Init("energy", 60, 5, false);  // neither reads nor replaces what is kept
        EXPECT_EQ(passing.Currentvalue(), 0);
    }
    // The cases build on each other, so their order counts. After 150 seconds two units are added
    // to the 1, and 30 seconds count towards the next: 2 * 60 - 30 = 90. The clock set back takes
    // no unit away, but those 30 seconds are lost, which makes 120. The last one stops at 5.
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
        // The time must be set before Init, which works out the refill from it.
        TimeWork::GlobalTimer::Instance().OnGetTimeSuccess(start + c.secondsLater * Second);
        TimeWork::TimedProperty energy;
        // No level is ever -1, so the check shows that Init reported the value. The listener has
        // to be there before Init for that.
        int                     told = -1;
        energy.ValueChanged.Add(&told, [&told](int value, const std::string&) { told = value; });
        energy.Init("energy", 60, 5);
        EXPECT_EQ(told, c.value);
        EXPECT_EQ(energy.Currentvalue(), c.value);
        EXPECT_EQ(energy.TimeToMaxInSeconds(), c.secondsToFull);
    }
}

TEST_F(Saves, EnergyRefillsOnlyByTheTimeSourcesClock)
{
    constexpr std::int64_t Hour = 36'000'000'000;

    const std::int64_t      start = Clock::Get().GetUtcTicks();
    TimeWork::GlobalTimer&  timer = TimeWork::GlobalTimer::Instance();
    TimeWork::TimedProperty energy;
    // This source never answers by itself. The test plays its answers by calling OnGetTimeSuccess
    // and OnGetTimeFailed.
    timer.SetTimeSource([](TimeWork::GlobalTimer&) {});
    energy.Init("energy", 2, 5, true, false);
    RunSeconds(2.5);
    EXPECT_EQ(energy.Currentvalue(), 0) << "before its answer";

    timer.OnGetTimeSuccess(start);
    // The device is now an hour ahead, enough to fill the energy. Only the 2.5 seconds that are
    // run may count, which at 2 seconds a unit makes 1.
    Clock::Get().SetUtcTicks(start + Hour);
    RunSeconds(2.5);
    EXPECT_EQ(energy.Currentvalue(), 1) << "whatever the device's clock says";

    timer.OnGetTimeFailed();
    RunSeconds(2.5);
    EXPECT_EQ(energy.Currentvalue(), 1);
    EXPECT_EQ(energy.GetFormattedRemaningTime(), "<color=red>error</color>");
    // The answer alone brings the refill, without another frame: an hour is worth 1800 units, cut
    // off at 5.
    timer.OnGetTimeSuccess(start + Hour);
    EXPECT_EQ(energy.Currentvalue(), 5);
}
