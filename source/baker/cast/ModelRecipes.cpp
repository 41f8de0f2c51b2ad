#include "baker/Records.h"
#include "baker/cast/Build.h"
#include "baker/cast/Gear.h"
#include "baker/cast/Hair.h"
#include "engine/drawing/MeshFile.h"
#include "engine/reflection/Reflect.h"

REFLECT(BodyBuild)
{
    FIELD(name);
    FIELD(chest);
    FIELD(belly);
    FIELD(hips);
    FIELD(neck);
    FIELD(arms);
    FIELD(foreArms);
    FIELD(thighs);
    FIELD(shins);
}

REFLECT(FacePush)
{
    FIELD(at);
    FIELD(radius);
    FIELD(by);
}

REFLECT(HeadBuild)
{
    FIELD(name);
    FIELD(pushes);
}

REFLECT(HairStyle)
{
    FIELD(name);
    FIELD(top);
    FIELD(sides);
    FIELD(back);
    FIELD(quiff);
    FIELD(part);
    FIELD(curls);
    FIELD(nape);
}

REFLECT(BeardStyle)
{
    FIELD(name);
    FIELD(cheeks);
    FIELD(chin);
    FIELD(moustache);
}

// Models are named "Models/Cast/Athletic/Clothes"; those with "Far" behind are for players who are small on the screen.
namespace
{
constexpr std::string_view ModelFolder = "Models/Cast/";

void WriteModel(Baking& baking, std::string_view name, const Sculpture& near, const Sculpture& far)
{
    const std::string path   = std::string(ModelFolder) + std::string(name);
    const MeshPair    meshes = MakeMeshes(near, far);
    baking.Write(path + ".mesh", WriteMesh(meshes.near));
    baking.Write(path + "Far.mesh", WriteMesh(meshes.far));
}

template <class Sculpt>  // Sculpture Sculpt(Detail)
void WriteModel(Baking& baking, std::string_view name, Sculpt sculpt)
{
    WriteModel(baking, name, sculpt(Detail::Near), sculpt(Detail::Far));
}

// What grows with the body.
void BakeBody(Baking& baking)
{
    const BodyBuild build = ReadRecord<BodyBuild>(baking);
    const auto      write = [&](std::string_view name, auto sculpt) {
        WriteModel(baking, build.name + "/" + std::string(name), [&](Detail detail) {
            Sculpture sculpture = sculpt(detail);
            ApplyBuild(sculpture, build);
            return sculpture;
        });
    };
    using enum Gear::Role;
    write("Clothes", &Body::SculptClothes);
    write("Arms", [](Detail detail) { return Body::SculptArms(detail, Body::Hands::Bare); });
    write("GlovedArms", [](Detail detail) { return Body::SculptArms(detail, Body::Hands::Gloved); });
    write("BatsmanPads", [](Detail detail) { return Gear::SculptPads(detail, Batsman); });
    write("KeeperPads", [](Detail detail) { return Gear::SculptPads(detail, Keeper); });
    write("BatsmanGloves", [](Detail detail) { return Gear::SculptGloves(detail, Batsman); });
    write("KeeperGloves", [](Detail detail) { return Gear::SculptGloves(detail, Keeper); });
}

void BakeHead(Baking& baking)
{
    const HeadBuild build = ReadRecord<HeadBuild>(baking);
    WriteModel(baking, "Heads/" + build.name, [&](Detail detail) {
        Sculpture head = Body::SculptHead(detail);
        ApplyHead(head, build);
        return head;
    });
}

void BakeHair(Baking& baking)
{
    const HairStyle style = ReadRecord<HairStyle>(baking);
    WriteModel(baking, "Hair/" + style.name, [&](Detail detail) { return Hair::Sculpt(style, detail); });
    WriteModel(baking, "HairUnderCap/" + style.name, [&](Detail detail) { return Hair::SculptUnderCap(style, detail); });
}

void BakeBeard(Baking& baking)
{
    const BeardStyle style = ReadRecord<BeardStyle>(baking);
    WriteModel(baking, "Beards/" + style.name, [&](Detail detail) { return Hair::SculptBeard(style, detail); });
}

void BakeThing(Baking& baking)
{
    static const std::map<std::string_view, Sculpture (*)(Detail)> things{
        { "Cap", &Gear::SculptCap },
        { "Hat", &Gear::SculptHat },
        { "Helmet", &Gear::SculptHelmet },
        { "Bat", &Gear::SculptBat },
        { "Ball", &Gear::SculptBall },
        { "Stump", &Gear::SculptStump },
        { "Bail", [](Detail) { return Gear::SculptBail(); } },
    };
    WriteModel(baking, baking.GetSubject(), things.at(baking.GetSubject()));
}

const Recipe s_Bodies({ .files = "Cast/Builds/*.json", .bake = &BakeBody });
const Recipe s_Heads({ .files = "Cast/Heads/*.json", .bake = &BakeHead });
const Recipe s_Hair({ .files = "Cast/Hair/*.json", .bake = &BakeHair });
const Recipe s_Beards({ .files = "Cast/Beards/*.json", .bake = &BakeBeard });
const Recipe s_Things({ .names = { "Cap", "Hat", "Helmet", "Bat", "Ball", "Stump", "Bail" }, .bake = &BakeThing });
}
