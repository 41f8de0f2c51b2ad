#include "core/logging/FileUtils.h"
#include "data/ranked/RankedDataUpdater.h"
#include "economy/packs/CardPacks.h"
#include "economy/store/PurchaseManager.h"
#include "engine/Random.h"
#include "engine/files/Files.h"
#include "engine/time/Clock.h"
#include "online/contest/Contest.h"
#include "online/shops/PlayerShopView.h"
#include "online/shops/RankedCalendar.h"
#include "online/shops/RankedGoods.h"
#include "online/shops/RankedIAPHelper.h"
#include "online/shops/RankedWheel.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>

class RankedShops : public GameTest
{
protected:
    void SetUp() override
    {
        GameTest::SetUp();
        GetTeam().CreateNewRankedModel({ .name = "Testers", .mp = 50, .mc = 1000 });
    }
    void TearDown() override { InappPurchaseManager::deviceMemory = {}; }

    static RankedDataUpdater&     GetTeam() { return RankedDataUpdater::Instance(); }
    static const RankedUserModel& GetModel() { return *GetTeam().GetModel(); }
};

TEST_F(RankedShops, APriceIsPaidInFullOrNotAtAll)
{
    struct Case
    {
        RankedPrice    price;
        PurchaseStatus status;
        int            mcLeft;
    };
    using enum MultiplayerCurrencyType;
    const Case cases[]{
        { { MC, 1001 }, PurchaseStatus::NotAcceptable, 1000 },
        { { None, 5 }, PurchaseStatus::NotFound, 1000 },
        { { MC, -300 }, PurchaseStatus::OK, 700 },
        { { MC, 700 }, PurchaseStatus::OK, 0 },
    };
    int given = 0;
    for (const Case& c : cases)
    {
        EXPECT_EQ(RankedIAPHelper::InGameCurrencyPurchase(c.price, [&given](RankedUserModel&) { ++given; }), c.status);
        EXPECT_EQ(GetModel().mc, c.mcLeft);
    }
    EXPECT_EQ(given, 2);
}

// The server may send any.
TEST_F(RankedShops, CardsThatCanBePromisedArrive)
{
    for (const ItemType type : { ItemType::PlayerCard, ItemType::RankedPack })
        for (int kind = 0; kind <= static_cast<int>(RankedCardType::Starter); ++kind)
        {
            const ItemAttributes cards{ .type = type, .subType = ToText(static_cast<RankedCardType>(kind)), .value = 1 };
            const bool           isPromised = GetCanDeliver(cards) && PurchaseManager::Instance().GiveRewards({ cards });
            EXPECT_EQ(TakeParkedGoods().empty(), !isPromised) << ToText(type) << ' ' << cards.subType;
        }
}

TEST_F(RankedShops, AContestThatIsOverTakesNoEntryFee)
{
    struct Case
    {
        const char*  end;
        ContestEntry entry;
        bool         isPaid;
    };
    for (const Case& c :
         { Case{ "2000-01-01 00:00", ContestEntry::TooLate, false }, Case{ "2100-01-01 00:00", ContestEntry::Entered, true } })
    {
        SCOPED_TRACE(c.end);
        const std::filesystem::path answer = FileUtils::GetPersistentPath() / "RemoteConfig.json";
        Quit();
        ASSERT_TRUE(
            WriteFile(answer, fmt::format(R"({{ "keys": {{ "wcEventActive": true, "wcEventEndDate": "{}" }} }})", c.end)));
        Restart();
        const int before = GetModel().mp;
        EXPECT_EQ(EnterContest(), c.entry);
        EXPECT_EQ(GetModel().mp < before, c.isPaid);
    }
}

TEST_F(RankedShops, AKillAfterThePaymentLeavesTheGoodsOnce)
{
    struct Case
    {
        const char* product;
        const char* subject;
        bool        isPaid;
        std::size_t jerseys;
        int         mp;
    };
    const Case cases[]{ { "mp_100", "", true, 0, 150 },
                        { "jersey_world", "26", true, 1, 150 },
                        { "mp_250", "", false, 1, 150 },
                        { "ground_meadow", "", true, 1, 150 } };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.product);
        int order = 0;
        // The game ends before the store has answered.
        PurchaseManager::Instance().inappPurchaseManager.SetPayment(
            [&order](const StoreBundle&, int number, const auto&) { order = number; });
        PurchaseManager::Instance().PurchaseProduct(c.product, [](const auto&, const auto&) { FAIL(); }, c.subject);
        InappPurchaseManager::deviceMemory = [&order, &c](int number) { return c.isPaid && number == order; };
        for (int start = 0; start < 2; ++start)
        {
            Restart();
            TakeParkedGoods();
            EXPECT_EQ(GetModel().i_jer.size(), c.jerseys);
            EXPECT_EQ(GetModel().mp, c.mp);
        }
    }
    EXPECT_TRUE(GetProfile().stadiumUnlockedInfoData[StadiumTags::KV_Stadium_Lords].isUnlocked);
}

// The team and the profile are two documents. A kill between their saves leaves goods in both.
TEST_F(RankedShops, GoodsThatTheTeamHasTakenAreNotTakenAgain)
{
    UserProfile& profile = GetProfile();
    PurchaseManager::Instance().GiveRewards({ { .type = ItemType::RankedMoney, .subType = "MC", .value = 500 },
                                              { .type = ItemType::RankedPack, .subType = "Gold", .value = 1 } });
    const std::vector<RankedGoods> waiting = profile.extraMPRankedPlayer;
    EXPECT_EQ(TakeParkedGoods().size(), 8u);

    profile.extraMPRankedPlayer = waiting;
    PurchaseManager::Instance().AddItemToInventory({ .type = ItemType::WheelSpins, .value = 3 });
    EXPECT_TRUE(TakeParkedGoods().empty());
    EXPECT_EQ(GetModel().mc, 1500);
    EXPECT_EQ(GetModel().i_players.size(), 8u);
    EXPECT_EQ(GetModel().spin_avl, 3);
    EXPECT_TRUE(profile.extraMPRankedPlayer.empty());

    PurchaseManager::Instance().AddItemToInventory({ .type = ItemType::RankedPack, .subType = "Silver", .value = 2 });
    EXPECT_EQ(TakeParkedGoods().size(), 16u) << "two packs";

    constexpr int        Most = std::numeric_limits<int>::max();
    const ItemAttributes fortune{ .type = ItemType::RankedMoney, .subType = "MC", .value = Most };
    PurchaseManager::Instance().GiveRewards({ fortune, fortune });
    TakeParkedGoods();
    EXPECT_GT(GetModel().mc, 1500) << "too much money has become a debt";
}

// The team has all legends but one. A bought pack must contain the missing one, and still have all its cards.
TEST_F(RankedShops, APackForMoneyBringsFirstWhomTheTeamLacks)
{
    const RankedPlayerDatum* missing = nullptr;
    GetTeam().Change([&missing](RankedUserModel& team) {
        for (const RankedPlayerDatum& card : GetTeam().GetPlayerList())
            if (card.CardType == RankedCardType::Legends)
                if (const RankedPlayerDatum* former = std::exchange(missing, &card))
                    team.Add(former->ID, former->CardType);
    });
    for (int i = 0; i < 20; ++i)
    {
        const RankedCards pack = DrawPack(RankedCardType::Legends, false);
        EXPECT_EQ(pack.size(), 5u);
        EXPECT_EQ(std::ranges::count(pack, missing), 1);
    }

    // The main store's packs wait in the profile.
    PurchaseManager::Instance().GiveRewards({ { .type = ItemType::PlayerCard, .subType = "Legends", .value = 1 } });
    EXPECT_EQ(TakeParkedGoods(), RankedCards{ missing });
}

TEST_F(RankedShops, HeldSpinsAreSpunOnceAndAPurchaseHasOneProPlayerAtMost)
{
    Random random;
    GetTeam().Change([](RankedUserModel& team) { team.spin_avl = 10; });
    EXPECT_EQ(RankedWheel::SpinHeld(random).rewards.size(), 10u);
    Restart();  // while the wheel turns
    EXPECT_EQ(GetModel().spin_avl, 0);
    EXPECT_EQ(RankedWheel::SpinHeld(random).status, PurchaseStatus::NotFound);

    const auto isPro       = [](const RewardsData& reward) { return reward.ItemID == RankedCardType::Pro; };
    bool       hasFoundOne = false;
    for (int i = 0; i < 200; ++i)
    {
        const auto drawn = RankedWheel::GenerateRewardItems(RankedWheel::GetConfig(), 50, {}, random);
        EXPECT_EQ(drawn.size(), 50u);
        EXPECT_LE(std::ranges::count_if(drawn, isPro), 1);
        hasFoundOne |= std::ranges::any_of(drawn, isPro);
    }
    EXPECT_TRUE(hasFoundOne);
}

TEST_F(RankedShops, ASingleSpinCanBeBoughtOnceADay)
{
    constexpr std::int64_t Now = 1'800'000'000, Day = 24 * 3600;
    using enum RankedWheel::Purchase;
    Random random;
    GetTeam().Change([](RankedUserModel& team) { team.mp = 29; });
    EXPECT_EQ(RankedWheel::SpinOnce(MP, Now, random).status, PurchaseStatus::NotAcceptable);
    GetTeam().Change([](RankedUserModel& team) { team.mp = 1000; });
    EXPECT_EQ(RankedWheel::SpinOnce(MP, Now, random).status, PurchaseStatus::OK);
    EXPECT_EQ(RankedWheel::SpinOnce(Video, Now + Day / 2, random).status, PurchaseStatus::NotFound);
    EXPECT_EQ(RankedWheel::SpinOnce(Video, Now + Day - 3600, random).status, PurchaseStatus::OK) << "earlier than yesterday";
    EXPECT_EQ(RankedWheel::SpinOnce(Video, Now - 365 * Day, random).status, PurchaseStatus::OK) << "the clock was a year ahead";
}

TEST_F(RankedShops, TheCalendarGivesOneGiftADayAndBeginsAnewAfterAMiss)
{
    constexpr std::int64_t Hour = 3600, Day = 24 * Hour, Midnight = 20'000 * Day, Start = Midnight + 20 * Hour;
    const auto             getDay = [](std::int64_t now) { return RankedCalendar::GetDay(GetModel(), now); };
    EXPECT_EQ(getDay(Start), 0);
    EXPECT_EQ(RankedCalendar::Collect(Start).status, RankedCalendar::Status::OK);
    EXPECT_EQ(RankedCalendar::Collect(Start).status, RankedCalendar::Status::AlreadyTaken);
    EXPECT_EQ(GetModel().mc, 1000 + RankedCalendar::GetGift(0).mc);
    EXPECT_FALSE(getDay(Midnight + Day - 1));
    EXPECT_FALSE(getDay(Start - 5 * Day)) << "the clock was set back";
    EXPECT_EQ(getDay(Start - 365 * Day), 0) << "the clock was a year ahead";
    EXPECT_EQ(RankedCalendar::Collect(Start + Day - 2 * Hour).status, RankedCalendar::Status::OK) << "earlier than yesterday";
    EXPECT_EQ(getDay(Midnight + 3 * Day - 1), 2) << "later than yesterday";
    EXPECT_EQ(getDay(Midnight + 3 * Day), 0);
}

TEST_F(RankedShops, TheNextGiftIsThereAtMidnight)
{
    constexpr std::int64_t Day = 24 * 3600 * std::int64_t{ 10'000'000 };
    TakeStarterPack();
    GetProfile().multiplayerFTUEState = FTUEState::Multiplayer_Complete;
    LoadScene("UI_Multiplayer_Home");
    ASSERT_TRUE(Play("tap DailyReward\n tap Collect1\n wait COLLECTED"));
    Clock::Get().SetUtcTicks(Clock::Get().GetUtcTicks() + Day);
    EXPECT_TRUE(Play("tap Collect2"));
}

// The game was killed after the team was named, so the team has no players yet.
TEST_F(RankedShops, ATeamWithoutPlayersOpensItsFirstPackInTheHub)
{
    GetProfile().multiplayerFTUEState = FTUEState::Multiplayer_Complete;
    LoadScene("UI_Multiplayer_Home");
    EXPECT_TRUE(Play("tap StarterPackBtn\n wait NextButton 60"));
    EXPECT_EQ(GetModel().i_players.size(), 15u);
}

TEST_F(RankedShops, APackThatIsOpenedInTheHubBringsItsPlayersAtOnce)
{
    TakeStarterPack();
    GetProfile().multiplayerFTUEState = FTUEState::Multiplayer_Complete;
    GetWallet().Set(Wallet::Gems, 1000);
    const std::size_t before = GetModel().i_players.size();
    ASSERT_TRUE(CardPacks().Add(1));
    LoadScene("UI_Multiplayer_Home");
    EXPECT_TRUE(Play("tap Packs\n tap WaitForPack\n tap OpenPack\n tap OK\n tap ClosePacks\n wait \"New players\""));
    EXPECT_GT(GetModel().i_players.size(), before);
}

TEST_F(RankedShops, TheCardsOfAYearOfflineDontHoldUpTheHub)
{
    constexpr int Cards = 300;

    TakeStarterPack();
    GetProfile().multiplayerFTUEState = FTUEState::Multiplayer_Complete;
    const std::size_t before          = GetModel().i_players.size();
    for (int number = 1; number <= Cards; ++number)
        GetProfile().extraMPRankedPlayer.push_back(
            { number, { .type = ItemType::PlayerCard, .subType = "Bronze", .value = 1 } });
    LoadScene("UI_Multiplayer_Home");
    EXPECT_TRUE(Play("wait \"New players\"\n wait NextButton 30"));
    EXPECT_GT(GetModel().i_players.size(), before + 20);  // those who weren't shown came too
}

TEST(PlayerShop, FindsNamesAlsoWithAWrongLetter)
{
    struct Case
    {
        const char *name, *wanted;
        bool        isFound;
    };
    const Case cases[]{
        { "Ramakant Narula", "rama", true },
        { "Ramakant Narula", "NARU", true },
        { "Denis Cronwright", "denise", false },
        { "Ana-an", "anan", true },  // the wrong letter costs the one before it, which comes again
        { "Jack Standish", "noorani", false },
        { "Tama Tamatea", "tamatea", true },  // his first name begins like it
    };
    for (const Case& c : cases)
        EXPECT_EQ(GetContainsLoosely(c.name, c.wanted), c.isFound) << c.name << ", " << c.wanted;
}
