#include "core/defines/KitBagItems.h"
#include "core/logging/FileUtils.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/GlobalTables.h"
#include "economy/store/StoreTransactionHandler.h"
#include "engine/files/Files.h"
#include "engine/scenes/Scenes.h"
#include "modes/legend/PrematchVideos.h"
#include "online/accounts/AccountLinkHandler.h"
#include "telemetry/AnalyticsEvent.h"
#include "tests/TestGame.h"
#include "user/home/WhatsNew.h"
#include "user/notifications/MobileNotificationManager.h"
#include "user/profile/ChallengeEnergy.h"
#include "user/profile/NewShotDiscoveredData.h"

TEST(PlayerTraces, AreGoneWhenEverythingIsDeleted)
{
    TestGame   game;
    // What the next player would find, as texts that say where it comes from.
    const auto list = [] {
        const std::string events = ReadTextFile(FileUtils::GetPersistentPath() / "Analytics/events.jsonl").value_or("");
        const int         shot   = GameDataReader::Instance().GetGlobalData().batsmanNewShotsAnimIndex.front();
        return std::vector{ fmt::format("energy {}", ChallengeEnergy::Instance().GetCount()),
                            fmt::format("videos {}", GetPrematchVideosLeft()),
                            fmt::format("bat {}", static_cast<int>(StoreTransactionHandler::GetKitbagSelectedItem(1))),
                            fmt::format("new cups {}", WhatsNew::GetHasUnseen("TOURNAMENT")),
                            fmt::format("new shot {}", DiscoverShot(shot)),
                            fmt::format("visit to the store {}", events.find("store_click") != std::string::npos) };
    };
    const std::vector<std::string> fresh = list();

    ASSERT_TRUE(ChallengeEnergy::Instance().Change(-1));
    CountPrematchVideo();
    StoreTransactionHandler::SetKitbagSelectedItem(KitBagItems::Bat_1);
    for (const char* cup : { "ASIA_CUP_2023", "WORLD_CUP_2023" })
        WhatsNew::MarkAsSeen(cup);
    AnalyticsEvent::Instance().StartSession(true);
    AnalyticsEvent::Instance().OnStoreClick();
    list(), list();
    MobileNotificationManager::Instance().RemindLater(1, "Your free spin is back!", 60);

    AccountLinkHandler::Begin(AccountLinkHandler::Choice::Nothing);
    game.RunSeconds(3);
    game.Restart();
    EXPECT_EQ(list(), fresh);
    bool isReminded = false;
    MobileNotificationManager::LocalNotificationDelivered.Add(&game, [&](const PendingNotification&) { isReminded = true; });
    game.RunSeconds(90);
    MobileNotificationManager::LocalNotificationDelivered.RemoveAll(&game);
    EXPECT_FALSE(isReminded);
}
