#pragma once

#include "core/sound/SoundEventID.h"

#include <string>
#include <vector>

enum class ClipLoadType {
    Clip,          // loaded at the start
    ResourcePath,  // loaded when first played
};

// How an event sounds.
struct SoundClipInfo
{
    SoundEventID             eventID = SoundEventID::None;
    std::string              category;  // "SFX", "Anthem" or "DRS": sounds that stop together
    float                    clipVolume = 1;
    float                    minPitch   = 1;
    float                    maxPitch   = 1;
    std::string              outputMixer;  // a group of Sounds/Mixer.json
    ClipLoadType             clipLoadType = ClipLoadType::ResourcePath;
    std::vector<std::string> clipPathArray;  // one of them is played at random
};

struct SoundCategoryData
{
    std::string                categoryID;  // a group in the file, only for readers
    std::vector<SoundClipInfo> soundDataList;
};

// The catalogue of all sounds: content/Sounds/Catalogue.json.
struct SoundDataHolder
{
    std::vector<SoundCategoryData> soundData;
};
