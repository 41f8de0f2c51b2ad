/*
 * Builds crests by stamping icons on top of each other, each turned from a distance field into a
 * soft-edged shape. BakeLogos reads the teams, the icons and the shop's logos, and passes a sign
 * and three colours to PaintCrest for each picture. Teams and ranks get their real colours. Shop
 * logos get pure blue for the rim, red for the first colour and green for the second, so that the
 * parts can be told apart and coloured later.
 */
#include "baker/painting/Painting.h"
#include "baker/tables/SourceTable.h"
#include "data/ranked/RankedProgression.h"
#include "data/tables/TeamInfo.h"
#include "engine/files/Pictures.h"
#include "engine/ui/Icons.h"
#include "engine/ui/text/DistanceField.h"
#include "online/ranked/ShopTables.h"

#include <fmt/format.h>

// Crests as pictures, for everything that can't draw their signs and colours itself: shirts, caps, and screens on the ground.
// Also the badges of ranks.
namespace
{
using IconTable = std::map<std::string, std::vector<IconLayer>>;

constexpr int LogoPixels = 96;  // the same resolution as icons
constexpr int RankPixels = 256;

struct RankLook
{
    PlayerRank  rank;
    Color       first, second;
    const char* sign;
};
constexpr RankLook RankLooks[]{
    { PlayerRank::Bronze, { 0.62f, 0.36f, 0.20f, 1 }, { 0.96f, 0.74f, 0.52f, 1 }, "leaf" },
    { PlayerRank::Silver, { 0.44f, 0.52f, 0.60f, 1 }, { 0.93f, 0.96f, 0.98f, 1 }, "moon" },
    { PlayerRank::Gold, { 0.78f, 0.52f, 0.06f, 1 }, { 1.00f, 0.90f, 0.50f, 1 }, "sun" },
    { PlayerRank::Platinum, { 0.08f, 0.46f, 0.54f, 1 }, { 0.74f, 0.97f, 0.98f, 1 }, "wave" },
    { PlayerRank::Diamond, { 0.16f, 0.36f, 0.78f, 1 }, { 0.74f, 0.88f, 1.00f, 1 }, "diamond" },
    { PlayerRank::Crown, { 0.48f, 0.16f, 0.56f, 1 }, { 1.00f, 0.80f, 0.36f, 1 }, "crown" },
    { PlayerRank::Ace, { 0.70f, 0.14f, 0.16f, 1 }, { 1.00f, 0.86f, 0.52f, 1 }, "star" },
    { PlayerRank::Legend, { 0.10f, 0.10f, 0.16f, 1 }, { 1.00f, 0.74f, 0.24f, 1 }, "flame" },
};

// `corner` and `size` are in parts of the logo.
void Stamp(ImageData& logo, const std::vector<IconLayer>& icon, Color color, Vector2 corner = Vector2(0), float size = 1)
{
    // The field is larger than the icon by this margin on each side, so that distances outside the
    // outline fit in.
    constexpr float Margin = DistanceField::SpreadPixels;
    const auto      pixels = static_cast<float>(logo.width);
    for (const IconLayer& layer : icon)
    {
        const DistanceField field = MeasureIconLayer(layer);
        ImageData           depth(field.width, field.height);
        for (std::size_t i = 0; i < field.values.size(); ++i)
            depth.pixels[i * 4] = field.values[i];

        // A layer with a colour of its own keeps it, whatever colour the crest asks for.
        const Color paint = layer.color.value_or(color);
        const float side = static_cast<float>(field.width), grid = side - 2 * Margin;
        for (int y = 0; y < logo.height; ++y)
            for (int x = 0; x < logo.width; ++x)
            {
                // From the pixel's middle to a place in the icon, where 0 to 1 is the icon without
                // its margin.
                const Vector2 inIcon  = ((Vector2(x, y) + 0.5f) / pixels - corner) / size;
                // A value of 0.5 lies on the outline and higher ones inside. 0.75 becomes minus
                // half a margin, in pixels of the field.
                const float   outside = (0.5f - SampleImage(depth, (inIcon * grid + Margin) / side).r) * 2 * Margin;
                // Turns pixels of the field into pixels of the logo, so edges are equally soft at
                // any size. A sign of 0.46 on 256 pixels stretches them by 0.46 * 256 / 96, about
                // 1.23.
                BlendPixel(logo, x, y, FromColor(paint),
                           Cover(outside * size * pixels / LogoPixels, 1.2f) * paint.alpha * layer.opacity);
            }
    }
}

// Stamps from the bottom up: the rim, the crest, its shade, the stripe and the sign. A name that
// `icons` lacks gets an empty entry and leaves no mark, which is also why the table can't be
// const.
ImageData PaintCrest(IconTable& icons, const std::string& sign, Color rim, Color first, Color second, int pixels = LogoPixels)
{
    ImageData logo = PaintImage(pixels, pixels, [](Vector2) { return Vector4(1, 1, 1, 0); });
    Stamp(logo, icons["crestRim"], rim);
    Stamp(logo, icons["crest"], first);
    Stamp(logo, icons["crestShade"], { 0, 0, 0, 0.16f });
    Stamp(logo, icons["crestStripe"], second);
    // The sign takes up 0.27 to 0.73 of the width, so it is centred, and sits in the upper part of
    // the crest.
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
    // Ranked teams choose signs and colours themselves, so a logo has three parts that CostumeLoader colours.
    for (const ShopItemData& logo : SourceTable<std::vector<ShopItemData>>(baking, "Data/LogoItems.json").content)
        baking.Write(fmt::format("Textures/Logo/Sign_{}.png", logo.Sign),
                     WritePng(PaintCrest(icons.content, logo.Sign, { 0, 0, 1, 1 }, { 1, 0, 0, 1 }, { 0, 1, 0, 1 })));
    for (const RankLook& look : RankLooks)
        baking.Write("RankIcons/" + ToText(look.rank) + ".png",
                     WritePng(PaintCrest(icons.content, look.sign, { 1, 1, 1, 1 }, look.first, look.second, RankPixels)));
}

const Recipe s_Logos({ .names = { "Logos" }, .bake = &BakeLogos });
}
