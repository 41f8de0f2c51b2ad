/*
 * Plays through the match set-up by script and checks what the player pays, what the match entry
 * holds and what comes back from a save. SetUpScene builds the starting state with a known wallet
 * and a uniform entry fee; a test then alters the data it needs, runs scripts with Play, and reads
 * the wallet, the entry or the draft. Steps that change the player's state, such as taking coins
 * away or charging rent, have to come after SetUpScene is built, because its constructor loads the
 * scene and sets the wallet and the fees.
 */
#include "core/defines/GameEntryPrefs.h"
#include "core/defines/ItemAttributes.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/MatchSettings.h"
#include "core/defines/Wallet.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlaceTables.h"
#include "data/tables/PlayerDetails.h"
#include "data/tables/RewardTables.h"
#include "economy/store/StoreTransactionHandler.h"
#include "engine/files/Files.h"
#include "engine/scenes/GameObject.h"
#include "engine/ui/Text.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "match/gameplay/MatchInfo.h"
#include "setup/kitbag/KitBagPanelView.h"
#include "setup/teams/MenuController.h"
#include "setup/teams/TeamPicker.h"
#include "telemetry/AnalyticsEvent.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/FTUEState.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

#include <gtest/gtest.h>
#include <sstream>

namespace
{
// The amounts differ, so that a fee and a rent can't be mixed up in the checks.
constexpr int EntryCoins = 40, RentGems = 10;

// The set-up scene on its first screen, for a player who has seen the kit bag's tutorial. Every match of five overs or more
// costs EntryCoins.
class SetUpScene : public TestGame
{
public:
    SetUpScene(int coins, int gems)
        : TestGame({ .frameSeconds = 0.05 })
    {
        LoadScene("UI_MenuScreens");
        GetProfile().singleplayerBuffFTUEState = FTUEState::Ingamebuff_FTUEComplete;
        GetWallet().Set(Wallet::Coins, coins);
        GetWallet().Set(Wallet::Gems, gems);

        auto& fees = GameDataReader::Instance().mSingleMatchRewardData->gameEntryConditionData;
        // The game's own fees are dropped and replaced by twelve entries, four lengths for three
        // difficulties, so the expected price doesn't depend on what a script selects among them.
        fees.clear();
        for (const int overs : { 5, 10, 20, 50 })
            for (const GameDifficulty difficulty : { GameDifficulty::EASY, GameDifficulty::MEDIUM, GameDifficulty::HARD })
                fees.push_back({ difficulty, overs, { .type = ItemType::Wallet, .subType = "Coins", .value = EntryCoins } });
    }
};

void ChargeRentForEveryGround()
{
    // The rent becomes the sole condition of each ground, whatever it asked before, so a script
    // may take the ground that happens to be shown.
    for (StadiumData& ground : GameDataReader::Instance().stadiumDatas)
        ground.unlockCondition = { { .type = ItemType::Wallet, .subType = "Gems", .subType_1 = "rent", .value = RentGems } };
    SetUpScene::GetProfile().stadiumUnlockedInfoData.clear();  // grounds that were free stay so
}
}

TEST(MatchSetUp, ThePlayerPaysExactlyWhenAMatchStarts)
{
    struct Case
    {
        const char* ending;
        int         coins;
        bool        isRented;
        // A plain function pointer, so the lambdas below can't capture anything; they reach the
        // game through static functions and constants.
        void (*interfere)();  // on the ground page
        const char* script;
        bool        starts;
    };
    const auto nothing       = [] {};
    // One coin short, 39 of 40, to test the very edge of the check.
    const auto spendCoins    = [] { SetUpScene::GetWallet().Set(Wallet::Coins, EntryCoins - 1); };
    // Takes the skill from the opponent's whole squad, spare players included, so the opponent's
    // eleven has nobody who can keep.
    const auto dropTheKeeper = [] {
        for (PlayerDetails& player : MenuController::Instance()->GetDraft().opponent.squad)
            player.KeepingSkill = 0;
    };
    const Case cases[] = {
        { "play pressed twice", 100, false, nothing, "pad A\npad A", true },
        { "a rented ground", 100, true, nothing, "tap RentButton\ntap RENT", true },
        { "the rent declined", 100, true, nothing, "tap RentButton\nwait CANCEL\ntap CANCEL", false },
        { "the coins are gone", 100, false, spendCoins, "tap PlayNow\nwait \"INSUFFICIENT COINS\"", false },
        { "the rent without the entry", 100, true, spendCoins, "tap RentButton\nwait \"INSUFFICIENT COINS\"", false },
        { "a broken eleven", 100, false, dropTheKeeper, "tap PlayNow\nwait \"SELECT AT LEAST ONE WICKET-KEEPER\"", false },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.ending);
        // The wallet has gems for exactly one rent. A second charge couldn't be hidden, nor could
        // one for a match that didn't start.
        SetUpScene scene(c.coins, RentGems);
        if (c.isRented)
            ChargeRentForEveryGround();
        ASSERT_TRUE(scene.Play("tap Next\ntap NotNow\ntap Overs5\ntap GenericNextBtn\nwait \"Pitch report\""));
        c.interfere();

        const UserWallet& wallet = SetUpScene::GetWallet();
        // Read after the interference, so coins that it took aren't counted as paid. In "the coins
        // are gone" both readings are 39 and the difference is 0.
        const int         before = wallet.Get(Wallet::Coins);
        ASSERT_TRUE(scene.Play(c.script));
        EXPECT_EQ(SetUpScene::GetManager().GetMatchEntry().isMatchActive, c.starts);
        // Pressing play twice must still cost 40 and not 80. If the match doesn't start, neither
        // coins nor gems may be missing.
        EXPECT_EQ(before - wallet.Get(Wallet::Coins), c.starts ? EntryCoins : 0);
        EXPECT_EQ(wallet.Get(Wallet::Gems), c.starts && c.isRented ? 0 : RentGems);
    }
}

TEST(MatchSetUp, AGameThatIsKilledBeforeTheTossKeepsThePaidMatchItsGroundAndItsGear)
{
    SetUpScene scene(100, RentGems);
    ChargeRentForEveryGround();
    // Gives the player something to put on; the script equips it from the bat's slot.
    SetUpScene::GetProfile().CheckAndAddFreeIngameBuff();
    ASSERT_TRUE(scene.Play("tap Next\ntap NotNow\ntap Overs5\ntap BatSlot\ntap Equip\ntap GenericNextBtn\ntap Night\n"
                           "tap RentButton\ntap RENT"));
    // Ground and bat are copied before the restart, to be compared with what is loaded from the
    // save.
    const int         ground = SetUpScene::GetManager().GetMatchEntry().matchSettings->stadium;
    const KitBagItems bat    = SetUpScene::GetManager().GetMatchEntry().matchSettings->SelectedBat;
    // Without a bat the last comparison could hold with None on both sides and prove nothing.
    ASSERT_NE(bat, KitBagItems::None);

    scene.Restart();
    scene.LoadScene("Main_Menu");
    ASSERT_TRUE(scene.Play("tap QuickMatch\ntap RESUME\nwait Heads 60"));
    // 60 coins are left, the same as after one payment: resuming neither charges a second time nor
    // gives the fee back.
    EXPECT_EQ(SetUpScene::GetWallet().Get(Wallet::Coins), 100 - EntryCoins);
    EXPECT_EQ(SetUpScene::GetWallet().Get(Wallet::Gems), 0);
    const MatchSettings& match = SetUpScene::GetManager().GetMatchEntry().matchSettings.value();
    EXPECT_EQ(match.overs, 5);
    EXPECT_EQ(match.stadium, ground);
    EXPECT_EQ(match.SelectedBat, bat);
}

TEST(MatchSetUp, AKitBoughtOnTheWayIsWornUntilItsPiecesAreTakenOut)
{
    SetUpScene        scene(100, 100);
    MatchSettings     match;
    const std::string toSettings = "tap Next\ntap NotNow\n";
    // Asks the panel to write its gear into match, as a starting match would. The same match is
    // used for all the calls, so a piece that was taken out has to be reset to None and not just
    // left alone.
    const auto        getGear    = [&match] {
        GameObject::FindAll<KitBagPanelView>(true).front()->ConsumeEquippedBuff(match, SetUpScene::GetProfile());
        return std::pair(match.SelectedBat, match.SelectedBall);
    };
    ASSERT_TRUE(scene.Play(toSettings + "tap Store\nwait 1"));
    // Bought while the store is open on top of the set-up. On the way back the bat and the ball of
    // this product are expected to be on already.
    StoreTransactionHandler::Instance().BuyProduct(StoreTransactionHandler::ProductID{ 203 });
    ASSERT_TRUE(scene.Play("key Escape\nwait BatSlot\nwait 1"));
    EXPECT_EQ(getGear(), std::pair(KitBagItems::Bat_2, KitBagItems::Ball_3));

    ASSERT_TRUE(scene.Play("tap BatSlot\ntap Remove"));
    EXPECT_EQ(getGear(), std::pair(KitBagItems::None, KitBagItems::Ball_3));
    // Loading the scene anew shows that the empty bat slot was remembered, and that the bought bat
    // isn't put on again.
    scene.LoadScene("UI_MenuScreens");
    ASSERT_TRUE(scene.Play(toSettings + "wait BatSlot"));
    EXPECT_EQ(getGear(), std::pair(KitBagItems::None, KitBagItems::Ball_3));

    // match still holds Ball_3 from the call before, so the expected pair of None also shows that
    // the ball is cleared.
    SetUpScene::GetManager().SetMatchType(Defines::MatchType::TEST_MATCH);
    scene.LoadScene("UI_MenuScreens");
    ASSERT_TRUE(scene.Play("tap Next\nwait GenericNextBtn"));
    EXPECT_EQ(getGear(), std::pair(KitBagItems::None, KitBagItems::None)) << "there are no slots for a Test match";
}

TEST(MatchSetUp, AMatchThatWaitsInItsSuperOverSaysSo)
{
    SetUpScene scene(100, 0);
    ASSERT_TRUE(scene.Play("tap Next\ntap NotNow\ntap Overs5\ntap GenericNextBtn\ntap PlayNow\n"
                           "until PauseButton \"Next, ButtonNext, OK, Heads, ChooseBat, P1, P2\" 60"));
    // The flag is set by hand, which saves playing a match to a tie, and is saved at once so that
    // the menu finds it.
    GamePlayController::Instance()->GetMatchInfo()->isSuperOverInProgress = true;
    GamePlayController::Instance()->GetFlow().Save();

    scene.LoadScene("Main_Menu");
    // Searches the texts on the scene at the time of the call, so it serves for the card and,
    // after the tap, for the question.
    const auto isShown = [] {
        return std::ranges::any_of(GameObject::FindAll<Text>(),
                                   [](const Text* text) { return text->GetText().find("SUPER OVER ") != std::string::npos; });
    };
    EXPECT_TRUE(isShown()) << "on its card";
    ASSERT_TRUE(scene.Play("tap QuickMatch\nwait RESUME"));
    EXPECT_TRUE(isShown()) << "in the question";
}

TEST(MatchSetUp, ThePlayerMayGoBackFromANewMatchToTheSavedOne)
{
    SetUpScene scene(100, 0);
    // Pakistan is chosen on purpose: the next script waits for "IND v PAK" and thereby knows the
    // saved match by its card.
    ASSERT_TRUE(scene.Play("tap TeamPAK\ntap Next\ntap NotNow\ntap Overs5\ntap GenericNextBtn\ntap PlayNow\nwait Heads 60"));
    scene.LoadScene("Main_Menu");
    // Pressing NEW must not drop the saved match. After two steps back its card is there again,
    // and RESUME leads to its toss.
    EXPECT_TRUE(scene.Play("tap QuickMatch\ntap NEW\ntap Next\ntap NotNow\ntap BackBtn\ntap BackBtn\nwait \"IND v PAK\" 20\n"
                           "tap QuickMatch\ntap RESUME\nwait Heads 60"));
}

TEST(MatchSetUp, TheMatchGetsWhatTheScreenShowedAndAShortOneStaysDry)
{
    for (const bool isShortened : { false, true })
    {
        SCOPED_TRACE(isShortened ? "shortened to five overs" : "twenty overs");
        SetUpScene scene(100, 0);
        ASSERT_TRUE(scene.Play("tap Next\ntap NotNow\ntap Overs20\ntap Hard\ntap GenericNextBtn\ntap Night\ntap Rain75"));
        // Goes back after rain and night were chosen for twenty overs. Night must last, but the
        // rain must go with the shorter match.
        if (isShortened)
            ASSERT_TRUE(scene.Play("key Escape\ntap Overs5\ntap GenericNextBtn"));
        ASSERT_TRUE(scene.Play("tap PlayNow"));

        GameManager& game = SetUpScene::GetManager();
        game.Initialize(false, {}, false);  // as it was saved
        ASSERT_TRUE(game.GetMatchEntry().matchSettings);
        EXPECT_EQ(game.GetMatchEntry().matchSettings->overs, isShortened ? 5 : 20);
        // A bowler gets a fifth of the overs: 4 of 20, or 1 of 5.
        EXPECT_EQ(game.GetMatchEntry().matchSettings->maxOversPerBowler, isShortened ? 1 : 4);
        // Rain75 is stored as 3, and a match cut to five overs has 0.
        EXPECT_EQ(game.GetMatchEntry().matchSettings->weatherCondition, isShortened ? 0 : 3);
        EXPECT_EQ(game.GetMatchEntry().matchSettings->difficulty_bowling, "HARD");
        EXPECT_EQ(game.GetMatchEntry().matchSettings->stadiumMode, static_cast<int>(StadiumMode::Night));
        EXPECT_NE(game.GetMatchEntry().userTeam, game.GetMatchEntry().opponentTeam);
    }
}

TEST(MatchSetUp, ACustomDifficultyHoldsOnlyIfConfirmedAndUneven)
{
    const struct
    {
        const char* script;
        // With uneven choices the easier one decides what is paid and earned, on whichever side it
        // is: easy batting with hard bowling gives EASY, and so does hard batting with easy
        // bowling.
        const char* expected;  // what is paid and earned, batting, bowling
    } cases[] = {
        { "tap BattingEasy\ntap BowlingHard\ntap CustomNext", "EASY EASY HARD" },
        { "tap BattingHard\ntap BowlingHard\ntap CustomNext", "HARD HARD HARD" },
        { "tap BattingHard\ntap CustomNext\ntap Custom\ntap BowlingEasy\ntap CustomNext", "EASY HARD EASY" },
        { "tap BattingEasy\nkey Escape", "MEDIUM MEDIUM MEDIUM" },
    };
    for (const auto& c : cases)
    {
        SCOPED_TRACE(c.script);
        SetUpScene scene(100, 0);
        // Medium is chosen first, so a custom choice that is left with Escape must fall back to
        // it. In the third case the batting stays hard when the custom page is opened again.
        ASSERT_TRUE(scene.Play(std::string("tap Next\ntap NotNow\ntap Overs5\ntap Medium\ntap Custom\n") + c.script +
                               "\ntap GenericNextBtn\ntap PlayNow"));
        const MatchSettings& match = SetUpScene::GetManager().GetMatchEntry().matchSettings.value();
        EXPECT_EQ(match.difficulty + ' ' + match.difficulty_batting + ' ' + match.difficulty_bowling, c.expected);
    }
}

// The arguments are the list, the current index, the step and the other wheel's team; the result
// is an index. From 0 one step on is 11, which is taken, so 2. From 3 it wraps to 10, also taken,
// so 1. Backwards from 0 comes 13, taken, so 2. Team 99 isn't in the list, so nothing is skipped
// and the answer is 3.
TEST(MatchSetUp, TheWheelsNeverShowTheSameTeam)
{
    const std::vector teams{ 10, 11, 12, 13 };
    EXPECT_EQ(FindNextTeam(teams, 0, 1, 11), 2);
    EXPECT_EQ(FindNextTeam(teams, 3, 1, 10), 1);
    EXPECT_EQ(FindNextTeam(teams, 0, -1, 13), 2);
    EXPECT_EQ(FindNextTeam(teams, 0, -1, 99), 3);
}

TEST(MatchSetUp, TheGuestStarStaysWhenThePlayerGoesBackAndChangesTheTeams)
{
    SetUpScene scene(100, RentGems);
    // The star is earned with a video, and then the player goes back and changes a team, after
    // which the lineups are shown anew.
    ASSERT_TRUE(scene.Play("tap Next\ntap WatchForElvane\nwait \"Reward earned\" 20\ntap Close\n"
                           "tap BackBtn\ntap TeamPAK\ntap Next\nwait GenericNextBtn"));
    const Lineup& user = MenuController::Instance()->GetDraft().user;
    EXPECT_TRUE(user.hasGuestStar);
    // The flag alone isn't enough: he must also be the first in the eleven, whose entries are
    // places that GetPlayer looks up.
    EXPECT_EQ(user.GetPlayer(user.eleven.front()).Name, "Elvane Vorrel");
}

TEST(MatchSetUp, AVideoForGearIsReportedOnceAndWithTheGear)
{
    SetUpScene scene(100, 0);
    // Started before the script, so that the events of the video fall into a session.
    AnalyticsEvent::Instance().StartSession(true);
    ASSERT_TRUE(
        scene.Play("tap Next\ntap NotNow\ntap Overs5\ntap BatSlot\ntap Free\nwait Collect 20\ntap Collect\nwait Equip"));

    // A missing file counts as an empty one, so the test fails at the final count rather than
    // here.
    std::istringstream events(ReadTextFile(scene.GetDataFolder() / "Saved/Analytics/events.jsonl").value_or(""));
    int                watched = 0;
    for (std::string line; std::getline(events, line);)
        if (line.find("\"rv_watched\"") != std::string::npos && line.find("\"cloud\"") != std::string::npos)
        {
            ++watched;
            // Any bat will do, as the check is about the gear being named in the event, not about
            // which one was given.
            EXPECT_NE(line.find("spBuff|Bat_"), std::string::npos);
        }
    EXPECT_EQ(watched, 1);
}
