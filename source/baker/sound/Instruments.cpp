/*
 * Builds the sound of a note from tones, noise and filters. GetInstruments hands out a fixed
 * table; the reader of a score finds a row by its name, calls its function and mixes the result by
 * the row's other columns. Pitched instruments go through PlayPitch, which lets ReadPitch turn the
 * note into hertz, while the tabla and the shaker compare the stroke's name themselves. Either
 * way, an unknown name gives nullopt, which the caller must check. The players keep no state, but
 * several draw from the caller's Random, so the order of calls changes fine details.
 */
#include "baker/sound/Instruments.h"

#include "baker/sound/Synthesis.h"
#include "engine/Math.h"
#include "engine/Random.h"

namespace
{
// For instruments that can play every note.
template <Samples (*Play)(float frequency, float seconds, Random& random)>
std::optional<Samples> PlayPitch(std::string_view note, float seconds, Random& random)
{
    // The template turns a player that takes hertz into a plain function with the signature that
    // Instrument::play needs, so the table can hold it without an object.
    const std::optional<float> frequency = ReadPitch(note);
    return frequency ? std::optional(Play(*frequency, seconds, random)) : std::nullopt;
}

// Nylon strings on a wooden body.
Samples PlayGuitar(float frequency, float, Random& random)
{
    // The length of the note is ignored: a plucked string rings for up to 2.6 seconds, also into
    // the notes after it.
    const Samples string = MakePluck(frequency, 2.6f, 0.6f, random);
    Samples       body   = Filter(string, Keep::Low, 3800);
    Mix(body, Filter(string, Keep::Band, 110, 2), 0, 0.5f);
    Mix(body, Filter(string, Keep::Band, 225, 2.5f), 0, 0.4f);
    return Shape(ToPeak(std::move(body)), { { 0, 1 }, { 2, 0.7f }, { 2.6f, 0 } });
}

// Strings in the background, with slow attacks.
Samples PlayStrings(float frequency, float seconds, Random& random)
{
    constexpr float Attack  = 0.45f;
    constexpr float Release = 0.9f;

    Samples section;
    for (const float cents : { -8.f, -3.f, 2.f, 7.f })
    {
        // A cent is 1/1200 of an octave. For 440 hertz, the outer two voices lie near 438 and
        // 441.8, so they beat about four times a second, which sounds like several players. The
        // random cent keeps two notes from beating in the same way.
        const float detuned = frequency * std::pow(2.f, (cents + random.Float(-1, 1)) / 1200);
        Mix(section, MakeTone(Waveform::Saw, detuned, seconds + Release), 0, 0.25f);
    }
    section = Filter(Filter(std::move(section), Keep::Low, 1100), Keep::Low, 2400);
    return Shape(std::move(section), { { 0, 0 }, { Attack, 0.9f }, { seconds, 1 }, { seconds + Release, 0 } });
}

Samples PlayBass(float frequency, float seconds, Random&)
{
    // Small speakers only play the overtones; the ear adds the low note.
    Samples tone = MakeTone(Waveform::Sine, frequency, seconds + 0.15f);
    // A note of 55 hertz gets overtones at 110 and 165. The filter comes after the mix, so it
    // softens the overtones of high notes most.
    Mix(tone, MakeTone(Waveform::Sine, frequency * 2, seconds + 0.15f), 0, 0.5f);
    Mix(tone, MakeTone(Waveform::Sine, frequency * 3, seconds + 0.15f), 0, 0.5f);
    return Shape(Filter(std::move(tone), Keep::Low, 600),
                 { { 0, 0 }, { 0.012f, 1 }, { 0.25f, 0.75f }, { seconds, 0.5f }, { seconds + 0.15f, 0 } });
}

// A bamboo flute: each note starts slightly low, and long ones tremble.
Samples PlayFlute(float frequency, float seconds, Random& random)
{
    constexpr float Release           = 0.14f;
    constexpr float TremblesPerSecond = 5.1f;

    // One pitch for each sample. The overtones below are multiples of this same curve, so they
    // glide and tremble together with the note.
    Samples pitches = MakeCurve({ { 0, frequency * 0.975f }, { 0.07f, frequency } }, seconds + Release);
    for (std::size_t i = 0; i < pitches.size(); ++i)
    {
        const float now   = static_cast<float>(i) / SamplesPerSecond;
        // No tremble for the first 0.25 seconds, then it grows until 0.65. At 0.45 seconds the
        // depth is half of its most, 0.003, or 0.3% of the pitch.
        const float depth = 0.006f * std::clamp((now - 0.25f) / 0.4f, 0.f, 1.f);
        pitches[i] *= 1 + depth * std::sin(2 * Pi * TremblesPerSecond * now);
    }

    Samples tone = MakeTone(Waveform::Sine, pitches);
    Mix(tone, MakeTone(Waveform::Sine, pitches * 2), 0, 0.28f);
    Mix(tone, MakeTone(Waveform::Sine, pitches * 3), 0, 0.12f);
    Mix(tone, MakeTone(Waveform::Sine, pitches * 4), 0, 0.04f);
    Mix(tone, Filter(MakeNoise(seconds + Release, random), Keep::Band, frequency * 2, 1.5f), 0, 0.1f);
    // The two max calls keep the times rising for short notes. With 0.05 seconds, the points are
    // at 0, 0.06, 0.07, 0.08 and 0.19.
    return Shape(std::move(tone), { { 0, 0 },
                                    { 0.06f, 0.8f },
                                    { std::max(0.07f, seconds * 0.5f), 1 },
                                    { std::max(0.08f, seconds), 0.75f },
                                    { seconds + Release, 0 } });
}

// Trumpets and trombones, which get brighter during a note.
Samples PlayBrass(float frequency, float seconds, Random& random)
{
    constexpr float Release = 0.12f;

    Samples section;
    for (const float cents : { -6.f, 0.f, 5.f })
    {
        const float   detuned = frequency * std::pow(2.f, (cents + random.Float(-1, 1)) / 1200);
        const Samples pitches = MakeCurve({ { 0, detuned * 0.985f }, { 0.05f, detuned } }, seconds + Release);
        Mix(section, MakeTone(Waveform::Saw, pitches), 0, 0.33f);
    }
    const float   length = std::max(0.1f, seconds);
    // The filter's limit over time, as a multiple of the note, so that high and low notes open
    // alike. At 220 hertz it rises to 1320 in 0.07 seconds, then sinks towards 770.
    const Samples bell =
        MakeCurve({ { 0, frequency }, { 0.07f, frequency * 6 }, { length, frequency * 3.5f } }, seconds + Release);
    return Shape(Filter(std::move(section), Keep::Low, bell, 0.9f),
                 { { 0, 0 }, { 0.035f, 1 }, { length, 0.75f }, { length + Release, 0 } });
}

// Metal tongues on a hollow board.
Samples PlayKalimba(float frequency, float, Random& random)
{
    // Each mode has a frequency, the seconds it rings and its level. The factor 5.6 is not a whole
    // number, which makes the short start of the note sound like metal.
    const RingMode tongue[] = { { frequency, 1.5f, 1 }, { frequency * 2, 0.5f, 0.12f }, { frequency * 5.6f, 0.12f, 0.1f } };
    // 0.00125 seconds are half a period at 400 hertz, so the tongue gets a single push in one
    // direction.
    Samples        thumb    = MakeTone(Waveform::Sine, 400, 0.00125f);
    Mix(thumb, MakeNoise(0.002f, random), 0, 0.05f);
    return Ring(thumb, tongue, 1.6f);
}

// The larger tabla drum for the left hand; the palm changes its pitch.
Samples HitBigDrum(float bend)
{
    // A bend of 1 holds the pitch at 82 hertz after the first drop; 1.12 lets it rise to about 92.
    const Samples tone = MakeTone(Waveform::Sine, MakeCurve({ { 0, 105 }, { 0.05f, 82 }, { 0.3f, 82 * bend } }, 0.5f));
    return Decay(tone, 0.55f, 0.004f);
}

// The smaller tabla drum, for the right hand. It is tuned, and its overtones are multiples of the note.
Samples HitSmallDrum(std::initializer_list<float> levels, float seconds, Random& random)
{
    constexpr float Tuning = 293.66f;  // D4

    std::vector<RingMode> modes;
    float                 step = 0;
    for (const float level : levels)
    {
        // Counted up before its use, so the first level belongs to the note itself and the square
        // root is never 0. Higher modes fade sooner: with 0.6 seconds, the second rings for 0.42
        // and the third for 0.35.
        ++step;
        modes.push_back({ Tuning * step, seconds / std::sqrt(step), level });
    }
    Samples finger = MakeTone(Waveform::Sine, 700, 0.0007f);
    Mix(finger, MakeNoise(0.002f, random), 0, 0.15f);
    return Ring(finger, modes, seconds);
}

// Strokes have the names that tabla players use.
std::optional<Samples> PlayTabla(std::string_view stroke, float, Random& random)
{
    // Takes the small drum by value, because the big one is mixed into it. Callers lower the small
    // drum first, to leave room for both.
    const auto both = [](Samples small, float bend) {
        Mix(small, HitBigDrum(bend), 0, 0.9f);
        return small;
    };
    if (stroke == "ge")
        return HitBigDrum(1.12f);
    if (stroke == "na")
        return HitSmallDrum({ 0.2f, 0.6f, 1, 0.4f, 0.15f }, 0.35f, random);
    if (stroke == "ti")
        return HitSmallDrum({ 0.6f, 1, 0.5f }, 0.05f, random) * 0.9f;
    if (stroke == "ka")
        return ToPeak(Decay(Filter(MakeNoise(0.05f, random), Keep::Band, 420, 1), 0.05f)) * 0.6f;
    if (stroke == "dha")
        return both(HitSmallDrum({ 0.2f, 0.6f, 1, 0.4f, 0.15f }, 0.35f, random) * 0.6f, 1);
    if (stroke == "dhi")
        return both(HitSmallDrum({ 1, 0.5f, 0.2f }, 0.6f, random) * 0.5f, 1.15f);
    return std::nullopt;
}

std::optional<Samples> PlayShaker(std::string_view stroke, float, Random& random)
{
    // 0 stands for an unknown stroke here, so a real stroke can't have this level.
    const float level = stroke == "x" ? 0.5f : stroke == "X" ? 1 : 0;
    if (level == 0)
        return std::nullopt;
    return Shape(Filter(MakeNoise(0.12f, random), Keep::High, 5500), { { 0, 0 }, { 0.025f, level }, { 0.11f, 0 } });
}

// The level also scales the echo: strings reach the echo at 0.10 * 0.50 = 0.05. The array lives as
// long as the program, so the span from GetInstruments stays valid.
constexpr Instrument Instruments[] = {
    //            plays                    side    echo   level
    { "guitar", PlayPitch<PlayGuitar>, -0.25f, 0.20f, 0.50f },
    { "strings", PlayPitch<PlayStrings>, 0.00f, 0.50f, 0.10f },
    { "bass", PlayPitch<PlayBass>, 0.00f, 0.03f, 0.24f },
    { "flute", PlayPitch<PlayFlute>, 0.12f, 0.50f, 0.20f },
    { "brass", PlayPitch<PlayBrass>, -0.10f, 0.40f, 0.22f },
    { "kalimba", PlayPitch<PlayKalimba>, 0.40f, 0.40f, 0.30f },
    { "tabla", PlayTabla, 0.10f, 0.15f, 0.40f },
    { "shaker", PlayShaker, -0.45f, 0.10f, 0.07f },
};
}

std::span<const Instrument> GetInstruments()
{
    return Instruments;
}

std::optional<float> ReadPitch(std::string_view note)
{
    // The index of a letter is its distance from c: d is 2, e is 4, f is 5. The gaps are the black
    // keys.
    constexpr std::string_view Letters = "c d ef g a b";  // by half tones

    // A space has to be refused first, since it would be found in the gaps.
    const std::size_t letter = note.empty() || note[0] == ' ' ? std::string_view::npos : Letters.find(note[0]);
    if (letter == std::string_view::npos)
        return std::nullopt;
    int halfTones = static_cast<int>(letter);
    note.remove_prefix(1);
    // The first letter is gone by now, so a b here can only mean flat: "b4" is a plain b, and
    // "bb4" is a half tone lower.
    if (note.starts_with('#') || note.starts_with('b'))
    {
        halfTones += note[0] == '#' ? 1 : -1;
        note.remove_prefix(1);
    }
    if (note.size() != 1 || note[0] < '0' || note[0] > '8')
        return std::nullopt;
    // Octaves begin at c. "a4" gives 9 + 48 = 57, the same as A4, and so exactly 440. "cb4" gives
    // 47, which is the b of octave 3.
    halfTones += 12 * (note[0] - '0');
    constexpr int A4 = 12 * 4 + 9;
    return 440 * std::pow(2.f, static_cast<float>(halfTones - A4) / 12);
}
