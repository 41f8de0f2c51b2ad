#pragma once

#include "core/defines/PlayerDefines.h"
#include "engine/Math.h"

#include <memory>
#include <string>
#include <string_view>

class GameObject;
class Material;
struct PlayerDetails;
struct TeamInfo;

// What everybody of a side wears.
struct TeamLook
{
    enum class Role { Batting, Bowling };

    // Gives the team's jersey and the colour of its numbers to the materials of that role: models that wear them change at once.
    static TeamLook Make(const TeamInfo& team, Role role, bool isTest);
    // With materials of its own, for a picture: nobody on the field changes.
    static TeamLook MakeOwn(const TeamInfo& team, bool isTest);

    std::shared_ptr<Material> jersey;
    std::shared_ptr<Material> sleeves;  // over bare arms
    std::shared_ptr<Material> lettering;
    std::string               abbreviation;
    bool                      hasNameCards = false;  // the team's letters and the sponsor's name
};

PlayerDetails GetLegendAt(Defines::ElvaneModelType age);  // for pictures of his life; in a match, his campaign tells his age

std::string GetFaceName(const PlayerDetails& player);  // a file of content/Cast/Faces

// Everybody at or below this object wears it from now on.
void ChangeKit(GameObject& models, const TeamLook& team);

// A player steps into a model that stands on the field: his build, face, hair, beard and arms, his name and number. What the
// model wears, a cap or pads, is its own affair. `roleFace` is a material that takes his face, for cameras that swap it.
void Dress(GameObject& model, const PlayerDetails& player, const TeamLook& team, std::string_view roleFace = {});

// His hair is flattened below both.
enum class Headgear { None, Cap, Helmet };
void PutOn(GameObject& model, Headgear headgear);

void ChangeBats(GameObject& batsmen, std::string_view materialName);

// After Dress: gloves from the kit bag, in place of the team's.
void DyeGloves(GameObject& model, Color color);

// Umpires share one material, so this changes both.
void DressUmpires(bool isTest);
