/*
 * Paints the pictures of kits, faces, suits, bats, balls and stumps, and writes the materials that
 * show them. The recipes at the end bind each Bake function to record files or to fixed names; the
 * function takes its record or subject from the Baking, paints, and passes the images to
 * WriteTexture and WriteMaterial, which add folder and ending. Materials refer to pictures by path
 * alone, so the paths must agree between functions: BakeFace names hair and tattoo pictures that
 * BakeSharedPictures writes, and ShowCloth names the one from BakeCloth. Order matters for kits,
 * which read finished logo pictures back.
 */
#include "baker/TableFile.h"
#include "baker/cast/Arms.h"
#include "baker/cast/Face.h"
#include "baker/cast/Hair.h"
#include "baker/cast/Kit.h"
#include "baker/cast/ShirtText.h"
#include "baker/cast/Suit.h"
#include "baker/cast/ThingPainter.h"
#include "baker/painting/Painting.h"
#include "engine/drawing/Halving.h"
#include "engine/drawing/MaterialFile.h"
#include "engine/drawing/Shader.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>

REFLECT_ENUM(KitPattern, Plain, Chevrons, Band, Pinstripes, Hoops, Sash, Halves, Rays)
REFLECT_ENUM(KitCut, Colored, Whites, Official)

REFLECT(Kit)
{
    FIELD(folder);
    FIELD(title);
    FIELD(logo);
    FIELD(hasWhites);
    FIELD(whites);
    FIELD(cut);
    FIELD(pattern);
    FIELD(main);
    FIELD(second);
    FIELD(trim);
    FIELD(trousers);
    FIELD(headgear);
    FIELD(headgearTrim);
    FIELD(pads);
    FIELD(shoes);
}

REFLECT(FaceLook)
{
    FIELD(skin);
    FIELD(hair);
    FIELD(eyes);
    FIELD(stubble);
    FIELD(crop);
    FIELD(browWidth);
    FIELD(browArch);
    FIELD(eyeHeight);
    FIELD(lips);
    FIELD(smile);
    FIELD(tattoo);
    FIELD(age);
    FIELD(makeUp);
}

REFLECT(Suit)
{
    FIELD(cloth);
    FIELD(shirt);
    FIELD(tie);
    FIELD(shoes);
    FIELD(hasTie);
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
// Used both to write the picture and to name it in the lettering materials, so the two cannot
// drift apart.
constexpr std::string_view GlyphPicture = "Player/JerseyText";
constexpr Color            White{ 1, 1, 1, 1 };

// The path has neither the folder "Textures/" nor an ending. Show takes paths of the same form, so
// one string can serve for the picture and for its material.
void WriteTexture(Baking& baking, std::string_view path, const ImageData& image)
{
    baking.Write(fmt::format("Textures/{}.png", path), WritePng(image));
}

void WriteMaterial(Baking& baking, std::string_view path, const MaterialFile& material)
{
    baking.Write(fmt::format("Materials/{}.material", path), WriteJson(material, JsonLayout::Indented));
}

// Without a texture, the match sets one later.
MaterialFile Show(std::string_view picture, Color tint = White, std::string_view shader = "Lit")
{
    MaterialFile material{ .shader = std::string(shader), .colors = { { "_BaseColor", tint } } };
    // The reference has the folder but no ".png", unlike the file that WriteTexture makes.
    if (!picture.empty())
        material.textures["_BaseMap"].file = fmt::format("Textures/{}", picture);
    return material;
}

// Adds the folds that all cloth shares to the material from Show. With an empty picture the folds
// are still set and only the base picture is left open, which BakeRoleMaterials uses for jerseys.
MaterialFile ShowCloth(std::string_view picture)
{
    constexpr float FoldDepthMetres = 0.009f;

    MaterialFile material               = Show(picture);
    material.textures["_ClothMap"].file = "Textures/Cast/Cloth";
    material.numbers["_FoldDepth"]      = FoldDepthMetres;
    return material;
}

// Works on its own copy, so the solid material of the caller stays as it was. Pictures, numbers
// and the tint's red, green and blue are kept; only the shader and the alpha change. The material
// needs a "_BaseColor", which Show sets for each one it makes.
MaterialFile MakeSeeThrough(MaterialFile material)
{
    material.shader                     = "SeeThrough";
    material.colors["_BaseColor"].alpha = 0.4f;
    return material;
}

// Uses one path for both files: "Suits/X" becomes Textures/Suits/X.png and
// Materials/Suits/X.material, and the material shows that picture.
void WriteLook(Baking& baking, const std::string& path, const ImageData& image)
{
    WriteTexture(baking, path, image);
    WriteMaterial(baking, path, Show(path));
}

// Returns an empty image when the kit names no logo, when the logo is unknown or when its picture
// cannot be decoded. Only an unknown name is reported here, because a kit without a logo is
// allowed.
ImageData ReadLogo(Baking& baking, const Kit& kit)
{
    const std::string file = "Textures/Logo/" + kit.logo + ".png";
    if (!baking.FindMade(file).empty())
        return ReadPicture(baking.ReadMade(file)).value_or(ImageData());
    if (!kit.logo.empty())
        baking.Fail(fmt::format("no team of Data/TeamsInfo.json has the Logo \"{}\". Choose another, or none.", kit.logo));
    return {};
}

// The picture goes to the kit's own folder, but the materials go to the fixed folders Kits and
// ShirtText, so they are found by name without knowing the kit's folder. Names must therefore
// differ between kits even if their folders differ.
void WriteTeamKit(Baking& baking, const std::string& name, const Kit& kit)
{
    const std::string picture = kit.folder + "/" + name;
    WriteTexture(baking, picture, PaintKit(kit, ReadLogo(baking, kit)));
    WriteMaterial(baking, "Kits/" + name, ShowCloth(picture));
    // Teams share one picture of glyphs; the kit's trim colours it through the tint.
    WriteMaterial(baking, "ShirtText/" + name, Show(GlyphPicture, kit.trim, "Lettering"));
}

// Official shirts have fewer details: half the texels in each direction, and a quarter on devices with little memory.
void WriteOfficialKit(Baking& baking, const std::string& name, const Kit& kit)
{
    // The smaller picture is halved from this one, so the kit is painted only once. If PaintKit
    // gave 1024 texels a side, T2 would get 512 and T3 256.
    const ImageData half = Halve(PaintKit(kit, ReadLogo(baking, kit)));
    WriteTexture(baking, kit.folder + "/T2/" + name, half);
    WriteTexture(baking, kit.folder + "/T3/" + name, Halve(half));
    // The material names the T2 picture. The T3 picture has the same name in its own folder and
    // gets no material.
    WriteMaterial(baking, "Kits/" + name, ShowCloth(kit.folder + "/T2/" + name));
}

// Chooses between the two ways to write a kit. The folder is checked first because the paths of
// the pictures begin with it.
void BakeKit(Baking& baking)
{
    const Kit kit = ReadRecord<Kit>(baking);
    if (kit.folder.empty())
        return baking.Fail("it has no folder. Name one of Textures/, such as Jerseys/QuickMatch.");
    // This returns before the whites are considered, so hasWhites has no effect on an official
    // kit.
    if (kit.cut == KitCut::Official)
        return WriteOfficialKit(baking, baking.GetName(), kit);
    WriteTeamKit(baking, baking.GetName(), kit);
    // A kit file named X with whites gives two sets of files, X and X_T, which differ only in what
    // MakeWhites changes.
    if (kit.hasWhites)
        WriteTeamKit(baking, baking.GetName() + "_T", MakeWhites(kit));
}

// Splits a kit into one picture for each colour, which match/cast/CostumeLoader.h colours and combines.
void BakeCostumeLayers(Baking& baking)
{
    // Black, but opaque: a part in this colour adds no colour of its own to the picture.
    constexpr Color None{ 0, 0, 0, 1 };

    // Four colours stand for the whole costume: main also colours the trousers, shoulder the
    // headgear, and line the headgear's trim. Fields not set here, such as the shoes, keep their
    // defaults in each picture, so they stay in the base and cancel out when it is subtracted.
    const auto paint = [&](Color main, Color pad, Color shoulder, Color line, const ImageData& crest = {}) {
        return PaintKit({ .pattern      = KitPattern::Chevrons,
                          .main         = main,
                          .second       = shoulder,
                          .trim         = line,
                          .trousers     = main,
                          .headgear     = shoulder,
                          .headgearTrim = line,
                          .pads         = pad },
                        crest);
    };
    // Red and green hold the position in the crest's picture, multiplied by blue.
    const ImageData places = PaintImage(64, 64, [](Vector2 place) { return Vector4(place, 1, 1); });
    // What remains when the four colours are black. It is written as a picture of its own and is
    // also what the loop below takes away from each layer.
    const ImageData base   = paint(None, None, None, None);
    WriteTexture(baking, "TeamCostume/Base", base);
    const std::pair<const char*, ImageData> layers[] = { { "Main", paint(White, None, None, None) },
                                                         { "Pad", paint(None, White, None, None) },
                                                         { "Shoulder", paint(None, None, White, None) },
                                                         { "Line", paint(None, None, None, White) },
                                                         { "Crest", paint(None, None, None, None, places) } };
    // The array is const, so each layer is copied here and the subtraction changes the copy.
    for (auto [name, layer] : layers)
    {
        // Leaves in each layer only what its own colour added. A value of 200 over a base of 30
        // becomes 170; 28 over 30 would be -2 and is raised to 0, since as a byte it would wrap
        // round to 254. Each fourth byte is alpha and is kept.
        for (std::size_t i = 0; i < layer.pixels.size(); ++i)
            if (i % 4 != 3)
                layer.pixels[i] = static_cast<std::uint8_t>(std::max(layer.pixels[i] - base.pixels[i], 0));
        WriteTexture(baking, fmt::format("TeamCostume/{}", name), layer);
    }
}

void BakeCloth(Baking& baking)
{
    // Both pictures come from the same image, so the slopes match the folds that ShowCloth's
    // materials use.
    const ImageData cloth = PaintCloth();
    WriteTexture(baking, "Cast/Cloth", cloth);
    WriteTexture(baking, "Umpire/T1/Umpire_Normal", PaintFoldSlopes(cloth));
}

// Works as a number of tattoos only while Count stays the last enumerator and the others are
// numbered from 0 without gaps. BakeSharedPictures loops up to it and BakeFace checks against it.
constexpr int Tattoos = static_cast<int>(Arms::Tattoo::Count);

// Pictures that all players share. Materials add the colours.
void BakeSharedPictures(Baking& baking)
{
    WriteTexture(baking, "Cast/Hair", Hair::Paint());
    WriteTexture(baking, GlyphPicture, ShirtText::Paint());
    // The bare hand is stored at half the size it is painted in, while the tattooed ones below
    // keep their full size.
    WriteTexture(baking, "Hands/Hand", Halve(Arms::PaintBare()));
    for (int tattoo = 0; tattoo < Tattoos; ++tattoo)
        WriteTexture(baking, fmt::format("Hands/Tattoo{}", tattoo), Arms::PaintTattooed(static_cast<Arms::Tattoo>(tattoo)));
}

// Writes everything that differs between two players' looks: the face with its expressions, and
// materials that tint the shared pictures of hair, beard, hand and tattoo. The name of the
// record's file joins them, as each path ends with it or, for expressions, with it and an ending.
void BakeFace(Baking& baking)
{
    const FaceLook    look = ReadRecord<FaceLook>(baking);
    const std::string name = baking.GetName();
    // The number becomes part of a picture's path below, so it has to be one for which
    // BakeSharedPictures writes a picture.
    if (look.tattoo < 0 || look.tattoo >= Tattoos)
        baking.Fail(fmt::format("there is no tattoo {}. Choose from 0 to {}.", look.tattoo, Tattoos - 1));

    // A channel of 0.2 becomes 0.26, and 0.9 would give 1.065 and is cut to 1. The added 0.03
    // lifts even black hair, which a factor alone would leave at 0.
    const Paint  lighter = glm::min(FromColor(look.hair) * 1.15f + 0.03f, Paint(1));  // the strands darken it again
    const Color  hair{ lighter.r, lighter.g, lighter.b, 1 }, skin = Arms::GetTint(look.skin);
    // BakeBeards in ModelRecipes.cpp writes this picture. It holds the beards of all styles, so
    // the material needs only the colour of the hair.
    MaterialFile beard   = Show("Cast/Beards", hair, "Lettering");
    beard.queue          = FirstSortedQueue;  // the stands show through its edge, so they are drawn first
    const ImageData face = PaintFace(look);
    WriteLook(baking, "FaceMaps/" + name, face);
    WriteTexture(baking, "Player/FaceMaps/512_N/" + name, face);  // where portraits look for it
    // Starts at 1 because the face without an ending was written above. The same index picks the
    // ending and the expression, so ExpressionEndings must keep the order of the enumerators of
    // Expression.
    for (std::size_t i = 1; i < ExpressionEndings.size(); ++i)
        WriteTexture(baking, fmt::format("FaceMaps/{}{}", name, ExpressionEndings[i]),
                     PaintFace(look, static_cast<Expression>(i)));
    WriteMaterial(baking, "Hair/" + name, Show("Cast/Hair", hair));
    WriteMaterial(baking, "Beards/" + name, beard);
    WriteMaterial(baking, "Hands/" + name, Show("Hands/Hand", skin));
    // Bare and tattooed hands get the same skin tint, so a player's arms match whichever material
    // is used.
    WriteMaterial(baking, "Tattoos/" + name, Show(fmt::format("Hands/Tattoo{}", look.tattoo), skin));
}

void BakeSuit(Baking& baking)
{
    WriteLook(baking, "Suits/" + baking.GetName(), PaintSuit(ReadRecord<Suit>(baking)));
}

void BakeBat(Baking& baking)
{
    // The picture and the material lie in different folders, so WriteLook, which uses one path for
    // both, does not fit here.
    WriteTexture(baking, "Bats/" + baking.GetName(), PaintBat(ReadRecord<BatLook>(baking)));
    WriteMaterial(baking, "Player_New/" + baking.GetName(), Show("Bats/" + baking.GetName()));
}

// These materials belong to the roles of a match, which sets the pictures of the current player.
void BakeRoleMaterials(Baking& baking)
{
    // The empty names leave the base picture open. The jersey still has its cloth map, and the
    // lettering has its glyphs and a white tint, which changes no colours.
    const MaterialFile jersey = ShowCloth(""), face = Show(""), lettering = Show(GlyphPicture, White, "Lettering");
    const MaterialFile umpire = ShowCloth("Umpire/T2/Umpire_Black");

    // Solid and see-through versions are separate materials because they use different shaders.
    // Several paths share one content but remain separate files, so each role can be given its own
    // picture.
    const std::pair<const char*, MaterialFile> materials[] = {
        { "Player_New/Standard/Jersey_Batting", jersey },
        { "Player_New/Standard/Jersey_Bowling", jersey },
        { "Player_New/Standard/Jersey_Batting_Test", jersey },
        { "Player_New/Standard/Jersey_Bowling_Test", jersey },
        { "Player_New/Jersey_Batting_Transparent_F", MakeSeeThrough(jersey) },
        { "Player_New/Jersey_Bowling_Transparent_F", MakeSeeThrough(jersey) },
        { "Player_New/JerseyText/JerseyTextBatting", lettering },
        { "Player_New/JerseyText/JerseyTextBowling", lettering },
        { "Player_New/Facemaps_Standard/FacemapBatsman0", face },
        { "Player_New/Facemaps_Standard/FacemapBatsman1", face },
        { "Player_New/Facemaps_Standard/FacemapBatsman2", face },
        { "Player_New/Facemaps_Standard/FacemapBowler", face },
        { "Player_New/Facemaps_Standard/FacemapKeeper", face },
        { "Player_New/Facemaps/FaceMapBatsmanTransperant", MakeSeeThrough(face) },
        { "Player_New/Facemaps/FacemapKeeperTransparent", MakeSeeThrough(face) },
        { "Kits/Blank", jersey },  // for models that the match always dresses before they are visible
        { "ShirtText/Blank", lettering },
        { "Umpire/Body", umpire },
        { "Umpire/BodyTransparent", MakeSeeThrough(umpire) },
        { "Umpire/Umpire1Transparent", MakeSeeThrough(Show("FaceMaps/Umpire1")) },
        { "Umpire/Umpire2Transparent", MakeSeeThrough(Show("FaceMaps/Umpire2")) },
        { "PlanarShadowUniDirectionalMat", { .shader = "FlatShadow" } },
    };
    for (const auto& [path, material] : materials)
        WriteMaterial(baking, path, material);
}

void BakeGlyphs(Baking& baking)
{
    WriteTable(baking, "Data/JerseyTextUVMapping", ShirtText::GetGlyphs());
    WriteTable(baking, "Data/StumpsUVMapping", GetStumpLights());
}

constexpr Color CreamLeather{ 0.96f, 0.90f, 0.72f, 1 }, YellowLeather{ 0.98f, 0.90f, 0.25f, 1 },
    OrangeLeather{ 1, 0.52f, 0.12f, 1 };  // of the kit bag's balls
constexpr Color WhiteLeather{ 0.93f, 0.93f, 0.92f, 1 }, RedLeather{ 0.55f, 0.06f, 0.06f, 1 },
    PinkLeather{ 0.93f, 0.32f, 0.45f, 1 };

void BakeThing(Baking& baking)
{
    // Holds functions instead of finished images, so a run paints only the thing it was asked for.
    // The balls differ in nothing but the leather's colour.
    static const std::map<std::string_view, std::function<ImageData()>> things{
        { "Stumps", [] { return PaintStumps({ 0.94f, 0.34f, 0.12f, 1 }, { 0.10f, 0.14f, 0.35f, 1 }); } },
        { "WhiteBall", [] { return PaintBall(WhiteLeather); } },
        { "RedBall", [] { return PaintBall(RedLeather); } },
        { "PinkBall", [] { return PaintBall(PinkLeather); } },
        { "CreamBall", [] { return PaintBall(CreamLeather); } },
        { "YellowBall", [] { return PaintBall(YellowLeather); } },
        { "OrangeBall", [] { return PaintBall(OrangeLeather); } },
    };
    // The method at throws for a name that is not in the table, so the names in s_ThingLooks and
    // the keys above have to be changed together.
    WriteLook(baking, "Cast/" + baking.GetSubject(), things.at(baking.GetSubject())());
}

const Recipe s_Kits({ .files = "Kits/*.json", .stage = 1, .bake = &BakeKit });  // needs the logos
const Recipe s_Shared({ .names = { "shared pictures" }, .bake = &BakeSharedPictures });
const Recipe s_Roles({ .names = { "materials of roles" }, .bake = &BakeRoleMaterials });
const Recipe s_CostumeLayers({ .names = { "costume layers" }, .bake = &BakeCostumeLayers });
const Recipe s_Cloth({ .names = { "Cloth" }, .bake = &BakeCloth });
const Recipe s_Glyphs({ .names = { "lettering" }, .bake = &BakeGlyphs });
const Recipe s_Faces({ .files = "Cast/Faces/*.json", .bake = &BakeFace });
const Recipe s_Suits({ .files = "Cast/Suits/*.json", .bake = &BakeSuit });
const Recipe s_Bats({ .files = "Cast/Bats/*.json", .bake = &BakeBat });
const Recipe s_ThingLooks({ .names = { "Stumps", "WhiteBall", "RedBall", "PinkBall", "CreamBall", "YellowBall", "OrangeBall" },
                            .bake  = &BakeThing });
}
