/*
 * Adds the echoes of a room to a sound. The delayed input gets silence at its end for the echoes
 * to fade in, and passes through three Smear steps. Then, for each sample, eight delay lines are
 * read, dulled, weakened, mixed by Exchange and written again together with new input. The even
 * lines carry the left channel and the odd ones the right, until Exchange spreads both over all
 * lines.
 */
#include "baker/sound/Space.h"

#include <array>

namespace
{
// Eight delay lines that feed each other. Their lengths have no common divisor.
constexpr std::size_t WayCount = 8;
using Ways                     = std::array<float, WayCount>;

constexpr std::array<float, WayCount> WayLengths = { 1433, 1601, 1867, 2053, 2251, 2399, 2617, 2797 };  // samples in a hall

class Delay
{
public:
    // At least one sample, because Write divides by the length.
    explicit Delay(float length)
        : m_Samples(std::max<std::size_t>(1, static_cast<std::size_t>(length)))
    {}
    float Read() const { return m_Samples[m_Place]; }
    void  Write(float sample)
    {
        m_Samples[m_Place] = sample;
        m_Place            = (m_Place + 1) % m_Samples.size();
    }
    std::size_t GetLength() const { return m_Samples.size(); }

private:
    Samples     m_Samples;
    std::size_t m_Place = 0;
};

// Spreads a click over time, so that its echo doesn't rattle.
Samples Smear(Samples samples, float length)
{
    constexpr float Feedback = 0.6f;
    Delay           delay(length);
    for (float& sample : samples)
    {
        // Read comes before Write, so this value is as old as the delay is long. A click of 1
        // becomes 0.6 at once, then 0.64 and -0.384 at the next two multiples of the length, while
        // all frequencies keep their loudness.
        const float delayed = delay.Read();
        const float input   = sample - Feedback * delayed;
        sample              = delayed + Feedback * input;
        delay.Write(input);
    }
    return samples;
}

// Mixes all delay lines without losing energy.
Ways Exchange(Ways ways)
{
    // Three rounds of sums and differences, at distances 1, 2 and 4, so WayCount must be a power
    // of two. A single 1 ends up as 0.354 in all eight lines, positive or negative, and the
    // squares still add up to 1.
    for (std::size_t half = 1; half < WayCount; half *= 2)
        for (std::size_t i = 0; i < WayCount; ++i)
            if ((i & half) == 0)
            {
                const float a  = ways[i];
                const float b  = ways[i + half];
                ways[i]        = a + b;
                ways[i + half] = a - b;
            }
    for (float& way : ways)
        way /= std::sqrt(static_cast<float>(WayCount));
    return ways;
}
}

Stereo MakeEchoes(const Stereo& sound, const EchoSpace& space)
{
    Stereo input;
    Mix(input, sound, space.delaySeconds);
    input.left.resize(input.left.size() + CountOf(space.seconds));
    input.right.resize(input.left.size());
    for (const float length : { 241.f, 379.f, 613.f })
    {
        input.left  = Smear(std::move(input.left), length * space.size);
        input.right = Smear(std::move(input.right), (length + 23) * space.size);
    }

    std::vector<Delay> delays;
    Ways               losses = {};
    for (std::size_t i = 0; i < WayCount; ++i)
    {
        delays.emplace_back(WayLengths[i] * space.size);
        // Longer lines lose more per pass, so that all fade at the same rate. At 2.2 seconds, a
        // line of 1433 samples keeps 0.903 per pass.
        losses[i] = std::pow(0.001f, static_cast<float>(delays[i].GetLength()) / (space.seconds * SamplesPerSecond));
    }

    const float dullness = 0.75f * (1 - space.brightness);
    Ways        dulled   = {};
    Stereo      echoes{ Samples(input.left.size()), Samples(input.left.size()) };
    for (std::size_t i = 0; i < input.left.size(); ++i)
    {
        Ways ways;
        for (std::size_t way = 0; way < WayCount; ++way)
        {
            // Moves only part of the way to the new value, which weakens high frequencies on every
            // pass. With a brightness of 1, the value goes through unchanged.
            dulled[way] += (delays[way].Read() - dulled[way]) * (1 - dullness);
            ways[way] = dulled[way] * losses[way];
            (way % 2 == 0 ? echoes.left : echoes.right)[i] += dulled[way] * (way % 4 < 2 ? 0.5f : -0.5f);
        }
        ways = Exchange(ways);
        for (std::size_t way = 0; way < WayCount; ++way)
            delays[way].Write(ways[way] + (way % 2 == 0 ? input.left[i] : input.right[i]) * 0.5f);
    }
    return echoes;
}

Stereo PutInto(const EchoSpace& space, const Stereo& sound, float level)
{
    Stereo both = sound;
    Mix(both, MakeEchoes(sound, space), 0, level);
    return both;
}
