#pragma once

#include "core/sound/SoundEventID.h"

#include <string>
#include <vector>

enum class ClipLoadType {
    Clip,          // ready from the start
    ResourcePath,  // read when it is first heard
};

// How one event sounds.
struct SoundClipInfo
{
    SoundEventID             eventID = SoundEventID::None;
    std::string              category;  // "SFX", "Anthem" or "DRS": what is stopped together
    float                    clipVolume = 1;
    float                    minPitch   = 1;
    float                    maxPitch   = 1;
    std::string              outputMixer;  // a group of Sounds/Mixer.json
    ClipLoadType             clipLoadType = ClipLoadType::ResourcePath;
    std::vector<std::string> clipPathArray;  // one of them is heard, by chance
};

struct SoundCategoryData
{
    std::string                categoryID;  // for people: it groups the file
    std::vector<SoundClipInfo> soundDataList;
};

// The catalogue of all sounds: content/Sounds/Catalogue.json.
struct SoundDataHolder
{
    std::vector<SoundCategoryData> soundData;
};
