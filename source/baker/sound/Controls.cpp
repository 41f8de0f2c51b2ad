// The sounds of buttons, messages and small successes. They are heard often, so they are short, warm and soft.

#include "baker/Recipe.h"
#include "baker/sound/Loudness.h"
#include "baker/sound/OggFile.h"
#include "baker/sound/SoundMaker.h"
#include "baker/sound/Space.h"
#include "baker/sound/Synthesis.h"
#include "engine/Random.h"

namespace
{
// All are in D major, like the music of the menus.
constexpr float D5      = 587.33f;
constexpr float FSharp5 = 739.99f;
constexpr float A5      = 880;
constexpr float D6      = 1174.66f;
constexpr float FSharp6 = 1479.98f;
constexpr float A6      = 1760;

// The bars of a marimba ring at 1, 4 and about 10 times their note.
Samples MakeBar(float frequency, float seconds)
{
    const RingMode modes[] = { { frequency, seconds, 1 },
                               { frequency * 3.98f, seconds * 0.3f, 0.25f },
                               { frequency * 9.9f, seconds * 0.1f, 0.06f } };
    return Ring(MakeTone(Waveform::Sine, 400, 0.00125f), modes, seconds * 1.2f);
}

// Plays notes one after another, each a little softer.
Samples MakeBars(std::initializer_list<float> frequencies, float apartSeconds, float seconds)
{
    Samples notes;
    float   at    = 0;
    float   level = 1;
    for (const float frequency : frequencies)
    {
        Mix(notes, MakeBar(frequency, seconds), at, level);
        at += apartSeconds;
        level *= 0.85f;
    }
    return notes;
}

Samples MakeClick(Random& random)
{
    const RingMode wood[] = { { 620, 0.035f, 1 }, { 1240, 0.03f, 0.6f }, { 2300, 0.015f, 0.2f } };
    Samples        click  = Ring(MakeTone(Waveform::Sine, 500, 0.001f), wood, 0.08f);
    Mix(click, Decay(Filter(MakeNoise(0.01f, random), Keep::Band, 3000), 0.01f), 0, 0.04f);
    return click;
}

// Like a drop of water, but with rising pitch.
Samples MakeMessage(Random&)
{
    const Samples pitches = MakeCurve({ { 0, 420 }, { 0.08f, 760 }, { 0.12f, 800 } }, 0.12f);
    return Decay(MakeTone(Waveform::Sine, pitches), 0.16f, 0.006f);
}

Samples MakeRivalFound(Random&)
{
    return MakeBars({ D5, A5, D6 }, 0.09f, 0.6f);
}

Samples MakeConnected(Random&)
{
    return MakeBars({ A5, D6 }, 0.07f, 0.35f);
}

Samples MakeStar(Random&)
{
    return MakeBars({ A5, D6, FSharp6, A6, 2 * D6 }, 0.05f, 0.55f);
}

Samples MakeWheelEnd(Random& random)
{
    Samples notes = MakeBars({ D5, FSharp5, A5, D6, FSharp6 }, 0.07f, 0.9f);
    Mix(notes, Decay(Filter(MakeNoise(1, random), Keep::High, 6500), 0.9f, 0.01f), 0.28f, 0.03f);
    return notes;
}

constexpr SoundMaker Signals[] = {
    { "Click", MakeClick },         { "Message", MakeMessage }, { "RivalFound", MakeRivalFound },
    { "Connected", MakeConnected }, { "Star", MakeStar },       { "WheelEnd", MakeWheelEnd },
};

void BakeSignal(Baking& baking)
{
    Random random(1);
    Stereo sound;
    Mix(sound, MakeSound(Signals, baking.GetSubject(), random), 0, 0);
    sound = PutInto(RoomEcho, sound, 0.12f);
    baking.Write("Sounds/" + baking.GetSubject() + ".ogg", MakeOgg(FinishEffect(std::move(sound))));
}

// The clicks of a prize wheel.
void BakeWheel(Baking& baking)
{
    constexpr int   Pegs       = 12;
    constexpr float PegSeconds = 0.085f;
    Random          random(1);
    const Samples   click = MakeClick(random);
    Stereo          wheel;
    for (int peg = 0; peg < Pegs; ++peg)
        Mix(wheel, Respeed(click, random.Float(0.95f, 1.05f)), 0, static_cast<float>(peg) * PegSeconds, random.Float(0.8f, 1));
    baking.Write("Sounds/WheelLoop.ogg",
                 MakeOggLoop(SetLoudness(WrapAround(wheel, CountOf(Pegs * PegSeconds)), EffectLoudness)));
}

const Recipe s_Signals({ .names = GetNames(Signals), .bake = &BakeSignal });
const Recipe s_Wheel({ .names = { "WheelLoop" }, .bake = &BakeWheel });
}
