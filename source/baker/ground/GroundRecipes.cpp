/*
 * Turns the descriptions of grounds and pitches into meshes, textures, materials and scenes. Each
 * recipe at the end pairs a file pattern or a name with a function, which reads its record, calls
 * painters and builders, and writes the results through Baking. The recipes share no data in
 * memory: they meet only in the paths they write, so a path built in one function has to match the
 * one that another function or the scene text refers to. WriteTexture and WriteMaterial keep the
 * normal and the "Low" paths in step.
 */
#include "baker/Records.h"
#include "baker/ground/GroundPainter.h"
#include "baker/ground/Site.h"
#include "engine/drawing/Halving.h"
#include "engine/drawing/MaterialFile.h"
#include "engine/drawing/MeshFile.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Reflect.h"
#include "user/manager/StadiumScenes.h"

#include <fmt/format.h>

// The names listed here and in the blocks below have to match the declarations in GroundPlan.h and
// GroundPainter.h. Field names are also what the author of a description writes, as the message
// about "screens" in BakeScenes shows, so renaming one affects the content files.
REFLECT_ENUM(StandKind, Open, Double, Terrace, Bank, Nothing)
REFLECT_ENUM(RoofKind, None, Canvas, Cantilever, Vault, Tin)
REFLECT_ENUM(PavilionKind, Victorian, Timber, Brick, Domes, Glass, Gables, Cottages)
REFLECT_ENUM(HorizonKind, Trees, Hills, Mountains, Sea, City, Dunes)
REFLECT_ENUM(TreeKind, None, Round, Tall, Palm)
REFLECT_ENUM(MowingKind, Stripes, Checks, Rings)

REFLECT(StandPlan)
{
    FIELD(from);
    FIELD(to);
    FIELD(kind);
    FIELD(roof);
    FIELD(rows);
}

REFLECT(PavilionPlan)
{
    FIELD(kind);
    FIELD(towards);
    FIELD(walls);
    FIELD(roof);
}

REFLECT(OutfieldPlan)
{
    FIELD(grass);
    FIELD(dry);
    FIELD(dryness);
    FIELD(mowing);
}

REFLECT(SkyPlan)
{
    FIELD(above);
    FIELD(horizon);
    FIELD(dusk);
    FIELD(seed);
    FIELD(clouds);
    FIELD(kind);
}

REFLECT(GroundPlan)
{
    FIELD(name);
    FIELD(stadium);
    FIELD(pitch);
    FIELD(home);
    FIELD(guests);
    FIELD(seats);
    FIELD(walls);
    FIELD(roofs);
    FIELD(stands);
    FIELD(pavilions);
    FIELD(screens);
    FIELD(towers);
    FIELD(trees);
    FIELD(outfield);
    FIELD(sky);
}

REFLECT(PitchLook)
{
    FIELD(soil);
    FIELD(grass);
    FIELD(cracks);
    FIELD(wear);
}

namespace
{
// Every texture and material has a twin in a folder "Low", for devices with little memory.
void WriteTexture(Baking& baking, const std::string& path, const ImageData& image)
{
    baking.Write("Textures/" + path + ".png", WritePng(image));
    baking.Write("Textures/Low/" + path + ".png", WritePng(Halve(image)));
}

// Takes the material by value, because the texture paths are changed for the second copy once the
// first is written.
void WriteMaterial(Baking& baking, const std::string& path, MaterialFile material)
{
    baking.Write("Materials/" + path + ".material", WriteJson(material, JsonLayout::Indented));
    // Inserts before the first slash, so "Textures/Grounds/Blades" becomes
    // "Textures/Low/Grounds/Blades", where WriteTexture puts the smaller image. A path without a
    // slash would make insert throw.
    for (auto& [property, texture] : material.textures)
        texture.file.insert(texture.file.find('/'), "/Low");
    baking.Write("Materials/Low/" + path + ".material", WriteJson(material, JsonLayout::Indented));
}

// Expects the same path that WriteTexture was given, without ".png".
MaterialTexture Show(const std::string& texture, bool isRepeating = false)
{
    return { .file = "Textures/" + texture, .isRepeating = isRepeating };
}

// Projects a texture onto the ground, `metres` wide and deep, around the middle.
MaterialTexture ShowOnGround(const std::string& texture, Vector2 metres)
{
    // For 200 m the scale is 0.005, so -100 m falls on 0, the middle on 0.5 and 100 m on 1.
    return { .file = "Textures/" + texture, .scale = 1.0f / metres, .offset = Vector2(0.5f) };
}

void BakeBuildings(Baking& baking)
{
    const GroundPlan  plan   = ReadRecord<GroundPlan>(baking);
    // The folder comes from the name inside the record, not from the file's name, so two grounds
    // must not share a name or their outputs would have the same paths.
    const std::string folder = "Grounds/" + plan.name + "/";

    // All builders add to this one site, so they have to run before the first Build below.
    // Lighting is worked out only in Build, which is why the same pieces can serve for day and
    // night.
    Site site{ .plan = plan };
    BuildBoundary(site);
    BuildStands(site);
    BuildPavilions(site);
    BuildEquipment(site);
    BuildTrees(site);
    baking.Write("Models/" + folder + "Day.mesh", WriteMesh(site.masonry.Build(GetSiteLight(false))));
    baking.Write("Models/" + folder + "Night.mesh", WriteMesh(site.masonry.Build(GetSiteLight(true))));
    baking.Write("Models/" + folder + "Crowd.mesh", WriteMesh(site.crowd.Build()));
    baking.Write("Models/" + folder + "CountryDay.mesh", WriteMesh(MakeCountry(plan, false)));
    baking.Write("Models/" + folder + "CountryNight.mesh", WriteMesh(MakeCountry(plan, true)));

    WriteTexture(baking, folder + "Seats", PaintSeats(FromColor(plan.seats), FromColor(plan.home)));
    WriteTexture(baking, folder + "Crowd", PaintCrowd(FromColor(plan.home), FromColor(plan.guests)));
    // The seats repeat, because their texture shows just a part of a slope, 16 by 4 seats. The
    // crowd's texture does not.
    WriteMaterial(baking, folder + "Seats",
                  { .shader = "Baked", .textures = { { "_BaseMap", Show(folder + "Seats", true) } } });
    WriteMaterial(baking, folder + "Crowd",
                  { .shader   = "Crowd",
                    .textures = { { "_BaseMap", Show(folder + "Crowd") } },
                    .colors   = { { "_HomeColor", plan.home }, { "_GuestsColor", plan.guests } } });
}

void BakeOutfield(Baking& baking)
{
    const GroundPlan  plan = ReadRecord<GroundPlan>(baking);
    const std::string path = "Grounds/" + plan.name + "/Outfield";
    WriteTexture(baking, path, PaintOutfield(plan.outfield));

    // Rings get much weaker bands from the shader than stripes and checks do. PaintOutfield
    // receives the mowing as well, so a new kind of mowing has to be considered in both places.
    constexpr float PaintedRings = 0.02f, MownBands = 0.16f;
    WriteMaterial(baking, path,
                  { .shader   = "Turf",
                    .textures = { { "_BaseMap", ShowOnGround(path, Vector2(OutfieldMetres)) },
                                  { "_BladeMap", Show("Grounds/Blades", true) } },
                    .numbers = { { "_BandStrength", plan.outfield.mowing == MowingKind::Rings ? PaintedRings : MownBands } } });
}

// Writes two skies for one time of day, the clear one and the one with "Rain" added to its name.
// For a ground X by day these are the textures Grounds/X/SkyDay and Grounds/X/SkyDayRain, with the
// materials Skybox/X_Day and Skybox/X_DayRain.
void BakeSkies(Baking& baking, bool isNight)
{
    const GroundPlan plan  = ReadRecord<GroundPlan>(baking);
    const auto       write = [&](const std::string& sky, const ImageData& image) {
        const std::string texture = "Grounds/" + plan.name + "/Sky" + sky;
        WriteTexture(baking, texture, image);
        WriteMaterial(baking, "Skybox/" + plan.name + '_' + sky,
                            { .shader = "Sky", .textures = { { "_BaseMap", Show(texture, true) } } });
    };
    const std::string time = isNight ? "Night" : "Day";
    // The sun's direction is the one that lights the masonry, so the sky and the sunlit walls
    // agree.
    write(time, PaintSky(plan.sky, isNight, GetSiteLight(isNight).toSun));
    write(time + "Rain", PaintRainSky(plan.sky, isNight));
}

// BakeScenes fills the names in braces. {low} is either empty or "/Low", and so leads to the twins
// that WriteTexture and WriteMaterial make. A literal brace would have to be doubled for fmt.
constexpr const char* StadiumScene = R"(use Grounds/Stadium

Stadium is {time}Stadium({name}, {pitch}, Materials{low})
    stadiumTag = {tag}
    Crowd  shares = Textures{low}/Grounds/CrowdShares.png
    StadiumSideScreen
        SideScreenCamera
            position = {screen}
            rotation = 0 {turn} 0
)";

// Checks the whole plan before it writes anything, and returns at the first problem.
void BakeScenes(Baking& baking)
{
    const GroundPlan plan = ReadRecord<GroundPlan>(baking);
    // The code below takes the front of this list, which must not be empty.
    if (plan.screens.empty())
        return baking.Fail("it has no big screen. Name a direction in \"screens\".");
    // A stand across the direction 180 has to be given as 170 to 190, since 170 to -170 is refused
    // here.
    for (const StandPlan& stand : plan.stands)
        if (stand.from >= stand.to)
            return baking.Fail(
                fmt::format("a stand reaches from {} to {} degrees. The second has to be larger.", stand.from, stand.to));
    if (baking.Find("Pitches/" + plan.pitch + ".json").empty())
        return baking.Fail(fmt::format("there is no Pitches/{}.json. Describe it, or choose another pitch.", plan.pitch));

    // Only the first screen gets a camera in the scene, though BuildEquipment builds all of them.
    const Vector3 screen = GetScreenPlace(plan, plan.screens.front());
    // Two times of day and two memory tiers make four scenes for each ground. Both tiers have the
    // same layout and differ in the folders they use.
    for (const auto& [mode, time] : { std::pair(StadiumMode::Morning, "Day"), std::pair(StadiumMode::Night, "Night") })
        for (const auto& [memory, low] : { std::pair(MemoryTier::MemoryTier1, ""), std::pair(MemoryTier::MemoryTier2, "/Low") })
            baking.Write("scenes/" + GetStadiumSceneName(plan.stadium, memory, mode) + ".scene",
                         fmt::format(StadiumScene, fmt::arg("time", time), fmt::arg("name", plan.name),
                                     fmt::arg("pitch", plan.pitch), fmt::arg("low", low), fmt::arg("tag", ToText(plan.stadium)),
                                     fmt::arg("screen", fmt::format("{:.2f} {:.2f} {:.2f}", screen.x, screen.y, screen.z)),
                                     fmt::arg("turn", plan.screens.front())));
}

// Creases as they are painted on every pitch, one quarter of them.
const std::map<std::string, Vector4> Creases{
    { "_Line1", Vector4(-1.0f, 10.035f, 1.32f, 10.085f) },  // bowling crease
    { "_Line2", Vector4(-1.0f, 8.79f, 1.83f, 8.84f) },      // popping crease
    { "_Line3", Vector4(1.32f, 8.84f, 1.37f, 11.28f) },     // return crease
};

void BakePitch(Baking& baking)
{
    const std::string name = "Mat_Pitch_" + baking.GetName();
    WriteTexture(baking, "Pitch/" + name, PaintPitch(ReadRecord<PitchLook>(baking)));

    // The creases reach the shader as numbers in metres and are not part of PaintPitch's input.
    // The bowling crease from 10.035 to 10.085 is 5 cm wide around 10.06, half of the 20.12 m
    // between the wickets.
    const MaterialFile material{ .shader   = "MarkedGround",
                                 .textures = { { "_BaseMap", ShowOnGround("Pitch/" + name, PitchMetres) },
                                               { "_BladeMap", Show("Grounds/Blades", true) } },
                                 .vectors  = Creases };
    WriteMaterial(baking, "Pitch/" + name, material);
    WriteMaterial(baking, "Pitch/" + name + "_Night", material);  // the light makes the difference
}

// Divides flat ground into squares, because those that can have shadows are more expensive to draw.
MeshData MakeFlatGround(Vector2 halfSize, float square, float height, const std::function<bool(Vector2 center)>& isUsed)
{
    MeshData mesh;
    mesh.sectionMetres = square;
    // Rounding up keeps the pieces no larger than `square`, and the step then shrinks to fit
    // exactly. The pitch, 3.66 by 24.4 m with squares of 5 m, gets 1 column and 5 rows of 3.66 by
    // 4.88 m.
    const auto columns = static_cast<int>(std::ceil(2 * halfSize.x / square)),
               rows    = static_cast<int>(std::ceil(2 * halfSize.y / square));
    const Vector2 step = 2.0f * halfSize / Vector2(columns, rows);
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column)
        {
            const Vector2 low = Vector2(column, row) * step - halfSize;
            // Only the centre counts, so a square is kept or left out as a whole.
            if (!isUsed(low + step / 2.0f))
                continue;
            const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
            // Squares don't share vertices, because the texture starts again at 0 in each of them.
            for (const Vector2 corner : { Vector2(0, 0), Vector2(0, 1), Vector2(1, 1), Vector2(1, 0) })
            {
                const Vector2 place = low + corner * step;
                mesh.vertices.push_back({ .position = Vector3(place.x, height, place.y), .texture = corner });
            }
            // With the corners in the order above, both triangles face up. Changing one order
            // without the other would turn the ground over.
            for (const std::uint32_t next : { 0u, 1u, 2u, 0u, 2u, 3u })
                mesh.indices.push_back(first + next);
        }
    mesh.subMeshes = { { 0, static_cast<std::uint32_t>(mesh.indices.size()) } };
    return mesh;
}

// Resources that all grounds share.
void BakeCommon(Baking& baking)
{
    // The pitch lies 6 mm above the turf, as two surfaces at the same height would flicker through
    // each other.
    constexpr float Square = 5, PitchAboveTurf = 0.006f;
    // The extra 5 m leave no gaps inside the boards: a point 90 m out is at most 3.54 m from the
    // centre of its square, which is thus within 93.54 m and passes the limit of 95.
    const auto      isOnField = [](Vector2 center) { return glm::length(center) < BoardsRadius + Square; };
    baking.Write("Models/Grounds/Turf.mesh", WriteMesh(MakeFlatGround(Vector2(BoardsRadius + Square), Square, 0, isOnField)));
    baking.Write("Models/Grounds/Pitch.mesh",
                 WriteMesh(MakeFlatGround(PitchMetres / 2.0f, Square, PitchAboveTurf, [](Vector2) { return true; })));
    baking.Write("Models/Grounds/WhiteSightScreens.mesh", WriteMesh(MakeWhiteSightScreens()));
    baking.Write("Models/Grounds/PlaceMark.mesh", WriteMesh(MakePlaceMark()));

    // Blades and CrowdShares get no material of their own. The turf and pitch materials name the
    // first, and the scene text names the second.
    WriteTexture(baking, "Grounds/Blades", PaintBlades());
    WriteTexture(baking, "Grounds/CrowdShares", PaintCrowdShares());
    WriteTexture(baking, "Grounds/Facade", PaintFacade());
    WriteTexture(baking, "Grounds/Boards", PaintBoards());
    WriteTexture(baking, "Grounds/Screen", PaintScreen());
    WriteMaterial(baking, "Grounds/Plain", { .shader = "Baked" });
    for (const char* sign : { "Facade", "Boards", "Screen" })
        WriteMaterial(baking, std::string("Grounds/") + sign,
                      { .shader = "Baked", .textures = { { "_BaseMap", Show(std::string("Grounds/") + sign, true) } } });
}

// Common reads no record, so it has a name instead of a file pattern.
const Recipe s_Common({ .names = { "Common" }, .bake = &BakeCommon });
const Recipe s_Pitches({ .files = "Pitches/*.json", .bake = &BakePitch });
const Recipe s_Buildings({ .files = "Grounds/*.json", .bake = &BakeBuildings });
const Recipe s_Scenes({ .files = "Grounds/*.json", .bake = &BakeScenes });
const Recipe s_Outfields({ .files = "Grounds/*.json", .bake = &BakeOutfield });
// A recipe's function takes only the Baking, so these lambdas supply the time of day.
const Recipe s_Days({ .files = "Grounds/*.json", .bake = [](Baking& baking) { BakeSkies(baking, false); } });
const Recipe s_Nights({ .files = "Grounds/*.json", .bake = [](Baking& baking) { BakeSkies(baking, true); } });
}
