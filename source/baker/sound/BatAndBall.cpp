// The sounds of the ball. Each has several slightly different versions, so that repetitions sound natural.

#include "baker/Recipe.h"
#include "baker/sound/Loudness.h"
#include "baker/sound/OggFile.h"
#include "baker/sound/SoundMaker.h"
#include "baker/sound/Space.h"
#include "baker/sound/Synthesis.h"
#include "engine/Random.h"

namespace
{
constexpr int Takes = 3;

// The noise of a contact of this length. Shorter ones sound brighter.
Samples MakeContact(float seconds, float roughness, Random& random)
{
    Samples contact = MakeTone(Waveform::Sine, 0.5f / seconds, seconds);
    Mix(contact, Decay(MakeNoise(seconds * 3, random), seconds * 3), 0, roughness);
    return contact;
}

// Changes the ringing a little, because no two hits are in the same place.
std::vector<RingMode> Vary(std::vector<RingMode> modes, Random& random)
{
    const float size = random.Float(0.97f, 1.03f);
    for (RingMode& mode : modes)
    {
        mode.frequency *= size * random.Float(0.99f, 1.01f);
        mode.level *= random.Float(0.75f, 1.25f);
    }
    return modes;
}

Samples MakeLeather(float frequency, float seconds, Random& random)
{
    return Decay(Filter(MakeNoise(seconds, random), Keep::Band, frequency, 0.8f), seconds);
}

// The slap of the leather. Phone speakers play nothing below 400 Hz, so this is all that they play of a thud.
void AddClick(Samples& thud, float frequency, float level, Random& random)
{
    Mix(thud, ToPeak(MakeLeather(frequency, 0.045f, random)), 0, level);
    Mix(thud, ToPeak(MakeLeather(frequency * 2, 0.02f, random)), 0, level / 2);
}

// The sharp sound that makes a shot audible over the crowd.
void AddCrack(Samples& knock, float level, Random& random)
{
    constexpr float Seconds = 0.006f;
    Mix(knock, ToPeak(Decay(Filter(Filter(MakeNoise(Seconds, random), Keep::High, 2500), Keep::Low, 6000), Seconds)), 0, level);
}

// The middle of the blade hardly bends, so the sound is short and full.
Samples MakeBatMiddle(Random& random)
{
    const std::vector<RingMode> blade = { { 165, 0.10f, 0.3f }, { 430, 0.09f, 0.8f },  { 690, 0.07f, 1 },
                                          { 1150, 0.05f, 1 },   { 1900, 0.03f, 0.8f }, { 3100, 0.02f, 0.4f } };
    Samples                     knock = Ring(MakeContact(0.0004f, 0.25f, random), Vary(blade, random), 0.25f);
    Mix(knock, MakeLeather(2400, 0.02f, random), 0, 0.3f);
    AddCrack(knock, 0.9f, random);
    return knock;
}

// Not quite with the middle of the bat, but with a full swing.
Samples MakeBatFirm(Random& random)
{
    const std::vector<RingMode> blade = { { 210, 0.07f, 0.35f }, { 430, 0.08f, 0.8f },   { 690, 0.06f, 1 },
                                          { 1150, 0.04f, 0.8f }, { 1900, 0.025f, 0.5f }, { 3100, 0.015f, 0.3f } };
    Samples                     knock = Ring(MakeContact(0.0007f, 0.2f, random), Vary(blade, random), 0.22f);
    Mix(knock, ToPeak(MakeLeather(2600, 0.012f, random)), 0, 0.5f);
    return knock;
}

// A soft shot: the ball touches the bat for longer.
Samples MakeBatSoft(Random& random)
{
    const std::vector<RingMode> blade = {
        { 150, 0.09f, 0.35f }, { 400, 0.07f, 1 }, { 640, 0.05f, 0.6f }, { 1050, 0.03f, 0.3f }
    };
    Samples knock = Ring(MakeContact(0.0016f, 0.1f, random), Vary(blade, random), 0.2f);
    Mix(knock, MakeLeather(1300, 0.025f, random), 0, 0.25f);
    return Filter(std::move(knock), Keep::Low, 3500);
}

// A thin, high and very short sound.
Samples MakeBatEdge(Random& random)
{
    const std::vector<RingMode> edge = {
        { 870, 0.02f, 0.3f }, { 1650, 0.025f, 0.6f }, { 2700, 0.02f, 1 }, { 4100, 0.015f, 0.7f }
    };
    Samples snick = Ring(MakeContact(0.0003f, 0.5f, random), Vary(edge, random), 0.1f);
    Mix(snick, MakeLeather(4500, 0.03f, random), 0.001f, 0.35f);
    return snick;
}

// Hard earth with a little grass.
Samples MakePitch(Random& random)
{
    const std::vector<RingMode> earth = { { 120, 0.07f, 0.6f }, { 270, 0.06f, 0.8f }, { 620, 0.05f, 1 } };
    Samples                     thud  = Ring(MakeContact(0.003f, 0.15f, random), Vary(earth, random), 0.3f);
    Mix(thud, Filter(MakeLeather(900, 0.06f, random), Keep::Low, 2200), 0, 0.4f);
    AddClick(thud, 1400, 1.2f, random);
    return thud;
}

// The toe of the bat, held in both hands
Samples MakeBatOnPitch(Random& random)
{
    const std::vector<RingMode> blade = { { 140, 0.12f, 0.6f }, { 370, 0.13f, 1 }, { 590, 0.09f, 0.6f }, { 980, 0.04f, 0.3f } };
    Samples                     knock = Ring(MakeContact(0.002f, 0.1f, random), Vary(blade, random), 0.2f);
    AddClick(knock, 1000, 0.6f, random);
    return knock;
}

// Three wooden rods with the length of stumps that hit each other, and two bails that fall.
Samples MakeStumps(Random& random)
{
    const std::vector<RingMode> stump = {
        { 280, 0.09f, 0.5f }, { 771, 0.12f, 1 }, { 1512, 0.09f, 0.8f }, { 2500, 0.06f, 0.5f }
    };
    const std::vector<RingMode> bail = { { 2150, 0.06f, 0.6f }, { 4300, 0.05f, 1 }, { 6900, 0.03f, 0.4f } };

    Samples rattle  = MakeBatMiddle(random) * 0.6f;
    float   seconds = 0;
    for (const float level : { 1.f, 0.7f, 0.5f, 0.3f, 0.2f })
    {
        Mix(rattle, Ring(MakeContact(0.0005f, 0.3f, random), Vary(stump, random), 0.3f), seconds, level);
        seconds += random.Float(0.012f, 0.05f) * (1 + 4 * seconds);
    }
    for (int i = 0; i < 6; ++i)
        Mix(rattle, Ring(MakeContact(0.0002f, 0.3f, random), Vary(bail, random), 0.15f), random.Float(0.03f, 0.5f),
            random.Float(0.05f, 0.2f));
    for (const float fall : { 0.42f, 0.58f })  // a stump falls on the grass
        Mix(rattle, MakePitch(random), fall + random.Float(0, 0.06f), 0.18f);
    return rattle;
}

// A hard ball in bare hands.
Samples MakeCatch(Random& random)
{
    const std::vector<RingMode> hands = { { 130, 0.07f, 0.8f }, { 210, 0.05f, 0.6f } };
    Samples                     slap  = Ring(MakeContact(0.002f, 0.2f, random), Vary(hands, random), 0.2f);
    Mix(slap, MakeLeather(850, 0.07f, random), 0, 1.4f);
    AddClick(slap, 1600, 1.5f, random);
    return slap;
}

// In padded gloves: duller, except for the slap on the rubber palm.
Samples MakeGloves(Random& random)
{
    Samples smack = ToPeak(Filter(MakeCatch(random), Keep::Low, 1100)) * 0.6f;
    AddClick(smack, 1200, 1.2f, random);
    return smack;
}

// A dull sound on a pad or a shirt.
Samples MakeBody(Random& random)
{
    const std::vector<RingMode> pad  = { { 110, 0.09f, 1 }, { 240, 0.05f, 0.6f }, { 480, 0.03f, 0.25f } };
    Samples                     thud = Ring(MakeContact(0.0025f, 0.2f, random), Vary(pad, random), 0.2f);
    Mix(thud, Filter(MakeLeather(600, 0.05f, random), Keep::Low, 1500), 0, 0.8f);
    AddClick(thud, 1000, 1.8f, random);
    return thud;
}

constexpr SoundMaker Blows[] = {
    { "BatMiddle", MakeBatMiddle }, { "BatFirm", MakeBatFirm }, { "BatSoft", MakeBatSoft },       { "BatEdge", MakeBatEdge },
    { "BallOnPitch", MakePitch },   { "Stumps", MakeStumps },   { "BatOnPitch", MakeBatOnPitch }, { "Catch", MakeCatch },
    { "Gloves", MakeGloves },       { "Body", MakeBody },
};

void BakeBlow(Baking& baking)
{
    // The batsman pats the pitch three times in a second, and a sound can't begin again before it has ended.
    constexpr std::string_view Pat        = "BatOnPitch";
    constexpr float            PatSeconds = 0.25f;

    for (int take = 1; take <= Takes; ++take)
    {
        // As outdoors, with a distant echo from the stands; the crowd covers the rest.
        Random random(static_cast<std::uint64_t>(take));
        Stereo sound;
        Mix(sound, MakeSound(Blows, baking.GetSubject(), random), 0, 0);
        sound = PutInto(StadiumEcho, sound, 0.05f);
        if (baking.GetSubject() == Pat)
            sound = { Shape(sound.left, { { 0, 1 }, { PatSeconds, 0 } }), Shape(sound.right, { { 0, 1 }, { PatSeconds, 0 } }) };
        baking.Write("Sounds/" + baking.GetSubject() + std::to_string(take) + ".ogg", MakeOgg(FinishEffect(std::move(sound))));
    }
}

const Recipe s_Blows({ .names = GetNames(Blows), .bake = &BakeBlow });
}
