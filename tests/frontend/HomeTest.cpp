/*
 * Checks what the main menu puts before a player and when: mode unlocks, hints, New marks, the
 * daily reward, password masking and the request for a rating. The screen tests set up a TestGame,
 * load Main_Menu and drive it with scripts of taps, keys and waits, while the unlock and rating
 * tests call the rules directly. Time is moved by hand, through the shared Clock or as ticks
 * passed in, so that whole days go by at once.
 */
#include "core/defines/Wallet.h"
#include "core/util/Dates.h"
#include "economy/gifts/DailyReward.h"
#include "engine/app/Engine.h"
#include "engine/files/Preferences.h"
#include "engine/time/Clock.h"
#include "frontend/login/AccountFormView.h"
#include "frontend/menu/MainMenuStateMachine.h"
#include "frontend/menu/RateUsSchedule.h"
#include "frontend/prompts/RateUs.h"
#include "tests/TestGame.h"
#include "ui/framework/ResuableUIContainer.h"
#include "ui/guide/GuidedTour.h"
#include "user/home/ModeGates.h"
#include "user/profile/UserProfile.h"

#include <gtest/gtest.h>

TEST(ModeGates, ModesEarnedAtOnceUnlockOneByOneAndNoneIsLost)
{
    UserProfile profile;
    profile.playerLevel = 2;
    // The result can be dereferenced here because the mode is locked; for an open mode it converts
    // to false, as the last loop expects.
    EXPECT_EQ(FindModeLock("TOURNAMENT", profile)->refusal, "Tournament Unlocks at Level 3");
    EXPECT_EQ(UnlockNextMode(profile), UnlockedMode::None);

    profile.playerLevel = MultiplayerUnlockLevel;
    profile.userWallet.Set(Wallet::VQTCoins, GalleryUnlockVQTCoins);
    using enum UnlockedMode;
    // One level and one sum of coins open four modes together, yet each call hands out a single
    // mode, in this order, and the fifth finds nothing left.
    for (const UnlockedMode mode : { TestMatch, Tournament, Gallery, Multiplayer, None })
        EXPECT_EQ(UnlockNextMode(profile), mode);

    // The gallery stays open when the coins are spent in it.
    profile.userWallet.Set(Wallet::VQTCoins, 0);
    for (const char* card : { "TOURNAMENT", "TESTMATCH", "Multiplayer", "ElvaneCorner" })
        EXPECT_FALSE(FindModeLock(card, profile)) << card;
}

TEST(HomeGuide, WaitsUntilThePlayerHasSaidWhetherHeQuits)
{
    TestGame game;
    game.GetProfile().playerLevel = game.GetProfile().previousLevel = TestMatchUnlockLevel;
    game.LoadScene("Main_Menu");
    // The second after the question gives a hint time to start, so the check below would catch
    // one.
    EXPECT_TRUE(game.Play("tap OK\n key Escape\n wait \"Do you want to quit ?\"\n wait 1"));
    EXPECT_FALSE(GuidedTour::isFTUEPlaying()) << "a hint over the question";
    EXPECT_TRUE(game.Play("tap No\n tap TOURNAMENT"));
}

TEST(ModeCards, AreNewUntilThePlayerHasLookedAtTheMode)
{
    TestGame     game;
    UserProfile& profile = game.GetProfile();
    profile.playerLevel = profile.previousLevel = TournamentUnlockLevel;
    profile.isTournamentUnlocked                = true;
    game.LoadScene("Main_Menu");
    // New is awaited on the menu and again inside the tournament screen; going in and coming back
    // is what clears it from the menu.
    EXPECT_TRUE(game.Play("wait New\n tap TOURNAMENT\n wait 1\n wait New\n key Escape\n wait QuickMatch\n wait 1"));
    EXPECT_FALSE(game.Play("expect New")) << "one of the new cups is locked, and may never be opened";
}

TEST(DailyReward, IsOfferedOnceOnEachDateAlsoWhileTheGameStaysOpen)
{
    constexpr std::int64_t Day = 24 * 3600 * TicksInASecond;
    TestGame               game;
    game.GetProfile().userStatsManager.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
    game.LoadScene("Main_Menu");
    // Waits up to 3 seconds for the reward, then hides it whether or not it came. Hiding a shown
    // reward this way counts as declining it, so a second call on the same date gives false.
    const auto getIsOffered = [&game] {
        const bool isOffered = game.RunUntil([] { return ResuableUIContainer::GetIsShown<DailyReward>(); }, 3);
        ResuableUIContainer::Hide<DailyReward>();
        game.RunSeconds(1);
        return isOffered;
    };
    // Uses up any offer of the starting date, so the result doesn't matter here but the next call
    // must give false.
    getIsOffered();
    EXPECT_FALSE(getIsOffered());
    for (int day = 1; day <= 2; ++day)
    {
        Clock::Get().SetUtcTicks(Clock::Get().GetUtcTicks() + Day);
        EXPECT_TRUE(getIsOffered());
        EXPECT_FALSE(getIsOffered()) << "declined for today";
    }

    Clock::Get().SetUtcTicks(Clock::Get().GetUtcTicks() + Day);
    EXPECT_TRUE(game.RunUntil([] { return ResuableUIContainer::GetIsShown<DailyReward>(); }));
    Orvel::UI::MainMenuStateMachine::Instance()->Open("LevelUpRewardsView");  // as when a friend's link is followed
    // Here the reward goes away with the whole scene and not by a refusal, so the date isn't used
    // up and the reward returns after the step back.
    ResuableUIContainer::HideAllOfScene();
    game.RunSeconds(1);
    Orvel::UI::MainMenuStateMachine::Instance()->OnClickBack();
    EXPECT_TRUE(getIsOffered());
}

TEST(DailyReward, AndAHintNeverCoverEachOther)
{
    for (const bool isTestMatchUnlocked : { true, false })
    {
        TestGame game;
        game.LoadScene("Main_Menu");
        game.RunSeconds(1);
        UserProfile& profile = game.GetProfile();
        profile.userStatsManager.UpdateStats(UserStatType::TotalMatchesPlayed, 1);
        profile.playerLevel = profile.previousLevel = TestMatchUnlockLevel;
        profile.isTestMatchUnlocked                 = isTestMatchUnlocked;
        // Loaded a second time because the profile was changed after the first load.
        game.LoadScene("Main_Menu");
        // With a popup before it, the reward comes first, else the hint.
        EXPECT_TRUE(game.Play(isTestMatchUnlocked ? "tap TOURNAMENT\n wait 1\n key Escape\n tap ClaimDaily"
                                                  : "tap OK\n wait ClaimDaily\n wait 1"));
        EXPECT_FALSE(GuidedTour::isFTUEPlaying());
        // The unlocked case has already claimed its reward in the script above, so the short
        // circuit skips this one for it.
        EXPECT_TRUE(isTestMatchUnlocked || game.Play("tap ClaimDaily\n tap TOURNAMENT"));
    }
}

TEST(AccountForm, ShowsOnlyTheLetterOfAPasswordThatAGamepadTurns)
{
    TestGame game;
    game.LoadScene("Main_Menu");
    AccountFormView::Open({}, {});
    // Moving right masks the first letter, so the field reads •B while the second is being turned.
    // Pad A then leaves both masked.
    EXPECT_TRUE(game.Play("tap PasswordField\n"
                          "pad Up 2\n"
                          "pad Right\n"
                          "pad Up\n"
                          "expect PasswordField •B\n"
                          "pad A\n"
                          "expect PasswordField ••"));
}

TEST(RateUsSchedule, AsksAfterAQuarterOfAnHourOnceARunAndNeverAfterARating)
{
    constexpr std::int64_t Minute = 60 * TicksInASecond, Day = 24 * 60 * Minute;

    Engine       engine({});
    std::int64_t day     = Utility::ConvertTimestampToDateTimeUTC(1'700'000'000);
    // Plays one run on the next date with a fresh schedule. Minute 14 is too early, and the check
    // turned down at minute 15 doesn't spend the question, so the same minute can still ask.
    const auto   playRun = [&day] {
        RateUsSchedule run;
        day += Day;
        EXPECT_FALSE(run.CheckRateUsConditions(day));
        EXPECT_FALSE(run.CheckRateUsConditions(day + 14 * Minute));
        EXPECT_FALSE(run.CheckRateUsConditions(day + 15 * Minute, false)) << "something else is shown";
        const bool isAsked = run.CheckRateUsConditions(day + 15 * Minute);
        EXPECT_FALSE(run.CheckRateUsConditions(day + 30 * Minute));
        return isAsked;
    };
    // The schedule object is new in each run, so what spaces the questions, here two silent runs
    // between them, has to be kept outside it.
    for (const bool isAsked : { true, false, false, true })
        EXPECT_EQ(playRun(), isAsked);

    // From the third time on: after a day with three runs.
    day += Day;
    for (const int minutes : { 0, 30, 60 })
        EXPECT_FALSE(RateUsSchedule().CheckRateUsConditions(day + minutes * Minute));
    day += Day;
    // Yesterday's three runs are enough to ask at the very first check, without the quarter of an
    // hour.
    EXPECT_TRUE(RateUsSchedule().CheckRateUsConditions(day));

    // With the showings back at 0, the rating is what keeps the run silent.
    Preferences::Get().SetInt(RateUs::ShowingsKey, 0);
    Preferences::Get().SetInt(RateUs::IsRatedKey, 1);
    EXPECT_FALSE(playRun());
}
