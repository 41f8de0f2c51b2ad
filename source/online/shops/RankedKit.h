#pragma once

#include <string>

class GameObject;
class ModelPicture;
struct TeamInfo;

// The look of a ranked team: its name, and a jersey of Data/JerseyItems. An unknown jersey is replaced by the first one.
TeamInfo MakeRankedTeam(const std::string& name, int jersey);

// The material for a bat with that sticker, or for the plain bat.
std::string GetRankedBat(int sticker);

// Dresses a shop's model in this jersey, with NAME and 00 on the back.
void DressWearer(GameObject& model, int jersey, int face = 1);
void SetJersey(ModelPicture& picture, int jersey);  // only while the picture is inactive
