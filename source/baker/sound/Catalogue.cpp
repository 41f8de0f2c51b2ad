// Checks the list of all sound events, so that events without a sound are found here.

#include "baker/Records.h"
#include "core/sound/SoundDataHolder.h"
#include "engine/reflection/Type.h"
#include "engine/sound/Mixer.h"

#include <fmt/format.h>

namespace
{
// The event's name opens each message, so that a mistake can be found in the long list.
void CheckClips(Baking& baking, const SoundClipInfo& info)
{
    const std::string name = ToText(info.eventID);
    // An empty list needs its own test, because the loop below would pass over it silently.
    if (info.clipPathArray.empty())
        baking.Fail(fmt::format("{} has no clip. Write one into its clipPathArray.", name));
    // Paths stand in the catalogue without their ending: "Sounds/Click" is looked up as
    // "Sounds/Click.ogg".
    for (const std::string& path : info.clipPathArray)
        if (baking.FindMade(path + ".ogg").empty())
            baking.Fail(fmt::format("{} plays \"{}\", which nobody has made. The recipes of source/baker/sound make sounds.",
                                    name, path));
}

void BakeCatalogue(Baking& baking)
{
    const SoundDataHolder catalogue = ReadRecord<SoundDataHolder>(baking);

    MixerData                           mixer;
    // The mixer's own recipe reports its mistakes.
    [[maybe_unused]] const TextProblems ignored = ReadJson(baking.ReadText("Sounds/Mixer.json"), mixer);

    std::map<SoundEventID, int> counts;
    for (const SoundCategoryData& category : catalogue.soundData)
        for (const SoundClipInfo& info : category.soundDataList)
        {
            ++counts[info.eventID];
            CheckClips(baking, info);
            if (std::ranges::find(mixer.groups, info.outputMixer, &MixerGroup::name) == mixer.groups.end())
                baking.Fail(fmt::format("{} plays in the group \"{}\". Take one of Sounds/Mixer.json.", ToText(info.eventID),
                                        info.outputMixer));
        }
    // Walks the enum instead of the map, so that an event without an entry is met too. Its count
    // is then created as 0, which differs from the wanted 1. A double entry gives 2 and fails as
    // well.
    for (const EnumValue& event : Type::Of<SoundEventID>().GetEnumValues())
    {
        const SoundEventID id     = static_cast<SoundEventID>(event.value);
        const int          wanted = id == SoundEventID::None ? 0 : 1;
        if (counts[id] != wanted)
            baking.Fail(
                fmt::format("{} is listed {} times. Each event needs one entry, and None has none.", event.name, counts[id]));
    }
    // The catalogue itself goes out unchanged.
    baking.Write(baking.GetSubject(), baking.Read());
}

// The run-ups are made in stage 1, so stage 2 lets FindMade see them and the other sounds.
const Recipe s_Catalogue({ .files = "Sounds/Catalogue.json", .stage = 2, .bake = &BakeCatalogue });
}
