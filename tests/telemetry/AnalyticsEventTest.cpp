/*
 * Reports events through AnalyticsEvent and reads back what became of them: the lines of the
 * events file, the text built from a list of rewards, or the match context that goes along with
 * later events. Whether anything is noted depends on the consent given to StartSession. The steps
 * of the first online match additionally need BeginOnlineSteps and stop after the End step. The
 * last test calls many reports with nothing but a bare engine, as none of them may throw.
 */
#include "telemetry/AnalyticsEvent.h"
#include "core/defines/TournamentType.h"
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/files/TemporaryFolder.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"

#include <gtest/gtest.h>

// The player's decision also applies to events from before he was asked.
TEST(AnalyticsEvent, IsNotedOnlyIfThePlayerAllowsIt)
{
    for (const bool isAllowed : { true, false })
    {
        SCOPED_TRACE(isAllowed);
        const TemporaryFolder data;
        Engine                engine({ .dataFolder = data.GetPath() });
        AnalyticsEvent&       events = AnalyticsEvent::Instance();
        // Comes before the decision, so it has to be held back until StartSession says whether it
        // may be noted.
        events.OnPrivacyPolicyPopupShow();
        events.StartSession(isAllowed);
        events.OnPrivacyPolicyAction("Agree");

        // The engine is still running here, so the events must have reached the file without
        // waiting for the shutdown. A missing file reads as empty text, which is what a refusal
        // may leave.
        const std::string noted = ReadTextFile(data / "Saved/Analytics/events.jsonl").value_or("");
        EXPECT_EQ(noted.find("privacy_policy_click") != std::string::npos, isAllowed);
        EXPECT_EQ(noted.find(R"("param1":"Agree")") != std::string::npos, isAllowed);
        // The event has a single value, yet its unused second parameter is written as an empty
        // text.
        EXPECT_EQ(noted.find(R"("param2":"")") != std::string::npos, isAllowed);  // the services expect all twenty
    }
}

TEST(AnalyticsEvent, FollowsANewPlayerThroughHisFirstOnlineMatchOnly)
{
    using enum AnalyticsEvent::OnlineStep;
    const TemporaryFolder data;
    Engine                engine({ .dataFolder = data.GetPath() });
    AnalyticsEvent&       events = AnalyticsEvent::Instance();
    events.StartSession(true);
    // Too early: the steps aren't counted before BeginOnlineSteps, so the word "before" must not
    // turn up in the file.
    events.ReportOnlineStep(Openers, "before");
    events.BeginOnlineSteps();
    events.ReportOnlineStep(Result, "win");
    // Result is noted as M_Step_29 and End as M_Step_30. End also closes the sequence, so the
    // TossCall after it is dropped.
    events.ReportOnlineStep(End, "");
    events.ReportOnlineStep(TossCall, "later");

    const std::string noted = ReadTextFile(data / "Saved/Analytics/events.jsonl").value_or("");
    EXPECT_NE(noted.find(R"("param1":"M_Step_29")"), std::string::npos);
    EXPECT_NE(noted.find(R"("param1":"M_Step_30")"), std::string::npos);
    EXPECT_EQ(noted.find("before"), std::string::npos);
    EXPECT_EQ(noted.find("later"), std::string::npos);
}

TEST(AnalyticsEvent, ListsRewardsByTheirKind)
{
    Engine                engine({});
    const AnalyticsEvent& events = AnalyticsEvent::Instance();
    // A kind without rewards still keeps its place with zeros, so the order of the kinds is the
    // same in each text.
    EXPECT_EQ(events.GetFirstRewardsString({}), "t|0|0|e|0|0|p_c|0|0|p_j|0|0");
    // Several rewards of one kind are joined by a double bar: card A once and card B twice give
    // "A|1||B|2". Tickets carry no name, only their amount, 3.
    EXPECT_EQ(events.GetFirstRewardsString({ { .type = ItemType::PlayerCard, .subType = "A", .value = 1 },
                                             { .type = ItemType::PlayerCard, .subType = "B", .value = 2 },
                                             { .type = ItemType::Wallet, .subType = "Tickets", .value = 3 } }),
              "t|3|0|e|0|0|p_c|A|1||B|2|p_j|0|0");
    EXPECT_EQ(events.GetSecondRewardsString({ { .type = ItemType::SinglePlayerBuff, .subType = "Bat_1", .value = 1 },
                                              { .type = ItemType::Wallet, .subType = "Coins", .value = 9 } }),
              "c|0|0|g|0|0|vq_c|0|0|trophy|0|0|spBuff|Bat_1|1|Coins|9|mpBuff|0|tnmt|0|noAds|0|discountToken|0|0|");
    // The comparison is exact, including the blanks around the bars that appear once there are
    // discount tokens.
    EXPECT_EQ(events.GetSecondRewardsString({ { .type = ItemType::Wallet, .subType = "DiscountWheelTokens", .value = 2 } }),
              "c|0|0|g|0|0|vq_c|0|0|trophy|0|0|spBuff|0|mpBuff|0|tnmt|0|noAds|0|discountToken|2 | 0 | ");
}

// The league of the auction has no row in the tournaments' table.
TEST(AnalyticsEvent, NamesEveryTournament)
{
    TestGame        game;
    AnalyticsEvent& events = AnalyticsEvent::Instance();
    // Each type is paired with the start of its context. CUSTOM is the one without a row and still
    // has to get a name and "domestic".
    for (const auto& [type, context] : { std::pair(TournamentType::WORLD_CUP_2011, "WORLD_CUP_2011|international|"),
                                         std::pair(TournamentType::CUSTOM, "CUSTOM|domestic|") })
    {
        // The manager has to know the kind of match first, as a tournament is entered for the
        // match it holds.
        game.GetManager().SetMatchKind({ .gameMode = Defines::GameMode::TOURNAMENT, .tournamentType = type });
        events.TournamentEnter(type, true);
        EXPECT_NE(events.GetMatchContext().find(context), std::string::npos);
        // The true passed to TournamentEnter shows up as the last part of the context.
        EXPECT_TRUE(events.GetMatchContext().ends_with("|continue"));
    }
}

// Screens report before there is a match, a profile or a server.
TEST(AnalyticsEvent, NeverFailsItsCaller)
{
    // Only the engine exists: no TestGame has set up a manager, a match or a profile.
    Engine          engine({});
    AnalyticsEvent& events = AnalyticsEvent::Instance();
    EXPECT_NO_THROW({
        events.DeviceDetails();
        events.UserLogin(true);
        events.TeamSelection(0, 1);
        events.OnSelectionOfBuffQM();
        events.QuickTestMatchTossAnalytics("HEADS", "won", "Bat");
        events.QuickTestBattingOrderAnalytics("", "", std::vector<std::string>(15, "one too many"), "auto");
        events.MatchExit();
        events.PracticeMatchEnter("1");
        events.InterstitialAds("QM_OverEnd", true, "");
        events.SuperDiscountAction("free_shuffle");
        events.MultiplayerMatchStart("0", "", "", {});
        events.MultiplayerReward(MatchResult::Lose, {});
        events.OnSubmitScore("Gully", 1);
        events.EventFailed("500", "away", "https://host/path");
    });
}
