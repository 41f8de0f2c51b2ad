// The sounds of the crowd, made of many single voices and hands.

#include "baker/Recipe.h"
#include "baker/sound/Loudness.h"
#include "baker/sound/OggFile.h"
#include "baker/sound/Space.h"
#include "baker/sound/Speech.h"
#include "baker/sound/Synthesis.h"
#include "engine/Random.h"

#include <fmt/format.h>

namespace
{
// The murmur's voices start anywhere in this span, and MakeMurmur gives the same length to
// WrapAround. Both have to agree, or the loop gets a hole or a crowded part.
constexpr float MurmurSeconds = 97;

// Small talk for the background. No words can be understood in the result.
constexpr const char* SmallTalk[] = {
    "Well, I told him we should have come a little earlier, but he never listens to me.",
    "Do you want something to drink? I'm going down before the end of the over.",
    "He bowled beautifully this morning, didn't he? Right on the spot, ball after ball.",
    "My grandfather used to sit exactly here, every summer, with his radio and his sandwiches.",
    "Look at that cloud over there. I hope it goes round us, I have no umbrella.",
    "No, no, move the fielder a little squarer, everybody can see that from up here.",
};

// Adds a person at a random place in the crowd. More distant ones are softer and duller.
void Seat(Stereo& crowd, const Samples& person, float atSeconds, Random& random)
{
    // One number sets both tone and volume, so that they fit the same distance. It is squared for
    // the tone, which makes the middle distance dull already: 0.15 keeps about 770 Hz, 0.5 keeps
    // 1450 Hz, and 1 keeps 3700 Hz.
    const float nearness = random.Float(0.15f, 1);
    Mix(crowd, Filter(person, Keep::Low, 700 + 3000 * nearness * nearness), random.Float(-1, 1), atSeconds, nearness);
}

// Like Seat, but a shout stays sharper over a distance.
void SeatShout(Stereo& crowd, const Samples& shout, float atSeconds, Random& random)
{
    // Not squared here: even the farthest shout, at 0.15, keeps 2775 Hz, and the nearest 8300 Hz.
    const float nearness = random.Float(0.15f, 1);
    Mix(crowd, Filter(shout, Keep::Low, 1800 + 6500 * nearness), random.Float(-1, 1), atSeconds, nearness);
}

// Speaks each text once with each narrator, then scatters copies of these 18 recordings over the
// loop. If a single one can't be spoken there is no result at all, which MakeMurmur passes on and
// BakeMurmur reports.
std::optional<Stereo> MakeTalk(Random& random)
{
    // About ten of them begin in each second of the loop.
    constexpr int Talkers = 930;

    std::vector<Samples> talks;
    for (const char* text : SmallTalk)
        for (const Narrator narrator : { Narrator::EnglishMan, Narrator::EnglishWoman, Narrator::ScottishMan })
        {
            std::optional<Samples> talk = Speak(text, narrator, { .excitement = random.Part() });
            if (!talk)
                return std::nullopt;
            talks.push_back(std::move(*talk));
        }

    Stereo crowd;
    for (int i = 0; i < Talkers; ++i)
    {
        // This relies on Int leaving out its upper bound: for 18 talks the index must stay within
        // 0 to 17.
        const Samples& talk = talks[static_cast<std::size_t>(random.Int(0, static_cast<int>(talks.size())))];
        // Each recording is used about 50 times, so every copy gets its own speed, and with it
        // another voice and rhythm.
        Seat(crowd, Respeed(talk, random.Float(0.85f, 1.2f)), random.Float(0, MurmurSeconds), random);
    }
    // Without the deep parts of so many voices, which would drown the rest, and which small speakers can't play.
    return Stereo{ Filter(std::move(crowd.left), Keep::High, 380), Filter(std::move(crowd.right), Keep::High, 380) };
}

// A very short burst of noise. The band decides what the hands sound like. ToPeak comes last,
// because the filter and the fading let through a different amount each time, and callers set the
// volume themselves.
Samples MakeClap(Random& random)
{
    const float hands = random.Float(900, 2300);  // flat or hollow hands
    return ToPeak(Decay(Filter(MakeNoise(0.03f, random), Keep::Band, hands, 1.3f), random.Float(0.015f, 0.03f)));
}

// Each person has his own rhythm, and stops at his own time.
Stereo MakeClapping(int people, float seconds, Random& random)
{
    Stereo crowd;
    for (int person = 0; person < people; ++person)
    {
        // Between about 3.3 and 5.3 claps a second.
        const float   period = random.Float(0.19f, 0.3f);
        // For 7 seconds of clapping, people stop between 4.2 and 7 seconds, so the applause thins
        // out instead of breaking off.
        const float   end    = seconds * random.Float(0.6f, 1);
        // Made once for each person: his hands stay the same, and only time and strength change
        // from clap to clap.
        const Samples clap   = MakeClap(random);
        Samples       all;
        // The step is drawn anew after each clap, up to 7% off the person's period, so that nobody
        // claps like a machine. The volume stays full until half of his time, then falls evenly to
        // nothing: with an end of 4 seconds, a clap at 3 seconds has half its strength.
        for (float at = random.Float(0, 0.5f); at < end; at += period * random.Float(0.93f, 1.07f))
            Mix(all, clap, at, random.Float(0.7f, 1) * std::min(1.f, 2 * (end - at) / end));
        // The whole row is seated at once, so that all claps of a person come from one place. Its
        // times are already counted from the start, hence the 0.
        Seat(crowd, all, 0, random);
    }
    return crowd;
}

struct Vowel
{
    // MakeShout turns each into a band filter over the same throat.
    float first, second, third;  // resonances of the mouth, in hertz
};
constexpr Vowel Ah{ 780, 1250, 2600 };
constexpr Vowel Yeah{ 660, 1750, 2550 };
constexpr Vowel Oh{ 560, 950, 2450 };
constexpr Vowel Ooh{ 380, 820, 2300 };

// How people react to what they have seen.
struct Mood
{
    // One is drawn for each shout. A vowel that stands here twice comes twice as often, as Ooh
    // does in Suspense.
    std::array<Vowel, 3> vowels;
    float                shortest, longest;   // seconds of one shout
    // Joy, for a speaker at 300 Hz, starts at 240, jumps to 345, sinks back to 300 and ends at
    // 210.
    float                start, middle, end;  // its pitch, relative to the speaker's own
};
constexpr Mood Joy{ { Ah, Yeah, Oh }, 1.2f, 4.2f, 0.8f, 1.15f, 0.7f };
constexpr Mood Suspense{ { Ooh, Oh, Ooh }, 0.7f, 1.6f, 0.85f, 1.2f, 0.95f };
constexpr Mood Pity{ { Oh, Ah, Ooh }, 0.9f, 1.9f, 1.1f, 0.95f, 0.6f };

// The shout of one person, from beginning to end.
Samples MakeShout(const Mood& mood, Random& random)
{
    const float seconds = random.Float(mood.shortest, mood.longest);
    const float pitch   = random.Float(200, 480);
    const float size    = random.Float(0.92f, 1.15f);  // the size of his head
    // The fixed 0.25 seconds must come before 60% of the shout. The shortest mood lasts 0.7
    // seconds, which gives 0.42, so the points stay in order. A mood with shouts under about 0.42
    // seconds would break this.
    Samples     pitches = MakeCurve(
        { { 0, pitch * mood.start }, { 0.25f, pitch * mood.middle }, { seconds * 0.6f, pitch }, { seconds, pitch * mood.end } },
        seconds);
    float wobble = 0;
    for (float& now : pitches)
    {
        // A random walk that is pulled back to zero a little with each sample. Without the pull
        // the pitch would drift away in a long shout; with it, the voice mostly stays within a few
        // percent of its note.
        wobble = wobble * 0.9995f + random.Float(-1, 1) * 0.0007f;
        now *= 1 + wobble;
    }

    // A shouting voice is sharper, not only louder.
    constexpr float Singer = 3500;
    // Both tones follow the same pitches, wobble included, so they sound as one voice. The noise
    // adds breath and is cut to the same length.
    Samples         throat = MakeTone(Waveform::Pulse, pitches);
    Mix(throat, MakeTone(Waveform::Saw, pitches), 0, 0.33f);
    Mix(throat, Filter(MakeNoise(SecondsOf(throat), random), Keep::High, 1000), 0, 0.35f);
    // The upper bound 3 is left out, so the index is 0, 1 or 2.
    const Vowel& vowel = mood.vowels[static_cast<std::size_t>(random.Int(0, 3))];
    // The four bands lie side by side: each filters the throat, not the result of the one before,
    // which would leave almost nothing. The size moves them all by the same factor, so the vowel
    // is still understood: at 1.1, Ah has 858 and 1375 Hz.
    Samples      shout = Filter(throat, Keep::Band, vowel.first * size, 4);
    Mix(shout, Filter(throat, Keep::Band, vowel.second * size, 6), 0, 0.9f);
    Mix(shout, Filter(throat, Keep::Band, vowel.third * size, 8), 0, 0.8f);
    Mix(shout, Filter(throat, Keep::Band, Singer * size, 8), 0, 0.35f);
    // Here too a fixed time, 0.12 seconds, must come before a relative one, half of the shout.
    // ToPeak makes shouts of all vowels and pitches equally strong, so that only the seat decides
    // how loud they are.
    return ToPeak(Shape(std::move(shout), { { 0, 0 }, { 0.12f, 1 }, { seconds * 0.5f, 0.7f }, { seconds, 0 } }));
}

// Slides up by half and back again: from 2000 Hz to 3000, slightly down to 2900, and back to 2000.
// The volume reaches zero exactly where the pitch curve ends, so there is no click.
Samples MakeWhistle(Random& random)
{
    const float low = random.Float(1700, 2200);
    Samples     tone =
        MakeTone(Waveform::Sine, MakeCurve({ { 0, low }, { 0.12f, low * 1.5f }, { 0.3f, low * 1.45f }, { 0.5f, low } }, 0.5f));
    return Shape(std::move(tone), { { 0, 0 }, { 0.03f, 1 }, { 0.4f, 0.8f }, { 0.5f, 0 } });
}

// Some seconds of cheering, then applause.
Stereo MakeCheer(Random& random)
{
    constexpr int   People = 220, LaterShouts = 330, Whistles = 6;
    constexpr float HeldSeconds = 3, FallingSeconds = 5;

    // The clapping may last 9 seconds, longer than new shouts keep coming, so applause is what
    // remains.
    Stereo crowd = MakeClapping(People, HeldSeconds + FallingSeconds + 1, random);
    // The product of two random parts is mostly small. The first shouts crowd together right after
    // the event, with a few late ones up to 0.8 seconds.
    for (int i = 0; i < People; ++i)
        SeatShout(crowd, MakeShout(Joy, random), random.Part() * random.Part() * 0.8f, random);
    // These keep the cheer alive. They start at 5.5 seconds at the latest, and get rarer towards
    // that time.
    for (int i = 0; i < LaterShouts; ++i)
        SeatShout(crowd, MakeShout(Joy, random),
                  HeldSeconds * random.Part() + FallingSeconds / 2 * random.Part() * random.Part(), random);
    for (int i = 0; i < Whistles; ++i)
        SeatShout(crowd, MakeWhistle(random), random.Float(0.6f, HeldSeconds + 1), random);
    // The echo is put on the finished mix, so that everybody shouts in the same stadium.
    return PutInto(StadiumEcho, crowd, 0.7f);
}

// The ball is in the air, and the noise rises.
Stereo MakeRise(Random& random)
{
    constexpr int   People      = 160;
    constexpr float RiseSeconds = 1.8f, Seconds = 4.5f;

    // A third of the people, 53, clap quietly under the shouts.
    Stereo crowd = MakeClapping(People / 3, Seconds, random) * 0.35f;
    // The root moves the starts towards the end of the rise: only a quarter of the shouts begin in
    // its first half.
    for (int i = 0; i < People; ++i)
        SeatShout(crowd, MakeShout(Joy, random), RiseSeconds * std::sqrt(random.Part()), random);
    // The volume rises as well as the number of voices. This is done before the echo, so that the
    // echo grows along with the crowd.
    for (Samples* channel : { &crowd.left, &crowd.right })
        *channel = Shape(std::move(*channel), { { 0, 0.1f }, { RiseSeconds / 2, 0.3f }, { RiseSeconds, 1 } });
    return PutInto(StadiumEcho, crowd, 0.7f);
}

// Everybody at once, and soon over.
Stereo MakeSigh(const Mood& mood, Random& random)
{
    constexpr int People = 160;

    Stereo crowd;
    // All start within 0.35 seconds, most of them much earlier, which makes it one common sound.
    for (int i = 0; i < People; ++i)
        SeatShout(crowd, MakeShout(mood, random), random.Part() * random.Part() * 0.35f, random);
    return PutInto(StadiumEcho, crowd, 0.6f);
}

// A plastic horn, blown rhythmically.
Samples MakeHorn(Random& random)
{
    // Drawn once, because a horn has only one note for all three blasts.
    const float pitch = random.Float(390, 520);
    Samples     call;
    float       at = 0;
    for (const float seconds : { 0.18f, 0.18f, 0.5f })
    {
        const Samples tone = Filter(MakeTone(Waveform::Saw, pitch, seconds), Keep::Band, 1300, 1);
        // The fade begins 0.04 seconds before the end. A blast must therefore be longer than 0.07
        // seconds, or the points get out of order.
        Mix(call, Shape(ToPeak(tone), { { 0, 0 }, { 0.03f, 1 }, { seconds - 0.04f, 0.8f }, { seconds, 0 } }), at);
        // A short pause follows each blast, so they start at 0, 0.28 and 0.56 seconds.
        at += seconds + 0.1f;
    }
    return call;
}

// Talk, with single shouts, whistles and horns, and clapping in parts of the ground.
std::optional<Stereo> MakeMurmur(Random& random)
{
    constexpr int Shouts = 230, Whistles = 14, Horns = 10, ClappingCorners = 8;

    // Talk comes first, as the only part that can fail.
    std::optional<Stereo> crowd = MakeTalk(random);
    if (!crowd)
        return std::nullopt;
    const auto anyTime = [&random] { return random.Float(0, MurmurSeconds); };
    // Shouts come out of MakeShout at full strength, so this factor keeps them behind the talk.
    for (int i = 0; i < Shouts; ++i)
        Seat(*crowd, MakeShout(Joy, random) * 0.35f, anyTime(), random);
    for (int i = 0; i < Whistles; ++i)
        Seat(*crowd, MakeWhistle(random) * 0.08f, anyTime(), random);
    for (int i = 0; i < Horns; ++i)
        Seat(*crowd, MakeHorn(random) * 0.5f, anyTime(), random);
    // The clapping is already stereo, so this Mix takes no place: its numbers are time and volume.
    for (int i = 0; i < ClappingCorners; ++i)
        Mix(*crowd, MakeClapping(25, 4, random), anyTime(), 0.4f);
    // The echo comes before the wrapping, so that its end is part of what is wrapped. The other
    // way round, the loop would have an echo hanging over its seam.
    return WrapAround(PutInto(StadiumEcho, *crowd, 0.8f), CountOf(MurmurSeconds));
}

// The long "oh" of a crowd in suspense. It loops; the game changes its volume.
void BakeSwell(Baking& baking)
{
    constexpr float LoopSeconds = 19;
    constexpr int   Shouts      = 1140;
    constexpr Mood  Expectation{ { Oh, Ah, Oh }, 1.5f, 3, 0.9f, 1, 1.1f };

    Random random(4);
    Stereo crowd;
    // Each shout gets its own slot of a sixtieth of a second, and a random time within it. Free
    // random times would leave thin and thick places, which would be noticed when the loop comes
    // round again.
    for (int i = 0; i < Shouts; ++i)
        SeatShout(crowd, MakeShout(Expectation, random), LoopSeconds * (static_cast<float>(i) + random.Part()) / Shouts,
                  random);
    const Stereo loop = WrapAround(PutInto(StadiumEcho, crowd, 0.7f), CountOf(LoopSeconds));
    baking.Write("Sounds/CrowdSwell.ogg", MakeOggLoop(SetLoudness(loop, CrowdLoudness)));
}

// Two steps below the swell's loudness, since this one lies under everything else.
void BakeMurmur(Baking& baking)
{
    Random                      random(1);
    const std::optional<Stereo> murmur = MakeMurmur(random);
    if (murmur)
        baking.Write("Sounds/CrowdMurmur.ogg", MakeOggLoop(SetLoudness(*murmur, CrowdLoudness - 2)));
    else
        baking.Fail("The crowd can't speak. Install the packages of packages.txt: ./play does it.");
}

void BakeCheer(Baking& baking)
{
    // The subject is one of the names of s_Cheer, so these must stay plain numbers. The number is
    // also the seed, which makes the takes differ but come out the same in every bake.
    const int take = std::stoi(baking.GetSubject());
    Random    random(static_cast<std::uint64_t>(take));
    // Cheer and rise draw from the same Random, one after the other. A change in what the cheer
    // draws therefore changes the rise of that take too.
    baking.Write(fmt::format("Sounds/CrowdCheer{}.ogg", take), MakeOgg(FinishEffect(MakeCheer(random), CrowdLoudness)));
    baking.Write(fmt::format("Sounds/CrowdRise{}.ogg", take), MakeOgg(FinishEffect(MakeRise(random), CrowdLoudness)));
}

void BakeSighs(Baking& baking)
{
    for (int take = 1; take <= 2; ++take)
    {
        // Gasp and groan share this Random, so their order matters for the result.
        Random random(static_cast<std::uint64_t>(take));
        baking.Write(fmt::format("Sounds/CrowdGasp{}.ogg", take),
                     MakeOgg(FinishEffect(MakeSigh(Suspense, random), CrowdLoudness)));
        baking.Write(fmt::format("Sounds/CrowdGroan{}.ogg", take),
                     MakeOgg(FinishEffect(MakeSigh(Pity, random), CrowdLoudness)));
    }
}

void BakeClapping(Baking& baking)
{
    // One Random serves all three sounds in turn: a new one put in front would change those behind
    // it.
    Random random(3);
    // More people get more echo, from 0.15 for nine of them to 0.5 for 250.
    baking.Write("Sounds/Clapping.ogg", MakeOgg(FinishEffect(PutInto(StadiumEcho, MakeClapping(9, 3, random), 0.15f))));
    baking.Write("Sounds/PoliteClaps.ogg", MakeOgg(FinishEffect(PutInto(StadiumEcho, MakeClapping(35, 2.2f, random), 0.4f))));
    baking.Write("Sounds/Applause.ogg", MakeOgg(FinishEffect(PutInto(StadiumEcho, MakeClapping(250, 7, random), 0.5f))));
}

const Recipe s_Murmur({ .names = { "CrowdMurmur" }, .bake = &BakeMurmur });
const Recipe s_Swell({ .names = { "CrowdSwell" }, .bake = &BakeSwell });
// These names are takes, not files: each makes one cheer and one rise.
const Recipe s_Cheer({ .names = { "1", "2", "3", "4", "5" }, .bake = &BakeCheer });
// This name is no file either. The recipe writes two gasps and two groans.
const Recipe s_Sighs({ .names = { "CrowdSighs" }, .bake = &BakeSighs });
const Recipe s_Clapping({ .names = { "Clapping" }, .bake = &BakeClapping });
}
