/*
 * Changes the pitch and speed of a voice by cutting it into overlapping periods and laying them
 * out anew. LookAt measures pitch and loudness every 0.005 seconds, and FindMarks uses this to
 * place a mark in each period. Sing then walks through the output, takes the mark that belongs to
 * each place, and has AddSwing copy the sound around it. The distance to the next copy, from
 * FrequencyFor, sets the new pitch. The copied periods keep their own shape, which is why the
 * speaker still sounds the same.
 */
#include "baker/sound/Melody.h"

#include "baker/sound/Synthesis.h"
#include "engine/Math.h"

namespace
{
constexpr float LowestVoice      = 65;  // hertz
constexpr float HighestVoice     = 380;
constexpr float SecondsPerLook   = 0.005f;
constexpr float LeastLikeness    = 0.55f;  // the least similarity of neighbouring periods for a voiced sound
constexpr float UnvoicedPeriod   = 0.004f;
constexpr int   LooksOfSmoothing = 4;

// The voice's pitch, measured at even intervals.
struct Look
{
    float frequency = 0;  // 0: unvoiced
    float loudness  = 0;
};

float FindFrequency(const Samples& voice, std::size_t place)
{
    constexpr auto Longest  = static_cast<std::size_t>(SamplesPerSecond / LowestVoice);
    constexpr auto Shortest = static_cast<std::size_t>(SamplesPerSecond / HighestVoice);
    constexpr auto Stride   = 4;  // the samples are much finer than the voice's pitch needs
    // The loop below reads up to two of the longest periods ahead. The last 0.03 seconds of a
    // voice therefore count as unvoiced, until the median in LookAt.
    if (place + 2 * Longest >= voice.size())
        return 0;

    float       best   = 0;
    std::size_t period = 0;
    for (std::size_t shift = Shortest; shift <= Longest; shift += 2)
    {
        float alike  = 0;
        // The small start keeps silence from dividing by 0, and makes very faint noise count as
        // unlike.
        float energy = 1e-4f;
        for (std::size_t i = place; i < place + Longest; i += Stride)
        {
            alike += voice[i] * voice[i + shift];
            // The mean of both energies is never less than their product, so the likeness is at
            // most 1, for two equal periods.
            energy += (voice[i] * voice[i] + voice[i + shift] * voice[i + shift]) / 2;
        }
        // Two periods are as similar as one, so the shortest is chosen.
        if (alike / energy > best * 1.05f)
        {
            // Shifts are tried from short to long, and a longer one must be 5% better. If 0.005
            // seconds reach 0.90, then 0.93 at 0.010 is not enough, and the pitch stays 200 hertz
            // instead of 100.
            best   = alike / energy;
            period = shift;
        }
    }
    // If nothing was alike, `period` is still 0, but then `best` is 0 too and there is no
    // division.
    return best > LeastLikeness ? static_cast<float>(SamplesPerSecond) / static_cast<float>(period) : 0;
}

// Takes a copy, because nth_element reorders it. Of an even count, it returns the upper of the two
// middle numbers.
float Median(std::vector<float> numbers)
{
    if (numbers.empty())
        return 0;
    const auto middle = numbers.begin() + static_cast<std::ptrdiff_t>(numbers.size() / 2);
    std::nth_element(numbers.begin(), middle, numbers.end());
    return *middle;
}

std::vector<Look> LookAt(const Samples& voice)
{
    // Only for the pitch: without hiss and rumble, neighbouring periods are easier to compare.
    // Loudness is taken from the whole voice.
    const Samples     deep = Filter(Filter(voice, Keep::Low, 900), Keep::High, 60);
    const std::size_t step = CountOf(SecondsPerLook);
    std::vector<Look> looks;
    for (std::size_t place = 0; place < voice.size(); place += step)
    {
        Look look;
        for (std::size_t i = place; i < std::min(place + 4 * step, voice.size()); ++i)
            look.loudness += voice[i] * voice[i];
        // The window of 0.02 seconds counts as full even at the end of the voice, so the last
        // looks fade out.
        look.loudness  = std::sqrt(look.loudness / static_cast<float>(4 * step));
        look.frequency = FindFrequency(deep, place);
        looks.push_back(look);
    }

    // Corrects single values that are wrong by an octave.
    const std::vector<Look> raw = looks;
    for (std::size_t i = 0; i < raw.size(); ++i)
    {
        std::vector<float> near;
        // Reads from the copy, so corrected values don't influence the next ones. A single 60
        // among eight values near 120 disappears. Unvoiced zeros count as well: one voiced look
        // among unvoiced ones becomes unvoiced, and a short gap is closed.
        for (std::size_t j = i > LooksOfSmoothing ? i - LooksOfSmoothing : 0;
             j < std::min(raw.size(), i + LooksOfSmoothing + 1); ++j)
            near.push_back(raw[j].frequency);
        looks[i].frequency = Median(near);
    }
    return looks;
}

// The start of each period of the voice.
std::vector<std::size_t> FindMarks(const Samples& voice, const std::vector<Look>& looks)
{
    const Samples            deep = Filter(voice, Keep::Low, 700);
    std::vector<std::size_t> marks;
    for (std::size_t place = 0; place < voice.size();)
    {
        const float frequency = looks[place / CountOf(SecondsPerLook)].frequency;
        const auto  period    = CountOf(frequency > 0 ? 1 / frequency : UnvoicedPeriod);
        if (frequency > 0)
        {
            // Moves the mark to the highest sample within a fifth of a period, so that it sits at
            // the same point of each period and small errors of the pitch don't add up.
            const std::size_t from = place > period / 5 ? place - period / 5 : 0;
            const std::size_t to   = std::min(place + period / 5, voice.size() - 1);
            place                  = static_cast<std::size_t>(std::max_element(deep.begin() + static_cast<std::ptrdiff_t>(from),
                                                                               deep.begin() + static_cast<std::ptrdiff_t>(to) + 1) -
                                                              deep.begin());
        }
        // The search can go back, so this keeps the marks rising, as Sing expects. The first place
        // is always added, so a voice that isn't empty has a mark.
        if (marks.empty() || place > marks.back())
            marks.push_back(place);
        place = std::max(place, marks.back()) + period;
    }
    return marks;
}

float TuneAt(const std::vector<float>& tune, float part)
{
    if (tune.size() < 2)
        return 1;
    // With the tune 1, 1.2, 0.9 and the part 0.75, the place is 1.5: halfway between 1.2 and 0.9,
    // so 1.05. At part 1, the limit on `first` keeps first + 1 inside.
    const float place = part * static_cast<float>(tune.size() - 1);
    const auto  first = std::min(static_cast<std::size_t>(place), tune.size() - 2);
    return std::lerp(tune[first], tune[first + 1], place - static_cast<float>(first));
}

float FrequencyFor(const std::vector<Look>& looks, float middle, float loudest, float at, const Melody& melody)
{
    // Interpolated, so that the melody has no steps.
    const float place  = std::min(at / SecondsPerLook, static_cast<float>(looks.size() - 1));
    const auto  first  = static_cast<std::size_t>(place);
    const Look& look   = looks[first];
    const Look& next   = looks[std::min(first + 1, looks.size() - 1)];
    const float part   = place - static_cast<float>(first);
    // Before an unvoiced look the pitch is held, because sliding towards its 0 would make the
    // voice drop.
    const float spoken = next.frequency > 0 ? look.frequency + (next.frequency - look.frequency) * part : look.frequency;
    // 0 at half of the greatest loudness and 0.5 at the loudest. With a stress of 0.2, the loudest
    // syllables are 10% higher.
    const float stress = (look.loudness + (next.loudness - look.loudness) * part) / loudest - 0.5f;
    // The range is an exponent: with a middle of 120 and 150 spoken, 2 gives 120 * 1.25 * 1.25 =
    // 187.5, and 0 gives a flat 120. Needs a middle above 0, which Sing ensures by asking only for
    // voiced places.
    const float wanted = middle * melody.pitch * std::pow(spoken / middle, melody.range) * (1 + melody.stress * stress);
    return std::clamp(wanted * TuneAt(melody.tune, place / static_cast<float>(looks.size())), LowestVoice, 1.5f * HighestVoice);
}

// Adds two periods around a mark, faded in and out.
void AddSwing(Samples& into, std::size_t at, const Samples& voice, std::size_t mark, std::size_t period)
{
    for (std::size_t i = 0; i < 2 * period; ++i)
    {
        const std::size_t from = mark + i;
        const std::size_t to   = at + i;
        // Both places are kept one period too high, because the indices are unsigned and can't go
        // below 0. Parts outside either sound are left out.
        if (from < period || from - period >= voice.size() || to < period || to - period >= into.size())
            continue;
        // Rises from 0 to 1 at the mark and falls back to 0. Two swings that are one period apart
        // add up to 1, so an unchanged pitch keeps its loudness.
        const float fade = 0.5f - 0.5f * std::cos(Pi * static_cast<float>(i) / static_cast<float>(period));
        into[to - period] += voice[from - period] * fade;
    }
}
}

// Copies each period of the voice to its new distance from the last one, which changes the pitch.
Samples Sing(const Samples& voice, const Melody& melody)
{
    const std::vector<Look>        looks = LookAt(voice);
    const std::vector<std::size_t> marks = FindMarks(voice, looks);

    std::vector<float> frequencies;
    float              loudest = 1e-3f;
    for (const Look& look : looks)
    {
        if (look.frequency > 0)
            frequencies.push_back(look.frequency);
        loudest = std::max(loudest, look.loudness);
    }
    const float middle = Median(frequencies);

    Samples     sung(static_cast<std::size_t>(static_cast<float>(voice.size()) / melody.speed));
    std::size_t mark = 0;
    for (std::size_t place = 0; place < sung.size();)
    {
        // The place in the original voice. At a speed of 0.5 it moves half as fast, so periods are
        // used about twice; at 2, about every other one is skipped.
        const auto from = static_cast<std::size_t>(static_cast<float>(place) * melody.speed);
        while (mark + 1 < marks.size() && marks[mark + 1] <= from)
            ++mark;

        const float at        = static_cast<float>(from) / SamplesPerSecond;
        const float frequency = looks[std::min(from / CountOf(SecondsPerLook), looks.size() - 1)].frequency;
        const auto  period    = CountOf(frequency > 0 ? 1 / frequency : UnvoicedPeriod);
        AddSwing(sung, place, voice, marks[mark], period);
        // Voiced sounds move on by the new period, others by the fixed one, so hiss isn't changed
        // by the melody. The limits in FrequencyFor keep this step above 0, and so the loop ends.
        place += frequency > 0 ? CountOf(1 / FrequencyFor(looks, middle, loudest, at, melody)) : period;
    }
    return sung;
}
