#include "baker/sound/Loudness.h"
#include "baker/sound/OggFile.h"
#include "baker/sound/Synthesis.h"
#include "engine/sound/AudioClip.h"
#include "tests/ExpectedError.h"

#include <gtest/gtest.h>
#include <numeric>
#include <ogg/ogg.h>

namespace
{
// Whole periods, so that the end fits the start.
Stereo MakeHum(float seconds)
{
    const Samples tone = MakeTone(Waveform::Sine, 2205, seconds) * 0.5f;
    return { tone, tone };
}
}

TEST(SoundFiles, LoopInTheGameWithoutASeam)
{
    for (const float seconds : { 1.f, 12.f })  // unpacked at once, or while it plays
    {
        SCOPED_TRACE(seconds);
        const Stereo                     hum  = MakeHum(seconds);
        const std::shared_ptr<AudioClip> clip = AudioClip::Read(MakeOggLoop(hum), "hum");
        ASSERT_TRUE(clip);
        ASSERT_EQ(clip->GetFrames(), hum.left.size());

        std::vector<std::int16_t> heard(5 * clip->GetFrames());
        EXPECT_EQ(AudioClipReader(clip, 0.5f).Read(heard, true), heard.size());
        float worst = 0;
        for (std::size_t i = 0; i < heard.size(); ++i)
            worst = std::max(worst, std::abs(heard[i] / 32768.f - hum.left[(i / 2 + CountOf(0.5f)) % hum.left.size()]));
        EXPECT_LT(worst, 0.02f);
    }
}

TEST(SoundFiles, DamagedOnesAreMissing)
{
    const ExpectedError refused("is damaged or no sound");

    const Bytes whole   = MakeOgg(MakeHum(0.5f));
    Bytes       damaged = whole;
    std::fill(damaged.begin() + 100, damaged.begin() + 600, std::byte(7));
    EXPECT_TRUE(AudioClip::Read(whole, "whole"));
    EXPECT_FALSE(AudioClip::Read(damaged, "damaged"));
    EXPECT_FALSE(AudioClip::Read(Bytes(whole.begin(), whole.begin() + 500), "cut short"));
    EXPECT_FALSE(AudioClip::Read({}, "empty"));
}

// Damages files and then corrects their checksums, like an attacker.
TEST(SoundFiles, ForgedTablesCrashNothing)
{
    const ErrorFilter refused("is damaged or no sound");

    constexpr std::size_t SecondPage = 58, PageHeader = 27;
    const Bytes           whole = MakeOgg(MakeHum(0.05f));
    for (std::size_t at = 1000; at < 3000; at += 50)
    {
        Bytes forged = whole;
        forged[at] ^= std::byte(0x55);
        unsigned char* const header = reinterpret_cast<unsigned char*>(&forged[SecondPage]);
        unsigned char* const body   = header + PageHeader + header[PageHeader - 1];
        ogg_page             page{ header, body - header, body, std::accumulate(header + PageHeader, body, 0L) };
        ogg_page_checksum_set(&page);
        if (const std::shared_ptr<AudioClip> clip = AudioClip::Read(forged, "forged"))
        {
            EXPECT_GT(clip->GetFrames(), 0u) << at;
        }
    }
}

TEST(Loudness, IsTheStandardsAndNeverClips)
{
    const Samples tone = MakeTone(Waveform::Sine, 997, 1);
    EXPECT_NEAR(MeasureLoudness({ tone, Samples(tone.size()) }), -3.01f, 0.05f);

    Stereo sound = { tone, tone };
    EXPECT_NEAR(MeasureLoudness(SetLoudness(sound, -16)), -16, 0.05f);
    sound.left[20'000]  = 50;
    const Stereo louder = SetLoudness(sound, 0);
    EXPECT_LT(*std::max_element(louder.left.begin(), louder.left.end()), 0.9f);
}
