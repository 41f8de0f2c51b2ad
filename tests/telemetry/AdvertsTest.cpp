/*
 * Plays adverts from the request to the closing and counts what the caller hears: whether one was
 * shown, whether a reward is due and that it ended. The requests go through VYIronSourceManager,
 * and OfflineAds is the view that the tests then close, leave by key or fill directly. Simulated
 * seconds take the place of watching. The later tests supply their own list of adverts, to have
 * none at all or a damaged one.
 */
#include "engine/app/Engine.h"
#include "engine/files/Files.h"
#include "engine/net/Network.h"
#include "engine/scenes/Scenes.h"
#include "engine/time/Clock.h"
#include "telemetry/ads/OfflineAds.h"
#include "telemetry/ads/VYIronSourceManager.h"
#include "tests/BakedResources.h"
#include "tests/ExpectedError.h"
#include "tests/TestGame.h"
#include "tests/engine/time/Frames.h"
#include "ui/framework/ResuableUIContainer.h"

#include <gtest/gtest.h>

// Callers wait for the end of an advert, so it must be reported, exactly once.
TEST(Adverts, RewardWhoeverStaysToTheEnd)
{
    enum class End { Leaves, Quits };
    // The first three fields after the name are what happens to the advert, the last two what the
    // caller must have heard by then.
    struct Case
    {
        const char*  name;
        Reachability reachability;
        float        watchedSeconds;
        bool         changesScene;
        End          end;
        bool         isShown;
        bool         isRewarded;
    };
    const Case cases[] = {
        { "left early", Reachability::Local, 3, false, End::Leaves, true, false },
        { "watched", Reachability::Local, 20, false, End::Leaves, true, true },
        { "watched while the scene changes", Reachability::Local, 20, true, End::Leaves, true, true },
        { "watched, then the game is closed", Reachability::Local, 20, false, End::Quits, true, true },
        { "without a connection", Reachability::None, 20, false, End::Leaves, true, true },
    };
    for (const Case& c : cases)
    {
        SCOPED_TRACE(c.name);
        // The counters stand outside the engine's block, because the callbacks still write to them
        // while the engine is being destroyed.
        int  rewards = 0;
        int  ends    = 0;
        bool isShown = false;
        {
            Engine engine({ .resourceFolders = { GetBakedResources() } });
            Network::Get().Pretend(c.reachability);
            VYIronSourceManager::Instance().ShowRewardedVideo(
                "Store_FreePrize", [&](const RewardedVideoPlacement&) { ++rewards; },
                [&](bool isAvailable, const std::string&) { isShown = isAvailable; },
                [&](const RewardedVideoPlacement&) { ++ends; });
            // The time is halved so that a change of scene falls into the middle: 20 seconds
            // become 10 before it and 10 after.
            RunSeconds(engine, c.watchedSeconds / 2);
            if (c.changesScene)
                Scenes::Get().Load("ControlsPage");
            RunSeconds(engine, c.watchedSeconds / 2);
            // Even a fully watched advert hasn't ended until it is closed.
            EXPECT_EQ(ends, 0);
            if (c.end == End::Leaves)
            {
                // Hiding the view counts as leaving, and the next second gives the end time to be
                // reported.
                ResuableUIContainer::Hide<OfflineAds>();
                RunSeconds(engine, 1);
                EXPECT_EQ(ends, c.isShown ? 1 : 0);
            }
        }
        // Checked after the engine is gone. For the case that quits, its destruction is what
        // reports the end, and for the others a second report here would make the count 2.
        EXPECT_EQ(isShown, c.isShown);
        EXPECT_EQ(ends, c.isShown ? 1 : 0);
        EXPECT_EQ(rewards, c.isRewarded ? 1 : 0);
    }
}

TEST(Adverts, AreOnlyLeftByAKeyOfWhoeverGoesToTheButton)
{
    TestGame game;
    VYIronSourceManager::Instance().ShowRewardedVideo("Store_FreePrize", {}, {});
    // The first press of A must do nothing, as the button isn't selected yet. Down selects it, and
    // the second press closes the advert.
    EXPECT_TRUE(game.Play("wait \"Leave without it\"\n"
                          "pad A\n"
                          "wait 0.5\n"
                          "expect \"Leave without it\"\n"
                          "pad Down\n"
                          "wait 1.5  # the countdown goes on\n"
                          "pad A\n"
                          "gone \"Leave without it\" 1"));
}

// The pause screen asks while the game stands still.
TEST(Adverts, AWaitForAVideoEndsAlsoInAPause)
{
    const TemporaryFolder content;
    // An empty list leaves no advert to show, so the request has to run into its time limit.
    ASSERT_TRUE(WriteFile(content / "Settings/HouseAds.json", std::string_view("[]")));
    TestGame game({ .content = content.GetPath() });
    Clock::Get().SetScale(0);
    // Empty until the callback has answered, which tells "no answer yet" from the answer false.
    std::optional<bool> isShown;
    VYIronSourceManager::Instance().ShowRewardedVideo("QM_Restart", {}, [&](bool isAvailable, const std::string& placement) {
        isShown = isAvailable;
        VYIronSourceManager::OnAdAvalabilityStatus(isAvailable, placement);
    });
    EXPECT_TRUE(game.Play("expect LoadAdFullScreenRaycastBlocker"));
    game.RunSeconds(8);
    // Tests that there is no answer after 8 seconds, not that the answer is false. It has to come
    // by the 10th, although the clock's scale is 0.
    EXPECT_FALSE(isShown);
    game.RunSeconds(2);
    EXPECT_EQ(isShown, false);
    EXPECT_TRUE(game.Play("gone LoadAdFullScreenRaycastBlocker\n tap Continue"));
}

// A server's operator may have saved it in another format.
TEST(Adverts, ADamagedPictureGivesWayToAnotherAdvert)
{
    const TemporaryFolder folder;
    ASSERT_TRUE(
        WriteFile(folder / "content/Settings/HouseAds.json",
                  std::string_view(R"([{ "name": "Broken", "type": "Rewarded" }, { "name": "Cups", "type": "Rewarded" }])")));
    // Starts like a PNG but has no picture behind it, so the file is found and fails only on
    // decoding.
    ASSERT_TRUE(WriteFile(folder / "player/Saved/DLC/Broken", std::string_view("\x89PNG, or so it seems")));
    const ExpectedError damaged("damaged");
    TestGame            game({ .dataFolder = folder / "player", .content = folder / "content" });
    // If both adverts are equally likely, 20 draws miss the damaged one about once in a million
    // runs.
    constexpr int       Enough = 20;  // the damaged one is drawn at least once
    for (int i = 0; i < Enough; ++i)
        EXPECT_TRUE(ResuableUIContainer::Show<OfflineAds>()->UpdateView(OfflineAdType::Rewarded, {}));
}
