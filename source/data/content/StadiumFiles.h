#pragma once

#include "core/defines/ManagerTypes.h"
#include "core/util/MultiKeyDictionary.h"

#include <optional>
#include <string>
#include <vector>

// The files of which a downloaded stadium consists: their names on the content server and on the player's device.
namespace StadiumFiles
{
// By stadium and file, from the table Data/StadiumDLCVersions. What isn't in it was never replaced since it was published.
using Versions = MultiKeyDictionary<std::string, std::string, int>;

struct DeviceTiers
{
    ShaderTier shader = ShaderTier::ShaderTier1;
    MemoryTier memory = MemoryTier::MemoryTier1;
};

std::string GetStadiumName(StadiumTags stadium);  // "KV_Lords"

// All 19 of them, or only those that one kind of device shows.
std::vector<std::string> getStadiumDependencies(const Versions& versions, const std::string& stadium,
                                                std::optional<DeviceTiers> device = {});

// The third version of "texture.high" is "texture_v3.high". So a new one never mixes with what players have.
std::string getVersionedFileName(const Versions& versions, const std::string& stadium, const std::string& file);

std::string getTextureVariant(MemoryTier memory);
std::string getLightMapVariant(DeviceTiers device);
}
