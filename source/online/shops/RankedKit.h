#pragma once

#include <string>

class GameObject;
class ModelPicture;
struct TeamInfo;

// The look of a ranked team: its name, and a jersey of Data/JerseyItems. An unknown jersey is replaced by the first one.
TeamInfo MakeRankedTeam(const std::string& name, int jersey);

// The material for a bat with that sticker, or for the plain bat.
std::string GetRankedBat(int sticker);

// Dresses the model as the team's captain in this jersey, for a picture.
void DressCaptain(GameObject& model, int jersey);
void SetJersey(ModelPicture& picture, int jersey);  // only while the picture is inactive
