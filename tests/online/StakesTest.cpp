/*
 * Follows a stake from Pay, which books it under the name of its match, to Settle, which turns an
 * outcome into coins, trophies and experience and returns true only the first time. Restarts in
 * between show that open and settled stakes are both kept in the saved profile. SettleLeftMatches
 * does the same for matches that were left, with verdicts from a local server. The other tests
 * cover the saved session, the fees, the score card, the words for the five over window and the
 * result screen.
 */
#include "online/tours/Stakes.h"
#include "core/events/EventManager.h"
#include "core/events/Toasts.h"
#include "core/settings/ServerAddress.h"
#include "data/ranked/RankedDataUpdater.h"
#include "engine/reflection/Json.h"
#include "engine/scenes/GameObject.h"
#include "engine/time/Clock.h"
#include "engine/ui/Ui.h"
#include "match/gameplay/GamePlayController.h"
#include "match/gameplay/MatchInfo.h"
#include "online/results/MatchConcluder.h"
#include "online/results/MatchVerdict.h"
#include "online/results/MultiplayerStatsData.h"
#include "online/session/MLManager.h"
#include "online/session/MLUserData.h"
#include "online/tours/EntryFees.h"
#include "online/tours/FiveOverWindow.h"
#include "online/tours/ToursData.h"
#include "tests/LocalServer.h"
#include "tests/TestGame.h"
#include "user/manager/GameManager.h"
#include "user/profile/Accounts.h"
#include "user/profile/UserProfile.h"
#include "user/profile/UserWallet.h"
#include "user/remote/RemoteConfigHandler.h"

#include <fmt/format.h>

using Protocol::Verdict;

class StakesTest : public GameTest
{
protected:
    static constexpr int Park = 0;  // 100 coins and 4 trophies; a win brings 200 and 8
};

TEST_F(StakesTest, EveryVerdictPaysOnceAlsoAfterARestart)
{
    struct Case
    {
        const char* what;
        Verdict     verdict;
        int         overs, trophies;                // that the player has
        int         coinsAfter, trophiesAfter, xp;  // of 1000 coins
    };
    // With a stake of 100 coins, a win gives 1000 - 100 + 200 = 1100, a tie returns the stake and
    // a loss leaves 900. Trophies stop at zero: of 3, a loss takes 3 and not 4.
    const Case cases[] = {
        { "a win", Verdict::WonByRuns, 2, 10, 1100, 18, 30 },
        { "a win after five overs, where friends could take turns", Verdict::WonByWickets, 5, 10, 1100, 18, 30 },
        { "the opponent has left", Verdict::OpponentDisconnected, 2, 10, 1100, 18, 30 },
        { "a tie", Verdict::Tie, 2, 10, 1000, 10, 20 },
        { "a loss", Verdict::LostByRuns, 2, 10, 900, 6, 10 },
        { "a loss of trophies that he doesn't have", Verdict::PlayerDisconnected, 2, 3, 900, 0, 10 },
        { "the server was gone, or the devices contradict each other", Verdict::NoResult, 2, 10, 1000, 10, 0 },
        { "the match never began", Verdict::Void, 2, 3, 1000, 3, 0 },
    };
    constexpr auto Buff = MultiplayerBuffItemID::Yorker_Ball;
    RankedDataUpdater::Instance().CreateNewRankedModel({ .name = "Testers" });
    // Unlike the wallet, the experience and the buffs aren't reset between the cases, so their
    // expected values add up over the loop.
    double experience = 0;
    int    buffs      = 0;
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.what);
        GetWallet().Set(Wallet::Coins, 1000);
        GetWallet().Set(Wallet::Trophies, c.trophies);
        GetWallet().Set(Wallet::XP, 0);
        // The description serves as the name of the match too, so each case has a stake of its
        // own.
        Stakes::Pay(c.what, Park, false, c.overs);
        // Two buffs count as used in this match. They are put on the stake by hand and must be
        // saved before the restart, or they would be lost with it.
        GameManager::Instance()->GetUserProfile().onlineStake.buffs = { Buff, Buff };
        GameManager::Instance()->SaveUserProfileData();
        Restart();

        EXPECT_TRUE(Stakes::Settle(c.what, *GetOutcome(c.verdict)));
        Restart();
        // Tries a win, which would show in the balances below if it were paid on top.
        EXPECT_FALSE(Stakes::Settle(c.what, { .result = MatchResult::Won }));
        EXPECT_EQ(GetWallet().Get(Wallet::Coins), c.coinsAfter);
        EXPECT_EQ(GetWallet().Get(Wallet::Trophies), c.trophiesAfter);
        EXPECT_EQ(GetWallet().Get(Wallet::XP), c.xp);
        // The expected sum grows by 2 inside the check, if the outcome is None: the used buffs
        // come back only then. The macro evaluates its arguments once, so the sum is right.
        EXPECT_EQ(GameManager::Instance()->GetUserProfile().GetMultiplayerBuffItemAvailableQuantity(Buff),
                  buffs += GetOutcome(c.verdict)->result == MatchResult::None ? 2 : 0);
        EXPECT_EQ(RankedDataUpdater::Instance().GetModel()->exp, experience += c.xp);
    }
    // Three of the verdicts are wins: by runs, by wickets and by the opponent leaving.
    EXPECT_EQ(ToursData::Instance().GetSaved(Park).MatchesWon, 3);
    EXPECT_FALSE(GetOutcome(Verdict::Pending));
}

TEST_F(StakesTest, AStakeWaitsForItsVerdictWhileOtherMatchesArePlayed)
{
    using enum Defines::MatchType;
    RankedDataUpdater::Instance().CreateNewRankedModel({ .name = "Testers" });
    GetWallet().Set(Wallet::Coins, 1000);
    // The type is set before each Pay because the stake has to remember it. At the time of
    // settling the current type is that of the second match.
    GameManager::Instance()->SetMatchType(MULTIPLAYER | RANKED_ULTIMATE_TEAM);
    Stakes::Pay("first", Park, false, 2);
    GameManager::Instance()->SetMatchType(MULTIPLAYER | RANKED_MULTIPLAYER);
    Stakes::Pay("second", Park, false, 2);
    Restart();
    // Settled in reverse order, so a stake must be found by its name and not by being the latest.
    EXPECT_TRUE(Stakes::Settle("second", { .result = MatchResult::Lose }));
    EXPECT_TRUE(Stakes::Settle("first", { .result = MatchResult::Won }));
    EXPECT_FALSE(Stakes::Settle("first", { .result = MatchResult::Won }));
    // Both stakes cost 100, the lost one brings nothing and the won one 200, which makes 1000
    // again.
    EXPECT_EQ(GetWallet().Get(Wallet::Coins), 1000);
    const auto& experience = RankedDataUpdater::Instance().GetModel()->teamExp;
    // The lost match gives 10 to the first kind of team and the won one 30 to the second, although
    // both are settled under the same current type.
    EXPECT_EQ(experience, (std::array{ 10, 30, 0, 0 })) << "each kind of team climbs by its own matches";
    EXPECT_TRUE(Stakes::ListOpen().empty());
}

TEST(LeftMatch, IsSettledOnlyForTheAccountThatHasPlayedIt)
{
    const LocalServer server([](const std::string& request) -> std::optional<std::string> {
        if (!request.starts_with("POST /matches/verdict"))
            return LocalServer::MakeAnswer("{}", "404 Not Found");
        // The answer depends on who asks. Were the match asked for with the other account's token,
        // Void would return the stake and the coins at the end would differ.
        const Verdict verdict = request.find("Bearer asha") != std::string::npos ? Verdict::LostByRuns : Verdict::Void;
        return LocalServer::MakeAnswer(fmt::format(R"({{"verdict":{}}})", static_cast<int>(verdict)));
    });
    TestGame          game({ .server = server.GetAddress() });
    // The name is also the token, which lets the server recognise the account by its header.
    const auto signIn = [](const char* name) { Accounts::Instance().Update({ .id = name, .login = name, .token = name }); };
    TestGame::GetWallet().Set(Wallet::Coins, 1000);
    signIn("asha");
    Stakes::Pay("match", 0, false, 2);
    const int left = TestGame::GetWallet().Get(Wallet::Coins);
    EXPECT_LT(left, 1000);
    // True if no stake is left open within the given number of tries.
    const auto settle = [&](int tries) {
        SettleLeftMatches();
        return game.WaitFor([] { return Stakes::ListOpen().empty(); }, tries);
    };
    signIn("beno");
    // Nothing is expected to happen here, so a short wait will do; the one that must succeed gets
    // far more tries.
    EXPECT_FALSE(settle(200));
    signIn("asha");
    EXPECT_TRUE(settle(5000));
    // A loss brings nothing back, so the wallet stays as Pay left it.
    EXPECT_EQ(TestGame::GetWallet().Get(Wallet::Coins), left);
}

TEST(LeftMatch, ThatHasEndedWithoutItsPlayerCountsAndWaitsNoLonger)
{
    // The server's handler holds this by reference, so a later assignment changes what it answers.
    Verdict           verdict = Verdict::Pending;
    const LocalServer server([&](const std::string& request) {
        const bool isAsked = request.starts_with("POST /matches/verdict");
        return isAsked ? LocalServer::MakeAnswer(fmt::format(R"({{"verdict":{},"mcRewarded":250}})", static_cast<int>(verdict)))
                       : LocalServer::MakeAnswer("{}", "404 Not Found");
    });
    TestGame          game({ .server = server.GetAddress() });
    Accounts::Instance().Update({ .id = "asha", .login = "asha", .token = "asha" });
    Stakes::Pay("match", 0, false, 2);
    // Saves a session that points to the same match as the stake, as if the game had been closed
    // while playing.
    const auto wait = [] { SaveSession({ .roomID = "room", .createdAt = Clock::Get().GetUtcTicks(), .match = "match" }); };
    wait();
    // What the player had done before he left. These figures have to be saved with the stake,
    // since after the restart nothing else knows them.
    TestGame::GetProfile().onlineStake.figures = {
        .match = Defines::MatchType::MULTIPLAYER | Defines::MatchType::RANKED_MULTIPLAYER, .runs = 31, .fours = 4
    };
    GameManager::Instance()->SaveUserProfileData();
    game.Restart();

    bool       hasEnded = false;
    const auto settle   = [&](int tries) {
        // Cleared for each attempt, so that the end of an earlier one can't be taken for this
        // one's.
        hasEnded = false;
        SettleLeftMatches([&] { hasEnded = true; });
        return game.WaitFor([&] { return hasEnded; }, tries);
    };
    EXPECT_FALSE(settle(200));
    EXPECT_TRUE(LoadSession()) << "the others still play";
    verdict = Verdict::WonByRuns;
    std::string notice;
    // The address of the text serves as the owner of the handler, by which RemoveAll finds it
    // again below.
    Toasts::onRaised.Add(&notice, [&notice](const std::string& text, bool) { notice = text; });
    EXPECT_TRUE(settle(5000));
    Toasts::onRaised.RemoveAll(&notice);
    // The 200 coins are the prize of tour 0, and the 250 MC come from mcRewarded in the server's
    // answer.
    EXPECT_EQ(notice, "YOU WON THE MATCH YOU LEFT: +200 COINS, +250 MC");
    EXPECT_FALSE(LoadSession());
    const StatsData stats = MultiplayerStatsData::GetData();
    // Counted under two overs, because that is what Pay was given.
    EXPECT_EQ(stats.ranked.twoOvers.CountWon(), 1);
    EXPECT_EQ(stats.ranked.twoOvers.runsBattingSecond, 31);
    EXPECT_EQ(stats.totalFours, 4);

    // With the profile of another device, which may have settled the match, or never have heard of it
    wait();
    // The stake has been settled above, so only the session still speaks of the match. It has to
    // stay while the verdict is pending and go once there is one, although there is nothing left
    // to pay.
    verdict = Verdict::Pending;
    EXPECT_FALSE(settle(200));
    EXPECT_TRUE(LoadSession()) << "the others still play";
    verdict = Verdict::WonByRuns;
    EXPECT_TRUE(settle(5000));
    EXPECT_FALSE(LoadSession());
}

TEST_F(StakesTest, OnlyMatchesOfATourCountAsWins)
{
    UserStatsManager& career = GetProfile().userStatsManager;
    // Statistics are booked by the current match type. The first hundred matches are played
    // offline, the second hundred after the switch to multiplayer, and only the latter count for
    // the rate below.
    career.UpdateStats(UserStatType::TotalMatchesPlayed, 100);
    GameManager::Instance()->SetMatchType(Defines::MatchType::MULTIPLAYER);
    career.UpdateStats(UserStatType::TotalMatchesPlayed, 100);
    // With 100 matches played, each one that counts moves the rate by one percent.
    const auto settle = [&career](int tour, bool isFriendly, MatchResult result) {
        Stakes::Pay("match", tour, isFriendly, 2);
        EXPECT_TRUE(Stakes::Settle("match", { .result = result }));
        return career.GetWinRate(false);
    };
    EXPECT_EQ(settle(Park, false, MatchResult::Won), 1);
    // A draw in a tour raises the rate just as a win does.
    EXPECT_EQ(settle(Park, false, MatchResult::Draw), 2);
    EXPECT_EQ(settle(Park, true, MatchResult::Won), 2) << "among friends";
    EXPECT_EQ(settle(-1, false, MatchResult::Won), 2) << "without a tour";
}

// A game that was closed during the match gets the score card from its opponent.
TEST_F(StakesTest, EachBallOfAMatchThatWentOnElsewhereCountsOnceForTheCareer)
{
    UserStatsManager& career = GetProfile().userStatsManager;
    career.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
    GameManager::Instance()->SetMatchType(Defines::MatchType::MULTIPLAYER);
    career.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
    career.UpdateStats(UserStatType::TotalRunsScored, 20);
    // The snapshot holds the 20 runs from before this match. It must be taken ahead of the 4 runs
    // below, which belong to the match and are contained in its score card.
    GetProfile().onlineStake = { .match = "This match", .careerBefore = career.GetMultiPlayerStats() };

    career.UpdateStats(UserStatType::TotalRunsScored, 4);
    MatchInfo match;
    match.userBatsmenStats = { { .runScored = 7, .ballFaced = 5 } };
    match.userBowlerStats  = { { .ballsBowled = 3, .runsGiven = 2, .wicketTaken = 1 } };
    // Counting starts from the snapshot each time: 20 + 7 = 27, also on the second return. Adding
    // to the present total would give 31 and then 38.
    for (int returns = 0; returns < 2; ++returns)
        Stakes::CountScoreCard("This match", match);
    // Without a stake of that name there is no snapshot to count from, so the career stays as it
    // is.
    Stakes::CountScoreCard("One that this profile doesn't know", {});
    EXPECT_EQ(career.GetTotalRunsMade(false), 27);
    EXPECT_EQ(career.GetTotalWicketsTaken(false), 1);
}

TEST_F(StakesTest, OnlyTheOwnEntryOfTheServersVerdictCounts)
{
    const std::string verdict =
        R"({"userStatisticUpdateData":[{"userID":"him","matchResult":2,"mcRewarded":9},{"userID":"me","matchResult":3,"mpRewarded":5}]})";
    // The other player's 9 mc must not slip in. The own entry has no mcRewarded, and the missing
    // field keeps its default.
    EXPECT_EQ(ReadVerdict(verdict, "me"), (OnlineOutcome{ .result = MatchResult::Lose, .mp = 5 }));
    EXPECT_FALSE(ReadVerdict(verdict, "somebody else"));
    EXPECT_FALSE(ReadVerdict(Protocol::Table(), "me"));
}

TEST_F(StakesTest, AMatchWaitsOnlyOnItsOwnServer)
{
    ServerAddress::Remember("http://127.0.0.1:8017");
    SaveSession({ .roomID = "room", .createdAt = Clock::Get().GetUtcTicks() });
    EXPECT_TRUE(LoadSession());
    // The session is only hidden while another server is set, not deleted: it is back as soon as
    // the address is.
    ServerAddress::Remember("off");
    EXPECT_FALSE(LoadSession()) << "nobody could play it on or give it up";
    ServerAddress::Remember("http://127.0.0.1:8017");
    EXPECT_TRUE(LoadSession());
}

TEST_F(StakesTest, AKilledMatchIsOfferedOnlyToItsPlayer)
{
    const auto signIn = [](const char* player) { Accounts::Instance().Update({ .id = player, .token = player }); };
    signIn("asha");
    SaveSession({ .roomID = "room", .createdAt = Clock::Get().GetUtcTicks() });
    // Signing in as somebody else hides the session and must not delete it, since its owner still
    // finds it afterwards.
    signIn("beno");
    EXPECT_FALSE(LoadSession());
    signIn("asha");
    EXPECT_TRUE(LoadSession());
}

TEST_F(StakesTest, OfTwoFriendsOnlyTheHostPays)
{
    RankedDataUpdater& team = RankedDataUpdater::Instance();
    team.CreateNewRankedModel({ .name = "Testers", .mp = 60 });
    GetManager().SetMatchKind({ .gameMode  = Defines::GameMode::QUICK_MATCH,
                                .matchType = Defines::MatchType::MULTIPLAYER | Defines::MatchType::FRIENDLY });
    // The balance isn't reset in between, so the guest has to come first: he keeps 60, and then
    // the host pays 25 and has 35.
    for (const auto& [isHost, mp] : { std::pair(false, 60), std::pair(true, 35) })
    {
        MatchCharger::Instance().opensRoom = isHost;
        EventManager::TriggerEvent(GameEvents::CHARGE_FOR_MATCH);
        EXPECT_EQ(team.GetModel()->mp, mp);
    }
}

TEST_F(StakesTest, ARoomsFeeIsOnlyLostToAWinner)
{
    // A win ends at 5000 - 1000 + 1500 = 5500 and a loss at 4000, while a tie or no result returns
    // the fee and ends at 5000.
    constexpr int Before = 5000, Fee = 1000, Prize = 1500;

    RankedDataUpdater& team = RankedDataUpdater::Instance();
    team.CreateNewRankedModel({ .name = "Testers" });
    GetManager().SetMatchKind({ .gameMode  = Defines::GameMode::QUICK_MATCH,
                                .matchType = Defines::MatchType::MULTIPLAYER | Defines::MatchType::_2PVS2P });
    // The kind of room decides the fee, which is 1000 here.
    MatchCharger::Instance().roomType = UserRoomType2Pvs2P::RoomKessel;
    for (const auto& [verdict, prize, after] :
         { std::tuple(Verdict::WonByRuns, Prize, Before - Fee + Prize), std::tuple(Verdict::LostByRuns, 0, Before - Fee),
           std::tuple(Verdict::Tie, 0, Before), std::tuple(Verdict::NoResult, 0, Before) })
    {
        const std::string match = std::to_string(static_cast<int>(verdict));
        team.Change([](RankedUserModel& model) { model.mc = Before; });
        // Opens the stake before the fee is charged, without a tour, so only mc are at play.
        Stakes::Pay(match, -1, false, 5);
        EventManager::TriggerEvent(GameEvents::CHARGE_FOR_MATCH);
        EXPECT_EQ(team.GetModel()->mc, Before - Fee);
        EXPECT_TRUE(Stakes::Settle(match, *GetOutcome(verdict, 0, prize)));
        EXPECT_EQ(team.GetModel()->mc, after) << "after verdict " << match;
    }
}

// A daily window goes by the time of day, while one that opens once is compared with the full
// time.
TEST(FiveOvers, TheWindowOpensEveryDayOrOnce)
{
    constexpr std::int64_t Hour = 3600, Day = 24 * Hour, Start = 18 * Hour, End = 20 * Hour;
    struct Case
    {
        bool         isDaily;
        std::int64_t now;
        const char*  words;
    };
    // In the third case the window has closed at 20 and opens again at 18 the next day: from 21
    // that is 3 + 18 = 21 hours. A single window that is over has no words.
    const Case cases[] = {
        { true, 5 * Day + 17 * Hour, "STARTS IN 01:00:00" },
        { true, 5 * Day + End - 5, "ENDS IN 00:00:05" },
        { true, 5 * Day + 21 * Hour, "STARTS IN 21:00:00" },
        { false, 17 * Hour, "STARTS IN 01:00:00" },
        { false, 19 * Hour, "ENDS IN 01:00:00" },
        { false, 5 * Day, "" },
    };
    for (const Case& c : cases)
        EXPECT_EQ(GetWindow({ c.isDaily, Start, End }, c.now).GetWords(), c.words) << c.now;
    EXPECT_EQ(GetWindow({ true, 0, Day - 1 }, 5 * Day).GetWords(), "") << "open at all times";
    // The window runs from 22 to 2, so its end is smaller than its start. At 23 there are 1 + 2 =
    // 3 hours left, at 1 there is one, and at 3 it is 19 hours until it opens.
    for (const auto& [hour, words] : { std::pair(21, "STARTS IN 01:00:00"), std::pair(23, "ENDS IN 03:00:00"),
                                       std::pair(1, "ENDS IN 01:00:00"), std::pair(3, "STARTS IN 19:00:00") })
        EXPECT_EQ(GetWindow({ true, 22 * Hour, 2 * Hour }, 5 * Day + hour * Hour).GetWords(), words)
            << "past midnight, " << hour;
}

// Then play still keeps them for the first ball.
TEST_F(StakesTest, KeysLeaveTheResultOfAMatchThatEndsBeforeItsFirstBall)
{
    GamePlayController& play = GameObject::Create("GamePlayController").Add<GamePlayController>();
    GameObject::Create("MatchConcluder").Add<MatchConcluder>().Join(play);
    // Takes the keys away from the buttons, as play does. The result has to claim them back, or
    // Enter wouldn't reach its button.
    Ui::Get().focus.SetTakesKeys(false);
    // The verdict arrives the way the server sends it, as an event from sender 0 with JSON inside.
    // Void stands for a match that never began.
    const UpdateStatisticsResponseData verdict{ { { .matchResult = static_cast<int>(Verdict::Void) } } };
    MLManager::Instance().GetEvents().onEvent.Call(
        { .code = MLEventCodes::kUpdatedMLDataRecieved, .sender = 0, .payload = WriteJson(verdict) });
    EventManager::TriggerEvent(GameEvents::SHOW_MULTIPLAYER_GRATIFICATION);
    // Waits for the button, presses Enter and expects the button to be gone, which it is only if
    // the key was taken.
    EXPECT_TRUE(Play("wait NextButton 20\n wait 1\n key Enter\n gone NextButton"));
}
