#include "match/cast/CostumeLoader.h"

#include "core/logging/FileUtils.h"
#include "engine/drawing/Texture.h"
#include "engine/files/Files.h"
#include "engine/files/Pictures.h"
#include "engine/resources/Resources.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <utility>

namespace
{
ImageData ReadLayer(const char* name)
{
    const auto layer = Resources::Get().Load<Texture>(fmt::format("Textures/TeamCostume/{}", name));
    return layer ? layer->Read() : ImageData();
}
}

std::string CostumeLoader::GetTextureName(std::string_view jerseyId)
{
    return fmt::format("kv_costume_{}.jpg", jerseyId);
}

ImageData CostumeLoader::MixCostume(const CostumeColors& colors)
{
    ImageData costume = ReadLayer("Base");
    for (const auto& [name, color] : { std::pair("Main", colors.main), std::pair("Pad", colors.pad),
                                       std::pair("Shoulder", colors.shoulder), std::pair("Line", colors.line) })
    {
        const ImageData            layer = ReadLayer(name);
        const std::array<float, 3> shares{ color.red, color.green, color.blue };
        for (std::size_t i = 0; i < std::min(costume.pixels.size(), layer.pixels.size()); ++i)
            if (const std::size_t channel = i % 4; channel < shares.size())
                costume.pixels[i] = static_cast<std::uint8_t>(std::min(
                    static_cast<float>(costume.pixels[i]) + static_cast<float>(layer.pixels[i]) * shares[channel], 255.0f));
    }
    return costume;
}

std::shared_ptr<Texture> CostumeLoader::LoadTexture(std::string_view jerseyId, const CostumeColors& colors)
{
    const auto file      = JoinInside(FileUtils::GetPersistentPath() / "TeamCostume", GetTextureName(jerseyId));
    const bool isSettled = jerseyId.find("custom") == std::string_view::npos;
    if (const std::optional<Bytes> kept = file && isSettled ? ReadFile(*file) : std::nullopt)
        if (std::optional<ImageData> picture = ReadPicture(*kept))
            return std::make_shared<Texture>(std::move(*picture));

    ImageData costume = MixCostume(colors);
    if (costume.pixels.empty())
        return nullptr;
    // A full disk costs time at the next start, no more.
    if (file) [[maybe_unused]]
        const bool isKept = WriteFile(*file, WriteJpeg(costume));
    return std::make_shared<Texture>(std::move(costume));
}
