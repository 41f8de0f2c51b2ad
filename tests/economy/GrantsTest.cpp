#include "core/logging/FileUtils.h"
#include "core/util/Dates.h"
#include "data/saves/GamePrefsManager.h"
#include "data/tables/AesEncryptor.h"
#include "economy/gifts/DailyReward.h"
#include "economy/gifts/DailyRewards.h"
#include "economy/gifts/DiscountWheel.h"
#include "economy/gifts/LevelRewards.h"
#include "economy/inbox/Inbox.h"
#include "economy/packs/CardPacks.h"
#include "economy/store/PurchaseManager.h"
#include "engine/files/Encoding.h"
#include "engine/files/Files.h"
#include "engine/time/Clock.h"
#include "tests/TestGame.h"
#include "ui/framework/ResuableUIContainer.h"
#include "user/home/ModeGates.h"
#include "user/manager/GameManager.h"
#include "user/profile/ChallengeEnergy.h"
#include "user/profile/UserProfile.h"

#include <fmt/format.h>
#include <gtest/gtest.h>

namespace
{
class Grants : public GameTest
{
protected:
    static const StoreBundle& GetBundle(const char* id) { return *PurchaseManager::Instance().GetStoreBundleItem(id); }
    static UserProfile        ReadSavedProfile() { return GamePrefsManager::Instance().Load<UserProfile>().value(); }
};
}

// After a kill, the last save counts. Listeners to the wallet run between the steps of a purchase, and some of them save.
TEST_F(Grants, AKillDuringAPurchaseLeavesThePriceOrTheGoods)
{
    for (const char* product : { "pack_gold", "no_ads_3_days" })
    {
        SCOPED_TRACE(product);
        const StoreBundle& bundle = GetBundle(product);
        PurchaseManager::Instance().AddItemToInventory(bundle.GetCurrentCost());
        const std::string before = GamePrefsManager::SerializeObject(ReadSavedProfile());

        UserWallet::OnWalletChanged.Add(this, [&](Wallet, int) {
            GetManager().SaveUserProfileData();
            EXPECT_EQ(GamePrefsManager::SerializeObject(ReadSavedProfile()), before);
        });
        EXPECT_FALSE(PurchaseManager::Instance().BuyWithWallet(bundle).empty());
        UserWallet::OnWalletChanged.RemoveAll(this);

        EXPECT_EQ(GamePrefsManager::SerializeObject(ReadSavedProfile()), GamePrefsManager::SerializeObject(GetProfile()));
        EXPECT_EQ(GetWallet().Get(Wallet::Gems), 0);
        EXPECT_TRUE(PurchaseManager::Instance().BuyWithWallet(bundle).empty());
    }
    EXPECT_EQ(ReadSavedProfile().extraMPRankedPlayer.size(), 2u);
    EXPECT_TRUE(ReadSavedProfile().isTimeBaseNoAdsIAPPurchase);
}

// Goods with a document of their own are written first: after a kill between the two, the player hasn't paid for nothing.
TEST_F(Grants, APriceIsSavedAfterItsGoods)
{
    struct Case
    {
        const char* goods;
        const char* script;
    };
    constexpr Case Cases[]{
        { "TournamentProgressionData_IPL_2021",
          "scene Main_Menu\nuntil TOURNAMENT \"Continue, BackBtn, Close\"\ntap TOURNAMENT\ntap eDomestic\ntap Enter_IPL_2021" },
        { "ChallengeProgress__No1", "scene UI_ChallengeMode\ntap OK\ntap Tier1\ntap C1\ntap EnterChallengeButton\nwait 1" },
    };
    constexpr int Rich       = 100'000;
    GetProfile().playerLevel = 3;
    for (const Case& c : Cases)
    {
        SCOPED_TRACE(c.goods);
        GetWallet().Set(Wallet::Coins, Rich);
        std::vector<std::string> written;
        UserWallet::OnWalletChanged.Add(this,
                                        [&](Wallet, int) { GamePrefsManager::Instance().WaitUntilSaved(), written.clear(); });
        GamePrefsManager::onDocumentChanged.Add(this,
                                                [&](const std::string& name, DocumentChange) { written.push_back(name); });
        ChallengeEnergy::onChanged.Add(this, [&] { written.push_back("ChallengeEnergy"); });
        EXPECT_TRUE(Play(c.script));
        GamePrefsManager::Instance().WaitUntilSaved();
        ChallengeEnergy::onChanged.RemoveAll(this);
        UserWallet::OnWalletChanged.RemoveAll(this);
        GamePrefsManager::onDocumentChanged.RemoveAll(this);
        const auto goods = std::ranges::find(written, c.goods);
        EXPECT_NE(goods, written.end());
        for (const char* price : { "UserProfile", "ChallengeEnergy" })
            EXPECT_LT(goods, std::ranges::find(written, price)) << price;
    }
}

TEST_F(Grants, GiftsAndOffersAreTakenOnceAlsoAfterARestart)
{
    constexpr int Rich = 100'000, Today = 700'000;
    PurchaseManager::Instance().GiveRewards({ MakeCurrency(Wallet::Coins, Rich), MakeCurrency(Wallet::Gems, Rich) });
    const InboxItem   gift = Inbox::Instance().GetMessages().front();
    const std::string deal = PurchaseManager::Instance().GetShelf(StoreBundleType::Daily_Deals).front()->productID;
    ASSERT_TRUE(CardPacks().Add(1));
    ASSERT_TRUE(DiscountWheel().Spin());
    const Gacha pack = CardPacks::GetWaiting().front();

    const auto takeAll = [&] {
        PurchaseManager& store = PurchaseManager::Instance();
        return std::vector<bool>{ Inbox::Instance().Claim(gift),
                                  !DailyRewards::Claim(Today).empty(),
                                  !store.BuyWithWallet(GetBundle(deal.c_str())).empty(),
                                  !store.BuyWithWallet(GetBundle("pro_camera")).empty(),
                                  !store.WatchAdCountUpdate(GetBundle("free_coins")).empty(),
                                  !DiscountWheel().BuyOffer().empty(),
                                  !CardPacks().Open(pack).empty() };
    };
    EXPECT_EQ(takeAll(), std::vector<bool>(7, true));
    EXPECT_EQ(takeAll(), std::vector<bool>(7, false));
    GetProfile().SanitizeMessageStatusData({});  // as after a failed download of the inbox
    GetManager().SaveUserProfileData();
    Restart();
    EXPECT_EQ(takeAll(), std::vector<bool>(7, false));
}

TEST_F(Grants, SpinsThatWereWonNeedNoVideo)
{
    ASSERT_TRUE(DiscountWheel().Spin());
    EXPECT_EQ(DiscountWheel::GetNextSpin(), SpinType::Ads);
    PurchaseManager::Instance().GiveRewards({ MakeCurrency(Wallet::DiscountWheelTokens, 1) });
    EXPECT_EQ(DiscountWheel::GetNextSpin(), SpinType::IAP);
    ASSERT_TRUE(DiscountWheel().Spin());
    EXPECT_EQ(DiscountWheel::GetNextSpin(), SpinType::Ads) << "the video is still there";
}

TEST_F(Grants, TheDiscountWheelLeavesOutAnItemWithoutGoods)
{
    const std::string table    = ToBase64(AesEncryptor::Encrypt(AsBytes(R"({
        "items": [{ "productID": "empty", "purchaseCost": { "Type": "Wallet", "SubType": "Coins", "Value": 5 } },
                  { "productID": "gems", "purchaseCost": { "Type": "Wallet", "SubType": "Coins", "Value": 5 },
                    "groups": [{ "items": [{ "item": { "Type": "Wallet", "SubType": "Gems", "Value": 2 } }] }] }],
        "discounts": [{ "uid": 1, "discountPercentage": 10, "probability": 1 }] })")));
    GetProfile().discountOffer = { "empty", 10 };  // of an earlier version, which drew it
    GetManager().SaveUserProfileData();
    const std::filesystem::path answer = FileUtils::GetPersistentPath() / "RemoteConfig.json";
    Quit();
    ASSERT_TRUE(WriteFile(answer, R"({ "keys": { "DiscountWheelData": ")" + table + R"(" } })"));
    Restart();
    LoadScene("Main_Menu");
    EXPECT_TRUE(Play("scroll Modes SuperDiscount\ntap SuperDiscount\ntap SpinWheel\nwait BuyOffer"));
    EXPECT_EQ(GetProfile().discountOffer.productID, "gems");
}

TEST_F(Grants, TheBadgeOfTheInboxCountsWhatIsUnread)
{
    LoadScene("Main_Menu");
    std::vector<InboxItem> unread = Inbox::Instance().GetMessages();
    for (; !unread.empty(); unread.pop_back())
    {
        EXPECT_TRUE(Play(fmt::format("wait InboxMark\nexpect InboxMark {}", unread.size())));
        Inbox::Instance().MarkAsRead(unread.back());
    }
    EXPECT_TRUE(Play("gone InboxMark"));
}

TEST_F(Grants, AMessageLeadsOnceToATabOfTheTournaments)
{
    GetProfile().currentFTUEState = FTUEState::FTUE_Complete;
    GetProfile().playerLevel = GetProfile().previousLevel = TournamentUnlockLevel;
    GetProfile().isTournamentUnlocked                     = true;
    for (const InboxItem& message : Inbox::Instance().GetMessages())
        Inbox::Instance().Delete(message);
    Inbox::Instance().SetPersonalMessages(
        { { .type = InboxMessageType::Navigation, .documentID = "1", .inGameNavigationData = "TOURNAMENT/eDomestic" } });
    LoadScene("Main_Menu");
    EXPECT_TRUE(Play("tap Inbox\n tap \"Take me there\"\n wait Enter_IPL_2013\n tap BackBtn\n tap BackBtn\n"
                     "tap TOURNAMENT\n wait Enter_ASIA_CUP_2023"));
}

// The server may know newer rewards than the game, which can't give them.
TEST_F(Grants, AMessageWithAnUnknownRewardIsShownWithoutIt)
{
    constexpr auto  Reward = InboxMessageType::Reward;
    const InboxItem known{
        .type = Reward, .heading = "Sorry", .rewardList = { MakeCurrency(Wallet::Coins, 5) }, .documentID = "1"
    };
    InboxItem unknown                  = known;
    unknown.documentID                 = "2";
    unknown.rewardList.front().subType = "Rubies";
    Inbox::Instance().SetPersonalMessages({ known, unknown });
    const std::vector<InboxItem> shown = Inbox::Instance().GetMessages();
    EXPECT_TRUE(shown[0].isRewardItem());
    EXPECT_FALSE(shown[1].isRewardItem());
    EXPECT_TRUE(shown[1].rewardList.empty());
}

TEST_F(Grants, TwoLevelsAtOnceAreShownAndPaidOnce)
{
    GetProfile().currentFTUEState = FTUEState::FTUE_Complete;
    PurchaseManager::Instance().AddItemToInventory(MakeCurrency(Wallet::XP, 450));
    LoadScene("Main_Menu");
    EXPECT_TRUE(Play("wait \"LEVEL UP\"\n key Escape\n tap BackBtn\n wait TOURNAMENT"));

    Restart();
    EXPECT_EQ(GetProfile().playerLevel, 3);
    EXPECT_EQ(GetProfile().previousLevel, 3);
    EXPECT_EQ(GetWallet().Get(Wallet::Coins), 300);
    EXPECT_EQ(GetWallet().Get(Wallet::Tickets), 50);
}

TEST_F(Grants, APackOpensForNothingWhenItsHoursHavePassed)
{
    CardPacks packs;
    ASSERT_TRUE(packs.Add(2));
    const Gacha pack = CardPacks::GetWaiting().front();
    EXPECT_TRUE(packs.Open(pack).empty());  // the player has no gems

    packs.StartUnlocking(pack);
    CardPacks::TakeAnHourOff(pack);
    EXPECT_EQ(packs.GetGemsToOpen(pack), 10);
    GetManager().GetTimerManager().Update(1.5f * 3600);
    CardPacks::TakeAnHourOff(pack);
    EXPECT_EQ(CardPacks::GetState(pack), PackState::Ready);
    EXPECT_FALSE(packs.Open(pack).empty());
}

TEST_F(Grants, LevelsAreRewardedOnceWhateverTheSaveSays)
{
    GetProfile().playerLevel = std::numeric_limits<int>::max();
    EXPECT_FALSE(GrantLevelUpRewards().empty());
    EXPECT_TRUE(GrantLevelUpRewards().empty());

    GetProfile().currentFTUEState = FTUEState::FTUE_Complete;
    GetProfile().playerLevel      = 1;
    GetProfile().previousLevel    = -7;
    EXPECT_TRUE(GetManager().SaveUserProfileData());
    Restart();
    LoadScene("Main_Menu");
    EXPECT_TRUE(Play("wait QuickMatch"));
}

TEST_F(Grants, TheDailyRewardThatIsShownIsPaidAlsoAfterMidnight)
{
    constexpr std::int64_t Day = 24 * 3600 * TicksInASecond;
    GetProfile().dailyReward   = { .lastClaimDate = Utility::GetToday() - 1, .claimedDays = 6 };
    LoadScene("Main_Menu");
    RunSeconds(1);
    ResuableUIContainer::Show<DailyReward>();
    RunSeconds(1);
    Clock::Get().SetUtcTicks(Clock::Get().GetUtcTicks() + Day);
    ASSERT_TRUE(Play("wait 1\ntap ClaimDaily\ngone ClaimDaily"));
    EXPECT_EQ(GetProfile().dailyReward.claimedDays, DailyRewards::DaysOfAWeek);
}

TEST(DailyRewards, AMissedDayStartsTheWeekAgain)
{
    const struct
    {
        const char*        when;
        int                claimedDays, daysSinceClaim;
        std::optional<int> due;
    } cases[] = {
        { "the same day", 3, 0, std::nullopt },
        { "the next day", 3, 1, 3 },
        { "a day missed", 3, 2, 0 },
        { "after a full week", 7, 1, 0 },
        { "the clock set back", 3, -1, std::nullopt },
        { "the clock was a year ahead", 3, -365, 0 },
    };
    for (const auto& c : cases)
        EXPECT_EQ(DailyRewards::FindDueDay({ .lastClaimDate = 100, .claimedDays = c.claimedDays }, 100 + c.daysSinceClaim),
                  c.due)
            << c.when;
}
