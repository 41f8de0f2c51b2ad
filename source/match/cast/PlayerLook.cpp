/*
 * Turns a player's data and a team's colours into meshes and materials on a model. A TeamLook is
 * made first and holds the kit; Dress puts it on, resolves the player to a head, build, face, hair
 * and beard, and writes the shirt last. ChangeKit changes the team without touching the person.
 * Pieces are found by object name through one table, so models and table must agree. PutOn,
 * ChangeBats and DyeGloves adjust single parts, while DressUmpires works on materials alone.
 */
#include "match/cast/PlayerLook.h"

#include "core/context/GameContext.h"
#include "core/defines/Constants.h"
#include "core/defines/LookDefines.h"
#include "core/defines/MatchTerms.h"
#include "data/tables/GameDataReader.h"
#include "data/tables/PlayerDetails.h"
#include "data/tables/ShowTables.h"
#include "data/tables/TeamInfo.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/SkinnedMeshRenderer.h"
#include "engine/drawing/Texture.h"
#include "engine/reflection/Reflect.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "match/cast/CostumeLoader.h"
#include "match/cast/FacialExpression.h"
#include "match/cast/ResourcesUtil.h"
#include "match/cast/ShirtName.h"

#include <fmt/format.h>
#include <map>

// content/Cast/Looks.json
struct PlayerLooks
{
    struct Figure
    {
        std::string head, build;
    };
    // An empty `hair` or `beard` means shaved.
    struct Person : Figure
    {
        std::string face, hair, beard;
    };
    // Players refer to these lists by numbers that count from 1, so a new entry in the middle
    // would change the looks of existing players.
    std::vector<Figure>      figures;
    std::vector<std::string> hair, beards;
    std::vector<Person>      legend;  // by ElvaneModelType
};

REFLECT(PlayerLooks::Figure)
{
    FIELD(head);
    FIELD(build);
}

REFLECT(PlayerLooks::Person)
{
    Base<PlayerLooks::Figure>();
    FIELD(face);
    FIELD(hair);
    FIELD(beard);
}

REFLECT(PlayerLooks)
{
    FIELD(figures);
    FIELD(hair);
    FIELD(beards);
    FIELD(legend);
}

namespace
{
// Tells which material a piece takes. Face, Arms, Hair and Beard belong to the person, the others
// to the team, and that is how TakeSkin and ChangeKit share the work.
enum class Colors { Face, Arms, Hair, Beard, Lettering, Jersey, JerseyInSecondSlot, Sleeves };

// The pieces of all models, by their names. Their meshes are those of Models/Cast; a piece without one has the same mesh on
// every model.
struct Piece
{
    std::string_view name;
    Colors           colors;
    std::string_view mesh = {};
};
// TakeShape fills the braces. For a batsman, "{build}/{role}Pads" becomes the build's folder and
// "BatsmanPads". Names must be unique here, since the first match wins.
constexpr Piece Pieces[] = {
    { "kv_fielder_head", Colors::Face, "Heads/{head}" },
    { "kv_batsman_head", Colors::Face, "Heads/{head}" },
    { "kv_fielder_hand", Colors::Arms, "{build}/{arms}" },
    { "Hair", Colors::Hair, "Hair/{hair}" },
    { "HalfHair", Colors::Hair, "HairUnderCap/{hair}" },
    { "Beard", Colors::Beard, "Beards/{head}/{beard}" },
    { "TwoDigits", Colors::Lettering, "{build}/ShirtText2" },
    { "OneDigit", Colors::Lettering, "{build}/ShirtText1" },
    { "Country_Namecard", Colors::Lettering, "{build}/CountryCard" },
    { "Sponsor_Namecard", Colors::Lettering, "{build}/SponsorCard" },
    { "kv_fielder_Cloth", Colors::Jersey, "{build}/Clothes" },
    { "Batsman_Body", Colors::Jersey, "{build}/Clothes" },
    { "ArmSleeves", Colors::Sleeves, "{build}/ArmSleeves" },
    { "Pads", Colors::Jersey, "{build}/{role}Pads" },
    { "Gloves", Colors::Jersey, "{build}/{role}Gloves" },
    { "Elbow_Pad_L", Colors::Jersey, "{build}/LeftElbowPad" },
    { "Elbow_Pad_R", Colors::Jersey, "{build}/RightElbowPad" },
    { "Cap 1", Colors::Jersey },
    { "Player_Cap", Colors::JerseyInSecondSlot },
    { "Hat", Colors::Jersey },
    { "Batsman_Helmet", Colors::Jersey },
    { "Helmet", Colors::Jersey },
    { "Keeper_Helmet", Colors::Jersey },
    { "Keeper_Accessrioes", Colors::Jersey },
};

template <class Visit>  // void Visit(SkinnedMeshRenderer&, const Piece&)
void ForEachPiece(GameObject& models, Visit visit)
{
    // Names are compared exactly, including case and spaces. Renderers that aren't in the table,
    // such as the bats, are passed over.
    for (SkinnedMeshRenderer* drawn : models.GetAllBelow<SkinnedMeshRenderer>(true))
        if (const auto piece = std::ranges::find(Pieces, drawn->GetGameObject().GetName(), &Piece::name);
            piece != std::end(Pieces))
            visit(*drawn, *piece);
}

std::shared_ptr<Material> LoadMaterial(std::string_view folder, std::string_view name)
{
    return Resources::Get().Load<Material>(fmt::format("Materials/{}/{}", folder, name));
}

// Only the best devices draw creases, which need a second texture.
void ShowFolds(Material& cloth, ShaderTier tier)
{
    // Texture and keyword are set in both directions, so a material that had creases before loses
    // them on a lower tier.
    const bool isDrawn = tier == ShaderTier::ShaderTier1;
    cloth.SetTexture("_BumpMap", isDrawn ? Resources::Get().Load<Texture>("Textures/Umpire/T1/Umpire_Normal") : nullptr);
    cloth.SetKeyword("_NORMALMAP", isDrawn);
}

void Show(const GameObject& model, std::string_view path, bool isShown)
{
    // A piece that this model lacks is skipped, so the same calls serve batsmen, fielders and
    // keepers.
    if (GameObject* piece = model.FindPath(fmt::format("Model/{}", path)))
        piece->SetActive(isShown);
}

// Numbers count from 1. A save or an opponent may have one outside the list: the nearest is used.
template <class T>
const T& Pick(const std::vector<T>& list, int number)
{
    // In a list of 5, number 9 gives index 4 and number 0 gives index 0. The list must not be
    // empty, because the upper limit would then be below the lower one.
    return list[static_cast<std::size_t>(std::clamp(number, 1, static_cast<int>(list.size())) - 1)];
}

constexpr int FirstPictureId = Defines::elvaneeID * 1000;  // the ids of the legend in pictures, one for each age

// The legend looks different at each age of his campaign.
const PlayerLooks::Person& GetLegend(const PlayerLooks& looks, int id)
{
    using enum Defines::ElvaneModelType;
    // An id of a picture carries its age: FirstPictureId + 2 gives number 3, and so the entry at
    // index 2. The plain id takes the age from the current match terms instead.
    if (id != Defines::elvaneeID)
        return Pick(looks.legend, id - FirstPictureId + 1);
    const Defines::ElvaneModelType age = GameContext::Get().GetMatchTerms().GetElvaneModelType();
    // The first-time sixteen-year-old has no entry of his own and borrows the usual one. Ages
    // count from 0 and Pick from 1, hence the 1.
    return Pick(looks.legend, static_cast<int>(age == FTUE_Sixteen_Years ? Sixteen_Years : age) + 1);
}

PlayerLooks::Person GetPerson(const PlayerDetails& player)
{
    const auto looks = Resources::Get().Load<PlayerLooks>("Cast/Looks");
    // Pick can't work on empty lists. The empty person returned here has no face, by which Dress
    // knows that it must leave shape and skin alone.
    if (!looks || looks->figures.empty() || looks->hair.empty() || looks->beards.empty() || looks->legend.empty())
        return {};
    if (player.ID == Defines::elvaneeID || player.ID >= FirstPictureId)
        return GetLegend(*looks, player.ID);
    // Hair and beard of 0 or less mean shaved. That has to be tested before Pick, which would turn
    // 0 into the first style.
    return { Pick(looks->figures, player.FaceBlendIndex), GameDataReader::GetFaceMapInfo(player.FaceMap).fileName,
             player.HairType > 0 ? Pick(looks->hair, player.HairType) : "",
             player.BeardType > 0 ? Pick(looks->beards, player.BeardType) : "" };
}

void TakeShape(GameObject& model, const PlayerLooks::Person& person)
{
    // The role is read from the model itself: one with a batsman's body is a batsman, and the rest
    // take the keeper's versions of pads and gloves.
    const bool        isBatsman = model.FindPath("Model/Batsman_Body");
    const GameObject* keeping   = model.FindPath("Model/Keeper_accessories");
    // A keeper counts as gloved only while his accessories are active, so they have to be shown or
    // hidden before Dress is called.
    const bool        hasGloves = isBatsman || (keeping && keeping->GetIsActive());
    ForEachPiece(model, [&](SkinnedMeshRenderer& drawn, const Piece& piece) {
        const bool isShaved =
            (piece.colors == Colors::Hair && person.hair.empty()) || (piece.colors == Colors::Beard && person.beard.empty());
        // Caps, hats and helmets keep the mesh they came with.
        if (piece.mesh.empty())
            return;
        // Without a mesh, the last man's beard doesn't come back when somebody shows a model again that was hidden meanwhile.
        if (isShaved)
        {
            drawn.SetMesh(nullptr);
            return drawn.SetFarMesh(nullptr);
        }
        // The pattern comes from the table at run time, so fmt can't check it while compiling.
        // Arguments that a pattern doesn't use are ignored, which lets one call serve them all.
        const std::string path =
            "Models/Cast/" + fmt::format(fmt::runtime(piece.mesh), fmt::arg("build", person.build),
                                         fmt::arg("head", person.head), fmt::arg("hair", person.hair),
                                         fmt::arg("beard", person.beard), fmt::arg("arms", hasGloves ? "GlovedArms" : "Arms"),
                                         fmt::arg("role", isBatsman ? "Batsman" : "Keeper"));
        drawn.SetMesh(Resources::Get().Load<Mesh>(path));
        // The letters are written into the mesh itself, so it has no simpler version for a distance.
        if (piece.colors != Colors::Lettering)
            drawn.SetFarMesh(Resources::Get().Load<Mesh>(path + "_far"));
    });
}

// With a role's material, the face's picture is put into it, and its other settings stay as
// loaded. If no role is named or its material is missing, the face's own material is used.
std::shared_ptr<Material> LoadFace(const std::string& face, std::string_view roleFace)
{
    const std::shared_ptr<Material> role = roleFace.empty() ? nullptr : LoadMaterial("Player_New/Facemaps_Standard", roleFace);
    if (!role)
        return LoadMaterial("FaceMaps", face);
    role->SetTexture("_BaseMap", Resources::Get().Load<Texture>(ResourcesUtil::GetPlayerFaceTexture(face)));
    return role;
}

void TakeSkin(GameObject& model, const PlayerLooks::Person& person, bool isTattooed, std::string_view roleFace)
{
    const std::string& face = person.face;
    // The expressions must learn the new name too. Otherwise they could lay pictures of the last
    // man's face over the new material.
    if (FacialExpression* expressions = model.GetBelow<FacialExpression>(true))
        expressions->SetFace(face);
    ForEachPiece(model, [&](SkinnedMeshRenderer& drawn, const Piece& piece) {
        if (piece.colors == Colors::Face)
            drawn.SetSharedMaterial(LoadFace(face, roleFace));
        else if (piece.colors == Colors::Arms)
            drawn.SetSharedMaterial(LoadMaterial(isTattooed ? "Tattoos" : "Hands", face));
        else if (piece.colors == Colors::Hair || piece.colors == Colors::Beard)
        {
            const bool isHair = piece.colors == Colors::Hair;
            drawn.SetSharedMaterial(LoadMaterial(isHair ? "Hair" : "Beards", face));
            // This switches the renderer, while PutOn switches the object. So a bald man stays
            // bald, whichever hair PutOn shows.
            drawn.SetEnabled(!(isHair ? person.hair : person.beard).empty());
        }
    });
}

bool GetHasSponsors(const MatchKind& match)
{
    using enum Defines::MatchType;
    const Defines::MatchType type = match.matchType;
    // The type is tested by its bits: one that shares a bit with MULTIPLAYER counts as
    // multiplayer, whatever else it contains.
    if (type == TEST_MATCH || (static_cast<int>(type) & static_cast<int>(MULTIPLAYER)) != 0)
        return false;
    switch (match.gameMode)
    {
    // In a quick match the NORMAL type has no sponsors. Modes without a case of their own do have
    // them.
    case Defines::GameMode::QUICK_MATCH: return type != NORMAL;
    case Defines::GameMode::SUPER_OVER: return false;
    case Defines::GameMode::TOURNAMENT:
        return match.tournamentType != TournamentType::ASIA_CUP_2023 && match.tournamentType != TournamentType::WORLD_CUP_2023;
    default: return true;
    }
}

// A material that can't be loaded stays null here, and GiveTeamColors then skips its part.
TeamLook LoadKitMaterials(TeamLook::Role role, bool isTest)
{
    const std::string_view side = role == TeamLook::Role::Batting ? "Batting" : "Bowling";
    return { .jersey    = LoadMaterial("Player_New/Standard", fmt::format("Jersey_{}{}", side, isTest ? "_Test" : "")),
             .lettering = LoadMaterial("Player_New/JerseyText", fmt::format("JerseyText{}", side)) };
}

// The static inside the function is constructed at the first call. So a source can be registered
// even while other global objects are still being initialized.
JerseySource& GetJerseySource()
{
    static JerseySource source;
    return source;
}

// If a team's jersey has to be downloaded, the team wears the installed one until then.
std::shared_ptr<Texture> LoadPlainJersey(const TeamInfo& team)
{
    // The source is asked only if one is registered and the team names a bundle. Null from it
    // means that the installed jersey is worn for now.
    const JerseySource&      source     = GetJerseySource();
    std::shared_ptr<Texture> downloaded = source && !team.m_AssetBundleName.empty() ? source(team) : nullptr;
    return downloaded ? downloaded : ResourcesUtil::GetPlayerJerseyTexture(team.m_JerseyFileName, team.m_TeamType);
}

// Ranked teams choose sign and jersey separately. All models that now wear the same combination share the texture.
std::shared_ptr<Texture> LoadJersey(const TeamInfo& team)
{
    // Weak pointers let a printed jersey go when its last user drops it. The key remains, and the
    // next request prints the jersey again.
    static std::map<std::string, std::weak_ptr<Texture>> s_Printed;

    // Teams that aren't ranked, or have no sign, wear the plain jersey without a crest.
    if (team.m_TeamType != Defines::TeamType::RANKED || team.m_Sign.empty())
        return LoadPlainJersey(team);
    // A reference into the map, so that the assignment below fills the entry itself.
    std::weak_ptr<Texture>& known = s_Printed[team.m_JerseyFileName + " " + team.m_Sign];
    if (std::shared_ptr<Texture> printed = known.lock())
        return printed;
    std::shared_ptr<Texture>       plain = LoadPlainJersey(team);
    const std::shared_ptr<Texture> printed =
        CostumeLoader::PrintCrest(plain, team.m_Sign, team.GetTeamColor(), team.JerseyStripRGB());
    // After a failed print the entry stays empty: the team wears the plain jersey and the next
    // call tries again.
    known = printed;
    return printed ? printed : plain;
}

TeamLook GiveTeamColors(TeamLook look, const TeamInfo& team, bool isTest)
{
    look.abbreviation = team.m_Abbreviation;
    // The caller's choice of whites counts as well as the match: with `isTest` there are no cards,
    // even if the current match would have sponsors.
    look.hasNameCards = !isTest && GetHasSponsors(GameContext::Get().GetMatchTerms().kind);
    if (look.jersey)
    {
        // Painted in the team's colours already, the whites in their shade too (see content/Kits): a base colour would tint them
        // twice.
        look.jersey->SetTexture("_BaseMap", isTest ? ResourcesUtil::GetWhitesTexture(team.m_JerseyFileName) : LoadJersey(team));
        // Sleeves are a copy of the jersey's material without its picture, in one plain colour.
        // Without the copy, these two changes would strip the jersey itself. If there is no jersey
        // material, sleeves stay null too.
        look.sleeves = std::make_shared<Material>(*look.jersey);
        look.sleeves->SetTexture("_BaseMap", nullptr);
        look.sleeves->SetColor("_BaseColor", GameDataReader::GetArmColorFromHex(team.m_ArmHex));
    }
    if (look.lettering)
        look.lettering->SetColor("_BaseColor", isTest ? team.JerseyTextRGB_Test() : team.JerseyTextRGB());
    return look;
}
}

// The result is constant, so that the call can initialize a global variable and thereby run at the
// start. A later registration replaces the earlier one.
bool RegisterJerseys(JerseySource source)
{
    GetJerseySource() = std::move(source);
    return true;
}

// Colours the loaded materials themselves, not copies, so whatever else uses those materials
// changes with them.
TeamLook TeamLook::Make(const TeamInfo& team, Role role, bool isTest)
{
    return GiveTeamColors(LoadKitMaterials(role, isTest), team, isTest);
}

TeamLook TeamLook::MakeOwn(const TeamInfo& team, bool isTest)
{
    TeamLook look = LoadKitMaterials(Role::Batting, isTest);
    // Copies both materials before they are coloured, so this look doesn't recolour whoever wears
    // the loaded ones. A missing material stays missing.
    for (std::shared_ptr<Material>* material : { &look.jersey, &look.lettering })
        if (*material)
            *material = std::make_shared<Material>(**material);
    return GiveTeamColors(std::move(look), team, isTest);
}

PlayerDetails GetLegendAt(Defines::ElvaneModelType age)
{
    PlayerDetails legend;
    // The reverse of what GetLegend does with an id. The other fields can keep their defaults,
    // because for the legend GetPerson looks at nothing but the id.
    legend.ID = FirstPictureId + static_cast<int>(age);
    return legend;
}

// Gives an empty name if the table of looks is missing or incomplete.
std::string GetFaceName(const PlayerDetails& player)
{
    return GetPerson(player).face;
}

void ChangeKit(GameObject& models, const TeamLook& team)
{
    ForEachPiece(models, [&](SkinnedMeshRenderer& drawn, const Piece& piece) {
        if (piece.colors == Colors::Lettering)
            drawn.SetSharedMaterial(team.lettering);
        else if (piece.colors == Colors::Sleeves)
            drawn.SetSharedMaterial(team.sleeves);
        else if (piece.colors == Colors::Jersey || piece.colors == Colors::JerseyInSecondSlot)
            drawn.SetSharedMaterial(team.jersey, piece.colors == Colors::Jersey ? 0 : 1);
    });
}

void Dress(GameObject& model, const PlayerDetails& player, const TeamLook& team, std::string_view roleFace)
{
    ChangeKit(model, team);
    const auto sleeve = static_cast<Defines::ArmSleeveType>(player.ArmSleeveID);
    // If no person is found, the model keeps its present head, hair and skin, but still gets kit,
    // name and number.
    if (const PlayerLooks::Person person = GetPerson(player); !person.face.empty())
    {
        TakeShape(model, person);
        TakeSkin(model, person, sleeve == Defines::ArmSleeveType::Tattoo, roleFace);
    }

    // Without sleeves, a batsman has an elbow pad on the arm that faces the bowler.
    const bool hasSleeves   = sleeve == Defines::ArmSleeveType::ArmSleeve;
    const bool isLeftHander = player.BattingHand == Defines::BatsmanHand::kLeftHand;
    // Each piece is either shown or hidden outright, because the same model may have been dressed
    // for somebody else before.
    Show(model, "ArmSleeves", hasSleeves);
    Show(model, "Accessories/Elbow_Pad_L", !hasSleeves && !isLeftHander);
    Show(model, "Accessories/Elbow_Pad_R", !hasSleeves && isLeftHander);

    // In the legend's days shirts had no names.
    Show(model, "Stickers", !GameContext::Get().GetMatchTerms().GetIsMode(Defines::GameMode::LEGEND_MODE));
    Show(model, "Country_Namecard", team.hasNameCards);
    Show(model, "Sponsor_Namecard", team.hasNameCards);
    // Writing has to follow TakeShape: the letters go into the mesh, and a newly set mesh would
    // drop them. An object of this name must have a SkinnedMeshRenderer, since the pointer isn't
    // tested.
    if (const GameObject* card = model.FindPath("Model/Country_Namecard"))
        ShirtName::WriteCountry(*card->Get<SkinnedMeshRenderer>(), team.abbreviation);
    if (ShirtName* shirt = model.GetBelow<ShirtName>(true))
        shirt->Write(player.Name, player.JerseyNo);
}

void PutOn(GameObject& model, Headgear headgear)
{
    // Full hair and the hair cut for headgear exclude each other, so that hair doesn't stick out
    // through a cap or helmet.
    Show(model, "HairsAndBeardsRoot/Hair", headgear == Headgear::None);
    Show(model, "HairsAndBeardsRoot/HalfHair", headgear != Headgear::None);
    // Both names are tried, and the one that the model lacks is skipped. The same goes for the
    // helmets below.
    for (const char* cap : { "HairsAndBeardsRoot/Cap 1", "HairsAndBeardsRoot/Player_Cap" })
        Show(model, cap, headgear == Headgear::Cap);
    for (const char* helmet : { "Batsman_Helmet", "Accessories/Helmet", "Keeper_Helmet", "Keeper_Accessrioes" })
        Show(model, helmet, headgear == Headgear::Helmet);
}

void ChangeBats(GameObject& batsmen, std::string_view materialName)
{
    const std::shared_ptr<Material> willow = LoadMaterial("Player_New", materialName);
    // Both bats are changed, whichever hand is in use. If the material can't be loaded, they keep
    // their old one.
    for (SkinnedMeshRenderer* drawn : batsmen.GetAllBelow<SkinnedMeshRenderer>(true))
        if (const std::string& name = drawn->GetGameObject().GetName(); willow && (name == "Bat_L" || name == "Bat_R"))
            drawn->SetSharedMaterial(willow);
}

void DyeGloves(GameObject& model, Color color)
{
    // Gloves get the jersey's material from ChangeKit, so they must be dyed after it. A later
    // ChangeKit or Dress puts the undyed material back.
    for (SkinnedMeshRenderer* drawn : model.GetAllBelow<SkinnedMeshRenderer>(true))
        if (Material* leather = drawn->GetGameObject().GetName() == "Gloves" ? drawn->GetMaterial() : nullptr)
            leather->SetColor("_BaseColor", color);
}

// Takes no model: the two umpire materials are changed directly, and umpires that wear them change
// along.
void DressUmpires(bool isTest)
{
    const GameContext& game    = GameContext::Get();
    const bool         isSmall = game.GetMemoryTier() == MemoryTier::MemoryTier3;
    // The third memory tier gets the cloth from folder T3, the others that from T2.
    const auto         cloth   = Resources::Get().Load<Texture>(
        fmt::format("Textures/Umpire/{}/Umpire_{}", isSmall ? "T3" : "T2", isTest ? "White" : "Black"));
    for (const char* name : { "Body", "BodyTransparent" })
        if (const std::shared_ptr<Material> body = LoadMaterial("Umpire", name))
        {
            // Both bodies get the same cloth and creases, so an umpire doesn't change his clothes
            // when one material replaces the other.
            body->SetTexture("_BaseMap", cloth);
            ShowFolds(*body, game.GetShaderTier());
        }
}
