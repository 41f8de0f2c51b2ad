/*
 * Creates noise, tones, plucked strings and ringing objects, and shapes sounds with filters and
 * volume curves. The generators return new samples, while Filter, Shape and Decay take a sound by
 * value and change it in place, so that calls can be nested. Both versions of MakeTone and of
 * Filter end in the one that takes a list of frequencies. Fading times become a loss per sample or
 * per period, as a root of Thousandth.
 */
#include "baker/sound/Synthesis.h"

#include "engine/Random.h"

namespace
{
constexpr float Thousandth = 0.001f;

// Smooths the jumps of a wave, which would otherwise cause high whistling tones.
float RoundJump(float phase, float step)
{
    // Only the samples within one step of the jump are corrected. At phase 0 this returns -1,
    // which lifts the saw from -1 to 0; just before phase 1 it nears 1, which lowers the saw from
    // 1 to 0. So the jump passes through the middle.
    if (phase < step)
    {
        const float x = phase / step;
        return x + x - x * x - 1;
    }
    if (phase > 1 - step)
    {
        const float x = (phase - 1) / step;
        return x * x + x + x + 1;
    }
    return 0;
}

float WaveAt(Waveform waveform, float phase, float step)
{
    switch (waveform)
    {
    case Waveform::Sine: return std::sin(2 * Pi * phase);
    case Waveform::Triangle: return 1 - 4 * std::abs(phase - 0.5f);
    case Waveform::Saw: return 2 * phase - 1 - RoundJump(phase, step);
    case Waveform::Pulse:
    {
        // The open part of each period; the rest is silent.
        constexpr float Open = 0.4f;
        // At phase 0.2, the middle of the open part, this gives 1 * 1.2 - 0.2 = 1. The mean
        // without the subtraction is 0.24, so taking away 0.2 leaves little constant offset.
        return phase < Open ? std::sin(Pi * phase / Open) * std::sin(Pi * phase / Open) * (1 + phase) - 0.2f : -0.2f;
    }
    }
    return 0;
}
}

Samples MakeNoise(float seconds, Random& random)
{
    Samples samples(CountOf(seconds));
    for (float& sample : samples)
        sample = random.Float(-1, 1);
    return samples;
}

Samples MakeTone(Waveform waveform, float frequency, float seconds)
{
    return MakeTone(waveform, Samples(CountOf(seconds), frequency));
}

Samples MakeTone(Waveform waveform, const Samples& frequencies)
{
    Samples samples(frequencies.size());
    double  phase = 0;
    for (std::size_t i = 0; i < samples.size(); ++i)
    {
        const float step = frequencies[i] / SamplesPerSecond;
        samples[i]       = WaveAt(waveform, static_cast<float>(phase), step);
        // Adding up steps, instead of multiplying time by frequency, keeps the wave continuous
        // when the frequency changes.
        phase += step;
        phase -= std::floor(phase);
    }
    return samples;
}

// A delay line with the length of one period, which loses high frequencies each time.
Samples MakePluck(float frequency, float seconds, float softness, Random& random)
{
    const float period = SamplesPerSecond / frequency;
    // The smoothing below delays by half a sample; an all-pass filter adds the remaining fraction of the period.
    const auto  length   = static_cast<std::size_t>(period - 0.6f);
    // Line, smoothing and all-pass filter together must delay by exactly one period. At 441 Hz the
    // period is 100: 99 in the line, 0.5 from the smoothing and a fraction of 0.5, which makes
    // tune 1/3.
    const float fraction = period - 0.5f - static_cast<float>(length);
    const float tune     = (1 - fraction) / (1 + fraction);

    Samples string = Filter(MakeNoise(static_cast<float>(length) / SamplesPerSecond, random), Keep::Low,
                            std::min(frequency * (2 + 14 * (1 - softness)), 16'000.f));
    // The length went through seconds and back, so this makes sure that it is exact for the places
    // below.
    string.resize(length);
    // Applied once per period, and frequency * seconds is the number of periods.
    const float loss = std::pow(Thousandth, 1 / (frequency * seconds));

    Samples     samples(CountOf(seconds));
    std::size_t place    = 0;
    float       previous = 0;
    float       tuned    = 0;
    float       last     = 0;
    for (float& sample : samples)
    {
        const float now      = string[place];
        const float smoothed = (now + std::exchange(previous, now)) / 2 * loss;
        // Needs the previous smoothed value, so `last` may only change afterwards.
        tuned                = tune * (smoothed - tuned) + last;
        last                 = smoothed;
        string[place]        = tuned;
        sample               = now;
        place                = (place + 1) % length;
    }
    return Filter(std::move(samples), Keep::High, frequency / 2);
}

Samples Filter(Samples samples, Keep keep, float frequency, float sharpness)
{
    return Filter(std::move(samples), keep, Samples{ frequency }, sharpness);
}

Samples Filter(Samples samples, Keep keep, const Samples& frequencies, float sharpness)
{
    float first   = 0;
    float second  = 0;
    float tangent = 0;
    for (std::size_t i = 0; i < samples.size(); ++i)
    {
        // After the end of the list, the last frequency stays, so a list of one is a fixed filter.
        // The limits keep the tangent finite: at half the sample rate it would have no bound.
        if (i < frequencies.size())
            tangent = std::tan(Pi * std::clamp(frequencies[i], 10.f, 0.45f * SamplesPerSecond) / SamplesPerSecond);
        const float damping = 1 / sharpness;
        // Solved so that high + damping * band + low equals the input. `first` and `second` are
        // the filter's memory, and must be updated after all three are known.
        const float high    = (samples[i] - (damping + tangent) * first - second) / (1 + tangent * (tangent + damping));
        const float band    = tangent * high + first;
        const float low     = tangent * band + second;
        first               = tangent * high + band;
        second              = tangent * band + low;
        // The band is scaled by the damping, so that its own frequency keeps its loudness at any
        // sharpness.
        samples[i]          = keep == Keep::Low ? low : keep == Keep::High ? high : band * damping;
    }
    return samples;
}

Samples Ring(const Samples& hit, std::span<const RingMode> modes, float seconds)
{
    Samples ringing(CountOf(seconds));
    for (const RingMode& mode : modes)
    {
        const float swing   = 2 * Pi * mode.frequency / SamplesPerSecond;
        const float loss    = std::pow(Thousandth, 1 / (mode.seconds * SamplesPerSecond));
        const float forward = 2 * loss * std::cos(swing);
        const float back    = -loss * loss;
        // The recursion alone would make low tones much louder; the sine cancels this, so modes
        // with equal levels start about equally loud.
        const float level   = mode.level * std::sin(swing);
        float       last    = 0;
        float       earlier = 0;
        for (std::size_t i = 0; i < ringing.size(); ++i)
        {
            const float now = forward * last + back * earlier + (i < hit.size() ? hit[i] * level : 0);
            earlier         = std::exchange(last, now);
            ringing[i] += now;
        }
    }
    return ToPeak(std::move(ringing));
}

Samples MakeCurve(std::initializer_list<LevelAt> points, float seconds)
{
    Samples        curve(CountOf(seconds));
    const LevelAt* next = points.begin();
    LevelAt        from = { 0, next->level };
    for (std::size_t i = 0; i < curve.size(); ++i)
    {
        const float now = static_cast<float>(i) / SamplesPerSecond;
        // Points must be in order of time, and there must be at least one. Two points at the same
        // time are both passed here, which makes a jump and avoids a division by zero below.
        // Before the first point, its level applies.
        while (next != points.end() && now >= next->seconds)
            from = *next++;
        curve[i] = next == points.end()
                       ? from.level
                       : from.level + (next->level - from.level) * (now - from.seconds) / (next->seconds - from.seconds);
    }
    return curve;
}

Samples Shape(Samples samples, std::initializer_list<LevelAt> levels)
{
    const Samples curve = MakeCurve(levels, SecondsOf(samples));
    // Converting the length to seconds and back can round for very long sounds, so both sizes are
    // checked.
    for (std::size_t i = 0; i < samples.size() && i < curve.size(); ++i)
        samples[i] *= curve[i];
    return samples;
}

Samples Decay(Samples samples, float seconds, float attackSeconds)
{
    const float loss  = std::pow(Thousandth, 1 / (seconds * SamplesPerSecond));
    float       level = 1;
    for (std::size_t i = 0; i < samples.size(); ++i)
    {
        // Rises from 0 at the first sample. The default of 0.0005 seconds is about 22 samples.
        const float attack = std::min(1.f, static_cast<float>(i) / (attackSeconds * SamplesPerSecond));
        samples[i] *= level * attack;
        level *= loss;
    }
    return samples;
}
