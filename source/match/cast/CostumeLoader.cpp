/*
 * Makes jersey pictures by adding coloured layers to a base picture, and prints crests on jerseys.
 * LoadTexture first tries the kept file; otherwise it mixes the layers, shrinks the result, writes
 * it as a JPEG and returns it. PrintCrest works in memory and keeps no file. A missing picture
 * arrives as an image without pixels, which leads to a null texture or, for a single colour layer,
 * to a jersey without that colour.
 */
#include "match/cast/CostumeLoader.h"

#include "core/logging/FileUtils.h"
#include "core/quality/QualitySettingHandler.h"
#include "engine/drawing/Halving.h"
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
ImageData ReadPart(const std::string& path)
{
    const auto part = Resources::Get().Load<Texture>(path);
    return part ? part->Read() : ImageData();
}

ImageData ReadLayer(const char* name)
{
    return ReadPart(fmt::format("Textures/TeamCostume/{}", name));
}

// These jerseys aren't compressed, so a device with little memory gets smaller ones.
ImageData FitDevice(ImageData costume)
{
    // Indexed by the costume level, which must be from 0 to 3. At level 0 a width of 2048 is
    // halved three times, to 256.
    constexpr std::array WidestByLevel{ 256, 512, 1024, 1024 };
    while (costume.width > WidestByLevel[static_cast<std::size_t>(QualitySettingHandler::CostumeLevel())])
        costume = Halve(costume);
    return costume;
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
        // Bytes run red, green, blue, alpha, and the fourth keeps its value from the base. A base
        // of 40 with a layer of 200 and a share of 0.5 gives 140. Sums above 255 are capped,
        // because they don't fit in a byte. The shorter picture sets the end, so a missing layer
        // adds nothing.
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
    // An unsettled id skips the kept file, which may show earlier colours. The new mix still
    // replaces that file below.
    const bool isSettled = jerseyId.find("custom") == std::string_view::npos;
    // A file that can't be read as a picture isn't an error: the jersey is mixed again and the
    // file overwritten.
    if (const std::optional<Bytes> kept = file && isSettled ? ReadFile(*file) : std::nullopt)
        if (std::optional<ImageData> picture = ReadPicture(*kept))
            return std::make_shared<Texture>(std::move(*picture));

    ImageData costume = FitDevice(MixCostume(colors));
    if (costume.pixels.empty())
        return nullptr;
    // If the disk is full, the jersey is only mixed again at the next start.
    if (file) [[maybe_unused]]
        const bool isKept = WriteFile(*file, WriteJpeg(costume));
    return std::make_shared<Texture>(std::move(costume));
}

std::shared_ptr<Texture> CostumeLoader::PrintCrest(const std::shared_ptr<Texture>& jersey, std::string_view sign,
                                                   const Color& first, const Color& second)
{
    constexpr int Darkest = 16;  // of the folds: in darker ones the place on the crest isn't exact enough

    ImageData       costume = jersey ? jersey->Read() : ImageData();
    const ImageData places = ReadLayer("Crest"), crest = ReadPart(fmt::format("Textures/Logo/Sign_{}", sign));
    // One index serves both the jersey and the map of places, so their sizes must be equal.
    if (costume.pixels.empty() || crest.pixels.empty() || places.pixels.size() != costume.pixels.size())
        return nullptr;
    const std::array colors{ std::array{ first.red, second.red }, std::array{ first.green, second.green },
                             std::array{ first.blue, second.blue } };
    for (std::size_t i = 0; i < costume.pixels.size(); i += 4)
    {
        const std::uint8_t* place = &places.pixels[i];
        const int           shade = place[2];
        // This also keeps zero out of the divisions below.
        if (shade < Darkest)
            continue;
        // Red and green of the map tell the place on the crest, darkened by the same shade as
        // blue, so dividing by blue restores it. With red 60, blue 120 and a crest 256 wide, the
        // column is 60 * 256 / 120 = 128, the middle. Red equal to blue would give 256, hence the
        // limit to the last column.
        const std::uint8_t* dye   = crest.At(std::min(place[0] * crest.width / shade, crest.width - 1),
                                             std::min(place[1] * crest.height / shade, crest.height - 1));
        // The crest's alpha decides how much of the jersey is covered: at 0 the cloth stays as it
        // was.
        const float         share = static_cast<float>(dye[3]) / 255, light = static_cast<float>(shade) / 255;
        for (std::size_t channel = 0; channel < colors.size(); ++channel)
        {
            // Red takes the first colour, green the second, and blue is white.
            const float ink = (static_cast<float>(dye[0]) * colors[channel][0] +
                               static_cast<float>(dye[1]) * colors[channel][1] + static_cast<float>(dye[2])) *
                              light;
            // Inks add up and can pass 255 where the crest's channels overlap, so the result is
            // clamped before it becomes a byte.
            costume.pixels[i + channel] = static_cast<std::uint8_t>(
                std::clamp(std::lerp(static_cast<float>(costume.pixels[i + channel]), ink, share), 0.0f, 255.0f));
        }
    }
    // Shrinking comes last, because the jersey must match the map's size while the crest is
    // printed.
    return std::make_shared<Texture>(FitDevice(std::move(costume)));
}
