/*
 * Mixes, scales, resamples and loops sounds, which are plain vectors of numbers. Mix turns seconds
 * into a sample position with CountOf, and MixAt does the adding. The stereo versions run the work
 * for one channel on both sides with the same counts, so equally long channels stay equally long.
 */
#include "baker/sound/Samples.h"

#include "engine/Math.h"

namespace
{
void MixAt(Samples& into, const Samples& sound, std::size_t first, float level)
{
    into.resize(std::max(into.size(), first + sound.size()));
    for (std::size_t i = 0; i < sound.size(); ++i)
        into[first + i] += sound[i] * level;
}

Samples MakeLoop(const Samples& samples, std::size_t blendCount)
{
    // The last blendCount samples are cut off and fade out over the start. With 10 samples and a
    // blend of 4, the loop has 6 and begins with samples[6], which originally followed samples[5],
    // so the wrap continues the sound.
    Samples loop(samples.begin(), samples.end() - static_cast<std::ptrdiff_t>(blendCount));
    for (std::size_t i = 0; i < blendCount; ++i)
    {
        // These are different sounds, so their powers are added, not their amplitudes.
        const float part = static_cast<float>(i) / static_cast<float>(blendCount);
        loop[i]          = samples[i] * std::sqrt(part) + samples[loop.size() + i] * std::sqrt(1 - part);
    }
    return loop;
}

Samples WrapAround(const Samples& samples, std::size_t loopCount)
{
    Samples loop(loopCount);
    // With a loopCount of 4, samples 1, 5 and 9 add up at place 1. The count must not be 0 unless
    // the sound is empty.
    for (std::size_t i = 0; i < samples.size(); ++i)
        loop[i % loopCount] += samples[i];
    return loop;
}
}

std::size_t CountOf(float seconds)
{
    return static_cast<std::size_t>(std::max(0.0, std::round(static_cast<double>(seconds) * SamplesPerSecond)));
}

float SecondsOf(const Samples& samples)
{
    return static_cast<float>(samples.size()) / SamplesPerSecond;
}

Samples operator*(Samples samples, float level)
{
    for (float& sample : samples)
        sample *= level;
    return samples;
}

Stereo operator*(Stereo sound, float level)
{
    return { std::move(sound.left) * level, std::move(sound.right) * level };
}

Samples ToPeak(Samples samples)
{
    float peak = 0;
    for (const float sample : samples)
        peak = std::max(peak, std::abs(sample));
    return peak > 0 ? std::move(samples) * (1 / peak) : samples;
}

void Mix(Samples& into, const Samples& sound, float atSeconds, float level)
{
    MixAt(into, sound, CountOf(atSeconds), level);
}

void Mix(Stereo& into, const Stereo& sound, float atSeconds, float level)
{
    MixAt(into.left, sound.left, CountOf(atSeconds), level);
    MixAt(into.right, sound.right, CountOf(atSeconds), level);
}

void Mix(Stereo& into, const Samples& sound, float side, float atSeconds, float level)
{
    // The angle goes from 0 to 90 degrees, where the squares of cosine and sine add up to 1. In
    // the middle, both channels get 0.707.
    const float angle = (side + 1) * Pi / 4;
    MixAt(into.left, sound, CountOf(atSeconds), level * std::cos(angle));
    MixAt(into.right, sound, CountOf(atSeconds), level * std::sin(angle));
}

Samples Respeed(const Samples& samples, float factor)
{
    if (samples.size() < 2)
        return samples;

    // With 5 samples and a factor of 2, there are 4 / 2 = 2 results, read at places 0 and 2. The
    // factor must be above 0.
    Samples result(static_cast<std::size_t>(static_cast<float>(samples.size() - 1) / factor));
    for (std::size_t i = 0; i < result.size(); ++i)
    {
        const double place = static_cast<double>(i) * factor;
        // Stops at the last but one sample, because its successor is read too.
        const auto   first = std::min(static_cast<std::size_t>(place), samples.size() - 2);
        const auto   part  = static_cast<float>(place - static_cast<double>(first));
        result[i]          = samples[first] + (samples[first + 1] - samples[first]) * part;
    }
    return result;
}

Stereo MakeLoop(const Stereo& sound, float blendSeconds)
{
    // With more than half, the blend would be longer than the remaining loop and write past its
    // end.
    const std::size_t blendCount = std::min(CountOf(blendSeconds), sound.left.size() / 2);
    return { MakeLoop(sound.left, blendCount), MakeLoop(sound.right, blendCount) };
}

Stereo WrapAround(const Stereo& sound, std::size_t loopCount)
{
    return { WrapAround(sound.left, loopCount), WrapAround(sound.right, loopCount) };
}
