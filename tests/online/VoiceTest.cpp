#include "online/talk/JitterBuffer.h"
#include "online/talk/VoiceCodec.h"

#include <cmath>
#include <gtest/gtest.h>
#include <random>

// Packets come five times a second in a bunch, some twice, some swapped, some never.
TEST(Voice, IsPlayedEvenlyFromABadLine)
{
    constexpr int    Spoken = 1000, FirstNumber = 65000;  // the numbers run over
    std::mt19937     random(3);
    JitterBuffer     buffer;
    std::vector<int> bunch, heard;
    int              lost = 0, silent = 0, longestDelay = 0;
    const auto       arrive = [&](int spoken) {
        buffer.Add(static_cast<std::uint16_t>(FirstNumber + spoken), Bytes(2, static_cast<std::byte>(spoken % 251)));
    };
    for (int turn = 0; turn < Spoken; ++turn)
    {
        if (random() % 20 != 0)
            bunch.push_back(turn);
        else
            ++lost;
        if (turn % 4 == 3)
        {
            std::ranges::shuffle(bunch, random);
            for (const int spoken : bunch)
                arrive(spoken);
            if (!bunch.empty())
                arrive(bunch.front());
            bunch.clear();
        }
        const std::optional<JitterBuffer::Turn> played = buffer.Take(Voice::SecondsOfPacket);
        if (!played)
            ++silent;
        else if (played->packet)
        {
            int spoken = turn;
            while (static_cast<std::byte>(spoken % 251) != (*played->packet)[0])
                --spoken;
            ASSERT_TRUE(heard.empty() || spoken > heard.back()) << "in order, and only once";
            heard.push_back(spoken);
            longestDelay = std::max(longestDelay, turn - spoken);
        }
    }
    EXPECT_GE(std::ssize(heard), Spoken - lost - 12);
    EXPECT_LE(silent, 12) << "but for the beginning it never falters";
    EXPECT_LE(static_cast<float>(longestDelay) * Voice::SecondsOfPacket, 0.8f);
}

TEST(Voice, SurvivesLossAndRefusesNonsense)
{
    VoiceEncoder   encoder;
    VoiceDecoder   decoder;
    Voice::Samples tone{}, played{};
    double         loudness = 0;
    for (int packet = 0; packet < 50; ++packet)
    {
        for (std::size_t i = 0; i < tone.size(); ++i)
            tone[i] =
                static_cast<std::int16_t>(8000 * std::sin(0.1 * static_cast<double>(packet * 1440 + static_cast<int>(i))));
        const Bytes encoded = encoder.Encode(tone);
        EXPECT_LT(encoded.size(), 400U);
        ASSERT_TRUE(decoder.Decode(packet % 10 == 9 ? nullptr : &encoded, played));
        for (const std::int16_t sample : played)
            loudness += std::abs(sample);
    }
    EXPECT_GT(loudness / (50 * 1440), 3000) << "a tone of 8000 has 5100 in the middle";

    const Bytes nonsense(300, std::byte{ 0xFF });
    EXPECT_FALSE(decoder.Decode(&nonsense, played));
}
