#include "online/buffs/MatchBuffs.h"
#include "engine/time/Clock.h"
#include "online/session/MLUserData.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

using Defines::MatchType;
using enum MultiplayerBuffItemID;

TEST(MatchBuffs, ArePaidOnceInAMatchOfATourAlsoIfTheGameIsKilled)
{
    struct Case
    {
        MatchType kind;
        bool      isOnTour;
    };
    const Case cases[] = { { MatchType::RANKED_MULTIPLAYER, true },
                           { MatchType::RANKED_ULTIMATE_TEAM, true },
                           { MatchType::RANKED_PREMIER_LEAGUE, true },
                           { MatchType::RANKED_PRO_TEAM, true },
                           { MatchType::FRIENDLY, false } };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(static_cast<int>(c.kind));
        TestGame   game;
        const auto begin = [&] {
            TestGame::GetManager().SetMatchKind(
                { .gameMode = Defines::GameMode::QUICK_MATCH, .matchType = MatchType::MULTIPLAYER | c.kind });
            MatchBuffs::Instance().ConsumeMultiplayerBuff();
            return MatchBuffs::Instance().GetEquipped();
        };
        const auto count = [] { return TestGame::GetProfile().GetMultiplayerBuffItemAvailableQuantity(Yorker_Ball); };
        TestGame::GetProfile().AddMultiplayerBuffItemToInventory(Yorker_Ball, 3);
        SaveSession({ .roomID = "room", .createdAt = Clock::Get().GetUtcTicks() });
        MatchBuffs::Instance().SetEquipped({ Yorker_Ball, Yorker_Ball });
        ASSERT_EQ(begin().size(), c.isOnTour ? 2u : 0u);
        EXPECT_EQ(count(), c.isOnTour ? 1 : 3);
        if (!c.isOnTour)
            continue;
        MatchBuffs::Instance().Use(Yorker_Ball);
        game.Restart();
        EXPECT_EQ(begin(), MatchBuffs::List{ Yorker_Ball });
        EXPECT_EQ(count(), 1);
    }
}
