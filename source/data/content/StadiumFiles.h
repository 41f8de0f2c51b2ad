#pragma once

#include "core/defines/ManagerTypes.h"
#include "core/util/MultiKeyDictionary.h"

#include <optional>
#include <string>
#include <vector>

// The files of a downloadable stadium: their names on the content server and on the device.
namespace StadiumFiles
{
// By stadium and file, from the table Data/StadiumDLCVersions. Files that aren't in it have their first version.
using Versions = MultiKeyDictionary<std::string, std::string, int>;

struct DeviceTiers
{
    ShaderTier shader = ShaderTier::ShaderTier1;
    MemoryTier memory = MemoryTier::MemoryTier1;
};

std::string GetStadiumName(StadiumTags stadium);  // "KV_Lords"

// All 19 files, or only those for one kind of device.
std::vector<std::string> getStadiumDependencies(const Versions& versions, const std::string& stadium,
                                                std::optional<DeviceTiers> device = {});

// The third version of "texture.high" is "texture_v3.high", so new files never mix with old ones on the device.
std::string getVersionedFileName(const Versions& versions, const std::string& stadium, const std::string& file);

std::string getTextureVariant(MemoryTier memory);
std::string getLightMapVariant(DeviceTiers device);
}
