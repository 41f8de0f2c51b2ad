/*
 * Turns a shared player model into one particular player by changing the meshes and materials of
 * its pieces. Pieces are recognised by the names of their objects, looked up in one table that
 * says which material each takes. ChangeKit gives the cloth to the kit pieces and also works
 * alone; Dress calls it first, then sets beard, face, hair and lettering, and at last hands name
 * and number to ShirtName. Numbers from the player's data choose meshes through Pick, which brings
 * them into range.
 */
#include "presentation/cast/PlayerLook.h"

#include "core/defines/LookDefines.h"
#include "data/tables/PlayerDetails.h"
#include "data/tables/ShowTables.h"
#include "engine/drawing/Material.h"
#include "engine/drawing/Mesh.h"
#include "engine/drawing/SkinnedMeshRenderer.h"
#include "engine/resources/Resources.h"
#include "engine/scenes/GameObject.h"
#include "presentation/cast/ShirtName.h"

#include <fmt/format.h>

namespace
{
// Players have numbers for more shapes than there are: several share one.
constexpr std::array Heads{ "Broad", "Even", "Full", "Hooked", "Long", "Round" };
constexpr std::array Hairs{ "Collar", "Crew", "Curls", "Flat", "Mop", "Neat", "Short", "Swept", "Tousled" };
constexpr std::array Beards{ "Full", "Goatee", "Long", "Moustache", "Strap", "Trimmed" };

template <std::size_t Count>
const char* Pick(const std::array<const char*, Count>& shapes, int number)
{
    // A negative number counts as 0, and one past the end wraps round: with six heads, 7 gives
    // index 1, "Even".
    return shapes[static_cast<std::size_t>(std::max(number, 0)) % Count];
}

// Which colours a piece of a model has, by its name. All others are the kit's.
enum class Colors { Skin, Hair, Lettering, Kit };
struct Piece
{
    std::string_view name;
    Colors           colors;
};
// Names must match exactly, case and spaces included. A renderer whose name isn't listed keeps its
// material, in ChangeKit as in Dress.
constexpr std::array Pieces{
    Piece{ "kv_fielder_head", Colors::Skin },
    Piece{ "kv_fielder_hand", Colors::Skin },
    Piece{ "Hair", Colors::Hair },
    Piece{ "Beard", Colors::Hair },
    Piece{ "TwoDigits", Colors::Lettering },
    Piece{ "OneDigit", Colors::Lettering },
    Piece{ "kv_fielder_Cloth", Colors::Kit },
    Piece{ "Player_Cap", Colors::Kit },
    Piece{ "Cap 1", Colors::Kit },
    Piece{ "Helmet", Colors::Kit },
    Piece{ "Keeper_Helmet", Colors::Kit },
    Piece{ "Hat", Colors::Kit },
    Piece{ "Pads", Colors::Kit },
    Piece{ "Gloves", Colors::Kit },
    Piece{ "ElbowPads", Colors::Kit },
    Piece{ "ArmSleeves", Colors::Kit },
    Piece{ "kv_umpire_body", Colors::Kit },
};

void SetShape(SkinnedMeshRenderer& piece, const std::string& mesh)
{
    const std::string path = "Models/Cast/" + mesh;
    piece.SetMesh(Resources::Get().Load<Mesh>(path));
    piece.SetFarMesh(Resources::Get().Load<Mesh>(path + "_far"));
}

// Type 0 or less means no beard, and one already there is switched off. Otherwise a model without
// one gets it beside the head, under the same parent. Type 1 picks "Goatee", and type 6 wraps
// round to "Full". The head's name is part of the path, so the beard's mesh goes with that head.
void GrowBeard(GameObject& model, const PlayerDetails& player, const char* head)
{
    GameObject* beard = model.FindBelow("Beard");
    if (beard)
        beard->SetActive(player.BeardType > 0);
    const GameObject* face = model.FindBelow("kv_fielder_head");
    if (player.BeardType <= 0 || !face)
        return;
    if (!beard)
        beard = &GameObject::Create("Beard", face->GetParent());
    SetShape(beard->GetOrAdd<SkinnedMeshRenderer>(), fmt::format("Beards/{}/{}", head, Pick(Beards, player.BeardType)));
}
}

void ChangeKit(GameObject& model, const std::string& kit)
{
    const auto cloth = Resources::Get().Load<Material>("Materials/Kits/" + kit);
    for (SkinnedMeshRenderer* drawn : model.GetAllBelow<SkinnedMeshRenderer>(true))
    {
        const auto piece = std::ranges::find(Pieces, drawn->GetGameObject().GetName(), &Piece::name);
        if (piece != Pieces.end() && piece->colors == Colors::Kit)
            drawn->SetSharedMaterial(cloth);
    }
}

void Dress(GameObject& model, const PlayerDetails& player, const std::string& kit)
{
    ChangeKit(model, kit);

    const std::string face = GameDataReader::GetFaceMapInfo(player.FaceMap).fileName;
    const char*       head = Pick(Heads, player.FaceBlendIndex);
    // Before the loop below, so that a beard made just now is among the renderers that get the
    // hair material.
    GrowBeard(model, player, head);

    const auto load    = [](const std::string& path) { return Resources::Get().Load<Material>("Materials/" + path); };
    const auto skin    = load("FaceMaps/" + face);
    const auto hair    = load("Hair/" + face);
    const auto letters = load("ShirtText/" + kit);
    for (SkinnedMeshRenderer* drawn : model.GetAllBelow<SkinnedMeshRenderer>(true))
    {
        const std::string& name  = drawn->GetGameObject().GetName();
        const auto         piece = std::ranges::find(Pieces, name, &Piece::name);
        if (piece == Pieces.end())
            continue;
        // Uses the same head name as GrowBeard, so the two must change together. Hair gets a new
        // mesh if the model has a cap object; otherwise it keeps the one it has.
        if (name == "kv_fielder_head")
            SetShape(*drawn, std::string("Heads/") + head);
        else if (name == "Hair" && model.FindBelow("Player_Cap"))
            SetShape(*drawn, std::string("HairUnderCap/") + Pick(Hairs, player.HairType));
        switch (piece->colors)
        {
        case Colors::Skin: drawn->SetSharedMaterial(skin); break;
        case Colors::Hair: drawn->SetSharedMaterial(hair); break;
        case Colors::Lettering: drawn->SetSharedMaterial(letters); break;
        case Colors::Kit: break;
        }
    }
    // Sleeves and elbow pads are opposites: whoever has no sleeves gets the pads, if the model has
    // them.
    const bool hasSleeves = static_cast<Defines::ArmSleeveType>(player.ArmSleeveID) == Defines::ArmSleeveType::ArmSleeve;
    if (GameObject* sleeves = model.FindBelow("ArmSleeves"))
        sleeves->SetActive(hasSleeves);
    if (GameObject* pads = model.FindBelow("ElbowPads"))
        pads->SetActive(!hasSleeves);
    // The last word of the name goes on the shirt. Without a space rfind gives npos, and adding 1
    // wraps to 0, so the whole name is taken.
    if (ShirtName* shirt = model.GetBelow<ShirtName>(true))
        shirt->Write(player.Name.substr(player.Name.rfind(' ') + 1), player.JerseyNo);
}
