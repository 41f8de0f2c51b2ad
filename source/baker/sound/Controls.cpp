// The sounds of buttons and messages. They are heard all the time, so they are short, warm and soft.

#include "baker/Recipe.h"
#include "baker/sound/Loudness.h"
#include "baker/sound/OggFile.h"
#include "baker/sound/Space.h"
#include "baker/sound/Synthesis.h"
#include "engine/Random.h"

namespace
{
// The bars of a marimba ring at 1, 4 and about 10 times their note.
Samples MakeBar(float frequency, float seconds)
{
    const RingMode modes[] = { { frequency, seconds, 1 },
                               { frequency * 3.98f, seconds * 0.3f, 0.25f },
                               { frequency * 9.9f, seconds * 0.1f, 0.06f } };
    return Ring(MakeTone(Waveform::Sine, 400, 0.00125f), modes, seconds * 1.2f);
}

Samples MakeClick()
{
    Random         random(1);
    const RingMode wood[] = { { 620, 0.035f, 1 }, { 1240, 0.03f, 0.6f }, { 2300, 0.015f, 0.2f } };
    Samples        click  = Ring(MakeTone(Waveform::Sine, 500, 0.001f), wood, 0.08f);
    Mix(click, Decay(Filter(MakeNoise(0.01f, random), Keep::Band, 3000), 0.01f), 0, 0.04f);
    return click;
}

Samples MakePopup()
{
    Samples notes = MakeBar(587.33f, 0.35f);        // D5
    Mix(notes, MakeBar(880, 0.5f), 0.075f, 0.85f);  // A5
    return notes;
}

Samples MakeToast()
{
    Samples notes = MakeBar(880, 0.45f);                // A5
    Mix(notes, MakeBar(1108.73f, 0.45f), 0.06f, 0.6f);  // C#6
    Mix(notes, MakeBar(1318.51f, 0.7f), 0.12f, 0.5f);   // E6
    return notes;
}

void BakeControl(Baking& baking)
{
    const std::string& name  = baking.GetSubject();
    const Samples      notes = name == "Click" ? MakeClick() : name == "Popup" ? MakePopup() : MakeToast();

    Stereo sound;
    Mix(sound, notes, 0, 0);
    sound = PutInto(RoomEcho, sound, 0.12f);
    baking.Write("Sounds/" + name + ".ogg", MakeOgg(FinishEffect(std::move(sound))));
}

const Recipe s_Controls({ .names = { "Click", "Popup", "Toast" }, .bake = &BakeControl });
}
