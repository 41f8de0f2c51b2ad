#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

class GameObject;
class Material;
class Texture;
struct PlayerDetails;
struct TeamInfo;

// The kit that all players of a side wear.
struct TeamLook
{
    enum class Role { Batting, Bowling };

    // Puts the team's jersey and the colour of its numbers into the materials of that role, so models that use them change at
    // once.
    static TeamLook Make(const TeamInfo& team, Role role, bool isTest);
    // Uses new materials, for a picture: nothing changes on the field.
    static TeamLook MakeOwn(const TeamInfo& team, bool isTest);

    std::shared_ptr<Material> jersey;
    std::shared_ptr<Material> sleeves;  // over bare arms
    std::shared_ptr<Material> lettering;
    std::string               abbreviation;
    bool                      hasNameCards = false;  // the team's letters and the sponsor's name
};

// For jerseys that don't ship with the game. `source` returns null for the others, and for those that aren't there yet.
using JerseySource = std::function<std::shared_ptr<Texture>(const TeamInfo& team)>;
bool RegisterJerseys(JerseySource source);

PlayerDetails GetLegendAt(Defines::ElvaneModelType age);  // for pictures of his life; in a match, the campaign decides the age

std::string GetFaceName(const PlayerDetails& player);  // a file of content/Cast/Faces

// Changes the kit of all models at or below this object.
void ChangeKit(GameObject& models, const TeamLook& team);

// Makes a model on the field look like this player: build, face, hair, beard, arms, name and number. Caps and pads don't
// change. `roleFace` names a material that also gets the face, for cameras that replace materials.
void Dress(GameObject& model, const PlayerDetails& player, const TeamLook& team, std::string_view roleFace = {});

// The hair is flattened below both.
enum class Headgear { None, Cap, Helmet };
void PutOn(GameObject& model, Headgear headgear);

void ChangeBats(GameObject& batsmen, std::string_view materialName);

// Call it after Dress: gloves from the kit bag replace the team's.
void DyeGloves(GameObject& model, Color color);

// Both umpires share one material, so this changes both.
void DressUmpires(bool isTest);
