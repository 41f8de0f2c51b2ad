#include "core/sound/SoundManager.h"
#include "engine/app/Application.h"
#include "engine/app/Engine.h"
#include "engine/scenes/GameObject.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/Sound.h"
#include "engine/time/Clock.h"
#include "tests/BakedResources.h"
#include "user/manager/GameManager.h"

#include <gtest/gtest.h>

namespace
{
class SoundService : public testing::Test
{
protected:
    void Run(float seconds)
    {
        constexpr float FrameSeconds = 0.02f;
        for (float passed = 0; passed < seconds - FrameSeconds / 2; passed += FrameSeconds)
            m_Engine.RunFrame(FrameSeconds);
    }
    float GetVolume(SoundEventID event) { return m_Sound.GetAudioSourceData(event)->audioSource.Get()->GetVolume(); }

    Engine        m_Engine{ EngineOptions{ .resourceFolders = { GetBakedResources() } } };
    SoundManager& m_Sound = SoundManager::Instance();
};
}

TEST_F(SoundService, ASoundIsNotCutByTheOneBeforeIt)
{
    const AudioSouceData* first = m_Sound.PlayEventSound(SoundEventID::SFX_Star);
    ASSERT_TRUE(first);
    const float seconds = first->audioSource.Get()->GetClip()->GetSeconds();
    Run(seconds * 0.8f);
    m_Sound.StopSound(SoundEventID::SFX_Star);
    m_Sound.PlayEventSound(SoundEventID::SFX_Star);
    Run(seconds * 0.6f);
    EXPECT_TRUE(m_Sound.isSoundPlaying(SoundEventID::SFX_Star));
    Run(seconds * 0.6f);
    EXPECT_FALSE(m_Sound.isSoundPlaying(SoundEventID::SFX_Star));
}

// Deep takes last longer than the clip.
TEST_F(SoundService, ASlowedSoundIsHeardToItsEnd)
{
    m_Sound.PlaySFXEventSound("SFX_Star", 1, 0.5f, 0.5f);
    const float seconds = m_Sound.GetAudioSourceData(SoundEventID::SFX_Star)->audioSource.Get()->GetClip()->GetSeconds();
    Run(seconds * 1.8f);
    EXPECT_TRUE(m_Sound.isSoundPlaying(SoundEventID::SFX_Star));
}

TEST_F(SoundService, ASoundThatIsPlayedAgainInSlowMotionCanBeStopped)
{
    Clock::Get().SetScale(0.2f);
    m_Sound.PlayEventSound(SoundEventID::SFX_Star);
    Run(m_Sound.GetAudioSourceData(SoundEventID::SFX_Star)->audioSource.Get()->GetClip()->GetSeconds() * 1.5f);
    ASSERT_FALSE(m_Sound.isSoundPlaying(SoundEventID::SFX_Star));
    const AudioSouceData* again = m_Sound.PlayEventSound(SoundEventID::SFX_Star);
    m_Sound.StopSound(SoundEventID::SFX_Star);
    EXPECT_FALSE(again->audioSource.Get()->GetIsPlaying());
}

TEST_F(SoundService, ThereAndBackLeavesOneTrackAtItsVolumeAndPlace)
{
    m_Sound.PlayMainMenuSound();
    Run(2);
    const float volume = GetVolume(SoundEventID::Music_Menu);
    m_Sound.PlaySoundOfCrowd();
    Run(0.5f);
    EXPECT_LT(GetVolume(SoundEventID::Music_Menu), volume);
    m_Sound.PlayMainMenuSound();
    Run(1.5f);

    EXPECT_FLOAT_EQ(GetVolume(SoundEventID::Music_Menu), volume);
    EXPECT_FLOAT_EQ(volume, m_Sound.GetClipInfo(SoundEventID::Music_Menu)->clipVolume);
    EXPECT_NEAR(m_Sound.GetAudioSourceData(SoundEventID::Music_Menu)->audioSource.Get()->GetPlayedSeconds(), 4, 0.1f);
    for (const SoundEventID other : { SoundEventID::SFX_CrowdNoise, SoundEventID::Music_Nets, SoundEventID::Music_Gallery })
        EXPECT_FALSE(m_Sound.isSoundPlaying(other));
}

// The pause menu's switch starts the crowd while the match's time stands still.
TEST_F(SoundService, TheCrowdIsHeardAtOnceIfThereIsNoMusic)
{
    Clock::Get().SetScale(0);
    m_Sound.PlaySoundOfCrowd();
    Run(0.1f);
    EXPECT_FLOAT_EQ(GetVolume(SoundEventID::SFX_CrowdNoise), m_Sound.GetClipInfo(SoundEventID::SFX_CrowdNoise)->clipVolume);
}

// In every over would be too often.
TEST_F(SoundService, TheKeeperSpeaksNowAndThen)
{
    std::vector<int> spoken;
    for (int balls = 0; balls < 60; ++balls)
    {
        m_Sound.KeeperInstruction(balls, true);
        if (m_Sound.isSoundPlaying(SoundEventID::SFX_Instruction))
            spoken.push_back(balls);
        m_Sound.StopSound(SoundEventID::SFX_Instruction);
    }
    EXPECT_EQ(spoken, (std::vector{ 9, 27, 33, 51, 57 }));
}

TEST_F(SoundService, AMatchThatIsLeftInItsPauseMenuDoesNotHushTheNextOne)
{
    const auto  getVolume = [] { return Sound::Get().GetMixer().GetVolume("Effects"); };
    GameObject& menu      = GameObject::Create("PauseMenu");
    m_Sound.PauseGameSound(menu.Add<AudioSource>());
    Run(1);
    EXPECT_LT(getVolume(), 0.5f);
    menu.Destroy();
    Run(1);
    EXPECT_FLOAT_EQ(getVolume(), 1);
}

TEST_F(SoundService, AMinimisedGameIsSilentUntilItComesBack)
{
    for (const bool isMinimised : { true, false })
    {
        Application::Get().SetIsPaused(isMinimised);
        for (const char* group : { "Commentary English", "Crowd", "Controls", "Music" })
            EXPECT_EQ(Sound::Get().GetMixer().GetVolume(group) == 0, isMinimised) << group;
    }
}

TEST_F(SoundService, PausedSoundsGoOnWhereTheyWere)
{
    constexpr SoundEventID Event = SoundEventID::SFX_CrowdNoise;
    m_Sound.PlayEventSound(Event, 0, true);
    const AudioSource& source = *m_Sound.GetAudioSourceData(Event)->audioSource.Get();
    Run(1);
    m_Sound.PauseAllSound();
    Run(2);
    EXPECT_FALSE(m_Sound.isSoundPlaying(Event));
    m_Sound.UnPauseAllSound();
    Run(1);
    EXPECT_NEAR(source.GetPlayedSeconds(), 2, 0.1f);
    m_Sound.PauseSound(Event);
    Run(2);
    m_Sound.UnPauseSound(Event);
    Run(1);
    EXPECT_NEAR(source.GetPlayedSeconds(), 3, 0.1f);
}

TEST_F(SoundService, MusicAndSoundHaveTheirOwnSwitches)
{
    m_Sound.isMusicButtonOn = false;
    EXPECT_FALSE(m_Sound.PlayEventSound(SoundEventID::Music_Menu));
    EXPECT_TRUE(m_Sound.PlayEventSound(SoundEventID::DRS_FairDelivery));
    EXPECT_TRUE(m_Sound.PlayEventSound(SoundEventID::SFX_ButtonClick));
    m_Sound.isMusicButtonOn = true;
    m_Sound.isSoundButtonOn = false;
    EXPECT_TRUE(m_Sound.PlayEventSound(SoundEventID::Music_Menu));
    EXPECT_FALSE(m_Sound.PlayEventSound(SoundEventID::DRS_CheckNoBall));
}

// A review stops the match's time, but the third umpire must continue to speak.
TEST_F(SoundService, OneSentenceFollowsAnotherAlsoWhileTheMatchStandsStill)
{
    constexpr SoundEventID First = SoundEventID::DRS_OriganalDecisionOut, Second = SoundEventID::DRS_FinalDecisionSame;
    Clock::Get().SetScale(0);
    m_Sound.PlaySoundSequence({ First, Second });
    Run(0.5f);
    EXPECT_TRUE(m_Sound.isSoundPlaying(First));
    EXPECT_FALSE(m_Sound.isSoundPlaying(Second));
    Run(2);
    EXPECT_FALSE(m_Sound.isSoundPlaying(First));
    EXPECT_TRUE(m_Sound.isSoundPlaying(Second));
}
