// Sounds of the field other than bat and ball: steps, shouts, a ball that flies past, a quiet morning at the nets, and
// fireworks.

#include "baker/Recipe.h"
#include "baker/sound/Loudness.h"
#include "baker/sound/OggFile.h"
#include "baker/sound/SoundMaker.h"
#include "baker/sound/Space.h"
#include "baker/sound/Speech.h"
#include "baker/sound/Synthesis.h"
#include "engine/Random.h"
#include "engine/reflection/Json.h"
#include "engine/reflection/Reflect.h"

namespace
{
// Spikes in turf: a soft thump, and blades of grass.
Samples MakeStep(Random& random)
{
    // The thump's pitches are drawn for each step, so that a run doesn't repeat one sound.
    const RingMode turf[] = { { random.Float(70, 90), 0.09f, 1 }, { random.Float(130, 160), 0.05f, 0.6f } };
    Samples        step   = Ring(MakeTone(Waveform::Sine, 160, 0.003f), turf, 0.2f);
    const Samples  grass  = Filter(MakeNoise(0.1f, random), Keep::Band, random.Float(1300, 2400), 0.8f);
    // The grass follows the thump by 6 milliseconds. The low filter takes off the hiss that a band
    // as high as 2400 Hz would leave.
    Mix(step, Decay(Filter(grass, Keep::Low, 1500), 0.1f, 0.004f), 0.006f, 0.8f);
    return step;
}

Samples MakeLanding(Random& random)
{
    Samples landing = MakeStep(random);
    // A second step at three quarters of the speed is deeper and longer, which gives the landing
    // its weight.
    Mix(landing, Respeed(MakeStep(random), 0.75f), 0, 0.8f);
    return landing;
}

// The ball's seam hums as it flies past.
Samples MakeBallPast(Random& random)
{
    // The same curve moves the band of the noise and, at 0.18 of its height, the hum. At the top
    // they are at 2300 and 414 Hz. The volume peaks at almost the same moment, 0.13 seconds, so
    // that all of it passes the listener together.
    const Samples pitches = MakeCurve({ { 0, 700 }, { 0.14f, 2300 }, { 0.34f, 600 } }, 0.34f);
    Samples       past    = Filter(MakeNoise(0.34f, random), Keep::Band, pitches, 1.6f);
    Mix(past, MakeTone(Waveform::Triangle, pitches * 0.18f), 0, 0.12f);
    return Shape(std::move(past), { { 0, 0 }, { 0.13f, 1 }, { 0.19f, 0.6f }, { 0.34f, 0 } });
}

Samples MakeSiren(Random&)
{
    Samples siren;
    // The second call begins 0.02 seconds after the first has faded out.
    for (const float at : { 0.f, 0.62f })
    {
        const Samples pitches = MakeCurve({ { 0, 430 }, { 0.18f, 720 }, { 0.5f, 700 }, { 0.6f, 520 } }, 0.6f);
        Samples       horn    = Filter(MakeTone(Waveform::Saw, pitches), Keep::Low, 1500);
        Mix(siren, Shape(std::move(horn), { { 0, 0 }, { 0.05f, 1 }, { 0.5f, 0.9f }, { 0.6f, 0 } }), at);
    }
    return siren;
}

// For a batsman who is out without a run.
Samples MakeDuck(Random& random)
{
    Samples call;
    for (const float at : { 0.f, 0.24f, 0.43f })
    {
        const Samples pitches = MakeCurve({ { 0, 300 }, { 0.03f, 345 }, { 0.17f, 235 } }, 0.17f);
        Samples       throat  = MakeTone(Waveform::Pulse, pitches);
        Mix(throat, MakeNoise(0.17f, random), 0, 0.2f);
        // Both bands filter the throat itself and are added up. One after the other they would
        // nearly cancel the sound.
        Samples quack = Filter(throat, Keep::Band, 1150, 3);
        Mix(quack, Filter(throat, Keep::Band, 2350, 4), 0, 0.6f);
        // The start time also serves as volume: the three quacks have 1, 0.76 and 0.57. A call at
        // 1 second or later would need another rule.
        Mix(call, Shape(std::move(quack), { { 0, 0 }, { 0.015f, 1 }, { 0.12f, 0.7f }, { 0.17f, 0 } }), at, 1 - at);
    }
    return call;
}

// The names serve three times: as names of the recipe, to find the maker in MakeSound, and as file
// names. A new line here is enough for a new sound.
constexpr SoundMaker FieldSounds[] = {
    { "Landing", MakeLanding },
    { "BallPast", MakeBallPast },
    { "Siren", MakeSiren },
    { "Duck", MakeDuck },
};

void BakeFieldSound(Baking& baking)
{
    // Each sound starts from the same seed, so that it doesn't depend on the others in the table.
    Random random(1);
    Stereo sound;
    Mix(sound, MakeSound(FieldSounds, baking.GetSubject(), random), 0, 0);
    sound = PutInto(StadiumEcho, sound, 0.08f);
    baking.Write("Sounds/" + baking.GetSubject() + ".ogg", MakeOgg(FinishEffect(std::move(sound))));
}

// The steps in a bowler's clip, which get louder until his jump.
struct RunUpFacts
{
    // If this stays 0, no step can pass the test in BakeRunUp, and nothing is divided by it.
    float              contactSeconds = 0;
    std::vector<float> steps;
};
}

// The fields are read from the JSON under these names, so a new name here needs the same one in
// the facts.
REFLECT(RunUpFacts)
{
    FIELD(contactSeconds);
    FIELD(steps);
}

namespace
{
void BakeRunUp(Baking& baking)
{
    constexpr float Start = 0.3f;  // before this time he only leans forward

    RunUpFacts                          facts;
    const Bytes                         text    = baking.ReadMade("Clips/Bowling/" + baking.GetSubject() + ".facts.json");
    [[maybe_unused]] const TextProblems ignored = ReadJson(AsText(text), facts);  // ignores the file's other fields

    Random  random(1);
    Samples run;
    // Steps keep the times of the clip, so the sound has to start together with it. Only those
    // between the leaning and the contact count. Volume grows from 0.3 towards 1: with the contact
    // at 2 seconds, a step at 1 second gets 0.65.
    for (const float at : facts.steps)
        if (at > Start && at < facts.contactSeconds)
            Mix(run, MakeStep(random), at, 0.3f + 0.7f * at / facts.contactSeconds);
    Stereo sound;
    Mix(sound, run, 0, 0);
    baking.Write("Sounds/" + baking.GetSubject() + "RunUp.ogg",
                 MakeOgg(SetLoudness(PutInto(StadiumEcho, sound, 0.08f), EffectLoudness)));
}

// The fielding team appeals to the umpire, not quite together.
void BakeAppeal(Baking& baking)
{
    constexpr int Fielders = 7;

    for (int take = 1; take <= 2; ++take)
    {
        Random random(static_cast<std::uint64_t>(take));
        Stereo team;
        for (int fielder = 0; fielder < Fielders; ++fielder)
        {
            // Four of the seven are English and three Scottish, in turn.
            const Narrator               narrator = fielder % 2 == 0 ? Narrator::EnglishMan : Narrator::ScottishMan;
            const std::optional<Samples> voice    = Speak(
                "Howzat!", narrator, { .speed = random.Float(0.8f, 1.05f), .pitch = random.Float(1, 1.35f), .excitement = 1 });
            // One missing voice ends the recipe, rather than leaving a team with too few fielders.
            if (!voice)
                return baking.Fail("Nobody can appeal. Install the packages of packages.txt: ./play does it.");
            // Runs from 0 to 6/7. The farthest fielder keeps only 3000 Hz and about half the
            // volume. Without the cast, the division of whole numbers would give 0 for everybody.
            const float farness = static_cast<float>(fielder) / Fielders;
            Mix(team, Filter(ToPeak(*voice), Keep::Low, 6000 - 3500 * farness), random.Float(-0.8f, 0.8f),
                random.Float(0, 0.22f), 1 - 0.6f * farness);
        }
        baking.Write("Sounds/Appeal" + std::to_string(take) + ".ogg",
                     MakeOgg(FinishEffect(PutInto(StadiumEcho, team, 0.25f), VoiceLoudness)));
    }
}

// A small bird with two or three notes.
Samples MakeBird(Random& random)
{
    Samples     song;
    // Drawn once for each bird, so that its notes stay near each other.
    const float height = random.Float(2600, 4600);
    float       at     = 0;
    for (int note = random.Int(2, 6); note > 0; --note)
    {
        const float   seconds = random.Float(0.05f, 0.14f);
        const float   from    = height * random.Float(0.9f, 1.15f);
        const Samples pitches = MakeCurve({ { 0, from }, { seconds, from * random.Float(0.8f, 1.25f) } }, seconds);
        Mix(song, Shape(MakeTone(Waveform::Sine, pitches), { { 0, 0 }, { seconds * 0.3f, 1 }, { seconds, 0 } }), at);
        // The next note starts after the last one has ended, with a small pause.
        at += seconds + random.Float(0.02f, 0.09f);
    }
    return song;
}

void BakeNets(Baking& baking)
{
    constexpr float LoopSeconds = 40;
    constexpr int   Birds       = 34;
    constexpr int   Knocks      = 9;

    Random        random(1);
    const Samples breeze = Filter(MakeNoise(LoopSeconds, random), Keep::Band, 420, 0.5f);
    Samples       gusts  = breeze;
    // Three whole waves over the loop, between 0.2 and 1 of the volume. The number must stay
    // whole, or the strength of the wind would jump where the loop starts again.
    for (std::size_t i = 0; i < gusts.size(); ++i)
        gusts[i] *= 0.6f + 0.4f * std::sin(2 * Pi * 3 * static_cast<float>(i) / static_cast<float>(gusts.size()));

    Stereo morning;
    Mix(morning, gusts, -0.3f, 0, 0.10f);
    // A second, steady wind on the other side, quieter and higher, fills the pauses between the
    // gusts.
    Mix(morning, Filter(MakeNoise(LoopSeconds, random), Keep::Band, 700, 0.5f), 0.4f, 0, 0.05f);
    for (int bird = 0; bird < Birds; ++bird)
        Mix(morning, MakeBird(random), random.Float(-1, 1), random.Float(0, LoopSeconds), random.Float(0.02f, 0.09f));
    // Somebody is batting a few nets away.
    const RingMode blade[] = { { 430, 0.08f, 1 }, { 690, 0.06f, 0.8f }, { 1150, 0.03f, 0.4f } };
    // Each knock has its own ninth of the loop, about 4.4 seconds, and falls in the middle 60% of
    // it. Two knocks are therefore never closer than about 1.8 seconds, also across the seam.
    for (int knock = 0; knock < Knocks; ++knock)
        Mix(morning, Ring(MakeTone(Waveform::Sine, 900, 0.0006f), blade, 0.2f), 0.7f,
            (static_cast<float>(knock) + random.Float(0.2f, 0.8f)) * LoopSeconds / Knocks, random.Float(0.05f, 0.1f));

    // As with the crowd's loops, the echo must be there before the wrapping. Birds that sing past
    // the end are wrapped too.
    morning = WrapAround(PutInto(StadiumEcho, morning, 0.15f), CountOf(LoopSeconds));
    baking.Write("Sounds/NetsMorning.ogg", MakeOggLoop(SetLoudness(morning, EffectLoudness - 8)));
}

// A shell climbs, bursts, and its stars crackle as they fall.
Samples MakeFirework(Random& random)
{
    const float   climb   = random.Float(0.5f, 0.8f);
    const Samples pitches = MakeCurve({ { 0, 900 }, { climb, random.Float(1500, 2100) } }, climb);
    // The whistle is faint, 0.06 at most, and is gone when the climb ends.
    Samples       shell   = Shape(MakeTone(Waveform::Sine, pitches), { { 0, 0 }, { climb * 0.4f, 0.06f }, { climb, 0 } });

    Samples boom = Decay(Filter(MakeNoise(1.2f, random), Keep::Low, random.Float(160, 260)), 1.1f, 0.002f);
    Mix(boom, Decay(Filter(MakeNoise(0.3f, random), Keep::Band, 900, 0.6f), 0.25f), 0, 0.35f);
    // Brought to its peak before it is mixed, so that the bang stands far above the whistle. It
    // comes after 0.12 seconds of silence: a climb of 0.6 seconds bursts at 0.72.
    Mix(shell, ToPeak(std::move(boom)), climb + 0.12f);
    // Tiny bursts of noise, from 0.3 to at most 1.3 seconds after the climb. The product of two
    // random numbers makes them dense at first and rare later.
    for (int star = 0; star < 40; ++star)
        Mix(shell, Decay(Filter(MakeNoise(0.01f, random), Keep::Band, random.Float(2500, 6000), 1), 0.008f),
            climb + 0.3f + random.Part() * random.Float(0.3f, 1), random.Float(0.08f, 0.25f));
    return shell;
}

void BakeFireworks(Baking& baking)
{
    const auto write = [&baking](const char* name, int shells, float seconds) {
        Random random(1);
        Stereo sky;
        // Each shell has its share of the time and starts in the first 70% of it. With 4 shells in
        // 3 seconds, the third starts between 1.5 and about 2.03 seconds.
        for (int shell = 0; shell < shells; ++shell)
            Mix(sky, MakeFirework(random), random.Float(-0.8f, 0.8f),
                seconds * (static_cast<float>(shell) + random.Float(0, 0.7f)) / static_cast<float>(shells),
                random.Float(0.5f, 1));
        baking.Write("Sounds/" + std::string(name) + ".ogg", MakeOgg(FinishEffect(PutInto(StadiumEcho, sky, 0.4f))));
    };
    write("Fireworks", 4, 3);
    write("GreatFireworks", 14, 8);
}

const Recipe s_FieldSounds({ .names = GetNames(FieldSounds), .bake = &BakeFieldSound });
// Stage 1, because BakeRunUp reads facts that another recipe has to make first.
const Recipe s_RunUps({ .names = { "Medium", "Fast" }, .stage = 1, .bake = &BakeRunUp });
const Recipe s_Appeal({ .names = { "Appeal" }, .bake = &BakeAppeal });
const Recipe s_Nets({ .names = { "NetsMorning" }, .bake = &BakeNets });
// One name, but two files: the great fireworks are written along with the small ones.
const Recipe s_Fireworks({ .names = { "Fireworks" }, .bake = &BakeFireworks });
}
