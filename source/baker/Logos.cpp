#include "baker/painting/Painting.h"
#include "baker/tables/SourceTable.h"
#include "data/tables/TeamInfo.h"
#include "engine/files/Pictures.h"
#include "engine/ui/Icons.h"
#include "engine/ui/text/DistanceField.h"
#include "online/shops/ShopTables.h"

#include <fmt/format.h>

// Every team's crest as a picture, for what can't draw signs: shirts, caps and screens on the ground.
namespace
{
using IconTable = std::map<std::string, std::vector<IconLayer>>;

constexpr int LogoPixels = 96;  // as fine as the fields of icons

// `corner` and `size` are in parts of the logo.
void Stamp(ImageData& logo, const std::vector<IconLayer>& icon, Color color, Vector2 corner = Vector2(0), float size = 1)
{
    constexpr float Margin = DistanceField::SpreadPixels;
    for (const IconLayer& layer : icon)
    {
        const DistanceField field = MeasureIconLayer(layer);
        ImageData           depth(field.width, field.height);
        for (std::size_t i = 0; i < field.values.size(); ++i)
            depth.pixels[i * 4] = field.values[i];

        const Color paint = layer.color.value_or(color);
        const float side = static_cast<float>(field.width), grid = side - 2 * Margin;
        for (int y = 0; y < logo.height; ++y)
            for (int x = 0; x < logo.width; ++x)
            {
                const Vector2 inIcon  = ((Vector2(x, y) + 0.5f) / float{ LogoPixels } - corner) / size;
                const float   outside = (0.5f - SampleImage(depth, (inIcon * grid + Margin) / side).r) * 2 * Margin;
                BlendPixel(logo, x, y, FromColor(paint), Cover(outside * size, 1.2f) * paint.alpha * layer.opacity);
            }
    }
}

ImageData PaintCrest(IconTable& icons, const std::string& sign, Color rim, Color first, Color second)
{
    ImageData logo = PaintImage(LogoPixels, LogoPixels, [](Vector2) { return Vector4(1, 1, 1, 0); });
    Stamp(logo, icons["crestRim"], rim);
    Stamp(logo, icons["crest"], first);
    Stamp(logo, icons["crestShade"], { 0, 0, 0, 0.16f });
    Stamp(logo, icons["crestStripe"], second);
    Stamp(logo, icons[sign], second, { 0.27f, 0.145f }, 0.46f);
    return logo;
}

void BakeLogos(Baking& baking)
{
    const SourceTable<std::vector<TeamInfo>> teams(baking, "Data/TeamsInfo.json");
    SourceTable<IconTable>                   icons(baking, "UI/Icons.json");
    for (const TeamInfo& team : teams.content)
        baking.Write(
            "Textures/Logo/" + team.m_LogoFileName + ".png",
            WritePng(PaintCrest(icons.content, team.m_Sign, { 1, 1, 1, 1 }, team.GetTeamColor(), team.JerseyStripRGB())));
    // Ranked teams combine signs and colours: CostumeLoader dyes the three parts.
    for (const ShopItemData& logo : SourceTable<std::vector<ShopItemData>>(baking, "Data/LogoItems.json").content)
        baking.Write(fmt::format("Textures/Logo/Sign_{}.png", logo.Sign),
                     WritePng(PaintCrest(icons.content, logo.Sign, { 0, 0, 1, 1 }, { 1, 0, 0, 1 }, { 0, 1, 0, 1 })));
}

const Recipe s_Logos({ .names = { "Logos" }, .bake = &BakeLogos });
}
