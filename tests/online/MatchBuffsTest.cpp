/*
 * Drives a running TestGame to check when the balls a player has bought are taken from his
 * inventory, when an equipped one counts as used up, and who may buy which. The first test calls
 * the profile, the session and MatchBuffs directly. The other two tap labels on the screen and
 * read the result from the bowler's marker, the saved session or the inventory. State lives in
 * singletons, so a TestGame is built before any of them is touched.
 */
#include "online/buffs/MatchBuffs.h"
#include "core/defines/GameEntryPrefs.h"
#include "core/defines/SceneDefines.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/time/Clock.h"
#include "match/bowling/BowlerController.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchFlow.h"
#include "online/buffs/UIMultiplayerIngameBuffPanel.h"
#include "online/ranked/RankedEleven.h"
#include "online/session/MLUserData.h"
#include "online/tours/MultiplayerToursMenu.h"
#include "tests/TestGame.h"
#include "ui/framework/ResuableUIContainer.h"
#include "user/manager/GameManager.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"

using Defines::MatchType;
using enum MultiplayerBuffItemID;

// Of three balls in stock two are equipped, so a match of a tour leaves 3 - 2 = 1. After the
// restart the count must still be 1: paying again for the ball that is left would bring it to 0.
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
        // The start of a match, run before and after the restart. The kind is set first, because
        // it decides whether anything is consumed.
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
        // Nothing was taken for a friendly match, so there is no rest that a restart could bring
        // back.
        if (!c.isOnTour)
            continue;
        // One of the two balls is left. The second begin has to return this list and not the two
        // that were equipped at first.
        MatchBuffs::Instance().SaveLeft({ Yorker_Ball });
        game.Restart();
        EXPECT_EQ(begin(), MatchBuffs::List{ Yorker_Ball });
        EXPECT_EQ(count(), 1);
    }
}

// A player who restarts his game may bring that about.
TEST(MatchBuffs, OneOfABallThatIsBowledAgainIsNotUsedUp)
{
    TestGame    game;
    // The two limits lie apart, so a marker between 5 and 8 passes for neither ball.
    const float usual = 5, yorker = 8;  // metres along the pitch

    TestGame::GetManager().SetMatchKind({ .gameMode = Defines::GameMode::QUICK_MATCH });
    // The user must be the one who bowls, since the test reads the marker of his bowler.
    ASSERT_TRUE(TestGame::GetManager().BeginMatch({ .userTeam          = 2,
                                                    .opponentTeam      = 0,
                                                    .matchSettings     = MatchSettings{ .overs = 2, .difficulty = "MEDIUM" },
                                                    .tossResult        = Defines::TossResult::kUserWonTheTossAndDecidedToBowl,
                                                    .isTossScreenShown = true }));
    SaveSession({ .roomID = "room", .createdAt = Clock::Get().GetUtcTicks(), .buffs = { Yorker_Ball } });
    MatchBuffs::Instance().SetEquipped({ Yorker_Ball });
    TestGame::GetManager().LoadLevelAsync(Defines::SceneID::GAMEPLAY);
    ASSERT_TRUE(game.Play("until \"GOOD LENGTH\" \"Next, OK, P1, P2\" 90"));
    ResuableUIContainer::Show<UIMultiplayerIngameBuffPanel>();
    GamePlayController& play      = *GamePlayController::Instance();
    const auto          getLength = [&play] { return play.GetBowlerController()->GetInput().GetMarker().GetPlace().y; };
    // Loads the session anew at each call, so it sees what a restarted game would find.
    const auto          getLeft   = [] { return LoadSession()->buffs.size(); };

    ASSERT_TRUE(game.Play("tap YORKER"));
    EXPECT_GT(getLength(), yorker);
    // The ball doesn't count. The choice is undone, with the marker back at its usual length, but
    // YORKER has to be on offer again although just one was equipped.
    play.GetFlow().DeclareDeadBall();
    ASSERT_TRUE(game.Play("gone YORKER\n wait YORKER 20"));
    EXPECT_LT(getLength(), usual);

    ASSERT_TRUE(game.Play("tap YORKER"));
    EXPECT_GT(getLength(), yorker);
    EXPECT_EQ(getLeft(), 1) << "for a game that is closed before the ball is bowled";
    ASSERT_TRUE(game.Play("key Enter\n wait STRAIGHT\n key Enter\n wait 1\n key Enter\n wait 1\n key Enter"));
    // The session gives the ball up at some moment of the delivery, so the test waits for that
    // instead of looking at once.
    ASSERT_TRUE(game.RunUntil([&] { return getLeft() == 0; }));
}

// The wallet holds 1000 coins and the three purchases cost at most 90 + 60 + 90 = 240, so a
// bouncer that is missing can't be due to the price.
TEST(MatchBuffs, ABouncerIsSoldOnlyToATeamWithAFastBowler)
{
    TestGame           game;
    RankedDataUpdater& team = RankedDataUpdater::Instance();
    team.CreateNewRankedModel({ .name = "Testers", .un_lvl = { 0 } });
    // Fills the squad with spinners who can bowl. With hasFastBowler the first card that can bowl
    // is taken whatever his kind, while the eleven is still empty, so the list has to begin with a
    // fast bowler among those who can.
    const auto choose = [&team](bool hasFastBowler) {
        RankedCards eleven;
        for (const RankedPlayerDatum& card : team.GetPlayerList())
            if (eleven.size() < PlayersInTeam && card.GetCanBowl() &&
                (card.GetIsSpinner() || (hasFastBowler && eleven.empty())))
                eleven.push_back(&card);
        team.AddPlayers(eleven);
        SaveSelectedSquad(RankedTeamType::RankedDefaultTeam, eleven);
    };
    // The price is the label that gets tapped, so it also picks the item: 90 is the bouncer and 60
    // the yorker.
    const auto buyFor = [&game](const char* price) {
        EXPECT_TRUE(game.Play(std::string("tap FirstBuff\n tap ") + price + "\n wait 0.5\n tap Close"));
    };
    const auto count = [](MultiplayerBuffItemID buff) {
        return TestGame::GetProfile().GetMultiplayerBuffItemAvailableQuantity(buff);
    };
    TestGame::GetWallet().Set(Wallet::Coins, 1000);
    choose(false);
    game.LoadScene("UI_Multiplayer_Home");
    ResuableUIContainer::GetStateMachine()->SwitchState<MultiplayerToursMenu>();
    ASSERT_TRUE(game.Play("wait FirstBuff"));
    buyFor("90");
    EXPECT_EQ(count(Bouncer_Ball), 0);
    // The same team does get a yorker, which shows that the shop works and that the refusal
    // concerned the bouncer.
    buyFor("60");
    EXPECT_EQ(count(Yorker_Ball), 1);
    // The menu stays open while the squad changes, so the next purchase has to go by the new
    // squad.
    choose(true);
    buyFor("90");
    EXPECT_EQ(count(Bouncer_Ball), 1);
}
