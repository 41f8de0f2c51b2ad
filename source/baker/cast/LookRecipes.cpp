#include "baker/TableFile.h"
#include "baker/cast/Face.h"
#include "baker/cast/Kit.h"
#include "baker/cast/ShirtText.h"
#include "baker/cast/ThingPainter.h"
#include "engine/drawing/MaterialFile.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Reflect.h"

REFLECT_ENUM(KitPattern, Plain, Chevrons, Band, Pinstripes, Hoops, Sash, Halves, Rays)
REFLECT_ENUM(Emblem, Ring, Star, Diamond, Bolt, Crescent, Sun, Leaf, Waves, Crown, Shield)

REFLECT(Kit)
{
    FIELD(title);
    FIELD(pattern);
    FIELD(emblem);
    FIELD(main);
    FIELD(second);
    FIELD(trim);
    FIELD(trousers);
    FIELD(headgear);
    FIELD(headgearTrim);
    FIELD(pads);
    FIELD(shoes);
    FIELD(isOfficial);
}

REFLECT(FaceLook)
{
    FIELD(skin);
    FIELD(hair);
    FIELD(eyes);
    FIELD(stubble);
    FIELD(crop);
    FIELD(browWidth);
    FIELD(age);
}

REFLECT(BatLook)
{
    FIELD(maker);
    FIELD(label);
    FIELD(accent);
    FIELD(grip);
    FIELD(willow);
}

namespace
{
// A texture and the material that shows it, under the same path in Textures/ and Materials/.
void WriteLook(Baking& baking, const std::string& path, const ImageData& image, MaterialFile material = {})
{
    material.textures["_BaseMap"].file = "Textures/" + path;
    baking.Write("Textures/" + path + ".png", WritePng(image));
    baking.Write("Materials/" + path + ".material", WriteJson(material, JsonLayout::Indented));
}

void BakeKit(Baking& baking)
{
    constexpr float   FoldDepthMetres = 0.011f;
    const Kit         kit             = ReadRecord<Kit>(baking);
    const std::string name            = baking.GetName();
    WriteLook(baking, "Kits/" + name, PaintKit(kit),
              { .textures = { { "_ClothMap", { .file = "Textures/Cast/Cloth" } } },
                .numbers  = { { "_FoldDepth", FoldDepthMetres } } });
    if (!kit.isOfficial)
        WriteLook(baking, "ShirtText/" + name, ShirtText::Paint(kit), { .shader = "Lettering" });
}

void BakeCloth(Baking& baking)
{
    baking.Write("Textures/Cast/Cloth.png", WritePng(PaintCloth()));
}

void BakeFace(Baking& baking)
{
    const FaceLook    look = ReadRecord<FaceLook>(baking);
    const std::string name = baking.GetName();
    WriteLook(baking, "FaceMaps/" + name, PaintSkin(look));

    MaterialFile hair;
    hair.textures["_BaseMap"].file = "Textures/Cast/Hair";
    hair.colors["_BaseColor"]      = look.hair;
    baking.Write("Materials/Hair/" + name + ".material", WriteJson(hair, JsonLayout::Indented));
}

void BakeBat(Baking& baking)
{
    WriteLook(baking, "Bats/" + baking.GetName(), PaintBat(ReadRecord<BatLook>(baking)));
}

void BakeGlyphs(Baking& baking)
{
    WriteTable(baking, "Data/JerseyTextUVMapping", ShirtText::GetGlyphs());
    WriteTable(baking, "Data/StumpsUVMapping", GetStumpLights());
}

constexpr Color WhiteLeather{ 0.93f, 0.93f, 0.92f, 1 }, RedLeather{ 0.55f, 0.06f, 0.06f, 1 },
    PinkLeather{ 0.93f, 0.32f, 0.45f, 1 };

void BakeThing(Baking& baking)
{
    static const std::map<std::string_view, std::function<ImageData()>> things{
        { "Hair", &PaintHair },
        { "Stumps",
          [] {
              return PaintStumps({ 0.94f, 0.34f, 0.12f, 1 }, { 0.10f, 0.14f, 0.35f, 1 });
          } },
        { "WhiteBall", [] { return PaintBall(WhiteLeather); } },
        { "RedBall", [] { return PaintBall(RedLeather); } },
        { "PinkBall", [] { return PaintBall(PinkLeather); } },
    };
    WriteLook(baking, "Cast/" + baking.GetSubject(), things.at(baking.GetSubject())());
}

const Recipe s_Kits({ .files = "Kits/*.json", .bake = &BakeKit });
const Recipe s_Cloth({ .names = { "Cloth" }, .bake = &BakeCloth });
const Recipe s_Glyphs({ .names = { "lettering" }, .bake = &BakeGlyphs });
const Recipe s_Faces({ .files = "Cast/Faces/*.json", .bake = &BakeFace });
const Recipe s_Bats({ .files = "Cast/Bats/*.json", .bake = &BakeBat });
const Recipe s_Things({ .names = { "Hair", "Stumps", "WhiteBall", "RedBall", "PinkBall" }, .bake = &BakeThing });
}
