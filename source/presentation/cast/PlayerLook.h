#pragma once

#include <string>

class GameObject;
struct PlayerDetails;

// A player steps into a model that stands on the field: his face, hair and beard, his side's kit, his name and number. What the model
// wears, a cap or pads, is its own affair.
void Dress(GameObject& model, const PlayerDetails& player, const std::string& kit);

// Whoever it is, an umpire too, wears this one from now on.
void ChangeKit(GameObject& model, const std::string& kit);
