/*
 * Checks how long sources play, how mixer groups combine and how a clip is read in a loop. The
 * clips of the sources are silent, so those tests run frames and ask GetIsPlaying instead of
 * listening. The mixer and the reader need no engine and are called directly.
 */
#include "engine/app/Engine.h"
#include "engine/scenes/GameObject.h"
#include "engine/sound/AudioClip.h"
#include "engine/sound/AudioSource.h"
#include "engine/time/Clock.h"

#include <gtest/gtest.h>
#include <numeric>

namespace
{
constexpr int Rate = 8000;

std::shared_ptr<AudioClip> MakeClip(float seconds)
{
    // A clip of 1 s is 8000 samples, all zero.
    return std::make_shared<AudioClip>(std::vector<std::int16_t>(static_cast<std::size_t>(seconds * Rate)), 1, Rate);
}

class AudioSources : public testing::Test
{
protected:
    void Run(float seconds)
    {
        constexpr float FrameSeconds = 0.02f;
        // Half a frame is taken off because the summed floats don't land exactly on the end: 0.4 s
        // gives 20 frames, not 21.
        for (float passed = 0; passed < seconds - FrameSeconds / 2; passed += FrameSeconds)
            m_Engine.RunFrame(FrameSeconds);
    }

    // The order counts: the object needs the engine, and the source needs the object.
    Engine       m_Engine{ {} };
    GameObject&  m_Object = GameObject::Create("Radio");
    AudioSource& m_Source = m_Object.Add<AudioSource>();
};
}

TEST_F(AudioSources, PlayByTheClockAtEveryTimeScale)
{
    // Game time stands still for the whole test, and the sources must play on regardless.
    Clock::Get().SetScale(0);
    m_Source.SetClip(MakeClip(1));
    EXPECT_FALSE(m_Source.GetIsPlaying());

    m_Source.Play(0.5f);
    EXPECT_TRUE(m_Source.GetIsPlaying());  // or the same event would start twice
    Run(1);
    m_Source.Pause();
    EXPECT_FALSE(m_Source.GetIsPlaying());
    Run(5);
    m_Source.Resume();
    EXPECT_TRUE(m_Source.GetIsPlaying());
    // Of the first 1 s, 0.5 went to the delay and 0.5 to the clip; the pause adds nothing. This
    // makes 0.9 of the clip, and the next 0.2 pass its end.
    Run(0.4f);
    EXPECT_TRUE(m_Source.GetIsPlaying());
    Run(0.2f);
    EXPECT_FALSE(m_Source.GetIsPlaying());

    m_Source.SetPitch(2);
    m_Source.Play();
    // At double pitch the clip of 1 s is over after 0.5 s.
    Run(0.6f);
    EXPECT_FALSE(m_Source.GetIsPlaying());

    m_Source.SetLooping(true);
    m_Source.Play();
    Run(3);
    EXPECT_TRUE(m_Source.GetIsPlaying());
}

TEST_F(AudioSources, FallSilentWithTheirObject)
{
    m_Source.SetClip(MakeClip(1));
    m_Source.Play();
    m_Object.SetActive(false);
    EXPECT_FALSE(m_Source.GetIsPlaying());
    // Asked for while the object is hidden, this must neither play nor be made up for when the
    // object shows again.
    m_Source.Play();
    m_Object.SetActive(true);
    EXPECT_FALSE(m_Source.GetIsPlaying());
}

TEST_F(AudioSources, OfOneObjectPlaySideBySide)
{
    AudioSource& other = m_Object.Add<AudioSource>();
    m_Source.SetClip(MakeClip(1));
    other.SetClip(MakeClip(1));
    m_Source.Play();
    other.Play();
    m_Source.PlayOnce(MakeClip(1));
    m_Source.Stop();
    EXPECT_FALSE(m_Source.GetIsPlaying());
    EXPECT_TRUE(other.GetIsPlaying());
}

TEST(Mixer, GroupsFollowThoseAboveThemAndSnapshotsBlend)
{
    Mixer mixer({ .groups    = { { "Master", "", 0.5f }, { "Match", "Master", 1 }, { "Commentary", "Match", 1 } },
                  .snapshots = { { "Default", {} }, { "Pause", { { "Match", 0 } } } } });
    // Volumes multiply up the chain: 1 * 1 * 0.5.
    EXPECT_FLOAT_EQ(mixer.GetVolume("Commentary"), 0.5f);
    EXPECT_FLOAT_EQ(mixer.GetVolume("unknown"), 1);

    EXPECT_TRUE(mixer.Blend("Pause"));
    // Match is halfway from 1 to 0, so Commentary has 0.5 * 0.5. The longer update after it must
    // stop at 0 and not go below.
    mixer.Update(0.25f);
    EXPECT_FLOAT_EQ(mixer.GetVolume("Commentary"), 0.25f);
    mixer.Update(1);
    EXPECT_FLOAT_EQ(mixer.GetVolume("Commentary"), 0);
    EXPECT_FLOAT_EQ(mixer.GetVolume("Master"), 0.5f);
    // A blend of 0 s takes effect without an Update.
    EXPECT_TRUE(mixer.Blend("Default", 0));
    EXPECT_FLOAT_EQ(mixer.GetVolume("Commentary"), 0.5f);
    EXPECT_FALSE(mixer.Blend("Party"));
}

TEST(AudioClipReader, LoopsWithoutASeam)
{
    std::vector<std::int16_t> samples(10);
    std::iota(samples.begin(), samples.end(), std::int16_t(0));
    AudioClipReader reader(std::make_shared<AudioClip>(samples, 2, Rate));

    std::vector<std::int16_t> read(24);
    EXPECT_EQ(reader.Read(read, true), read.size());
    for (std::size_t i = 0; i < read.size(); ++i)
        EXPECT_EQ(read[i], static_cast<int>(i % samples.size()));
    // The 24 samples before were two rounds of 10 and 4 more, so 6 are left when the reader may
    // not start over.
    EXPECT_EQ(reader.Read(read, false), 6u);
}
