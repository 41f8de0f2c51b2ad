/*
 * Checks which advert placement follows from a trigger and the situation of the match, and how
 * often adverts and the offer to be rid of them come up. The choice is tested as a plain function
 * over a table, while the cool-down and the count of matches need a running game, because they are
 * kept between calls.
 */
#include "telemetry/ads/AdPolicy.h"
#include "tests/TestGame.h"
#include "user/profile/UserProfile.h"

#include <gtest/gtest.h>

TEST(AdPolicy, ChoosesThePlacementAndSparesWhomItShould)
{
    using enum ADTriggerLocation;
    using enum AdPlacement;
    using Defines::GameMode;
    // An empty placement stands for no advert. The first two rows fix the edge of the new player's
    // limit: 6 overs of 6 still spare him, the 7th doesn't.
    const struct
    {
        const char*                who;
        ADTriggerLocation          location;
        AdSituation                situation;
        std::optional<AdPlacement> placement;
    } cases[] = {
        { "a new player at the limit", OverEnd, { .oversPlayed = 6, .oversOfNewPlayer = 6 }, {} },
        { "one over more", OverEnd, { .oversPlayed = 7, .oversOfNewPlayer = 6 }, QM_OverEnd },
        { "a Test in a tournament",
          InningsEnd,
          { .mode = GameMode::TOURNAMENT, .isTest = true, .oversPlayed = 7 },
          TM_InningsEnd },
        { "inside a super over", InningsEnd, { .mode = GameMode::SUPER_OVER, .oversPlayed = 7 }, {} },
        { "inside an online match", OverEnd, { .isMultiplayer = true, .oversPlayed = 7 }, {} },
        { "after an online match", MatchEnd, { .isMultiplayer = true, .oversPlayed = 7 }, MP_MatchEnd },
        { "on a rented ground", MatchEnd, { .isGroundAdFree = true, .oversPlayed = 7 }, {} },
        { "an owner of no-ads", MatchEnd, { .hasBoughtNoAds = true, .oversPlayed = 7 }, {} },
    };
    for (const auto& c : cases)
        EXPECT_EQ(AdPolicy::ChooseInterstitial(c.location, c.situation), c.placement) << c.who;
}

TEST(AdPolicy, PlayAlwaysGoesOnAndTheCoolDownSurvivesARestart)
{
    TestGame game;
    int      closed                      = 0;
    game.GetProfile().noOfOveruserPlayed = 100;
    // With an advert the callback comes some frames later, so nothing may be closed yet when the
    // call returns.
    AdPolicy::ShowInterstitialAds(ADTriggerLocation::OverEnd, [&] { ++closed; });
    EXPECT_EQ(closed, 0);
    EXPECT_TRUE(game.RunUntil([&] { return closed == 1; }));
    AdPolicy::ShowInterstitialAds(ADTriggerLocation::OverEnd, [&] { ++closed; });
    // Without an advert the callback runs inside the call, so play goes on at once.
    EXPECT_EQ(closed, 2) << "not after every over";

    AdPolicy::SetCoolDownTimerForShoWingAds();
    game.Restart();
    AdPolicy::ShowInterstitialAds(ADTriggerLocation::OverEnd, [&] { ++closed; });
    EXPECT_EQ(closed, 3);
}

TEST(AdPolicy, OffersNoAdsAfterEveryThirdMatch)
{
    TestGame game;
    game.GetProfile().currentFTUEState = FTUEState::FTUE_Complete;
    // Only the first of two calls with true gets the offer.
    EXPECT_TRUE(AdPolicy::CheckNoAdsPopup(true));
    EXPECT_FALSE(AdPolicy::CheckNoAdsPopup(true));
    for (int match = 1; match <= 6; ++match)
    {
        // Counts one finished match; the offer is due at the 3rd and the 6th.
        AdPolicy::UpdateGameplaySessionFromNoAdsPOpup();
        EXPECT_EQ(AdPolicy::CheckNoAdsPopup(false), match % 3 == 0) << match;
    }
}
