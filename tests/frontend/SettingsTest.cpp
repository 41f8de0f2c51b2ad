#include "core/settings/Settings.h"
#include "core/defines/ManagerTypes.h"
#include "core/defines/Wallet.h"
#include "core/sound/SoundManager.h"
#include "engine/app/Engine.h"
#include "engine/files/Preferences.h"
#include "engine/files/TemporaryFolder.h"
#include "engine/scenes/Scenes.h"
#include "engine/script/Script.h"
#include "frontend/settings/SettingsScreen.h"
#include "tests/BakedResources.h"
#include "user/manager/GameManager.h"
#include "user/profile/ProCamera.h"
#include "user/profile/UserProfile.h"

#include <gtest/gtest.h>

TEST(SettingsScreen, EveryChoiceSurvivesARestart)
{
    const TemporaryFolder data;
    const EngineOptions   options{ .resourceFolders = { GetBakedResources() },
                                   .dataFolder      = data.GetPath(),
                                   .frameSeconds    = 0.05 };
    {
        Engine engine(options);
        Scenes::Get().Load("Main_Menu");
        ASSERT_EQ(RunScript("tap Settings\n"
                            "tap Sound_Music\ntap Sound_SFX\ntap Commentary\ntap HindiPack\n"
                            "tap Controls\ntap Joystick\n"
                            "tap Misc\ntap TimingMeter\ntap PitchCursor\ntap BallTrail\ntap BallType\ntap Green\ntap Tutorial\n"
                            "tap Cameras\ntap BowlingNets\n"
                            "tap GameMode\ntap Medium\ntap Vibration\n",
                            data.GetPath()),
                  std::nullopt);
        EXPECT_FALSE(SoundManager::Instance().isMusicButtonOn);
        EXPECT_FALSE(SoundManager::Instance().isSoundButtonOn);
    }

    Engine engine(options);
    Scenes::Get().Load("Main_Menu");
    ASSERT_EQ(RunScript("wait QuickMatch", data.GetPath()), std::nullopt);
    for (int i = 0; i < static_cast<int>(Settings::Switch::Count); ++i)
    {
        const auto setting = static_cast<Settings::Switch>(i);
        EXPECT_EQ(Settings::GetIsOn(setting), setting == Settings::Switch::GreenBar) << ToText(setting);
    }
    EXPECT_EQ(Settings::GetCommentaryLanguage(), CommentaryLanguage::Hindi);
    EXPECT_FALSE(Settings::GetIsSwipeControl());
    EXPECT_FALSE(SoundManager::Instance().isMusicButtonOn);
    EXPECT_EQ(GameManager::Instance()->BowlingCamSelected, BowlingCam::Nets);
    EXPECT_EQ(GameManager::Instance()->ActiveMemoryTier, MemoryTier::MemoryTier2);
    EXPECT_EQ(Preferences::Get().GetInt("PlaySound"), 1);  // stored inverted, as earlier versions did
}

TEST(ProCamera, CostsFiftyGemsOrNothingAndIsNeverUsedOnline)
{
    for (const int gems : { 49, 50 })
    {
        SCOPED_TRACE(gems);
        Engine engine({ .resourceFolders = { GetBakedResources() }, .frameSeconds = 0.05 });
        Scenes::Get().Load("Main_Menu");
        ASSERT_EQ(RunScript("tap Settings\ntap Cameras", "."), std::nullopt);
        UserProfile& profile = GameManager::Instance()->GetUserProfile();
        profile.userWallet.Set(Wallet::Gems, gems);

        ASSERT_EQ(RunScript("tap BuyGemsButton\ntap BUY", "."), std::nullopt);
        EXPECT_EQ(profile.userWallet.Get(Wallet::Gems), gems % 50);
        EXPECT_EQ(GetBattingCamInForce(profile, false), gems == 50 ? BattingCam::Helmet : BattingCam::Normal);
        EXPECT_EQ(GetBattingCamInForce(profile, true), BattingCam::Normal);
    }
}
