/*
 * Checks what one player's progress leaves behind for the next on the same device. ListProgress
 * turns several stores into texts, MakeProgress changes what is behind them, and the tests compare
 * whole lists before and after an account is given up or exchanged. A restart comes before the
 * comparison, so that it shows what was stored and not what was still in memory.
 */
#include "core/defines/KitBagItems.h"
#include "core/logging/FileUtils.h"
#include "data/saves/GamePrefsManager.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"
#include "economy/store/StoreTransactionHandler.h"
#include "engine/files/Files.h"
#include "modes/legend/PrematchVideos.h"
#include "online/accounts/AccountLinkHandler.h"
#include "online/cloud/CloudSave.h"
#include "presentation/replays/HighlightsData.h"
#include "telemetry/AnalyticsEvent.h"
#include "tests/TestGame.h"
#include "user/home/WhatsNew.h"
#include "user/manager/GameManager.h"
#include "user/notifications/MobileNotificationManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/ChallengeEnergy.h"
#include "user/profile/NewShotDiscoveredData.h"

namespace
{
// What a player finds of his own progress, as texts that say where it comes from.
std::vector<std::string> ListProgress()
{
    const int shot = GameDataReader::Instance().GetGlobalData().batsmanNewShotsAnimIndex.front();
    return { fmt::format("videos {}", GetPrematchVideosLeft()),
             fmt::format("bat {}", static_cast<int>(StoreTransactionHandler::GetKitbagSelectedItem(1))),
             fmt::format("new cups {}", WhatsNew::GetHasUnseen("TOURNAMENT")), fmt::format("new shot {}", DiscoverShot(shot)),
             fmt::format("highlights {}", ListHighlights().size()) };
}

// Touches what is behind each of the five texts in ListProgress, so that a store which keeps
// something shows up under its own name.
void MakeProgress()
{
    CountPrematchVideo();
    StoreTransactionHandler::SetKitbagSelectedItem(KitBagItems::Bat_1);
    for (const char* cup : { "ASIA_CUP_2023", "WORLD_CUP_2023" })
        WhatsNew::MarkAsSeen(cup);
    // Called for its effect, not for the list: it runs DiscoverShot twice for the same shot.
    ListProgress(), ListProgress();
    SaveHighlights({}, "MATCH DRAWN");
}
}

TEST(NextPlayer, FindsNothingOfADeletedAccount)
{
    TestGame   game;
    // Adds the energy and the file of events to the list. A file that doesn't exist counts as no
    // visit to the store.
    const auto list = [] {
        const std::string events = ReadTextFile(FileUtils::GetPersistentPath() / "Analytics/events.jsonl").value_or("");
        std::vector       found  = ListProgress();
        found.push_back(fmt::format("energy {}", ChallengeEnergy::Instance().GetCount()));
        found.push_back(fmt::format("visit to the store {}", events.find("store_click") != std::string::npos));
        return found;
    };
    // The measure for the end of the test, so it has to be taken before any progress is made.
    const std::vector<std::string> fresh = list();

    MakeProgress();
    ASSERT_TRUE(ChallengeEnergy::Instance().Change(-1));
    AnalyticsEvent::Instance().StartSession(true);
    AnalyticsEvent::Instance().OnStoreClick();
    // Due after 60 seconds. The 90 seconds at the end go past that, so a reminder that outlived
    // the account would be delivered by then.
    MobileNotificationManager::Instance().RemindLater(1, "Your free spin is back!", 60);

    AccountLinkHandler::Begin(AccountLinkHandler::Choice::Nothing);
    game.RunSeconds(3);
    game.Restart();
    EXPECT_EQ(list(), fresh);
    bool isReminded = false;
    MobileNotificationManager::LocalNotificationDelivered.Add(&game, [&](const PendingNotification&) { isReminded = true; });
    game.RunSeconds(90);
    // The handler writes to a local variable, so it is removed before that goes out of scope.
    MobileNotificationManager::LocalNotificationDelivered.RemoveAll(&game);
    EXPECT_FALSE(isReminded);
}

TEST(NextPlayer, FindsHisOwnProgressAndNothingOfTheLastOne)
{
    TestGame   game;
    // The old account is left before the new user is entered, and the restart comes last, so the
    // game begins with the new player's progress.
    const auto signIn = [&game](const char* player) {
        CloudSave::Instance().LeaveAccount();
        Accounts::Instance().Update({ .id = player, .login = player });
        CloudSave::Instance().TakeCloudProgress([](CloudSave::Outcome) {});
        game.Restart();
    };
    signIn("beno");
    const std::vector<std::string> his = ListProgress();
    signIn("asha");
    MakeProgress();
    const std::vector<std::string> hers = ListProgress();

    signIn("beno");
    EXPECT_EQ(ListProgress(), his);
    // Beno's account is given up while Asha's progress is put aside. Hers must come back
    // unchanged.
    AccountLinkHandler::Begin(AccountLinkHandler::Choice::Nothing);
    game.RunSeconds(3);
    signIn("asha");
    EXPECT_EQ(ListProgress(), hers);
    // Looks for the file itself, as the list above tells just the number of highlights.
    EXPECT_TRUE(GamePrefsManager::Instance().isPrefsFileExists<HighlightsData>({ .customPath = "Highlights/1.dat" }));
}
