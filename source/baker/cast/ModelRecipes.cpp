/*
 * Builds the models of the cast from JSON records and sculpting functions, and writes them as mesh
 * files. Parts of the body, hair and headgear go through WriteModel, which sculpts a near and a
 * far version and turns the two into meshes together. Rigid things go through HangOn instead,
 * which replaces their bones by one or none. BakeBeards also writes a picture, since the styles
 * share a single one and their models depend on both style and head.
 */
#include "baker/Records.h"
#include "baker/cast/Beard.h"
#include "baker/cast/Build.h"
#include "baker/cast/Gear.h"
#include "baker/cast/Hair.h"
#include "baker/cast/ShirtText.h"
#include "engine/drawing/MeshFile.h"
#include "engine/files/Pictures.h"
#include "engine/reflection/Reflect.h"

#include <fmt/format.h>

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
    FIELD(bust);
    FIELD(shoulders);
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
    FIELD(fringe);
    FIELD(crest);
    FIELD(part);
    FIELD(curls);
    FIELD(nape);
    FIELD(bun);
    FIELD(fall);
}

REFLECT(BeardStyle)
{
    FIELD(name);
    FIELD(cheeks);
    FIELD(chin);
    FIELD(moustache);
    FIELD(shavedDown);
    FIELD(density);
}

// Models are named like "Models/Cast/Athletic/Clothes"; with "_far" at the end, they are for players who look small on the
// screen.
namespace
{
constexpr std::string_view ModelFolder = "Models/Cast/";

// The near mesh gets the plain name and the far one the same name with "_far", so both can be
// found from one name.
void WriteMeshes(Baking& baking, std::string_view name, const MeshData& near, const MeshData& far)
{
    baking.Write(fmt::format("{}{}.mesh", ModelFolder, name), WriteMesh(near));
    baking.Write(fmt::format("{}{}_far.mesh", ModelFolder, name), WriteMesh(far));
}

template <class Sculpt>  // Sculpture Sculpt(Detail)
void WriteModel(Baking& baking, std::string_view name, Sculpt sculpt)
{
    // Calls sculpt once for each detail and passes both results on together, so sculpt must give a
    // full sculpture for either value.
    const MeshPair meshes = MakeMeshes(sculpt(Detail::Near), sculpt(Detail::Far));
    WriteMeshes(baking, name, meshes.near, meshes.far);
}

// Parts that depend on the body's build.
void BakeBody(Baking& baking)
{
    const BodyBuild build = ReadRecord<BodyBuild>(baking);
    // Applies the build after each part is sculpted, to gear as well as to the body, so pads,
    // gloves and lettering follow the same changes as the limbs and the shirt beneath them. The
    // inner lambda runs before write returns, so it may refer to sculpt and build.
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
    write("Suit", &Body::SculptSuit);
    write("Hands", [](Detail detail) { return Body::SculptArms(detail, Body::Hands::Cuffed); });
    write("GlovedArms", [](Detail detail) { return Body::SculptArms(detail, Body::Hands::Gloved); });
    write("BatsmanPads", [](Detail detail) { return Gear::SculptPads(detail, Batsman); });
    write("KeeperPads", [](Detail detail) { return Gear::SculptPads(detail, Keeper); });
    write("BatsmanGloves", [](Detail detail) { return Gear::SculptGloves(detail, Batsman); });
    write("LeftElbowPad", [](Detail detail) { return Gear::SculptElbowPad(detail, Side::Left); });
    write("RightElbowPad", [](Detail detail) { return Gear::SculptElbowPad(detail, Side::Right); });
    write("ArmSleeves", &Gear::SculptArmSleeves);
    // Far shirts are flatter, so that the letters of near ones still fit.
    write("ShirtText1", [](Detail) { return ShirtText::Sculpt(ShirtText::Number::OneDigit); });
    // The lettering and the cards ignore the detail, so their near and far models start from the
    // same sculpture.
    write("ShirtText2", [](Detail) { return ShirtText::Sculpt(ShirtText::Number::TwoDigits); });
    write("CountryCard", [](Detail) { return ShirtText::SculptCountryCard(); });
    write("SponsorCard", [](Detail) { return ShirtText::SculptSponsorCard(); });
    write("KeeperGloves", [](Detail detail) { return Gear::SculptGloves(detail, Keeper); });
}

// Uses the same ApplyHead as BakeBeards, which is what keeps a beard on the surface of its head.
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
    // Each style gives two models, one for a bare head and one to be worn under headgear. They are
    // independent of the heads: no HeadBuild is applied here.
    WriteModel(baking, "Hair/" + style.name, [&](Detail detail) { return Hair::Sculpt(style, detail); });
    WriteModel(baking, "HairUnderCap/" + style.name, [&](Detail detail) { return Hair::SculptUnderCap(style, detail); });
}

template <class T>
std::vector<T> ReadAll(Baking& baking, std::string_view pattern)
{
    std::vector<T> records;
    // The record is added before its file is parsed, so a file with problems still takes up a
    // place in the list. Its problems are reported with its own name and line, because this recipe
    // is not bound to a single file.
    for (const std::string& file : baking.Find(pattern))
        for (const TextProblem& problem : ReadJson(baking.ReadText(file), records.emplace_back()))
            baking.Fail(file, problem.line, problem.text);
    return records;
}

// Each head has its own beard model: on another jaw the skin would show through.
void BakeBeards(Baking& baking)
{
    const auto styles = ReadAll<BeardStyle>(baking, "Cast/Beards/*.json");
    const auto heads  = ReadAll<HeadBuild>(baking, "Cast/Heads/*.json");
    // Checked before anything is painted. Exactly MostStyles beards still fit.
    if (styles.size() > Beard::MostStyles)
        return baking.Fail(fmt::format("their picture has room for {} beards. Remove one, or enlarge it.", Beard::MostStyles));

    // A style's index in this list is also its cell in the picture, so painting and sculpting have
    // to use the same list in the same order.
    baking.Write("Textures/Cast/Beards.png", WritePng(Beard::Paint(styles)));
    for (std::size_t cell = 0; cell < styles.size(); ++cell)
    {
        // Sculpted once for each style and then copied for each head, because ApplyHead changes
        // what it is given. With 3 styles and 4 heads, 6 sculptures serve 12 models, which are 24
        // files.
        const Sculpture near = Beard::Sculpt(styles[cell], cell, Detail::Near),
                        far  = Beard::Sculpt(styles[cell], cell, Detail::Far);
        for (const HeadBuild& head : heads)
            WriteModel(baking, fmt::format("Beards/{}/{}", head.name, styles[cell].name), [&](Detail detail) {
                Sculpture beard = detail == Detail::Near ? near : far;
                ApplyHead(beard, head);
                return beard;
            });
    }
}

void BakeHeadgear(Baking& baking)
{
    // The keys have to match the names in s_Headgear, since at throws for a name it does not hold.
    static const std::map<std::string_view, Sculpture (*)(Detail)> headgear{
        { "Cap", &Gear::SculptCap },
        { "Hat", &Gear::SculptHat },
        { "Helmet", &Gear::SculptHelmet },
        { "HelmetStraps", &Gear::SculptHelmetStraps },
    };
    WriteModel(baking, baking.GetSubject(), headgear.at(baking.GetSubject()));
}

// For rigid objects: they follow one bone, or no bone, and are then placed by their object.
MeshData HangOn(const std::string& bone, Sculpture thing)
{
    MeshData& mesh = thing.mesh;
    // The sculpture's own bones are dropped, so the numbers and weights stored in its vertices no
    // longer mean anything and are reset below.
    mesh.bones.clear();
    if (!bone.empty())
        mesh.bones.push_back({ .path = bone });
    for (MeshVertex& vertex : mesh.vertices)
    {
        // Number 0 is the one bone added above, and a weight of 255, the highest a byte holds,
        // ties the vertex to it completely. Without a bone the weights are 0 too.
        vertex.bones   = {};
        vertex.weights = bone.empty() ? std::array<std::uint8_t, 4>{} : std::array<std::uint8_t, 4>{ 255, 0, 0, 0 };
    }
    // The name mesh is a reference into the parameter, so without the move the mesh would be
    // copied.
    return std::move(mesh);
}

// The surface of one pad for collisions with the ball, in the space of its shin.
MeshData MakePadSurface(Side side)
{
    // Both pads come in one mesh. The far version has fewer details, and no bone is needed because
    // the result is placed relative to the shin.
    MeshData      mesh = HangOn("", Gear::SculptPads(Detail::Far, Gear::Role::Batsman));
    const Vector3 shin = Skeleton::Get(Skeleton::OnSide(Bone::RightShin, side)).place;

    std::vector<std::uint32_t> kept;
    // A triangle belongs to the side of its first corner: x above 0 is right, anything else left.
    // Adding 2 to i instead of subtracting it from the size keeps an empty list from wrapping
    // round.
    for (std::size_t i = 0; i + 2 < mesh.indices.size(); i += 3)
        if ((mesh.vertices[mesh.indices[i]].position.x > 0) == (side == Side::Right))
            kept.insert(kept.end(), &mesh.indices[i], &mesh.indices[i] + 3);
    // Moves the vertices of both pads. Those of the other pad stay in the list, so the kept
    // indices remain valid, but no triangle uses them.
    for (MeshVertex& vertex : mesh.vertices)
        vertex.position -= shin;
    mesh.indices   = std::move(kept);
    // The old ranges counted the indices of both pads, so they are replaced by one that covers the
    // kept triangles.
    mesh.subMeshes = { { 0, static_cast<std::uint32_t>(mesh.indices.size()) } };
    return mesh;
}

// A pair of gloves for the store, side by side, with the fingers up and the backs towards a viewer who looks along the z axis.
MeshData MakeGlovePair()
{
    constexpr float HalfGap = 0.085f, LeanDegrees = 12;
    const Vector3   wrist   = Skeleton::Get(Bone::RightHand).place;
    const Vector3   arm     = glm::normalize(wrist - Skeleton::Get(Bone::RightForeArm).place);
    const Vector3   back    = Skeleton::GetBackOfHand();
    // The transpose turns the arm's direction to y and the back of the hand to -z, towards the
    // viewer. It equals the inverse only because the three columns are unit vectors at right
    // angles.
    const glm::mat3 upright = glm::transpose(glm::mat3(-Forward, arm, -back));
    const glm::mat3 turn    = glm::mat3_cast(glm::angleAxis(glm::radians(-LeanDegrees), Forward)) * upright;

    MeshData mesh = HangOn("", Gear::SculptGloves(Detail::Near, Gear::Role::Batsman));
    for (MeshVertex& vertex : mesh.vertices)
    {
        // A vertex of the left glove is mirrored to the right, moved like the right glove and
        // mirrored back. A vertex at the right wrist ends at x = 0.085, and its mirror image at
        // -0.085. Mirroring twice keeps the triangles facing outwards, and the normal is turned
        // but not shifted.
        const Vector3 mirror(vertex.position.x > 0 ? 1 : -1, 1, 1);
        vertex.position = (turn * (vertex.position * mirror - wrist) + Vector3(HalfGap, 0, 0)) * mirror;
        vertex.normal   = turn * (vertex.normal * mirror) * mirror;
    }
    return mesh;
}

void BakeThings(Baking& baking)
{
    // Here the bone is chosen by name, and an empty one leaves the thing to be placed by its
    // object.
    const auto write = [&](std::string_view name, const std::string& bone, auto sculpt) {
        WriteMeshes(baking, name, HangOn(bone, sculpt(Detail::Near)), HangOn(bone, sculpt(Detail::Far)));
    };
    write("Ball", "", &Gear::SculptBall);
    write("Stump", "", &Gear::SculptStump);
    write("Bail", "", [](Detail) { return Gear::SculptBail(); });
    // The same bat is written three times: free, for instance to lie on its own, and hung on the
    // bat's place on either side.
    write("Bat", "", &Gear::SculptBat);
    write("RightBat", Skeleton::GetBatPath(Side::Right), &Gear::SculptBat);
    write("LeftBat", Skeleton::GetBatPath(Side::Left), &Gear::SculptBat);

    // Only for the store: players' shoes are part of their clothes.
    baking.Write(fmt::format("{}Shoes.mesh", ModelFolder), WriteMesh(HangOn("", Body::SculptShoes(Detail::Near))));
    baking.Write(fmt::format("{}GlovePair.mesh", ModelFolder), WriteMesh(MakeGlovePair()));

    baking.Write(fmt::format("{}RightPadSurface.mesh", ModelFolder), WriteMesh(MakePadSurface(Side::Right)));
    baking.Write(fmt::format("{}LeftPadSurface.mesh", ModelFolder), WriteMesh(MakePadSurface(Side::Left)));

    // This mesh has no triangles, only bones.
    MeshData skeleton = MakeSkeletonMesh();
    // Adds the paths that RightBat and LeftBat hang on, so that the skeleton has them as well.
    for (const Side side : { Side::Right, Side::Left })
        skeleton.bones.push_back({ .path = Skeleton::GetBatPath(side) });
    baking.Write(fmt::format("{}Skeleton.mesh", ModelFolder), WriteMesh(skeleton));
}

const Recipe s_Bodies({ .files = "Cast/Builds/*.json", .bake = &BakeBody });
const Recipe s_Heads({ .files = "Cast/Heads/*.json", .bake = &BakeHead });
const Recipe s_Hair({ .files = "Cast/Hair/*.json", .bake = &BakeHair });
// Runs once for all styles instead of once for each file, because they share one picture.
const Recipe s_Beards({ .names = { "Beards" }, .bake = &BakeBeards });
const Recipe s_Headgear({ .names = { "Cap", "Hat", "Helmet", "HelmetStraps" }, .bake = &BakeHeadgear });
const Recipe s_Things({ .names = { "Things" }, .bake = &BakeThings });
}
