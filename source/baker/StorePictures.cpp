// The pictures of the store's packs and kit bags, of a player card, and the placeholder for missing pictures.

#include "baker/Recipe.h"
#include "baker/painting/Emblem.h"
#include "baker/painting/Painting.h"
#include "engine/files/Pictures.h"

namespace
{
constexpr int   GoodsPictureSize = 384;
constexpr float GoodsEdge        = 1.5f / GoodsPictureSize;  // softness of outlines, in parts of the picture

enum class GoodsShape { Pack, KitBag, Card, Placeholder };

struct Goods
{
    std::string_view name;
    GoodsShape       shape;
    std::uint32_t    body;
    std::uint32_t    trim;
    Emblem           emblem;
};

// Without words, which stand beside them in the player's language
constexpr Goods AllGoods[] = {
    { "PackCommon", GoodsShape::Pack, 0x3F6C8C, 0xDCE8F0, Emblem::Ring },
    { "PackBronze", GoodsShape::Pack, 0xB5672F, 0xFFDDB8, Emblem::Shield },
    { "PackSilver", GoodsShape::Pack, 0x8FA0B4, 0xFFFFFF, Emblem::Diamond },
    { "PackGold", GoodsShape::Pack, 0xE0A21E, 0xFFF3C4, Emblem::Star },
    { "PackLegend", GoodsShape::Pack, 0x6236B0, 0xFFD45A, Emblem::Crown },
    { "PackLegends", GoodsShape::Pack, 0x6236B0, 0xFFD45A, Emblem::Crown },
    { "PackPlatinum", GoodsShape::Pack, 0x1C94A8, 0xE8FCFF, Emblem::Diamond },
    { "PackHero", GoodsShape::Pack, 0xC7382E, 0xFFE08A, Emblem::Bolt },
    { "PackIndian", GoodsShape::Pack, 0x2A78C8, 0xFFB469, Emblem::Sun },
    { "PackPakistan", GoodsShape::Pack, 0x1B6B3F, 0xF2FFE8, Emblem::Star },
    { "PackAustralian", GoodsShape::Pack, 0xE2B520, 0x14532D, Emblem::Sun },
    { "PackWestIndies", GoodsShape::Pack, 0x7A1F3A, 0xFFD98A, Emblem::Leaf },
    { "PackEnglish", GoodsShape::Pack, 0x1F4E9E, 0xF6F9FF, Emblem::Crown },
    { "PackBangladesh", GoodsShape::Pack, 0x0F6A4D, 0xFF9C8A, Emblem::Ring },
    { "PackSouthAfrica", GoodsShape::Pack, 0x1E8A4C, 0xFFE27A, Emblem::Shield },
    { "PackNewZealand", GoodsShape::Pack, 0x23272E, 0xDDE6EE, Emblem::Leaf },
    { "PackSkybreaker", GoodsShape::Pack, 0x6236B0, 0xFFD45A, Emblem::Crown },
    { "PackBatter", GoodsShape::Pack, 0x1F7AD0, 0xE4F4FF, Emblem::Sun },
    { "PackBowler", GoodsShape::Pack, 0xC8343A, 0xFFE6E0, Emblem::Bolt },
    { "PackAllrounder", GoodsShape::Pack, 0x1F9A62, 0xE0FFEE, Emblem::Leaf },
    { "PackWK", GoodsShape::Pack, 0x148E9C, 0xDEFCFF, Emblem::Waves },
    { "GoldkitPack", GoodsShape::KitBag, 0xE0A21E, 0x22304A, Emblem::Star },
    { "PowerUpPack", GoodsShape::KitBag, 0xC8343A, 0xFFD45A, Emblem::Bolt },
    { "SpecialKitPack", GoodsShape::KitBag, 0x1F7AD0, 0xF2F6FA, Emblem::Crown },
    { "KitBag_1", GoodsShape::KitBag, 0x1F9A62, 0xF2F6FA, Emblem::Leaf },
    { "KitBag_2", GoodsShape::KitBag, 0xE8762E, 0x22304A, Emblem::Shield },
    { "KitBag_3", GoodsShape::KitBag, 0x6236B0, 0xFFD45A, Emblem::Crown },
    { "Card", GoodsShape::Card, 0x6236B0, 0xFFD45A, Emblem::Star },
    { "nofile", GoodsShape::Placeholder, 0x4A535A, 0xB8C0C8, Emblem::Ring },
};

// One pixel of a picture, painted from the back to the front. Places are measured from the picture's middle, with y up.
struct GoodsPixel
{
    Vector2 place;
    Paint   paint = Paint(0);
    float   cover = 0;

    void Add(Paint color, float distance)
    {
        const float inside = Cover(distance, GoodsEdge);
        PaintOver(paint, color, cover > 0 ? inside : 1);
        cover = std::max(cover, inside);
    }

    float ToBox(Vector2 center, Vector2 halfSize, float radius) const
    {
        const Vector2 beyond = glm::abs(place - center) - halfSize + radius;
        return glm::length(glm::max(beyond, 0.0f)) + std::min(std::max(beyond.x, beyond.y), 0.0f) - radius;
    }

    void AddEmblem(Paint color, Emblem emblem, Vector2 center, float size)
    {
        Add(color, DistanceToEmblem(emblem, (place - center) / size) * size);
    }
};

// Darker towards the sides, like a filled pack, with a streak of light across it.
Paint ShadeFoil(Paint color, Vector2 place, float halfWidth)
{
    const float round  = 1 - 0.4f * std::pow(std::min(std::abs(place.x) / halfWidth, 1.0f), 4.0f);
    const float streak = std::exp(-std::pow((place.x - place.y * 0.55f + 0.16f) / 0.06f, 2.0f));
    return glm::mix(color * round * (0.9f + 0.35f * place.y), Paint(1), 0.28f * streak);
}

void PaintPack(GoodsPixel& pixel, const Goods& goods)
{
    constexpr float HalfWidth = 0.29f;
    const Paint     body = FromHex(goods.body), trim = FromHex(goods.trim);
    const float     crimp = DistanceToStripe(pixel.place.x, 40);
    const float     rays  = DistanceToStripe(std::atan2(pixel.place.y - 0.08f, pixel.place.x), 6 / Pi);

    pixel.Add(body * (0.62f + 0.5f * crimp), pixel.ToBox({}, { HalfWidth + 0.01f, 0.445f + 0.02f * crimp }, 0.004f));
    pixel.Add(ShadeFoil(body * (0.94f + 0.12f * Cover(rays - 0.25f, 0.06f)), pixel.place, HalfWidth),
              pixel.ToBox({}, { HalfWidth + 0.01f, 0.39f }, 0.02f));
    pixel.Add(trim, glm::distance(pixel.place, { 0, 0.08f }) - 0.195f);
    pixel.Add(body * 0.42f, glm::distance(pixel.place, { 0, 0.08f }) - 0.18f);
    pixel.AddEmblem(trim, goods.emblem, { 0, 0.08f }, 0.25f);
    pixel.Add(body * 0.32f, pixel.ToBox({ 0, -0.24f }, { HalfWidth + 0.01f, 0.075f }, 0.002f));
    for (const float x : { -0.17f, 0.0f, 0.17f })
        pixel.AddEmblem(trim, goods.emblem, { x, -0.24f }, 0.09f);
}

void PaintKitBag(GoodsPixel& pixel, const Goods& goods)
{
    const Paint   body = FromHex(goods.body), trim = FromHex(goods.trim), willow = FromHex(0xEBD3A0), grip = FromHex(0x1C222C);
    const Vector2 place = pixel.place;
    const float   bag   = pixel.ToBox({ 0, -0.13f }, { 0.45f, 0.2f }, 0.1f);
    const float   light = 1.05f - 9 * std::pow(place.y + 0.05f, 2.0f) * 0.7f;

    pixel.Add(grip * (1 + 2 * DistanceToStripe(place.y, 45)),
              DistanceToLine(place, { 0.3f, 0.17f }, { 0.39f, 0.35f }) - 0.022f);
    pixel.Add(willow, DistanceToLine(place, { 0.19f, -0.05f }, { 0.285f, 0.14f }) - 0.052f);
    pixel.Add(trim * 0.85f, std::abs(pixel.ToBox({ 0, 0.02f }, { 0.19f, 0.22f }, 0.15f)) - 0.018f);
    pixel.Add(body * light * (std::abs(place.x) > 0.35f ? 0.72f : 1), bag);
    pixel.Add(grip * (1 + 5 * DistanceToStripe(place.x, 60)),
              DistanceToLine(place, { -0.33f, 0.035f }, { 0.33f, 0.035f }) - 0.007f);
    pixel.Add(trim * std::min(light, 1.0f), std::max(bag, std::abs(std::abs(place.x) - 0.19f) - 0.022f));
    pixel.AddEmblem(trim, goods.emblem, { 0, -0.14f }, 0.21f);
}

void PaintCard(GoodsPixel& pixel, const Goods& goods)
{
    const Paint body = FromHex(goods.body), trim = FromHex(goods.trim);
    const float face = pixel.ToBox({}, { 0.29f, 0.42f }, 0.035f);
    pixel.Add(ShadeFoil(trim, pixel.place, 1), face - 0.022f);
    pixel.Add(ShadeFoil(body, pixel.place, 1), face);
    if (goods.shape == GoodsShape::Placeholder)
        return pixel.AddEmblem(trim, goods.emblem, {}, 0.3f);

    const float head = glm::distance(pixel.place, { 0, 0.13f }) - 0.105f;
    pixel.Add(body * 0.35f, std::min(head, pixel.ToBox({ 0, -0.16f }, { 0.21f, 0.16f }, 0.11f)));
    pixel.Add(body * 0.25f, std::max(face, pixel.place.y + 0.22f));
    pixel.AddEmblem(trim, goods.emblem, { -0.2f, 0.33f }, 0.11f);
    for (const float x : { -0.12f, 0.0f, 0.12f })
        pixel.AddEmblem(trim, goods.emblem, { x, -0.32f }, 0.09f);
}

void BakeStorePictures(Baking& baking)
{
    for (const Goods& goods : AllGoods)
    {
        const auto      paint   = goods.shape == GoodsShape::Pack     ? &PaintPack
                                  : goods.shape == GoodsShape::KitBag ? &PaintKitBag
                                                                      : &PaintCard;
        const ImageData picture = PaintImage(GoodsPictureSize, GoodsPictureSize, [&](Vector2 part) {
            GoodsPixel pixel{ { part.x - 0.5f, 0.5f - part.y } };
            paint(pixel, goods);
            return Vector4(glm::clamp(pixel.paint, Paint(0), Paint(1)), pixel.cover);
        });
        baking.Write("Store/" + std::string(goods.name) + ".png", WritePng(picture));
    }
}

const Recipe s_StorePictures({ .names = { "store pictures" }, .bake = &BakeStorePictures });
}
