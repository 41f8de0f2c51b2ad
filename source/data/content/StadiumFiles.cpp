#include "data/content/StadiumFiles.h"

#include "engine/reflection/TypeBuilder.h"

#include <array>

namespace
{
constexpr std::array stadiumFileNames{
    "scene",         "common",        "texture", "lightmap_morning", "lightmap_afternoon", "lightmap_evening",
    "lightmap_dusk", "lightmap_night"
};
constexpr std::array lightMapVariants{ "high", "medium", "low" };
constexpr std::array textureVariants{ "high", "low" };
}

std::string StadiumFiles::GetStadiumName(StadiumTags stadium)
{
    constexpr std::string_view Middle = "Stadium_";
    std::string                name   = ToText(stadium);
    if (const std::size_t at = name.find(Middle); at != std::string::npos)
        name.erase(at, Middle.size());
    return name;
}

std::vector<std::string> StadiumFiles::getStadiumDependencies(const Versions& versions, const std::string& stadium,
                                                              std::optional<DeviceTiers> device)
{
    std::vector<std::string> files;
    const auto add         = [&](const std::string& file) { files.push_back(getVersionedFileName(versions, stadium, file)); };
    const auto addVariants = [&](const std::string& file, const auto& all, const std::string& ofDevice) {
        if (device)
            return add(file + '.' + ofDevice);
        for (const char* variant : all)
            add(file + '.' + variant);
    };
    for (const std::string file : stadiumFileNames)
        if (file.starts_with("lightmap"))
            addVariants(file, lightMapVariants, getLightMapVariant(device.value_or(DeviceTiers{})));
        else if (file == "texture")
            addVariants(file, textureVariants, getTextureVariant(device.value_or(DeviceTiers{}).memory));
        else
            add(file);
    return files;
}

std::string StadiumFiles::getVersionedFileName(const Versions& versions, const std::string& stadium, const std::string& file)
{
    const int version = ContainsKey(versions, stadium, file) ? versions.at(stadium).at(file) : 0;
    if (version <= 0)
        return file;
    std::string name = file;
    return name.insert(std::min(name.find('.'), name.size()), "_v" + std::to_string(version));
}

std::string StadiumFiles::getTextureVariant(MemoryTier memory)
{
    return memory == MemoryTier::MemoryTier3 ? "low" : "high";
}

std::string StadiumFiles::getLightMapVariant(DeviceTiers device)
{
    switch (device.shader)
    {
    case ShaderTier::ShaderTier1:
    case ShaderTier::ShaderTier2: return "high";
    case ShaderTier::ShaderTier3: return "medium";
    case ShaderTier::ShaderTier4: return device.memory == MemoryTier::MemoryTier2 ? "medium" : "low";
    case ShaderTier::ShaderTier5: return "low";
    }
    return "low";
}
