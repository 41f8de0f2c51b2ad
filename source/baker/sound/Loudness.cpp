/*
 * Brings sounds to a wanted loudness and tames the peaks that this creates. SetLoudness measures
 * the whole sound with MeasureLoudness, scales it by one factor, and then multiplies each sample
 * by the curve from FindPressure. It keeps the length, so it also suits loops. FinishEffect and
 * FinishVoice call Trim afterwards, which shortens the sound. Both channels must have the same
 * length, and they share every factor and cut, so the sound stays in its place between the
 * speakers.
 */
#include "baker/sound/Loudness.h"

#include "baker/sound/Synthesis.h"

#include <deque>
#include <numbers>

namespace
{
constexpr float Ceiling      = 0.85f;  // below 1, because encoding changes peaks a little
constexpr float MostPressed  = 2;      // the most by which peaks are reduced, as a factor
constexpr float WindowSecond = 0.4f;
constexpr float Inaudible    = 0.0015f;  // compared with a peak of 1
constexpr float DeepestTone  = 35;       // that speakers play

struct Biquad
{
    // Scaled so that the factor of the current output is 1, which is why there is no a0.
    double b0, b1, b2, a1, a2;
};

Samples Apply(const Biquad& filter, const Samples& samples)
{
    Samples result(samples.size());
    double  s1 = 0;
    double  s2 = 0;
    for (std::size_t i = 0; i < samples.size(); ++i)
    {
        // The two sums carry all that is needed of earlier samples. They are doubles because
        // rounding errors would be fed back into later samples.
        const double x = samples[i];
        const double y = filter.b0 * x + s1;
        s1             = filter.b1 * x - filter.a1 * y + s2;
        s2             = filter.b2 * x - filter.a2 * y;
        result[i]      = static_cast<float>(y);
    }
    return result;
}

// Weights frequencies like the ear, by ITU-R BS.1770.
Samples WeighAsEar(const Samples& samples)
{
    constexpr double HeadFrequency = 1681.974450955533;
    constexpr double HeadQuality   = 0.7071752369554196;
    constexpr double DeepFrequency = 38.13547087602444;
    constexpr double DeepQuality   = 0.5003270373238773;
    const double     high          = std::pow(10, 3.999843853973347 / 20);
    const double     middle        = std::pow(high, 0.4996667741545416);

    // Computed from SamplesPerSecond, so the weighting stays right if that rate changes.
    const double k    = std::tan(std::numbers::pi * HeadFrequency / SamplesPerSecond);
    const double a    = 1 + k / HeadQuality + k * k;
    // Leaves low tones as they are and raises high ones by up to `high`, about 1.58 or 4 decibels.
    const Biquad head = { (high + middle * k / HeadQuality + k * k) / a, 2 * (k * k - high) / a,
                          (high - middle * k / HeadQuality + k * k) / a, 2 * (k * k - 1) / a,
                          (1 - k / HeadQuality + k * k) / a };

    const double j    = std::tan(std::numbers::pi * DeepFrequency / SamplesPerSecond);
    const double d    = 1 + j / DeepQuality + j * j;
    // The factors 1, -2 and 1 add up to 0, so a constant offset doesn't count as loudness.
    const Biquad deep = { 1, -2, 1, 2 * (j * j - 1) / d, (1 - j / DeepQuality + j * j) / d };
    return Apply(deep, Apply(head, samples));
}

// The factor by which each sample is reduced, with smooth changes.
Samples FindPressure(const Stereo& sound)
{
    constexpr std::size_t Ahead = SamplesPerSecond / 200;

    const std::size_t       count = sound.left.size();
    Samples                 lowest(count, 1);
    std::deque<std::size_t> candidates;  // indices of samples ahead, each louder than those after it
    const auto              peakAt = [&](std::size_t i) { return std::max(std::abs(sound.left[i]), std::abs(sound.right[i])); };
    for (std::size_t i = 0; i < count + Ahead; ++i)
    {
        if (i < count)
        {
            // A softer or equal sample before this one can't be the loudest again, because this
            // one stays in the window longer. So the front is the loudest, and each index is added
            // and removed at most once.
            while (!candidates.empty() && peakAt(candidates.back()) <= peakAt(i))
                candidates.pop_back();
            candidates.push_back(i);
        }
        if (i < Ahead)
            continue;
        // The window reaches from Ahead samples before the sample at i - Ahead to Ahead samples
        // after it. Its newest index is never dropped here, so the deque can't run empty.
        while (candidates.front() + 2 * Ahead < i)
            candidates.pop_front();
        // A peak of 1.7 gives 0.85 / 1.7 = 0.5. Peaks up to Ceiling give 1, and silence doesn't
        // divide by 0.
        lowest[i - Ahead] = std::min(1.f, Ceiling / std::max(peakAt(candidates.front()), Ceiling));
    }

    // This average is never above the lowest factor that is needed.
    Samples pressure(count);
    double  sum = 0;
    for (std::size_t i = 0; i < count + Ahead; ++i)
    {
        sum += i < count ? lowest[i] : 1;
        if (i >= 2 * Ahead + 1)
            sum -= lowest[i - 2 * Ahead - 1];
        // At the start, fewer samples than a full window have been added, so the sum is divided by
        // i + 1.
        if (i >= Ahead)
            pressure[i - Ahead] = static_cast<float>(sum / static_cast<double>(std::min(i + 1, 2 * Ahead + 1)));
    }
    return pressure;
}

// Removes the silence at both ends.
Stereo Trim(Stereo sound)
{
    const auto isSilent = [&sound](std::size_t i) {
        return std::abs(sound.left[i]) < Inaudible && std::abs(sound.right[i]) < Inaudible;
    };
    // From the end first: if all is silent, `end` reaches 0, and the result is empty.
    std::size_t end   = sound.left.size();
    std::size_t start = 0;
    while (end > 0 && isSilent(end - 1))
        --end;
    while (start < end && isSilent(start))
        ++start;

    // The last sample becomes exactly 0, so the cut doesn't click. Sounds shorter than 0.02
    // seconds fade over their whole length.
    const std::size_t fade = std::min(end - start, CountOf(0.02f));
    for (Samples* channel : { &sound.left, &sound.right })
    {
        *channel =
            Samples(channel->begin() + static_cast<std::ptrdiff_t>(start), channel->begin() + static_cast<std::ptrdiff_t>(end));
        for (std::size_t i = 0; i < fade; ++i)
            (*channel)[channel->size() - 1 - i] *= static_cast<float>(i) / static_cast<float>(fade);
    }
    return sound;
}
}

float MeasureLoudness(const Stereo& sound)
{
    const Samples     left   = WeighAsEar(sound.left);
    const Samples     right  = WeighAsEar(sound.right);
    const std::size_t window = CountOf(WindowSecond);
    double            sum    = 0;
    // Above 0, so that silence has a very low loudness instead of the logarithm of 0.
    double            most   = 1e-12;
    for (std::size_t i = 0; i < left.size(); ++i)
    {
        sum += static_cast<double>(left[i]) * left[i] + static_cast<double>(right[i]) * right[i];
        if (i >= window)
            sum -= static_cast<double>(left[i - window]) * left[i - window] +
                   static_cast<double>(right[i - window]) * right[i - window];
        most = std::max(most, sum);
    }
    // Divided by the whole window even if the sound is shorter. A steady sound of 0.1 seconds thus
    // measures 6 decibels less than one of 0.4.
    return static_cast<float>(-0.691 + 10 * std::log10(most / static_cast<double>(window)));
}

Stereo SetLoudness(const Stereo& sound, float loudness)
{
    float peak = 1e-6f;
    for (std::size_t i = 0; i < sound.left.size(); ++i)
        peak = std::max({ peak, std::abs(sound.left[i]), std::abs(sound.right[i]) });

    // From -24 to -18, the factor is about 2. With a peak of 1, it is held at 2 * 0.85 = 1.7, so
    // the sound stays softer than asked.
    const float wanted = std::pow(10.f, (loudness - MeasureLoudness(sound)) / 20);
    Stereo      result = sound * std::min(wanted, MostPressed * Ceiling / peak);

    const Samples pressure = FindPressure(result);
    for (std::size_t i = 0; i < pressure.size(); ++i)
    {
        result.left[i] *= pressure[i];
        result.right[i] *= pressure[i];
    }
    return result;
}

Stereo FinishEffect(Stereo sound, float loudness)
{
    // Before measuring, because rumble would raise the peak and so limit the factor. Trim comes
    // last, since Inaudible refers to the final level.
    sound.left  = Filter(std::move(sound.left), Keep::High, DeepestTone);
    sound.right = Filter(std::move(sound.right), Keep::High, DeepestTone);
    return Trim(SetLoudness(sound, loudness));
}

Samples FinishVoice(Samples voice)
{
    // Measured with both speakers, as it is heard.
    return Trim(SetLoudness({ voice, voice }, VoiceLoudness)).left;
}
